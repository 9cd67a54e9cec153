/*
 * Teaches the game a pad with an unfamiliar layout and checks that the result can be used and is
 * kept. The lesson is opened from the settings, interrupted in two ways, gone through with one
 * input left out, completed, saved and tried out. ButtonOf and AxisOf define the pad's strange
 * layout in one place, for teaching and for trying out alike. Both work from the order of
 * PossibleInputs, in which the buttons come before the triggers and sticks.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.KrControllerSetupWizard;
using static Kr.KrInputManager;

namespace Journeys;

/// <summary>
/// A gamepad that nobody knows has all its buttons in strange places. The player teaches it to the game, is held back until nothing is
/// missing, and from then on it works everywhere, also after the next start.
/// </summary>
public sealed class TeachesAGamepad : Journey
{
    /// <summary>A page of the settings.</summary>
    private const int Controls = 3;

    /// <summary>
    /// The axis that stands for the right trigger; the inputs after it take the axes that follow.
    /// </summary>
    private const int FirstAxis = 12;

    /// <summary>
    /// Set again when the pad is plugged in a second time, so codes must be made from this field at
    /// the time of use and not kept.
    /// </summary>
    private int pad;

    private static KrUIControllerOverviewWindow Lesson => KrUIWindowController.Instance.controllerOverviewWindow;

    protected override void Play()
    {
        AwaitCompanies();
        pad = PlugInPad("Strange pad");
        OpenFromTheSettings();
        See("1 overview");
        PullOutInTheMiddle();
        Teach();
        See("5 complete");
        ClickOn(KrText.controller_Keep.ToString());
        Pass(0.5f);
        Picture("6 kept");
        TryOut();
        // A newly made behaviour knows nothing of this run's lesson, so it can only be arranged if
        // the layout was stored.
        Check(new KrControllerInputBehaviour().IsArranged, "the next start finds the layout");
    }

    private void OpenFromTheSettings()
    {
        KrUIManager.ActiveMenu!.ShowScreen(KrUIScreen.ScreenType.ProfileSettings);
        Arrive(KrUIScreen.ScreenType.ProfileSettings);
        KrUIManager.ActiveMenu!.CurrentScreen!.Object.GetInChildren<Tabs>()!.Choose(Controls);
        Pass(0.5f);
        KrUIButton[] buttons = [.. KrUIManager.ActiveMenu!.Object.GetAllInChildren<KrUIButton>()];
        // The button is found by its translated label. Buttons without a label are passed over
        // before their content is read.
        Click(Middle(Array.Find(buttons, static b => b.textLabel && b.textLabel.Content == KrText.controller_Show.Translate())!));
        Until(() => KrUIWindowController.IsControllerOverviewActive, "the gamepad is shown", 2);
        Pass(0.5f);
    }

    private void PullOutInTheMiddle()
    {
        ClickOn(KrText.controller_Teach.ToString());
        Pass(0.3f);
        See("2 begins");
        Gamepads.Disconnect(pad);
        // A few steps give the game time to notice that the pad is gone. The lesson must end, but
        // its window stays open.
        Steps(3);
        Check(!Lesson.IsWizardActive && Lesson.IsOpen, "without a gamepad the lesson ends");
        Picture("3 pulled out");
        ClickOn(KrText.controller_Teach.ToString());
        Check(!Lesson.IsWizardActive, "without a gamepad none begins");
        pad = PlugInPad("Strange pad");
        ClickOn(KrText.controller_Teach.ToString());
        Pass(0.3f);
        // Holding a button for two seconds ends the lesson, where a short press would teach that
        // button.
        Hold(Gamepads.Code(pad, 5), 2);
        Check(!Lesson.IsWizardActive && Lesson.IsOpen, "a button that is held leads out");
        // The lesson is started once more, as Teach expects it to be running and at its first
        // input.
        ClickOn(KrText.controller_Teach.ToString());
        Pass(0.3f);
    }

    /// <summary>The steering is left out at first.</summary>
    private void Teach()
    {
        // The loop and the lesson advance side by side: each turn first checks that the lesson
        // asks for the same input, so one that is skipped or taken twice shows at once.
        for (PossibleInputs input = PossibleInputs.A; input <= PossibleInputs.ThumbstickRightVertical; input++)
        {
            Check(Lesson.Wizard.CurrentItemID == input, $"{input} is asked for, not {Lesson.Wizard.CurrentItemID}");
            if (input == PossibleInputs.ThumbstickLeftHorizontal) Click(Middle(Lesson.buttonNextItem));
            else Use(input);
        }
        Check(!Lesson.buttonSaveConfig.Object.ActiveSelf, "a layout without steering cannot be kept");
        See("4 incomplete");
        // After the last input the lesson returns to the one that was passed over. Only when it is
        // given does the button for saving appear.
        Check(Lesson.Wizard.CurrentItemID == PossibleInputs.ThumbstickLeftHorizontal, "what is missing is asked for again");
        Use(PossibleInputs.ThumbstickLeftHorizontal);
        Check(Lesson.buttonSaveConfig.Object.ActiveSelf, "the layout can be kept");
    }

    /// <summary>Buttons are numbered backwards, and sticks lie on axes that no other gamepad has.</summary>
    private void Use(PossibleInputs input)
    {
        // Everything up to BumperLeft is a button, and the rest are axes. An input added to the
        // enumeration must stand on the right side of this border.
        if (input <= PossibleInputs.BumperLeft)
        {
            Hold(ButtonOf(input), 0.2f);
            Check(Lesson.currentInput.Content.EndsWith(ButtonOf(input).ToString()), "the lesson tells what was pressed");
        }
        else
        {
            Push(pad, AxisOf(input), 1);
            Pass(0.2f);
            // Back to the middle, or the push would still be there when the next input is asked
            // for.
            Push(pad, AxisOf(input), 0);
        }
        Pass(0.5f);
    }

    /// <summary>
    /// The higher the input's value, the lower the button: value 3 gives 15 - 3, button 12.
    /// </summary>
    private KeyCode ButtonOf(PossibleInputs input) => Gamepads.Code(pad, 15 - (int)input);

    /// <summary>
    /// TriggerRight gives 12 and the input after it 13, as only the distance from TriggerRight is
    /// added.
    /// </summary>
    private static int AxisOf(PossibleInputs input) => FirstAxis + (int)input - (int)PossibleInputs.TriggerRight;

    private void TryOut()
    {
        Push(pad, AxisOf(PossibleInputs.ThumbstickLeftHorizontal), 1);
        Steps(2);
        Check(VirtualInput.GetAxis(InputData.AXIS_STEER) == 1, "the stick steers");
        Picture("7 steers");
        // The stick is let go before the buttons are tried, so that each is tested alone.
        Push(pad, AxisOf(PossibleInputs.ThumbstickLeftHorizontal), 0);
        foreach (PossibleInputs tried in (PossibleInputs[])[PossibleInputs.A, PossibleInputs.B, PossibleInputs.Y])
        {
            // Held for 0.3 seconds, B must leave the window open as the others do. Held for 1.5
            // seconds below, it closes it.
            Hold(ButtonOf(tried), 0.3f);
            Pass(0.5f);
            Check(Lesson.IsOpen && !Lesson.IsWizardActive, $"{tried} only lights up");
        }
        Hold(ButtonOf(PossibleInputs.B), 1.5f);
        Until(() => !Lesson.IsOpen, "B closes the window when it is held", 2);
    }
}
