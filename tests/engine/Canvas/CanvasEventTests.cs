/*
 * Checks how pointer, touch, key and gamepad input reaches objects through the event system, and
 * how the selection moves between controls. Ear components write the pointer events they get into
 * one shared list, and reading Heard returns and empties it, so each assert sees what happened
 * since the last reading. Other tests place buttons, count their clicks or look at Events.Selected
 * after each step. The neighbour tests mostly ask the Find methods directly, without input. Steps
 * build on each other, so their order within a test matters.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class CanvasEventTests : CanvasTest
{
    /// <summary>Notes every pointer event of its object.</summary>
    private sealed class Ear : Component, IPointerEnterHook, IPointerExitHook, IPointerDownHook, IPointerUpHook, IPointerClickHook
    {
        /// <summary>
        /// One list for all ears keeps the order of events between different objects. Being static
        /// it outlives a test, so a test must read Heard after its last event or leave entries for
        /// the next.
        /// </summary>
        public static readonly List<string> Heard = [];

        public void OnPointerEnter(PointerEvent e) => Heard.Add($"enter {Name}");

        public void OnPointerExit(PointerEvent e) => Heard.Add($"exit {Name}");

        public void OnPointerDown(PointerEvent e) => Heard.Add($"down {Name}");

        public void OnPointerUp(PointerEvent e) => Heard.Add($"up {Name}");

        public void OnPointerClick(PointerEvent e) => Heard.Add($"click {Name} {e.ClickCount}");
    }

    /// <summary>
    /// Reading has a side effect: it empties the list. Read it once for each step and compare the
    /// result, as a second reading gives an empty text.
    /// </summary>
    private static string Heard
    {
        get
        {
            string all = string.Join(", ", Ear.Heard);
            Ear.Heard.Clear();
            return all;
        }
    }

    private static Image PutEar(SceneObject parent, float x, float width, string name)
    {
        Image image = Put<Image>(parent, x, 0, width, 100, name);
        image.Object.Add<Ear>();
        return image;
    }

    [Fact]
    public void The_pointer_enters_presses_and_leaves()
    {
        Image plate = PutEar(Root, 0, 200, "plate");
        Image left = PutEar(plate.Object, 0, 50, "left");
        Image right = PutEar(plate.Object, 100, 50, "right");
        Point(Middle(left));
        // Entering a child enters its parent too, the inner one first.
        Assert.Equal("enter left, enter plate", Heard);
        Point(Middle(right));
        // The plate hears nothing here, since the pointer goes from one of its children to another
        // and never leaves it.
        Assert.Equal("exit left, enter right", Heard);
        Down();
        Up();
        Assert.Equal("down right, up right, click right 1", Heard);
        Click(Middle(right));
        // A second click soon after the first on the same object carries the count 2.
        Assert.Equal("down right, up right, click right 2", Heard);
        Frame(20);
        Down();
        Point(Middle(left));
        Up();
        // The release goes to the object that was pressed, not to the one now under the pointer,
        // and there is no click because the two differ.
        Assert.Equal("down right, exit right, enter left, up right", Heard);
        Point(new(390, 10));
        Assert.Equal("exit left, exit plate", Heard);
    }

    [Fact]
    public void A_finger_sliding_onto_another_button_can_click_it()
    {
        Image from = PutEar(Root, 0, 50, "from"), to = PutEar(Root, 100, 50, "to");
        Point(Middle(from));
        Down();
        Point(Middle(to));
        ((StandardInputModule)Events.Get<InputModule>()!).Pointer(PointerEvent.Mouse).Pressed = to.Object;
        // Read for its side effect alone, to drop the events so far. The call is there because C#
        // doesn't accept a bare property as a statement.
        Heard.ToString();
        Up();
        // The release follows the pointer's Pressed object. That was set to the second button,
        // which also lies under the finger, so it gets the click as well.
        Assert.Equal("up to, click to 1", Heard);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_finger_that_the_system_takes_away_presses_nothing(bool isTakenAway, int clicks)
    {
        Button button = PutButton(0, 0);
        int clicked = 0;
        button.Clicked.Add(() => clicked++);
        Touches.Press(7, Middle(button));
        // A frame between press and release, so that the button is really pressed before the touch
        // ends or is taken away.
        Frame();
        if (isTakenAway) Touches.Cancel(7);
        else Touches.Lift(7, Middle(button));
        Frame(2);
        Assert.Equal(clicks, clicked);
        // Holds in both cases: the press selected the button, and taking the touch away undoes the
        // press but not the selection.
        Assert.Equal(SelectableState.Selected, button.State);            // no longer pressed
    }

    [Fact]
    public void What_lies_on_top_takes_the_press_unless_it_lets_it_through()
    {
        Button below = PutButton(0, 0, 100, 100);
        // Put last and at the same place, the glass lies above the button. A plain image without
        // any listener is enough to stop the press.
        Image glass = Put<Image>(Root, 0, 0, 100, 100);
        int clicks = 0;
        below.Clicked += () => clicks++;
        Click(Middle(below));
        Assert.Equal(0, clicks);

        CanvasGroup group = glass.Object.Add<CanvasGroup>();
        // There are two ways to let the press through, tried in turn: the group's setting, and
        // then the image's own with the group blocking again.
        group.BlocksPointer = false;
        Click(Middle(below));
        Assert.Equal(1, clicks);
        group.BlocksPointer = true;
        glass.IsPointerTarget = false;
        Click(Middle(below));
        Assert.Equal(2, clicks);

        var all = new List<SceneObject>();
        glass.IsPointerTarget = true;
        EventSystem.ObjectsAt(Middle(below), all);
        // The topmost object comes first.
        Assert.Equal([glass.Object, below.Object], all);
        Assert.True(Events.IsPointerOver());
    }

    [Fact]
    public void Nothing_is_hit_outside_a_mask_or_while_the_interface_is_off()
    {
        Image frame = Put<Image>(Root, 0, 0, 50, 50);
        frame.Object.Add<Mask>();
        Button button = PutButton(0, 0, 100, 50, frame.Object);
        int clicks = 0;
        button.Clicked += () => clicks++;
        // On the button, which is 100 wide, but outside the mask, which ends at 50. The later
        // clicks at 20 lie inside both.
        Click(new(80, 280));
        Assert.Equal(0, clicks);
        Events.Enabled = false;
        Click(new(20, 280));
        Assert.Equal(0, clicks);
        // The system is switched off at this point, so the search must include inactive ones. The
        // click made meanwhile is lost, not caught up on: the count ends at 1.
        Scenes.FindAll<EventSystem>(includeInactive: true)[0].Enabled = true;
        Click(new(20, 280));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_listener_that_throws_is_logged_and_the_others_still_hear()
    {
        Button button = PutButton(0, 0);
        int clicks = 0;
        button.Clicked += () => throw new InvalidOperationException("broken");
        button.Clicked += () => clicks++;
        // The listeners belong to the signal object, so an empty one in its place silences the
        // button, and putting the old one back restores them all.
        Signal parked = button.Clicked;
        button.Clicked = new();
        Click(Middle(button));
        Assert.Equal(0, clicks);
        button.Clicked = parked;
        Click(Middle(button));
        Assert.Equal(1, clicks);
        // Exactly one error, from the second click; the first reached the empty signal and could
        // not throw.
        Assert.Contains("broken", Assert.Single(Errors));
    }

    [Fact]
    public void Arrows_and_sticks_walk_to_the_neighbour_and_repeat_while_held()
    {
        Button[] row = [.. Enumerable.Range(0, 8).Select(i => PutButton(i * 45, 0, 40))];
        Button below = PutButton(0, 100, 400);
        row[0].Select();
        Buttons.Press(KeyCode.RightArrow);
        Frame();
        Assert.Equal(row[1].Object, Events.Selected);
        Frame(20); // 0.4 s: the first repeat comes after half a second
        Assert.Equal(row[1].Object, Events.Selected);
        Frame(17); // then ten a second
        Buttons.Release(KeyCode.RightArrow);
        Frame();
        // The key has been held for about 0.76 s at 0.02 s a frame. Repeats at 0.5, 0.6 and 0.7 s
        // lead from 1 to 4, and one either way is allowed for rounding.
        Assert.InRange(Array.IndexOf(row, Events.Selected!.Get<Button>()), 3, 5);

        int pad = Gamepads.Connect("Pad");
        Gamepads.MoveAxis(pad, 1, 1);
        Frame();
        Assert.Equal(below.Object, Events.Selected);
        Assert.Equal(UsedDevice.Gamepad, EventSystem.Device);
        // The stick goes back to the middle first, so that it doesn't lead on while the button is
        // tapped.
        Gamepads.MoveAxis(pad, 1, 0);
        Frame();
        bool pressed = false;
        below.Clicked += () => pressed = true;
        Tap(Gamepads.Code(pad, 0));
        Assert.True(pressed);
    }

    [Fact]
    public void After_a_click_beside_everything_the_first_push_brings_the_selection_back()
    {
        Button a = PutButton(0, 0), b = PutButton(100, 0);
        a.Select();
        Click(new(350, 20));
        Assert.Null(Events.Selected);
        // Without a selection the first key only restores the last one, a, and doesn't move. The
        // second leads on to b.
        Tap(KeyCode.RightArrow);
        Assert.Equal(a.Object, Events.Selected);
        Tap(KeyCode.RightArrow);
        Assert.Equal(b.Object, Events.Selected);
        bool isPressed = false;
        b.Clicked += () => isPressed = true;
        Click(new(350, 20));
        // The same holds for Return: the first brings b back without pressing it, the second
        // presses it.
        Tap(KeyCode.Return);
        Assert.Equal((b.Object, false), (Events.Selected, isPressed));
        Tap(KeyCode.Return);
        Assert.True(isPressed);
        Click(new(350, 20));
        // The last selected control is off and can't be restored, so nothing is selected until
        // SelectStart is set. It picks a control itself and returns true.
        b.Interactable = false;
        Tap(KeyCode.LeftArrow);
        Assert.Null(Events.Selected);
        Events.SelectStart = () =>
        {
            a.Select();
            return true;
        };
        Tap(KeyCode.LeftArrow);
        Assert.Equal(a.Object, Events.Selected);
    }

    [Fact]
    public void Where_a_page_begins_is_shown_before_keys_lead_on()
    {
        Button a = PutButton(0, 0), b = PutButton(100, 0);
        // Sets the start without showing it, so the first key just shows the focus there and the
        // second moves.
        Events.BeginAt(a);
        Tap(KeyCode.RightArrow);
        Assert.Equal((a.Object, true), (Events.Selected, EventSystem.ShowsFocus));
        Tap(KeyCode.RightArrow);
        Assert.Equal(b.Object, Events.Selected);
        // The keys were used last and the focus is visible, so the very next key moves on from a.
        Events.BeginAt(a); // seen at once
        Tap(KeyCode.RightArrow);
        Assert.Equal(b.Object, Events.Selected);
        // Moving the pointer hides the focus again. The click on a then takes the place of the key
        // that would have shown it.
        Point(new(350, 20));
        Events.BeginAt(a);
        Click(Middle(a)); // the player knows where that is
        Tap(KeyCode.RightArrow);
        Assert.Equal(b.Object, Events.Selected);
    }

    [Fact]
    public void Only_the_last_control_on_its_side_leads_to_the_menu_beside_a_page()
    {
        // A strip 80 wide over the full height, at the left of the page's controls.
        SceneObject side = Put<Image>(Root, 0, 0, 80, 300).Object;
        side.Add<SideMenu>();
        Button first = PutButton(0, 0, parent: side), second = PutButton(0, 100, parent: side), last = PutButton(0, 250, parent: side);
        Button tab = PutButton(100, 0, 40), card = PutButton(100, 100, 120), button = PutButton(300, 180);
        // Up and down stay on the page: below the button there is nothing, although the menu's
        // last entry lies further down.
        Assert.Equal((tab, null, null), (card.FindUp(), tab.FindUp(), button.FindDown()));
        // From the button the way left meets the card first. The card and the tab have no control
        // between them and the menu, so they lead to the entry at their own height.
        Assert.Equal((card, second, first), (button.FindLeft(), card.FindLeft(), tab.FindLeft()));
        Assert.Equal((first, last, null), (second.FindUp(), second.FindDown(), last.FindDown()));
        Assert.Equal(card, second.FindRight());
        PutButton(5, 5, 20, parent: card.Object);
        Assert.Equal(second, card.FindLeft()); // what stands on the card itself isn't beside it
    }

    [Fact]
    public void Chosen_neighbours_and_controls_that_are_off_are_respected()
    {
        Button a = PutButton(0, 0), b = PutButton(100, 0), c = PutButton(200, 0);
        Assert.Equal(b, a.FindRight());
        b.Interactable = false;
        Assert.Equal(c, a.FindRight());
        b.Interactable = true;
        // Switched off by its group, the button is passed over just as when it is off itself, and
        // its state says so.
        b.Object.Add<CanvasGroup>().Interactable = false;
        Assert.Equal(c, a.FindRight());
        Assert.Equal(SelectableState.Disabled, b.State);
        // With explicit navigation the directions left unset lead nowhere, even though c lies to
        // the right.
        a.Navigation = new(NavigationMode.Explicit) { Down = c };
        Assert.Null(a.FindRight());
        Assert.Equal(c, a.FindDown());
        // A control without navigation can't be reached either, so b finds nothing to its right.
        c.Navigation = Navigation.None;
        Assert.Null(b.FindRight());
    }

    [Fact]
    public void To_the_side_the_rest_of_the_row_comes_before_what_is_nearer()
    {
        Button a = PutButton(0, 0), far = PutButton(300, 0), near = PutButton(100, 50);
        // The near button is closer but 50 lower, so it isn't in the row. Up and down are where it
        // gets found, from both ends.
        Assert.Equal(far, a.FindRight());
        Assert.Equal(a, far.FindLeft());
        Assert.Equal(near, a.FindDown());
        Assert.Equal(near, far.FindDown());
        // Ending a row closes the way to the right alone; left still works.
        near.EndsRow = true;
        Assert.Null(near.FindRight());
        Assert.Equal(a, near.FindLeft());
    }

    [Fact]
    public void Who_comes_from_elsewhere_enters_a_row_at_its_main_control()
    {
        Button field = PutButton(0, 0), cancel = PutButton(0, 100), back = PutButton(100, 100), next = PutButton(200, 100);
        // The entrance counts for those who come from outside. Straight below the field lies
        // cancel, but the selection lands on next.
        cancel.Entrance = back.Entrance = next;
        field.Select();
        // The sequence is lazy: the moves run while it is compared, each starting where the last
        // one ended. Within the row, left goes to the plain neighbour and ignores the entrance.
        Assert.Equal([next, back, cancel], new[] { MoveDirection.Down, MoveDirection.Left, MoveDirection.Left }.Select(Move));
        // With its entrance off, the row is entered at the nearest control.
        next.Interactable = false;
        field.Select();
        Assert.Equal(cancel, Move(MoveDirection.Down));

        // Sends the move straight to the selected object, without keys or frames, and returns the
        // button selected afterwards.
        static Button? Move(MoveDirection way)
        {
            Dispatch.Move(EventSystem.Current!.Selected!, new MoveEvent { Direction = way });
            return EventSystem.Current.Selected!.Get<Button>();
        }
    }

    [Fact]
    public void The_selection_is_not_changed_while_it_changes()
    {
        Button a = PutButton(0, 0), b = PutButton(100, 0);
        bool wasSelecting = false;
        b.StateChanged.Add(_ =>
        {
            wasSelecting |= Events.IsSelecting;
            // Called from within b's own selection, this must have no effect; otherwise a would
            // end up selected, or the two could call each other without end.
            a.Select();
        });
        b.Select();
        Assert.True(wasSelecting);
        Assert.Equal(b.Object, Events.Selected);
        // Switching off the selected object clears the selection instead of handing it to a
        // neighbour.
        b.Object.SetActive(false);
        Assert.Null(Events.Selected);
    }
}
