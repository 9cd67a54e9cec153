/*
 * Drives toggles, sliders, scroll views, input fields and dropdowns with simulated pointer, wheel,
 * keys and typing, and checks their values, events and the selection. Each test builds its
 * controls under Root, partly through PutControl, PutList and PutField, and then acts step by
 * step, so later asserts depend on the state earlier steps left. Controls are placed by their
 * distance from the top, but the pointer's y counts from the bottom of a view 300 high: a control
 * at 0 with height 20 has its middle at 290.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class CanvasControlTests : CanvasTest
{
    /// <summary>
    /// The control is added to an image's object, which gives it a rectangle and something for the
    /// pointer to hit.
    /// </summary>
    private T PutControl<T>(float x, float y, float width, float height) where T : Selectable, new() =>
        Put<Image>(Root, x, y, width, height, typeof(T).Name).Object.Add<T>();

    [Fact]
    public void Of_a_group_only_one_is_on()
    {
        ToggleGroup group = Root.Add<ToggleGroup>();
        Toggle[] toggles = [.. Enumerable.Range(0, 3).Select(i => PutControl<Toggle>(i * 50, 0, 40, 40))];
        List<string> told = [];
        for (int i = 0; i < 3; i++)
        {
            // A copy for each round: the listeners run after the loop, and had they captured i
            // itself, all of them would report 3.
            int n = i;
            toggles[i].Group = group;
            toggles[i].Changed += on => told.Add($"{n} {on}");
        }
        bool isShownOn = false;
        // Shown hears of the quiet change as well, while Changed does not: told holds no "0 True"
        // below.
        toggles[0].Shown.Add(on => isShownOn = on);
        toggles[0].SetQuietly(true);
        Assert.True(isShownOn);
        Click(Middle(toggles[1]));
        Assert.False(isShownOn);
        Assert.Equal(["0 False", "1 True"], told);
        // A second click on the toggle that is on leaves it on, as the group must keep one. With
        // AllowsNone the same click turns it off.
        Click(Middle(toggles[1]));
        Assert.Equal(toggles[1], group.FirstOn);
        group.AllowsNone = true;
        Click(Middle(toggles[1]));
        Assert.Null(group.FirstOn);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_keeps_its_limits()
    {
        Slider slider = PutControl<Slider>(100, 0, 100, 20);
        SceneObject track = Put<Image>(slider.Object, 0, 0, 100, 20, "Track").Object;
        Image handle = track.AddChild<Image>("Handle");
        handle.UiRect.Pin(new(0, 0.5f), new(0.5f), Vector2.Zero, new(20, 0));
        // The range is 1.5 long on a track from x 100 to 200, so 0.25 puts the handle's middle at
        // 150.
        slider.Min = -0.5f;
        slider.Max = 1;
        slider.Handle = handle.UiRect;
        List<float> told = [];
        slider.SetQuietly(0.25f);
        slider.Changed += told.Add;

        Point(new(155, 290)); // on the handle, five beside its middle
        Down();
        Assert.Equal(0.25f, slider.Value);
        // The grip of five beside the middle is kept: 185 - 5 = 180 is 0.8 of the track, and -0.5
        // + 0.8 * 1.5 = 0.7.
        Point(new(185, 290));
        Assert.Equal(0.7f, slider.Value, 3);
        // Far off the slider in both directions, the drag still holds and the value stops at Max.
        Point(new(390, 100));
        Assert.Equal(1, slider.Value);
        Up();
        // 110 is a tenth of the track: -0.5 + 0.15 = -0.35.
        Click(new(110, 290)); // beside the handle: it comes there
        Assert.Equal(-0.35f, slider.Value, 3);
        slider.Value = -7;
        Assert.Equal(-0.5f, told[^1]);
        // Setting the value it already has tells nobody, so told keeps four entries: 0.7, 1, -0.35
        // and -0.5.
        slider.Value = -0.5f;
        Assert.Equal(4, told.Count);
        slider.Select();
        // One key press moves by a tenth of the range, 0.15.
        Tap(KeyCode.RightArrow);
        Assert.Equal(-0.35f, slider.Value, 3);
    }

    /// <summary>
    /// Builds a window 100 by 100 at the top left, with content hung from its upper left corner.
    /// What can be scrolled is length - 100; VerticalPosition is 1 at the top and 0 at the end.
    /// </summary>
    private ScrollView PutList(float length)
    {
        ScrollView list = Put<Image>(Root, 0, 0, 100, 100, "List").Object.Add<ScrollView>();
        list.Object.Add<Mask>();
        Image content = list.Object.AddChild<Image>("Content");
        content.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(100, length));
        list.Content = content.UiRect;
        list.Horizontal = false;
        return list;
    }

    [Fact]
    public void A_list_goes_on_by_a_page_and_takes_the_selection_along()
    {
        ScrollView list = PutList(300);
        Button[] rows = [.. Enumerable.Range(0, 10).Select(i => PutButton(0, 30 * i, 100, 30, list.Content!.Object))];
        Frame();
        Assert.False(list.TurnPage(-1));
        Assert.True(list.TurnPage(1));
        // Of 300 there are 200 to scroll, and a page moves by 90, a little less than the window: 1
        // - 90 / 200 = 0.55.
        Assert.Equal(0.55f, list.VerticalPosition, 2);
        rows[4].Select();
        Assert.True(list.TurnPage(1));
        // The selection keeps its place in the window. Row 4 has its middle at 135, 45 below the
        // window's top; after 90 more that place is at 225, the middle of row 7.
        Assert.Equal(rows[7].Object, EventSystem.Current!.Selected);
        // Just 20 are left to scroll, so the list stops at its end and the last row is selected. A
        // further page has nowhere to go and returns false.
        Assert.True(list.TurnPage(1));
        Assert.Equal((0, rows[9].Object), (list.VerticalPosition, EventSystem.Current!.Selected));
        Assert.False(list.TurnPage(1));
    }

    [Fact]
    public void A_stick_reads_on_in_a_list_and_keeps_the_selection_in_sight()
    {
        ScrollView list = PutList(300);
        Button[] rows = [.. Enumerable.Range(0, 10).Select(i => PutButton(0, 30 * i, 100, 30, list.Content!.Object))];
        Frame();
        rows[1].Select();
        list.Scroll(-20);
        // 20 of 200 are scrolled. Row 1 spans 30 to 60 and is still wholly in the window, so it
        // stays selected.
        Assert.Equal((0.9f, rows[1].Object), (list.VerticalPosition, EventSystem.Current!.Selected));
        list.Scroll(-40);
        // Now the window begins at 60, where row 1 ends, and the selection passes to row 2, the
        // nearest in sight.
        Assert.Equal((0.7f, rows[2].Object), (list.VerticalPosition, EventSystem.Current!.Selected));
        list.Scroll(-1000);
        Assert.Equal(0, list.VerticalPosition);
        list.Scroll(1000);
        Assert.Equal(1, list.VerticalPosition);
    }

    /// <summary>The view held on to the selection, which had come to its edge, and the list stood still.</summary>
    [Fact]
    public void A_stick_pushed_very_little_reads_to_the_end_of_a_list_that_follows_the_selection()
    {
        ScrollView list = PutList(300);
        list.FollowsSelection = true;
        Button[] rows = [.. Enumerable.Range(0, 10).Select(i => PutButton(0, 30 * i, 100, 30, list.Content!.Object))];
        Frame();
        Tap(KeyCode.DownArrow); // keys show where the focus is
        rows[0].Select();
        Assert.True(EventSystem.ShowsFocus);
        // At one unit a push, the 200 to scroll need 200 frames; twice as many leave room, but a
        // list held back by its selection would still fall short.
        for (int i = 0; i < 400; i++)
        {
            list.Scroll(-1);
            Frame();
        }
        Assert.Equal(0, list.VerticalPosition, 0.1f);
    }

    [Fact]
    public void A_list_is_dragged_rolls_on_and_springs_back()
    {
        ScrollView list = PutList(500);
        Button row = PutButton(0, 0, 100, 30, list.Content!.Object);
        int clicks = 0;
        List<float> places = [];
        row.Clicked += () => clicks++;
        list.Changed += p => places.Add(p.Y);
        Frame();
        Assert.Equal(1, list.VerticalPosition);

        Point(new(50, 290));
        Down();
        // The finger moves up by 50, of which 40 count, and the content follows it, so the
        // position falls from 1 towards 0.
        for (int y = 290; y <= 340; y += 10) Point(new(50, y));
        float held = list.VerticalPosition;
        Assert.Equal(1 - 40 / 400f, held, 2); // the first ten pixels make it a drag
        Up();
        Assert.True(list.Velocity.Y > 100);
        // Long enough for the roll to die out. The press began on the row, yet having become a
        // drag it must not click it.
        Frame(200);
        Assert.True(list.VerticalPosition < held - 0.05f);
        Assert.Equal(Vector2.Zero, list.Velocity);
        Assert.Equal(0, clicks);
        Assert.Equal(list.VerticalPosition, places[^1]);

        list.VerticalPosition = 0;
        Point(new(50, 210));
        Down();
        // Dragging on past the end: 70 counted pixels would give -0.175 if the list followed
        // freely, so the range shows that it resists. After release it returns to 0.
        for (int y = 210; y <= 290; y += 10) Point(new(50, y));
        Assert.InRange(list.VerticalPosition, -0.15f, -0.02f);
        Up();
        Frame(100);
        Assert.Equal(0, list.VerticalPosition, 2);
        Assert.Equal(Vector2.Zero, list.Velocity);
    }

    [Fact]
    public void A_list_shows_what_it_is_asked_to_and_its_scrollbar_agrees()
    {
        ScrollView list = PutList(500);
        Scrollbar bar = PutControl<Scrollbar>(110, 0, 10, 100);
        bar.Handle = bar.Object.AddChild<Image>("Handle").UiRect;
        list.VerticalBar = bar;
        bar.Handle.Stretch();
        SceneObject part = Put<Image>(list.Content!.Object, 0, 300, 100, 40).Object;
        list.Show(part.UiRect);
        Frame();
        // The part ends at 340 in the content, so the list scrolls by 240, just enough to set its
        // lower edge on the window's, at 300 - 100 = 200.
        Assert.Equal(200, part.UiRect.OnScreen.Y, 1);
        // The handle's share is window to content, 100 / 500.
        Assert.Equal(0.2f, bar.Size, 3);
        Assert.Equal(list.VerticalPosition, bar.Value, 3);

        Point(Middle(bar.Handle.Object.Get<Image>()!));
        Down();
        Point(new(115, 0));
        Up();
        Assert.Equal(0, list.VerticalPosition, 3);
        list.VerticalPosition = 1;
        Mouse.MoveTo(new(50, 250));
        Mouse.Scroll(new(0, -1));
        Frame();
        // One notch of the wheel moves the content by 80.
        Assert.Equal(1 - 80 / 400f, list.VerticalPosition, 3);

        // This list covers the first and takes the wheel. Its content is shorter than the window,
        // so there is nothing to scroll and its top stays at 300.
        ScrollView small = PutList(40);
        Mouse.Scroll(new(0, 5));
        Frame(20);
        Assert.Equal(300, small.Content!.OnScreen.YMax, 1);
    }

    private InputField PutField()
    {
        InputField field = PutControl<InputField>(0, 0, 200, 40);
        field.Label = Put<Text>(field.Object, 0, 0, 200, 40);
        field.Label.Size = 20;
        field.Label.Wraps = false;
        return field;
    }

    [Fact]
    public void A_name_is_typed_corrected_and_finished()
    {
        InputField field = PutField();
        Button below = PutButton(0, 100);
        List<string> ended = [];
        field.CharacterLimit = 6;
        // Returning '\0' drops the character; any other result is what gets typed.
        field.Validate = (_, _, c) => c == '#' ? '\0' : char.ToUpperInvariant(c);
        field.Ended += ended.Add;
        Click(Middle(field));
        Assert.True(field.IsFocused && Keyboard.IsTyping);

        Keyboard.Type("a#bcd");
        Frame();
        Tap(KeyCode.LeftArrow);
        Tap(KeyCode.Backspace);
        // The text was ABCD; the caret went before D and C was erased. X, Y and Z go in after AB,
        // which makes six characters, so the limit refuses the last one.
        Keyboard.Type("xyz!");
        Frame();
        Assert.Equal("ABXYZD", field.Value);
        Assert.Equal("ABXYZD", field.Label!.Content);
        // Escape takes back what was typed since the field was entered, and Ended reports the old,
        // empty text. The field stays selected, so Return starts typing again.
        Tap(KeyCode.Escape);
        Assert.Equal(["" ], ended);
        Assert.False(Keyboard.IsTyping);

        Tap(KeyCode.Return);
        Keyboard.Type("m");
        Frame();
        Tap(KeyCode.DownArrow); // leads on, and ends the typing
        Assert.Equal(["", "M"], ended);
        Assert.Equal(below.Object, Events.Selected);
    }

    [Fact]
    public void Marked_text_is_replaced_and_numbers_stay_numbers()
    {
        InputField field = PutField();
        field.Value = "old name";
        field.Select(); // marks all
        Keyboard.Type("new");
        Frame();
        Assert.Equal("new", field.Value);
        // Shift is held while Home is tapped, which marks everything before the caret, so the next
        // typing replaces it.
        Buttons.Press(KeyCode.LeftShift);
        Tap(KeyCode.Home);
        Buttons.Release(KeyCode.LeftShift);
        field.Kind = TypedKind.WholeNumber;
        // A minus counts at the front alone, and the letter and the point are dropped, which
        // leaves -125. As a password its four characters show as four dots.
        Keyboard.Type("-1x2.5-");
        Frame();
        Assert.Equal("-125", field.Value);
        field.Kind = TypedKind.Password;
        Assert.Equal("••••", field.Label!.Content);
    }

    [Fact]
    public void A_choice_opens_takes_one_and_closes()
    {
        // It spans 70 to 100 from the bottom, and three options of 40 need 120, more than there is
        // below it.
        Dropdown choice = PutControl<Dropdown>(0, 200, 100, 30); // near the lower edge: the list opens upwards
        choice.Options = ["one", "two", "three"];
        choice.MakeList = anchor =>
        {
            Image list = anchor.AddChild<Image>("List");
            // The height starts at 0 and comes from the options, through the layout and the
            // fitting.
            list.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(100, 0));
            list.Object.Add<VerticalLayout>();
            list.Object.Add<FitToContent>();
            return list.Object;
        };
        choice.MakeOption = (list, name) =>
        {
            Image option = list.AddChild<Image>(name);
            option.Object.Add<LayoutElement>(e =>
            {
                e.PreferredWidth = 100;
                e.PreferredHeight = 40;
            });
            return option.Object.Add<Button>();
        };
        List<int> told = [];
        choice.Changed += told.Add;
        Click(Middle(choice));
        Assert.True(choice.IsOpen);
        Assert.Equal("one", Events.Selected!.Name);
        Assert.True(Events.Selected.Parent!.UiRect.OnScreen.Y >= -0.1f);
        Tap(KeyCode.DownArrow);
        Tap(KeyCode.Return);
        Assert.Equal([1], told);
        Assert.False(choice.IsOpen);
        Assert.Equal(choice.Object, Events.Selected);

        // Escape and a click elsewhere both close the list without a choice, so told still holds
        // the single entry from before.
        Click(Middle(choice));
        Tap(KeyCode.Escape);
        Assert.False(choice.IsOpen);
        Click(Middle(choice));
        Click(new(300, 280));
        Assert.False(choice.IsOpen);
        Assert.Equal([1], told);
    }
}
