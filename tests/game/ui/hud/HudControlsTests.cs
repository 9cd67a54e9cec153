/*
 * Checks the driving controls on the HUD: which ones a layout, the player's settings and the way
 * of playing bring up, and what they write to the virtual input axes. Tests build a layout with
 * Layout, hand it to Hud.SetupControls, and read the result through Shown (the elements as flags)
 * or Axis (the value written). The constructor prepares the HUD with slider steering and button
 * pedals; Dispose puts back the settings, which outlive a test. The active profile and HelpActive
 * are static too, so tests that change them reset them in a finally block.
 */
using System.Numerics;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.KrInputManager;
using static Kr.UI.KrUIVirtualInput;

namespace Game.Tests;

/// <summary>The controls on the screen: what they write, and which of them a machine shows.</summary>
public sealed class HudControlsTests : UiFixture
{
    private static KrUIHUDController Hud => KrUIHUDController.Instance!;
    /// <summary>
    /// The with expression takes a copy, so that the values Set writes into DataInstance later
    /// don't reach it and Dispose can restore the old ones.
    /// </summary>
    private readonly KrGameSettings.GameSettingsData before = KrGameSettings.DataInstance with { };

    public HudControlsTests()
    {
        new SceneObject("Levels").Add<KrBalancingManager>(); // the HUD shows how far the next one is
        Frames(5);
        Set(KrGameSettings.KrSteeringModel.Slider, KrGameSettings.KrAccelerationModel.Buttons);
        Hud.EnableController(true);
    }

    private static void Set(KrGameSettings.KrSteeringModel steering, KrGameSettings.KrAccelerationModel pedals)
    {
        KrGameSettings.DataInstance.steeringModel = steering;
        KrGameSettings.DataInstance.accelerationModel = pedals;
    }

    /// <summary>
    /// xUnit calls this after each test, also a failed one, so a tilt or a changed steering model
    /// doesn't reach the next test.
    /// </summary>
    public override void Dispose()
    {
        Accelerometer.Set(default);
        Set(before.steeringModel, before.accelerationModel);
        base.Dispose();
    }

    private static float Axis(string name) => VirtualInput.GetAxis(name);

    /// <summary>
    /// The layout knows two states, but the elements are registered for Drive only. Function1
    /// therefore shows nothing, which The_player_chooses_wheel_and_pedals relies on.
    /// </summary>
    private static KrUIVirtualInputContainer Layout(KrMachineDriveType drive, InputElement elements)
    {
        var layout = new KrUIVirtualInputContainer(drive, KrMachineState.Drive | KrMachineState.Function1);
        layout.AddInputElement(KrMachineState.Drive, elements, IconType.None);
        return layout;
    }

    /// <summary>
    /// Joins the flags of the controls found under the root; Undefined is the start value and thus
    /// the result when there are none.
    /// </summary>
    private InputElement Shown() =>
        Hud.virtualInputRoot.GetAllInChildren<KrUIVirtualInput>()
            .Aggregate(InputElement.Undefined, static (all, c) => all | c.inputElement);

    /// <summary>
    /// The expected values fit a dead zone of 15 out of 100 on each axis, with the rest stretched
    /// to the full range: (57.5 - 15) / 85 = 0.5 and (20 - 15) / 85 = 0.0588, while 10 gives 0. The
    /// axes are treated separately, so the corner (100, 100) reaches 1 on both instead of being cut
    /// to a circle.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 0, 0)]
    [InlineData(57.5f, 0, 0.5f, 0)]
    [InlineData(-57.5f, 20, -0.5f, 0.0588f)]
    [InlineData(100, 100, 1, 1)]
    [InlineData(0, -100, 0, -1)]
    public void A_stick_has_a_dead_zone_and_reaches_its_corners(float x, float y, float horizontal, float vertical)
    {
        Hud.leftStick.SetActive(active: true, routeEnabled: true);
        Hud.leftStick.UpdateAxes(x, y);
        Assert.Equal(horizontal, Axis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL), 0.001f);
        Assert.Equal(vertical, Axis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL), 0.001f);
        // The stick is still where UpdateAxes put it; switching it off has to reset its axis.
        Hud.leftStick.SetActive(active: false, routeEnabled: true);
        Assert.Equal(0, Axis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL));
    }

    [Fact]
    public void The_throttle_pushes_fully_both_ways_and_returns_when_let_go()
    {
        Hud.throttleSlider.SetActive(active: true, routeEnabled: true);
        // The two halves have different scales: -0.5 on the slider already writes -1, while 0.5
        // writes 0.5.
        Hud.throttleSlider.slider.Value = -0.5f;
        Assert.Equal(-1, Axis(InputData.AXIS_THROTTLE));
        Hud.throttleSlider.slider.Value = 0.5f;
        Assert.Equal(0.5f, Axis(InputData.AXIS_THROTTLE));
        Dispatch.Up(Hud.throttleSlider.Object, new());
        Assert.Equal(0, Axis(InputData.AXIS_THROTTLE));
    }

    /// <summary>
    /// The layout offers the wheel and both kinds of pedals, and the settings pick among them.
    /// Tilting leaves out the steering slider only where the accelerometer reports something; with
    /// a zero vector the slider stays, or the machine couldn't be steered.
    /// </summary>
    [Theory]
    [InlineData(KrGameSettings.KrSteeringModel.Slider, KrGameSettings.KrAccelerationModel.Buttons, true,
        InputElement.Slider_Steer | InputElement.Button_Accelerate | InputElement.Button_Brake)]
    [InlineData(KrGameSettings.KrSteeringModel.Tilt, KrGameSettings.KrAccelerationModel.Buttons, true,
        InputElement.Button_Accelerate | InputElement.Button_Brake)]
    [InlineData(KrGameSettings.KrSteeringModel.Tilt, KrGameSettings.KrAccelerationModel.Buttons, false, // the company comes from a tablet
        InputElement.Slider_Steer | InputElement.Button_Accelerate | InputElement.Button_Brake)]
    [InlineData(KrGameSettings.KrSteeringModel.Slider, KrGameSettings.KrAccelerationModel.Slider, true,
        InputElement.Slider_Steer | InputElement.Slider_Throttle)]
    public void The_player_chooses_wheel_and_pedals(KrGameSettings.KrSteeringModel steering, KrGameSettings.KrAccelerationModel pedals,
        bool canTilt, InputElement expected)
    {
        Accelerometer.Set(canTilt ? -Vector3.UnitY : Vector3.Zero);
        Set(steering, pedals);
        KrUIVirtualInputContainer car = Layout(KrMachineDriveType.Wheel,
            InputElement.Slider_Steer | InputElement.Slider_Throttle | InputElement.Button_Accelerate | InputElement.Button_Brake);
        Hud.SetupControls(KrMachineState.Drive, car);
        Assert.Equal(expected, Shown());
        Assert.True(Hud.speedDisplay.Object.ActiveSelf);
        Hud.SetupControls(KrMachineState.Function1, car);
        Assert.Equal((InputElement.Undefined, false), (Shown(), Hud.speedDisplay.Object.ActiveSelf));
    }

    /// <summary>The mouse can't leave the screen.</summary>
    [Fact]
    public void A_track_lever_beside_the_edge_turns_the_machine_fully_to_both_sides()
    {
        Hud.SetupControls(KrMachineState.Drive, Layout(KrMachineDriveType.Track,
            InputElement.Slider_TrackLeft | InputElement.Slider_TrackRight));
        Frames(30);
        Vector2 lever = Hud.trackRightSlider.rTrans.OnScreen.Center;
        Mouse.MoveTo(lever);
        Frames(2);
        Buttons.Press(KeyCode.MouseLeft);
        Frames(2);
        // Little room is left between the right lever and the edge, yet the last pixel column
        // gives the full turn, as 250 pixels do to the other side.
        Pull(Display.Width - 1, 1);
        Pull(lever.X - 250, -1);
        Buttons.Release(KeyCode.MouseLeft);
        Frames(3);
        Assert.Equal((0, 0), (Axis(InputData.AXIS_TRACK_LEFT), Axis(InputData.AXIS_TRACK_RIGHT)));

        // One lever drives both axes with opposite signs: turn 1 means 1 on the left and -1 on the
        // right track. Only x moves; y stays at the lever's centre.
        void Pull(float x, float turn)
        {
            Mouse.MoveTo(lever with { X = x });
            Frames(3);
            Assert.Equal(turn, Axis(InputData.AXIS_TRACK_LEFT), 0.1f);
            Assert.Equal(-turn, Axis(InputData.AXIS_TRACK_RIGHT), 0.1f);
        }
    }

    /// <summary>Both together must not add up to a lever that stays pushed.</summary>
    [Fact]
    public void Track_levers_show_what_the_keys_do_and_come_back_when_mouse_and_keys_let_go()
    {
        Hud.SetupControls(KrMachineState.Drive, Layout(KrMachineDriveType.Track,
            InputElement.Slider_TrackLeft | InputElement.Slider_TrackRight));
        new SceneObject("keys").Add<KrInputManager>();
        Frames(30);
        Buttons.Press(KeyCode.D);
        Frames(60);
        Assert.Equal((1, -1), (Hud.trackLeftSlider.slider.Value, Hud.trackRightSlider.slider.Value));

        Vector2 lever = Hud.trackLeftSlider.rTrans.OnScreen.Center;
        Mouse.MoveTo(lever);
        Frames(2);
        Buttons.Press(KeyCode.MouseLeft);
        Frames(2);
        // Pulls against the key: D gives the levers 1 and -1, and a pull to the left asks for the
        // opposite. After the mouse lets go the axes must show the key's values again, not a sum
        // or a leftover of the drag.
        Mouse.MoveTo(lever - 300 * Vector2.UnitX);
        Frames(3);
        Buttons.Release(KeyCode.MouseLeft);
        Frames(3);
        Assert.Equal((1, -1), (Axis(InputData.AXIS_TRACK_LEFT), Axis(InputData.AXIS_TRACK_RIGHT)));
        Buttons.Release(KeyCode.D);
        Frames(60);
        Assert.Equal((0, 0), (Axis(InputData.AXIS_TRACK_LEFT), Axis(InputData.AXIS_TRACK_RIGHT)));
        Assert.Equal((0, 0), (Hud.trackLeftSlider.slider.Value, Hud.trackRightSlider.slider.Value));
    }

    [Fact]
    public void Uncoupling_leaves_the_controls_that_the_machine_needs_itself()
    {
        KrUIVirtualInputContainer tractor = Layout(KrMachineDriveType.Wheel,
            InputElement.Button_Accelerate | InputElement.Thumbstick_Right);
        KrUIVirtualInputContainer trailer = Layout(KrMachineDriveType.Wheel, InputElement.Thumbstick_Right | InputElement.Slider_Vertical);
        Hud.SetupControls(KrMachineState.Drive, tractor);
        Hud.AddInputScheme(trailer.GetInputScheme(KrMachineState.Drive));
        Assert.Equal(InputElement.Button_Accelerate | InputElement.Thumbstick_Right | InputElement.Slider_Vertical, Shown());
        // Thumbstick_Right belongs to both layouts. Subtracting the trailer's scheme may take away
        // only Slider_Vertical, since the tractor still needs the stick.
        Hud.SubtractInputScheme(trailer.GetInputScheme(KrMachineState.Drive));
        Assert.Equal(InputElement.Button_Accelerate | InputElement.Thumbstick_Right, Shown());
    }

    [Fact]
    public void A_faded_or_blocked_HUD_cannot_be_used_whatever_ends_first()
    {
        // Fading and blocking are kept apart. Here the block ends while the HUD is still faded, so
        // it stays unusable and invisible; then the fade ends first and the block holds it. It can
        // be used again only when neither is left.
        Hud.FadeHUD(visible: false, instant: true);
        Hud.BlockHUD(block: true, instant: true);
        Hud.BlockHUD(block: false, instant: true);
        Assert.Equal((false, false, 0), (Hud.cGroup.Interactable, Hud.cGroup.BlocksPointer, Hud.cGroup.Alpha));
        Hud.BlockHUD(block: true, instant: true);
        Hud.FadeHUD(visible: true, instant: true);
        Assert.False(Hud.cGroup.Interactable);
        Hud.BlockHUD(block: false, instant: true);
        Assert.Equal((true, true, 1), (Hud.cGroup.Interactable, Hud.cGroup.BlocksPointer, Hud.cGroup.Alpha));
    }

    [Fact]
    public void A_hidden_HUD_lets_go_of_the_stick_that_is_held()
    {
        Hud.leftStick.SetActive(active: true, routeEnabled: true);
        Hud.leftStick.UpdateAxes(100, 0);
        // The stick isn't let go before the HUD goes, so a push of 1 would stay on the axis if
        // hiding didn't clear it.
        Hud.EnableController(false);
        Assert.Equal((0, false), (Axis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL), KrUIHUDController.HUDActive));
    }

    /// <summary>Its old push stayed, and neither the stick nor the keys moved anything.</summary>
    [Fact]
    public void A_stick_that_was_held_while_the_screen_was_black_works_once_it_is_let_go()
    {
        new SceneObject("input").Add<KrInputManager>();
        Frames(20);
        Hud.leftStick.SetActive(active: true, routeEnabled: true);
        Hud.leftStick.UpdateAxes(100, 0);
        KrUIWindowController.ShowFadeToBlackWindow();
        Pass(0.1f);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(2);
        // The push from before the black has not been released, so it counts as 0 although the
        // stick is still held. The Up event ends it, and after that a new push gets through, here
        // to -1.
        Assert.Equal((false, 0), (KrUIWindowController.IsBlack, WorldInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL)));
        Dispatch.Up(Hud.leftStick.Object, new());
        Frames();
        Hud.leftStick.UpdateAxes(-100, 0);
        Assert.Equal(-1, WorldInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL));
    }

    /// <summary>Whoever plays by keys sees the work. Mouse and F1 bring the controls back.</summary>
    [Fact]
    public void After_the_first_job_the_controls_are_there_only_while_the_mouse_uses_them()
    {
        KrUIVirtualInputContainer digger = Layout(KrMachineDriveType.Track, InputElement.Thumbstick_Left | InputElement.Thumbstick_Right);
        // Preferences saved by an earlier test could decide whether the controls are shown, so
        // they are deleted before the profile is chosen.
        KrPlayerPrefs.DeleteKey("hud_help");
        KrPlayerPrefs.DeleteKey("hud_mouse");
        KrProfileManager.Init();
        try
        {
            KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
            Hud.EnableController(true);
            Assert.True(KrUIHUDController.HelpActive, "the first job shows them");
            // Finishing this mission is what ends the first job; the HUD takes it into account at
            // the EnableController that follows.
            KrProfileManager.ActiveProfile.IncreaseFinishedMission(KrMissionManager.START_TUTORIAL_ID, 60, isTutorial: false);
            Hud.EnableController(true);
            Frames();
            Hud.SetupControls(KrMachineState.Drive, digger);
            Assert.Equal((false, InputElement.Undefined), (KrUIHUDController.HelpActive, Shown()));

            // Moving the mouse brings the sticks back at the next SetupControls. Once it has
            // rested in the middle for 3 seconds they go without a further call.
            Mouse.MoveTo(new Vector2(0.1f, 0.1f) * Display.Size);
            Frames(2);
            Hud.SetupControls(KrMachineState.Drive, digger);
            Assert.Equal(InputElement.Thumbstick_Left | InputElement.Thumbstick_Right, Shown());
            Mouse.MoveTo(new Vector2(0.5f, 0.6f) * Display.Size);
            Pass(3);
            Assert.Equal(InputElement.Undefined, Shown());

            KrUIHUDController.HelpActive = true;
            Hud.SetupControls(KrMachineState.Drive, digger);
            Assert.Equal(InputElement.Thumbstick_Left | InputElement.Thumbstick_Right, Shown());
        }
        finally
        {
            KrUIHUDController.HelpActive = true;
            KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        }
    }

    /// <summary>It only comes back together with the controls.</summary>
    [Fact]
    public void What_a_hook_finds_brings_nothing_back_into_a_cleared_view()
    {
        const InputElement OfHook = InputElement.Button_SpecialAction | InputElement.Slider_Horizontal;
        // Three seconds of rest in the middle let the effect of the mouse movement run out;
        // otherwise the mouse, not HelpActive, could bring the controls up.
        Mouse.MoveTo(Display.Size / 2);
        Pass(3);
        try
        {
            foreach (var (isCleared, expected) in new[] { (true, InputElement.Undefined), (false, OfHook) })
            {
                KrUIHUDController.HelpActive = !isCleared;
                Frames(2);
                Hud.SetupSpecialActionButton(setActive: true, setEnabled: true, KrMachineCategory.Hook);
                Hud.SetupHorizontalSlider(setActive: true, setEnabled: true);
                Assert.Equal(expected, Shown() & OfHook);
            }
        }
        finally
        {
            KrUIHUDController.HelpActive = true;
        }
    }

    /// <summary>A crane's button stayed on the screen in the loader that its driver sat in next.</summary>
    [Fact]
    public void The_button_of_a_hook_goes_with_its_machine_also_where_the_other_controls_are_hidden()
    {
        // Hides the ordinary controls; the hook's button doesn't depend on this. Setting up the
        // next machine with an empty layout has to remove the button nevertheless.
        Hud.SetVirtualInputsActive(false);
        Hud.SetupSpecialActionButton(setActive: true, setEnabled: true, KrMachineCategory.Hook);
        Assert.Equal(InputElement.Button_SpecialAction, Shown());
        Hud.SetupControls(KrMachineState.Drive, Layout(KrMachineDriveType.Wheel, InputElement.Undefined));
        Assert.Equal(InputElement.Undefined, Shown());
    }

    /// <summary>The size of its picture.</summary>
    private static Vector2 InText(string control) => Icons.Find("control_" + control)!.Size;

    /// <summary>
    /// The next task was to drive to the dealer's, and there was nothing to drive with. Later, one touch of a key was enough for that.
    /// </summary>
    [Fact]
    public void Who_drives_by_mouse_keeps_the_controls_after_the_first_job_until_he_hides_them()
    {
        KrUIVirtualInputContainer digger = Layout(KrMachineDriveType.Track, InputElement.Thumbstick_Left | InputElement.Thumbstick_Right);
        KrPlayerPrefs.DeleteKey("hud_help");
        KrPlayerPrefs.DeleteKey("hud_mouse");
        KrProfileManager.Init();
        try
        {
            KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
            Hud.EnableController(true);
            Hud.SetupControls(KrMachineState.Drive, digger);
            Frames(2);
            // The size of the picture tells the key version of a control's icon from the mouse
            // version; the comparison works only because the two differ in size.
            Vector2 key = InText("LeftUp");
            Mouse.MoveTo(Hud.leftStick.rTrans.OnScreen.Center);
            Buttons.Press(KeyCode.MouseLeft);
            Frames(2);
            Buttons.Release(KeyCode.MouseLeft);
            Frames(2);
            Assert.NotEqual(key, InText("LeftUp")); // hints told him keys
            KrProfileManager.ActiveProfile.IncreaseFinishedMission(KrMissionManager.START_TUTORIAL_ID, 60, isTutorial: false);
            Hud.EnableController(true);
            Assert.True(KrUIHUDController.HelpActive);

            // One key switches the pictures in the hints back to keys, but doesn't take the
            // controls away: they stay until HelpActive is set to false, which the next
            // EnableController respects.
            Buttons.Press(KeyCode.W);
            Frames(2);
            Buttons.Release(KeyCode.W);
            Frames(2);
            Assert.Equal(key, InText("LeftUp"));
            Hud.EnableController(true);
            Assert.True(KrUIHUDController.HelpActive, "he has used a key in between");

            KrUIHUDController.HelpActive = false;
            Hud.EnableController(true);
            Assert.False(KrUIHUDController.HelpActive, "he has hidden them");
        }
        finally
        {
            KrUIHUDController.HelpActive = true;
            KrPlayerPrefs.DeleteKey("hud_mouse");
            KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        }
    }

    [Fact]
    public void A_blocked_direction_does_not_light_up()
    {
        Hud.rightStick.SetActive(active: true, routeEnabled: true);
        Hud.BlockAxisPositive(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, block: true);
        // Points up and right at once. Up is blocked and keeps its start colour, while right gets
        // the hover colour.
        Hud.rightStick.SimulateHover(Vector2.One);
        Assert.Equal((Hud.rightStick.iconStartColor, Hud.rightStick.iconHoverColor),
            (Hud.rightStick.iconTop!.Color, Hud.rightStick.iconRight!.Color));
    }

    /// <summary>Over a pallet at the merchant's, A had two names, or the hook's button had none.</summary>
    [Fact]
    public void A_leads_to_the_place_only_while_the_hook_has_nothing_to_take()
    {
        EventSystem.Device = UsedDevice.Gamepad;
        KrUIHUDHelpTemplate place = KrUIHUDController.AddHelpItem(
            KrUIHUDHelpController.HelpType.LocationMenu, Kr.Localization.KrText.BuildingMerchant, KrMenuControllerButtons.A)!;
        // Goes to the pallet and back, so both changes are tried: the help line for the place has
        // to vanish when the hook's button appears and to return after it.
        foreach (bool isOverPallet in new[] { false, true, false })
        {
            Hud.SetupSpecialActionButton(isOverPallet, isOverPallet, KrMachineCategory.Hook);
            Hud.UpdateHUDHelper();
            Assert.Equal((!isOverPallet, isOverPallet), (place.Object.ActiveSelf, Hud.vInputSpecialAction.Object.ActiveSelf));
        }
    }

    [Fact]
    public void There_is_one_line_of_help_for_each_action()
    {
        KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.RotateCargo, Kr.Localization.KrText.Controls_HookRotate,
            KrMenuControllerButtons.B, KrMenuControllerButtons.RightStick);
        // The same type again with another button. One removal must leave no line, so the second
        // RemoveHelpItem returns false; a doubled line would still be found there.
        KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.RotateCargo, Kr.Localization.KrText.Controls_HookRotate,
            KrMenuControllerButtons.X);
        Assert.True(KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.RotateCargo));
        Assert.False(KrUIHUDController.ItemActive(KrUIHUDHelpController.HelpType.RotateCargo));
        Assert.False(KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.RotateCargo));
    }
}
