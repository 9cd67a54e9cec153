/*
 * Tests the building blocks of pages: settings rows, text that scrolls when it lacks room, a slide
 * menu and tabs. The settings tests share one pattern: a row reads the field value through a
 * getter and reports changes to Note, which stores them and adds them to Told. Key presses are
 * sent as move events through Dispatch, as the event system would deliver them. The moving parts
 * are stepped with Frames and Pass at 0.02 seconds a frame, so positions can be checked at known
 * times.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Game.Tests;

public sealed class UiKitTests : UiFixture
{
    private static readonly string[] levels = ["Off", "Low", "High"];

    /// <summary>
    /// Plays the setting behind a row: the row's getter reads it and Note writes it. Changing it
    /// directly is a change that the row has not been told of.
    /// </summary>
    private int value;

    private void Note(int now)
    {
        value = now;
        Told.Add($"{now}");
    }

    private static KrUISettingsEntry NewRow() =>
        KrUISettingsEntry.Build(Kit.On(KrUIRootElement.NewCanvas("Settings", KrUILayer.Menu)), new(0, 0, 1400, KrUISettingsEntry.Height));

    /// <summary>
    /// The move must be marked as used even if the row is blocked or at its end; the tests press in
    /// those states too.
    /// </summary>
    private static void Press(KrUISettingsEntry row, int direction)
    {
        var move = new MoveEvent { Direction = direction < 0 ? MoveDirection.Left : MoveDirection.Right };
        Dispatch.Move(row.Object, move);
        Assert.True(move.IsUsed);
    }

    /// <summary>
    /// A row holds several texts, so the value is recognised by being one of the levels. First
    /// throws if none of them is shown.
    /// </summary>
    private static string TextOf(KrUISettingsEntry row) =>
        row.Object.GetAllInChildren<KrUIText>().Select(t => t.Content).First(levels.Contains);

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, -1)]
    public void A_row_steps_through_its_values_and_stops_at_the_ends(bool isSwitched, int forwards)
    {
        KrUISettingsEntry row = NewRow().SetupText(Note, () => value, KrText.settings_shadows, KrText.Undefined, levels);
        if (isSwitched) row.SwitchButtons();
        // The row starts at 0, so the step backwards must tell nothing. Of the four steps forwards
        // two arrive, at 1 and 2, and two are swallowed at the end. With switched buttons the same
        // happens with left and right exchanged.
        Press(row, -forwards);
        for (int i = 0; i < 4; i++) Press(row, forwards);
        Assert.Equal(["1", "2"], Told);
        Assert.Equal("High", TextOf(row));
    }

    [Fact]
    public void A_blocked_row_shows_its_first_value_and_keeps_its_own()
    {
        value = 2;
        KrUISettingsEntry row = NewRow().SetupText(Note, () => value, KrText.settings_shadows, KrText.Undefined, levels);
        // Blocking changes the text to the first level, while Index stays at 2. The press while
        // blocked is not reported, and after UnBlock the next one goes from 2 to 1, which shows
        // that the real value was kept.
        row.Block();
        Press(row, -1);
        Assert.Equal(("Off", 2, 0), (TextOf(row), row.Index, Told.Count));
        row.UnBlock();
        Assert.Equal("High", TextOf(row));
        Press(row, -1);
        Assert.Equal(["1"], Told);
    }

    [Fact]
    public void A_row_follows_a_setting_that_was_changed_elsewhere_without_telling_it()
    {
        KrUISettingsEntry row = NewRow().SetupText(Note, () => value, KrText.settings_shadows, KrText.Undefined, levels);
        value = 2;
        row.ReadSourceValue();
        Assert.Equal(("High", 0), (TextOf(row), Told.Count));
        // Steps from the value just read, 2, down to 1. Had the row kept its old index of 0, it
        // would already be at its end and tell nothing.
        Press(row, -1);
        Assert.Equal(["1"], Told);
    }

    [Fact]
    public void A_slider_row_reports_whole_numbers_between_its_limits()
    {
        value = 8;
        KrUISettingsEntry row = NewRow().SetupSlider(Note, () => value, 0, 10, KrText.settings_shadows, KrText.Undefined, 1);
        // From 8 the first two presses give 9 and 10; the other two meet the upper limit and must
        // not be reported again.
        for (int i = 0; i < 4; i++) Press(row, 1);
        Assert.Equal(["9", "10"], Told);
    }

    [Fact]
    public void A_custom_row_says_itself_which_way_it_can_go()
    {
        // The callback decides through its ref flags where the row can go next. After the first
        // press up is false, so the second one is not reported although index 2 exists; down is
        // left as it was, and the third press leads back to 0.
        void Choose(int index, ref bool down, ref bool up)
        {
            Told.Add($"{index}");
            up = false;
        }

        KrUISettingsEntry row = NewRow().SetupText(Choose, () => 0, KrText.settings_shadows, KrText.Undefined, levels);
        Press(row, 1);
        Press(row, 1);
        Press(row, -1);
        Assert.Equal(["1", "0"], Told);
    }

    [Fact]
    public void Only_text_too_wide_for_its_frame_moves_there_and_back()
    {
        UiRect frame = Put<CanvasGroup>().UiRect.Pin(Vector2.Zero, Vector2.Zero, Vector2.Zero, new(200, 40));
        LayoutElement content = frame.Object.AddChild<LayoutElement>("Text");
        content.UiRect.Pin(new(0, 0.5f), new(0, 0.5f), Vector2.Zero, new(260, 40));
        KrUIAutoScrollContent scroll = frame.Object.Add<KrUIAutoScrollContent>(s =>
        {
            s.rTransRoot = frame;
            s.rTransContent = content.UiRect;
            s.layoutGroup = content;
            s.directionChangeDelay = 0.5f;
        });
        // Exactly as wide as the frame still counts as fitting, so nothing may move.
        content.PreferredWidth = 200;
        scroll.RefreshLayout(instant: true);
        Assert.Equal(KrUIAutoScrollContent.ScrollState.Off, scroll.CurrentState);

        content.PreferredWidth = 260;
        // Now 60 units are hidden (260 - 200), so the content travels between 0 and -60.
        scroll.RefreshLayout(instant: true);
        List<float> places = [];
        for (int i = 0; i < 200; i++)
        {
            Frames();
            places.Add(content.UiRect.AnchoredPosition.X);
        }
        Assert.Equal((-60f, 0f), (places.Min(), places.Max()));
        // At 0.02 seconds a frame that is 25 frames of rest and 50 of movement, about 75 in all,
        // with a few frames to spare.
        Assert.InRange(places.IndexOf(-60), 73, 80); // half a second's rest, then one second's way
        // The way back needs another 25 + 50 frames and ends near frame 150. Entry 160 of the 200
        // therefore falls into the next rest at the start.
        Assert.Equal(0, places[^40]);
    }

    [Fact]
    public void A_label_without_room_scrolls_until_it_fits()
    {
        Kit page = Kit.On(KrUIRootElement.NewCanvas("Page", KrUILayer.Menu));
        KrUIText label = page.Label<KrUIText>(new(0, 0, 200, 40), "Much longer than its place", Lettering.Strong, Color.White);
        float hidden = LookAt(label);
        Assert.InRange(hidden, 50, 400);
        // The wait grows with the hidden width, one second for every 60 units: 120 hidden units
        // make 2 + 2 + 0.5 = 4.5 seconds. It has to end while the label rests at its far end,
        // where Shift equals the hidden width.
        Pass(2 + hidden / 60 + 0.5f);
        Assert.Equal(hidden, label.Shift, 0.1f);

        label.Content = "Short";
        Assert.Equal((0f, 0f), (LookAt(label), label.Shift));
        Assert.Equal(KrUIAutoScrollContent.ScrollState.Off, label.AutoScroll!.CurrentState);
    }

    /// <summary>Lays the text out, as drawing does, and lets the interface take note.</summary>
    private static float LookAt(Text text)
    {
        // Reading Excess does the layout, so it comes before the frames in which the scrolling
        // reacts to it.
        float hidden = text.Excess;
        Frames(2);
        return hidden;
    }

    [Fact]
    public void A_slide_menu_turns_round_where_it_is()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Slide", KrUILayer.Menu);
        Image back = canvas.AddChild<Image>("Back");
        KrUISlideMenu menu = canvas.AddChild("Panel").Add<KrUISlideMenu>(m =>
        {
            m.moveX = 1;
            m.backgroundImage = back;
            m.animationDuration = 0.2f;
        });
        UiRect panel = menu.Object.UiRect;
        menu.Init();
        menu.Close();
        menu.Open();
        // Half of the animation time. The range is wide because the curve need not be linear; what
        // matters is that the panel is clearly on its way.
        Pass(0.1f);
        float half = panel.AnchoredPosition.X;
        Assert.InRange(half, 10, 90);
        // Turning round in the middle must start from the present place, so the position is
        // compared before any frame passes. A jump to either end would show here.
        menu.Toggle();
        Assert.Equal(half, panel.AnchoredPosition.X);
        Pass(0.3f);
        Assert.Equal((KrUISlideMenu.State.Closed, 0f), (menu.CurrentState, panel.AnchoredPosition.X));
        menu.Toggle();
        Pass(0.3f);
        Assert.Equal((KrUISlideMenu.State.Open, 100f), (menu.CurrentState, panel.AnchoredPosition.X));
    }

    [Fact]
    public void Keys_arrive_at_the_tab_that_is_open()
    {
        Kit kit = Kit.On(KrUIRootElement.NewCanvas("Page", KrUILayer.Menu));
        Tabs tabs = kit.Tabs(new(0, 0, 900, 56), 0);
        tabs.SetNames(["All", "Earthmoving", "Road"], 2);
        Button below = kit.Button(new(0, 100, 200, 64), "Below");
        // "Below" stands under the left end of the tab row, yet up must lead to "Road", the tab
        // with index 2 that is open, and not to the nearest one.
        below.Select();
        Frames(2);
        Assert.Equal("Road", Move(MoveDirection.Up));
        Assert.Equal("Earthmoving", Move(MoveDirection.Left));
        Assert.Equal("Below", Move(MoveDirection.Down));

        // "Money" lies above the tab row and directly over "Far card". Up from the card must stop
        // at the tabs instead of skipping them.
        kit.Button(new(700, -100, 200, 64), "Money");
        kit.Button(new(700, 100, 200, 64), "Far card").Select();
        Frames(2);
        Assert.Equal("Road", Move(MoveDirection.Up));

        // Sends one move to whatever is selected and returns the name of what is selected
        // afterwards, so each call goes on from where the last one ended.
        static string Move(MoveDirection way)
        {
            Dispatch.Move(EventSystem.Current!.Selected!, new MoveEvent { Direction = way });
            return EventSystem.Current.Selected!.Name;
        }
    }
}
