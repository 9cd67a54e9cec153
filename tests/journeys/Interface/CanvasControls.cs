/*
 * Begin builds a page in code, with a card of single controls on the left and a list of twenty
 * rows on the right, and Play then works it with one input device after another. The callbacks of
 * the controls write what happened into a shared list of texts, and the checks take those texts
 * out again. The three Use methods depend on their order, because each goes on from the values and
 * the selection that the one before has left.
 */
using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

/// <summary>A page with every kind of control, used with the mouse, the keyboard and a gamepad.</summary>
public sealed class CanvasControls : Journey
{
    /// <summary>
    /// What the callbacks have reported and no check has yet taken out. Whatever is left over can
    /// spoil a later check that nothing was heard.
    /// </summary>
    private readonly List<string> heard = [];
    private Button accept = null!, delete = null!;
    private Toggle lights = null!;
    private Slider volume = null!;
    private Stepper shadows = null!;
    private InputField company = null!;
    private Dropdown language = null!;
    private ScrollView machines = null!;
    private Tabs tabs = null!;
    private CanvasGroup page = null!;

    protected override void Begin()
    {
        KrTextManager.Init(force: true); // the legend names what the selected control does
        var events = new SceneObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardInputModule>();
        SceneObject canvas = Kit.NewCanvas("Page");
        Image back = canvas.AddChild<Image>("Background");
        back.UiRect.Stretch();
        back.Color = Palette.Control;
        Kit ui = Kit.On(canvas);
        // What remains of the page. Each cut takes a strip off it, so the order of the calls below
        // is the layout: head, tabs, legend, left card, and the list in what is left.
        Area rest = Kit.Page;
        ui.PageHead(ref rest, "Controls");
        ui.Money(Kit.Page, "1.284.500");
        tabs = ui.Tabs(rest.CutTop(56, 36), 0, "All", "Earthmoving", "Lifting");
        tabs.Changed.Add(i => heard.Add($"tab {i}"));
        ui.Legend(rest.CutBottom(52, 32), ("A", "Press"), ("B", "Back"));
        Kit group = ui.Group(rest, "Body");
        page = group.Fader;
        BuildCard(group.Card(rest.CutLeft(852, 24)));
        BuildList(group.Card(rest));
    }

    private void BuildCard(Kit card)
    {
        Area inside = card.Area.Inset(32, 28);
        card.Label(inside.CutTop(44, 4), "Your company", Lettering.Heading, Palette.Text);
        string yellow = KrUIHelper.GetColoredString("excavator", Palette.Yellow);
        card.Paragraph(ref inside, $"Start small: one {yellow}, one loan, and a pit that must be dry before the rain comes.",
            Lettering.Small, Palette.SoftText, gap: 20);
        Area row = inside.CutTop(72, 20);
        company = card.Field(row.CutLeft(460, 24), "", "Name of the company");
        // A character of zero means that nothing is entered, so "Okafor #1" becomes "Okafor 1",
        // which UseKeys expects.
        company.Validate = (_, _, c) => c == '#' ? '\0' : c;
        company.Ended.Add(name => heard.Add($"name {name}"));
        language = card.Choice(row, ["English", "Deutsch", "Русский"], 0, i => heard.Add($"language {i}"));
        // Begins at index 1, "Low". UseMouse steps it to 2 and UseKeys back to 1.
        shadows = card.Setting(inside.CutTop(84, 12), "Shadows", ["Off", "Low", "High"], 1, i => heard.Add($"shadows {i}"), 400);
        row = inside.CutTop(64, 20);
        card.Label(row.CutLeft(180, 12), "Lights", Lettering.Body, Palette.Text);
        lights = card.Switch(row.X, row.MiddleY, false, on => heard.Add($"lights {on}"));
        // The strip isn't used: it only skips the room that the switch takes up.
        row.CutLeft(120);
        card.Label(row.CutLeft(120, 12), "Volume", Lettering.Body, Palette.Text);
        volume = card.Slider(row, 0, 10, 5, v => heard.Add($"volume {v}"), whole: true);
        Area[] buttons = inside.CutBottom(Kit.ButtonHeight).Columns(2, 24);
        delete = card.Button(buttons[0], "Delete", () => heard.Add("delete"), Rank.Danger);
        accept = card.Button(buttons[1], "Accept", () => heard.Add("accept"), Rank.Main, "x50_Icons_check", "A");
    }

    private void BuildList(Kit card)
    {
        Area inside = card.Area.Inset(28, 24);
        machines = card.List(inside with { Width = inside.Width - 12 });
        for (int i = 1; i <= 20; i++)
        {
            // A copy for the callback below. The loop has a single i, which is 21 when a row is
            // pressed, so without the copy all rows would report "machine 21".
            int number = i;
            Kit row = Kit.Row(machines, 96, $"Machine {i}");
            Image plate = row.Plate(row.Area, Palette.Raised);
            Kit on = row.In(plate, row.Area);
            on.Icon("x50_Icons_Excavator", 56, 48, 56, Palette.Yellow);
            on.Label(new(108, 14, 400, 40), $"Excavator {i}", Lettering.Strong, Palette.Text);
            on.Bar(new(108, 64, 300, 12), i / 20f, Palette.Lime);
            on.Pressable(plate, () => heard.Add($"machine {number}"));
        }
    }

    protected override void Play()
    {
        Pass(0.5f);
        Picture("1-rest");
        UseMouse();
        UseKeys();
        UseGamepad();
        // An empty result passes; each fault that is found fails a check of its own, with its text
        // as the message.
        foreach (string fault in TextCheck.Run()) Check(false, fault);
    }


    /// <summary>
    /// Takes out one occurrence, so an event that is expected twice must also be heard twice. The
    /// removal runs before the message is put together, which therefore lists what else was heard.
    /// </summary>
    private void Heard(string what) => Check(heard.Remove(what), $"\"{what}\" was heard; there was only: {string.Join(", ", heard)}");

    private void UseMouse()
    {
        Click(Middle(accept));
        Heard("accept");
        Click(Middle(lights));
        Heard("lights True");
        // The press begins on one button and ends on another, and neither may report it. The count
        // can be zero only because Heard has taken out the two earlier events.
        PointAt(Middle(delete));
        Press(KeyCode.MouseLeft);
        Pass(0.2f);
        Picture("2-pressed");
        PointAt(Middle(accept));
        Release(KeyCode.MouseLeft);
        Step();
        Check(heard.Count == 0, "a press that is let go elsewhere does nothing");

        // Far enough to the right for the upper end of the range from 0 to 10. The "volume" texts
        // that this adds are not checked; they stay until the list is cleared below.
        Drag(Middle(volume), Middle(volume) + new Vector2(400, 0));
        CheckNear(10, volume.Value, 0, "the volume");
        Click(Middle(shadows.Next));
        Heard("shadows 2");
        Click(Middle(language));
        Pass(0.2f);
        Picture("3-list");
        // The first click opened the list of languages. Heights count upwards, so this point lies
        // below the control, on the second entry, which has index 1.
        Click(Middle(language) - new Vector2(0, 100));
        Heard("language 1");

        // The third row is dragged upwards, which brings later rows into sight. The vertical
        // position is 1 at the top and falls from there, hence the check for less than 0.97, and
        // for 1 again after the wheel.
        Vector2 row = Middle(machines.Content!.GetChild(2).Object.GetInChildren<Button>()!);
        Drag(row, row + new Vector2(0, 120));
        Check(!heard.Exists(h => h.StartsWith("machine", StringComparison.Ordinal)), "dragging a list presses none of its rows");
        Pass(1);
        Check(machines.VerticalPosition < 0.97f, "the list has moved");
        Picture("4-scrolled");
        Mouse.Scroll(new(0, 50));
        Pass(0.5f);
        CheckNear(1, machines.VerticalPosition, 0.001f, "the list's place after the wheel");
        heard.Clear();
    }

    private void UseKeys()
    {
        Click(Middle(company));
        Type("Okafor #1");
        Picture("5-typing");
        Tap(KeyCode.Return);
        Heard("name Okafor 1");
        // In BuildCard the row of the shadows comes right after the one with the name, so this is
        // where the arrow has to lead.
        Tap(KeyCode.DownArrow);
        Check(EventSystem.Current!.Selected == shadows.Object, $"the arrow leads to the row below, not to {EventSystem.Current.Selected}");
        Tap(KeyCode.LeftArrow);
        Heard("shadows 1");
        Pass(0.2f);
        Picture("6-keys");
    }

    private void UseGamepad()
    {
        int pad = PlugInPad();
        // A known place to start from: the button is in the left card, so the stick has to cross
        // over to the list.
        accept.Select();
        Push(pad, 0, 1);
        Pass(0.2f);
        Push(pad, 0, 0);
        Check(EventSystem.Current!.Selected!.Transform.IsChildOf(machines.Transform), "the stick leads over to the list");
        // Twelve separate steps; the return to 0 after each parts it from the next. They carry the
        // selection past the rows that were in sight, so the list must scroll for the check of the
        // row's centre to hold.
        for (int i = 0; i < 12; i++)
        {
            Push(pad, 6, -1);
            Push(pad, 6, 0);
        }
        Pass(0.5f);
        Picture("7-gamepad");
        SceneObject row = EventSystem.Current.Selected!;
        Check(machines.UiRect.OnScreen.Contains(row.UiRect.OnScreen.Center), "the list follows the selection");
        Tap(Gamepads.Code(pad, 0));
        Check(heard.Exists(h => h.StartsWith("machine", StringComparison.Ordinal)), "A presses the selected row");
        heard.Clear();
    }
}
