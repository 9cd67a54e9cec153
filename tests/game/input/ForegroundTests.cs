/*
 * Checks which layer, from the world through a list up to a question, receives what the player
 * pushes on a gamepad. The constructor closes the start menu, sets the game state and plugs in a
 * pad, and the tests then open windows and move buttons and axes frame by frame. Callbacks of the
 * windows write into told, so a test can see that one answer arrived and nothing else did.
 * WorldInput shows what still gets through to the machine.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrInputManager;

namespace Game.Tests;

/// <summary>What lies in front hears the player, and nothing below it does.</summary>
public sealed class ForegroundTests : InputFixture
{
    private const int ButtonA = 0, ButtonB = 1, ButtonX = 2, ButtonY = 3;

    private readonly List<string> told = [];
    private readonly int pad;

    public ForegroundTests()
    {
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        pad = PlugIn();
        Input.SetActiveControllerSupport(true);
    }

    protected override void BuildScene() => new SceneObject("UI").Add<KrUIManager>();

    private void Press(int button) => Buttons.Press(Gamepads.Code(pad, button));

    private void Release(int button) => Buttons.Release(Gamepads.Code(pad, button));

    /// <summary>
    /// Both halves get two frames of their own, since a press and its release within one frame
    /// might not be noticed.
    /// </summary>
    private void Tap(int button)
    {
        Press(button);
        Frames(2);
        Release(button);
        Frames(2);
    }

    /// <summary>
    /// Two entries, so that there is a row to move to.
    /// </summary>
    private void OpenList() => KrUIWindowController.OpenQuickSelection(
        [Entry(KrMachine.MachineID.KR_SUV), Entry(KrMachine.MachineID.BR_E36_Excavator)], KrUIQuickSelection.QuickSelectionType.Camera);

    private KrUIQuickSelection.ItemData Entry(KrMachine.MachineID id) =>
        new(() => told.Add("chosen"), new KrMachine.MachineData { machineID = id });

    /// <summary>Choosing a view dropped the crane's load, and the truck drove while its driver looked through the list.</summary>
    [Fact]
    public void What_is_pushed_in_a_list_does_nothing_to_the_machine_behind_it()
    {
        OpenList();
        Frames(2);
        Gamepads.MoveAxis(pad, 9, 1);
        Press(ButtonA);
        Frames(2);
        Assert.Equal(0, WorldInput.GetAxis(InputData.AXIS_THROTTLE));
        Release(ButtonA);
        for (int i = 0; i < 3; i++)
        {
            // Looked at in each frame, because the release that chooses an entry would show in the
            // world for a single frame only.
            Frames(1);
            Assert.False(ActionWentUp);
        }
        Assert.Equal(("chosen", KrForeground.World), (Assert.Single(told), Foreground));

        // The trigger was pulled while the list was in front, so it stays without effect after the
        // list has gone. Only letting go and pulling anew reaches the machine.
        Assert.Equal(0, WorldInput.GetAxis(InputData.AXIS_THROTTLE));
        Gamepads.MoveAxis(pad, 9, 0);
        Frames(2);
        Gamepads.MoveAxis(pad, 9, 1);
        Frames(1);
        Assert.Equal(1, WorldInput.GetAxis(InputData.AXIS_THROTTLE));
    }

    [Fact]
    public void Who_holds_the_accelerator_drives_on_when_a_list_has_gone()
    {
        // Here the trigger is pulled before the list opens, so the pull belongs to the world and
        // counts again once the list is closed.
        Gamepads.MoveAxis(pad, 9, 1);
        Frames(1);
        OpenList();
        Frames(2);
        Assert.Equal(0, WorldInput.GetAxis(InputData.AXIS_THROTTLE));
        Tap(ButtonB);
        Assert.Equal((KrForeground.World, 1), (Foreground, WorldInput.GetAxis(InputData.AXIS_THROTTLE)));
    }

    /// <summary>After the map the truck didn't move until its driver let go of the trigger and pulled it again.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void Who_pulls_the_accelerator_while_the_screen_is_black_drives_off_but_not_who_held_it_before(bool isHeldBefore, float drives)
    {
        if (isHeldBefore) Gamepads.MoveAxis(pad, 9, 1);
        Frames(2);
        KrAdministration.GameLoading = true;
        Frames(2);
        // In the second row the axis is at 1 already, so this changes nothing and the pull remains
        // the old one. Only a pull that begins during loading drives off afterwards.
        Gamepads.MoveAxis(pad, 9, 1);
        Frames(2);
        Assert.Equal(0, WorldInput.GetAxis(InputData.AXIS_THROTTLE));
        KrAdministration.GameLoading = false;
        Frames(2);
        Assert.Equal((KrForeground.World, drives), (Foreground, WorldInput.GetAxis(InputData.AXIS_THROTTLE)));
    }

    [Fact]
    public void One_press_closes_one_thing()
    {
        OpenList();
        // The question lies on top of the list, so the first tap may answer only that and must
        // leave the list open.
        KrUIWindowController.ShowConfirmWindow("First?");
        Pass(1);
        Assert.Equal(KrForeground.Question, Foreground);
        Tap(ButtonB);
        Pass(1);
        Assert.Equal(KrForeground.List, Foreground);
        Tap(ButtonB);
        Assert.Equal(KrForeground.World, Foreground);
    }

    /// <summary>The selection went on behind "Sell this machine?", and A drove off in another one.</summary>
    [Theory]
    [InlineData(ButtonA, "kept")]
    [InlineData(ButtonB, "kept")]
    [InlineData(ButtonY, "sold")]
    public void Nothing_behind_a_question_is_reached_until_it_is_answered(int button, string answer)
    {
        Tap(ButtonX); // the player has the gamepad in hand
        KrUIButton behind = KrUIRootElement.NewCanvas("Page", KrUILayer.Menu).AddChild("Drive").Add<KrUIButton>();
        behind.onClick += () => told.Add("driven off");
        behind.Select();
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData("Sell?", "", () => told.Add("sold"),
            () => told.Add("kept"), "Sell", "Cancel") { useSecureConfirm = true });
        Pass(1);
        // The selection must not slip to the page behind, or A would press its button and add
        // "driven off".
        behind.Select(); // a page that fills itself anew
        Frames(2);
        // Pushes both ways with a rest after each, so that every push counts as a new one and
        // could carry the selection out of the question.
        foreach (float push in (float[])[1, 0, -1, 0, 1, 0])
        {
            Gamepads.MoveAxis(pad, 0, push);
            Frames(2);
        }
        Tap(button);
        Pass(1);
        // Exactly one entry shows that the question was answered once and the button behind it was
        // never pressed.
        Assert.Equal((answer, KrForeground.World), (Assert.Single(told), Foreground));
    }

    [Fact]
    public void A_question_that_comes_back_after_loading_is_answered_as_before()
    {
        Tap(ButtonX);
        KrUIWindowController.ShowConfirmWindow("Sell?", "", () => told.Add("sold"), () => told.Add("kept"));
        Pass(1);
        // The question is still open when loading begins; afterwards it has to be in front again
        // and know its callbacks.
        KrAdministration.GameLoading = true;
        Pass(1);
        KrAdministration.GameLoading = false;
        Pass(1);
        Assert.Equal(KrForeground.Question, Foreground);
        Tap(ButtonB);
        Pass(1);
        Assert.Equal("kept", Assert.Single(told));
    }

    /// <summary>A button went down for the view, and a list has opened since: letting go doesn't close that.</summary>
    [Fact]
    public void What_opens_while_a_button_is_held_hears_nothing_of_it()
    {
        Press(ButtonB);
        Frames(2);
        OpenList();
        Frames(2);
        // The list closes on B, but this release belongs to a press from before it opened.
        Release(ButtonB);
        Frames(3);
        Assert.Equal(KrForeground.List, Foreground);
    }

    /// <summary>The list of machines began at its second row.</summary>
    [Fact]
    public void The_push_that_opens_a_list_does_not_move_in_it()
    {
        Gamepads.MoveAxis(pad, 6, -1);
        Frames(1);
        OpenList();
        Frames(5);
        Gamepads.MoveAxis(pad, 6, 0);
        Frames(2);
        // Had the opening push counted, this would be the second of two rows, and the next push
        // could not lead to a later one.
        SceneObject began = EventSystem.Current!.Selected!;
        Gamepads.MoveAxis(pad, 6, -1);
        Frames(2);
        Assert.NotEqual(began, EventSystem.Current.Selected);
        // Either the order among siblings or the height on the screen, where a larger Y is higher,
        // may show that the selection went down.
        Assert.True(began.Transform.SiblingIndex < EventSystem.Current.Selected!.Transform.SiblingIndex
            || began.UiRect.OnScreen.Y > EventSystem.Current.Selected.UiRect.OnScreen.Y);
    }

    [Fact]
    public void Keys_that_move_a_machine_are_no_buttons_of_a_gamepad()
    {
        // Collects what the event for the gamepad's cross reports. The key moves the same axis for
        // the machine but must not raise it.
        List<int> steps = [];
        Input.OnDpadYTrigger += steps.Add;
        Buttons.Press(KeyCode.R);
        Pass(1);
        Assert.Equal((0, 1), (steps.Count, WorldInput.GetAxis(InputData.AXIS_DPAD_VERTICAL)));
        // The same direction from the pad itself is reported once, although it is held for two
        // frames.
        Gamepads.MoveAxis(pad, 6, 1);
        Frames(2);
        Assert.Equal([1], steps);
    }
}
