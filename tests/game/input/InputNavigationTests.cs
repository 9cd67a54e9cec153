/*
 * Checks how keys and gamepad move through the interface and when the program switches between
 * gamepad and mouse. The constructor puts two controls on a screen, selects the upper one and
 * opens the menu state, which navigation needs. Presses, cancels and changes of input mode all go
 * into one shared list, so a test sees both what happened and in which order.
 */
using Kr;
using Kr.Engine;
using Kr.Events;

namespace Game.Tests;

public sealed class InputNavigationTests : InputFixture
{
    private readonly List<string> told = [];
    private readonly Control upper, lower;

    private sealed class Control : Button, ICancelHook
    {
        /// <summary>
        /// Replaced by the test's own list when the control is created, so both controls write to
        /// the same record.
        /// </summary>
        public List<string> Told = [];

        public override void OnSubmit(UiEvent e) => Told.Add($"{Name} pressed");

        public void OnCancel(UiEvent e)
        {
            e.Use();
            Told.Add($"{Name} cancelled");
        }
    }

    public InputNavigationTests()
    {
        SceneObject screen = UiRect.Create("screen");
        screen.Add<Canvas>();
        upper = Add("upper", 100);
        lower = Add("lower", -100);
        EventSystem.Current!.Select(upper.Object);
        KrEvents.InputModeChanged += Note;
        // Without Menu the selection would not react to keys, as the Game-only case below shows.
        KrAdministration.CurrentState |= KrAdministration.State.Menu;
        Frames(1);

        Control Add(string name, float y)
        {
            // The y offsets put "upper" above "lower", so the down arrow leads from the first to
            // the second.
            SceneObject thing = UiRect.Create(name, screen);
            ((UiRect)thing.Transform).Pin(new(0.5f), new(0.5f), new(0, y), new(200, 80));
            thing.Add<Image>();
            return thing.Add<Control>(c => c.Told = told);
        }
    }

    public override void Dispose()
    {
        KrEvents.InputModeChanged -= Note;
        base.Dispose();
    }

    /// <summary>
    /// Records a switch of mode; the event is static, which is why Dispose has to take this handler
    /// off again.
    /// </summary>
    private void Note(KrInputModeChangedArgs args) => told.Add(args.controllerActive ? "gamepad" : "mouse");

    private static void Press(KeyCode key)
    {
        Buttons.Press(key);
        Frames(1);
    }

    private static void Release(KeyCode key)
    {
        Buttons.Release(key);
        Frames(1);
    }

    [Fact]
    public void The_selected_control_is_pressed_when_the_key_is_let_go()
    {
        Press(KeyCode.Return);
        Assert.Empty(told);
        Release(KeyCode.Return);
        Assert.Equal(["upper pressed"], told);
        Press(KeyCode.Escape);
        Release(KeyCode.Escape);
        Assert.Equal("upper cancelled", told[^1]);
    }

    [Fact]
    public void A_selection_that_moves_on_meanwhile_is_not_pressed()
    {
        // The key goes down on one control and up on another, so neither may take it as a press:
        // not the upper one, which has lost the selection, nor the lower one, which never saw the
        // key go down.
        Press(KeyCode.Return);
        Press(KeyCode.DownArrow);
        Release(KeyCode.Return);
        Assert.Equal(lower.Object, EventSystem.Current!.Selected);
        Assert.Empty(told);
    }

    /// <summary>
    /// The first case shows that Cinematic wins even with Menu set, the second that Game alone is
    /// not enough.
    /// </summary>
    [Theory]
    [InlineData(KrAdministration.State.Menu | KrAdministration.State.Cinematic)]
    [InlineData(KrAdministration.State.Game)]
    public void Nobody_walks_through_menus_while_a_film_runs_or_a_machine_is_driven(KrAdministration.State state)
    {
        KrAdministration.CurrentState = state;
        Press(KeyCode.DownArrow);
        Release(KeyCode.DownArrow);
        Press(KeyCode.Return);
        Release(KeyCode.Return);
        Assert.Equal(upper.Object, EventSystem.Current!.Selected);
        Assert.Empty(told);
    }

    [Fact]
    public void The_program_follows_the_player_to_the_gamepad_and_back()
    {
        int pad = PlugIn();
        // This is the centre of the upper control, 100 above the middle of the screen. The later
        // click therefore lands on a button, and the list shows that it only switches the mode.
        Move(new(640, 460));
        Press(Gamepads.Code(pad, 3));
        Frames(1);
        Release(Gamepads.Code(pad, 3));
        Assert.Equal(["gamepad"], told);
        Press(KeyCode.MouseLeft); // goes back to the mouse, but presses nothing yet
        Assert.Equal(["gamepad", "mouse"], told);
        Gamepads.MoveAxis(pad, 0, 1);
        Frames(2);
        Assert.Equal("gamepad", told[^1]);
        Gamepads.MoveAxis(pad, 0, 0);
        Frames(2);
        // A single pixel is enough to bring the mouse back. The quiet frames after it show that
        // the mode does not flip again, leaving exactly four switches.
        Move(new(641, 460));
        Assert.Equal("mouse", told[^1]);
        Frames(5);
        Assert.Equal(4, told.Count);
    }

    [Fact]
    public void Unplugged_gamepads_leave_the_mouse()
    {
        int pad = PlugIn();
        Press(Gamepads.Code(pad, 3));
        Frames(1);
        // The mode must fall back without any mouse movement, or the player would be left with no
        // working pointer.
        Gamepads.Disconnect(pad);
        Frames(2);
        Assert.Equal(["gamepad", "mouse"], told);
        Assert.True(KrStandaloneInput.UseMouseModule);
    }
}
