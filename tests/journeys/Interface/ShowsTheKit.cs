/*
 * Builds four sheets of controls and looks at them one after another. Begin makes a canvas for
 * each, and ShowSheet then leaves just one of them active. Play takes the pictures, lets TextCheck
 * search the texts for faults, and tries three controls: the stepper, the table and the skill
 * tree. Those are kept in fields while building, so Begin must have run before Play. The callbacks
 * of stepper and tree write to heard, where Play looks for the answer.
 */
using System.Numerics;
using Kr.Engine;
using Kr.UI;

namespace Journeys;

/// <summary>Sheets with every control of the interface in every state, for whoever builds a screen or changes a control.</summary>
public sealed class ShowsTheKit : Journey
{
    /// <summary>
    /// The order of the columns on the first sheet; the headings and each row of held controls use
    /// the same index.
    /// </summary>
    private static readonly SelectableState[] states =
        [SelectableState.Normal, SelectableState.Selected, SelectableState.Pressed, SelectableState.Disabled];

    /// <summary>
    /// One canvas for each index given to NewSheet, 0 to 3. A fifth sheet needs a longer array.
    /// </summary>
    private readonly SceneObject[] sheets = new SceneObject[4];
    /// <summary>
    /// What the callbacks reported. A check removes the entry it expects, so the same entry can't
    /// satisfy a later check.
    /// </summary>
    private readonly List<string> heard = [];
    /// <summary>
    /// This and the next two are set by the Build methods in Begin, hence no value here.
    /// </summary>
    private SkillTree skills = null!;
    private Stepper amount = null!;
    private Table table = null!;

    public override (int Width, int Height) WindowSize => (1920, 1080);

    protected override void Begin()
    {
        // No game is loaded that would bring an event system, and clicks and keys need one to
        // reach the controls.
        var events = new SceneObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardInputModule>();
        BuildBasics(NewSheet(0, Palette.Ground));
        BuildValues(NewSheet(1, Palette.Raised));
        BuildCards(NewSheet(2, Palette.Raised));
        BuildSkills(NewSheet(3, Palette.Raised));
    }

    private Kit NewSheet(int index, Color background)
    {
        SceneObject canvas = Kit.NewCanvas($"Sheet {index + 1}");
        sheets[index] = canvas;
        // Added before the controls, so that it lies behind them.
        Image back = canvas.AddChild<Image>("Background");
        back.UiRect.Stretch();
        back.Color = background;
        return Kit.On(canvas);
    }

    private void ShowSheet(int index)
    {
        // Must run before the first picture, as building doesn't switch the other sheets off.
        for (int i = 0; i < sheets.Length; i++) sheets[i].SetActive(i == index);
        Pass(0.5f);
    }

    /// <summary>
    /// Lays the sheet out by cutting strips off an area: CutTop takes a height and a gap and leaves
    /// the rest in page. The order of the calls is therefore the order down the sheet, and a new
    /// row moves all that follow it.
    /// </summary>
    private static void BuildBasics(Kit kit)
    {
        Area page = Kit.Page;
        Area left = page.CutLeft(560, 64);
        // Passed by ref, so that the strips taken for the letterings are gone when ShowColors
        // draws in what is left.
        ShowTypes(kit, ref left);
        ShowColors(kit, left);
        // The same four columns and gap as in ShowButtons, so that each heading stands above its
        // state.
        Area[] head = page.CutTop(44, 12).Columns(4, 24);
        for (int i = 0; i < 4; i++) kit.Label(head[i], states[i].ToString(), Lettering.Small, Palette.SoftText, TextAlign.Center);
        ShowButtons(kit, page.CutTop(Kit.ButtonHeight, 32), "Accept", Rank.Main);
        ShowButtons(kit, page.CutTop(Kit.ButtonHeight, 32), "Cancel", Rank.Other);
        ShowButtons(kit, page.CutTop(Kit.ButtonHeight, 32), "Delete", Rank.Danger);
        ShowButtons(kit, page.CutTop(Kit.ButtonHeight, 32), "Drive", Rank.Other, "x50_Icons_Drive");
        Area[] round = page.CutTop(104, 32).Columns(4, 24);
        for (int i = 0; i < 4; i++) Hold(kit.RoundButton(round[i].MiddleX, round[i].MiddleY, 44, "x50_Icons_Map"), states[i]);
        kit.Tabs(page.CutTop(56, 40), 1, "Mission", "Machine", "Money");
        Area[] bars = page.CutTop(16, 44).Columns(3, 40);
        kit.Bar(bars[0], 0.8f, Palette.Lime, mark: 0.9f);
        kit.Bar(bars[1], 0.4f, Palette.Green).Gain = 0.13f;
        kit.Bar(bars[2], 0.15f, Palette.BrightRed);
        // The controls in this row stand at fixed distances from its left edge. One that grows
        // wider doesn't push the next aside; the offsets must be changed by hand.
        Area last = page.CutTop(56);
        kit.Switch(last.X, last.MiddleY, true);
        kit.Switch(last.X + 96, last.MiddleY, false);
        kit.Fact(last.X + 220, last.MiddleY, "x50_Icons_Money", "24.500 ₵r", Palette.Yellow);
        kit.Rating(last.X + 480, last.MiddleY, "x640_RatingStars", 3, 5, 34, Palette.Yellow);
        kit.Ring(last.X + 740, last.MiddleY, 28, 8, Palette.Green, 0.7f);
        kit.Legend(last, ("A", "Confirm"), ("B", "Back"));
    }

    private static void ShowTypes(Kit kit, ref Area left)
    {
        (string Name, Lettering Type)[] types =
        [
            ("Figure 116 light", Lettering.Figure), ("Display 84", Lettering.Display), ("Title 56", Lettering.Title),
            ("Heading 38", Lettering.Heading), ("Strong 30", Lettering.Strong), ("Body 30", Lettering.Body),
            ("Small strong 26", Lettering.SmallStrong), ("Small 26", Lettering.Small),
        ];
        // Each strip is as high as its lettering's line, so a changed size moves the lines below
        // it.
        foreach ((string name, Lettering type) in types) kit.Label(left.CutTop(type.Line, 14), name, type, Palette.Text);
        kit.GroundLine(left.X, left.Y + 16, 96);
        // GroundLine takes nothing from the area, so its room is cut off here.
        left.CutTop(64);
    }

    private static void ShowColors(Kit kit, Area left)
    {
        (string Name, Color Color)[] colors =
        [
            ("Yellow", Palette.Yellow), ("Blue", Palette.Blue), ("Green", Palette.Green), ("Lime", Palette.Lime), ("Red", Palette.Red),
            ("Edge", Palette.Edge), ("Control", Palette.Control), ("Raised", Palette.Raised), ("Night", Palette.Night),
        ];
        for (int i = 0; i < colors.Length; i++)
        {
            // Five to a row, 112 apart: plate 7 stands in column 2 of row 1, at 224 across and 124
            // down. A row's 124 hold the plate of 72, a gap of 4 and the name of 34, with 14 to
            // spare.
            Area place = new(left.X + i % 5 * 112, left.Y + i / 5 * 124, 96, 72);
            kit.Plate(place, colors[i].Color);
            kit.Outline(place, Palette.Edge, 1);
            kit.Label(place with { Y = place.Bottom + 4, Height = 34 }, colors[i].Name, Lettering.Small, Palette.SoftText);
        }
    }

    private static void ShowButtons(Kit kit, Area row, string text, Rank rank, string? icon = null)
    {
        Area[] places = row.Columns(4, 24);
        for (int i = 0; i < 4; i++) Hold(kit.Button(places[i], text, rank: rank, icon: icon), states[i]);
    }

    /// <summary>
    /// Fixes the look of a control, so that a picture can show it pressed or selected without
    /// input. The control must carry a ControlLook.
    /// </summary>
    private static void Hold(Component control, SelectableState state) => control.Get<ControlLook>()!.Hold(state);

    private void BuildValues(Kit kit)
    {
        Area page = Kit.Page;
        // Gets a fresh page, not the local one, so it takes no room from the head and the lists.
        kit.Money(Kit.Page, "1.284.500");
        kit.PageHead(ref page, "Values and lists");
        kit.Legend(page.CutBottom(52, 28), ("A", "Confirm"), ("B", "Back"));
        Area left = page.CutLeft(780, 48);
        Area fields = left.CutTop(Kit.ButtonHeight, 24);
        kit.Field(fields.CutLeft(378, 24), "Okafor & Sons", "Name of the company");
        kit.Choice(fields, ["English", "Deutsch"], 0);
        kit.Setting(left.CutTop(84, 12), "Shadows", ["Off", "Low", "High"], 1, valueWidth: 400);
        Hold(kit.Setting(left.CutTop(84, 24), "Language", ["English"], 0, valueWidth: 400), SelectableState.Selected);
        Area row = left.CutTop(64, 24);
        // Starts at 12 in a range from 1 to 40. Play presses plus once and expects "13 pieces", so
        // the start and that check change together.
        amount = kit.Amount(row.CutLeft(330, 48), 1, 40, 12, pieces => heard.Add($"{pieces} pieces"));
        kit.Slider(row, 0, 10, 6);
        // The card's height is fixed at 296, while the rows are cut from the rest of the column.
        // More tasks need a higher card.
        BuildTasks(kit.Card(left with { Height = 296 }), left.Inset(12, 12));
        BuildTable(kit, page.CutTop(480, 24));
        Hold(kit.IconButton(page.CutLeft(72, 24) with { Height = 72 }, "x50_Icons_Settings"), SelectableState.Normal);
        Hold(kit.IconButton(page.CutLeft(72, 24) with { Height = 72 }, "x50_Icons_Settings"), SelectableState.Selected);
        Hold(kit.IconButton(page.CutLeft(72, 24) with { Height = 72 }, "x50_Icons_Settings"), SelectableState.Disabled);
        Area button = page.CutLeft(300) with { Height = 72 };
        kit.Button(button, "Messages", key: "Y");
    }

    private static void BuildTasks(Kit card, Area inside)
    {
        card.Task(inside.CutTop(TaskRow.Height, 4), "Fetch the steel beams").Show(TaskState.Done);
        card.Task(inside.CutTop(TaskRow.Height, 4), "Lift the beams onto the roof").Show(TaskState.Current, "3/12");
        card.Task(inside.CutTop(TaskRow.Height, 4), "Clear the site").Show(TaskState.Open, "0/1");
        card.Task(inside.CutTop(TaskRow.Height, 4), "Be done before the rain").Show(TaskState.Failed);
    }

    private void BuildTable(Kit kit, Area place)
    {
        Kit card = kit.Card(place);
        // The three widths belong to the columns after the first, which is why a row has four
        // texts and the head three icons.
        table = card.Table(place.Inset(16, 12), scrolls: true, 150, 190, 130);
        table.SetHead("x34_Icons_Clock", "x38_Icons_Money", "x640_RatingStars");
        table.AddRow("Fetch the steel beams", "7m:05s", "6.200 ₵r", "240 XP");
        table.AddRow("Set up the crane", "2m:41s", "3.100 ₵r", "120 XP");
        table.AddRow("Lift twelve beams", "18m:20s", "15.700 ₵r", "620 XP");
        table.AddFaintRow("Clear the site", "-", "-", "-");
        // The total is written out, not added up: 6.200 + 3.100 + 15.700 = 25.000, and 240 + 120 +
        // 620 = 980. It has to follow when a row above changes.
        table.AddTotal("Total", "28m:06s", "25.000 ₵r", "980 XP");
        // Fills the table beyond its height; WalkThroughTable needs rows that are out of sight at
        // first.
        for (int i = 1; i <= 8; i++) table.AddRow($"Earlier mission {i}", "9m:00s", "1.000 ₵r", "50 XP");
    }

    private static void BuildCards(Kit kit)
    {
        Area page = Kit.Page;
        Portrait portrait = kit.Portrait(page.CutTop(92, 28) with { Width = 360 });
        portrait.ShowFace(Icons.Find("x50_Icons_Credits"), Palette.Blue);
        portrait.ShowLevel("Level 14", 0.7f);
        Area[] cards = page.CutTop(560, 32).Columns(4, 24);
        BuildMission(kit, cards[0], isLocked: false);
        BuildMission(kit, cards[1], isLocked: true);
        BuildBank(kit.Card(cards[2]), cards[2].Inset(24, 20));
        kit.Card(cards[3]).EmptyNote(cards[3], "x50_Icons_Vehicle", "No machine is for rent today. New ones come each morning.");

        // Covers what the cards left of the page, and comes before the pins and thumbnails that
        // stand on it.
        kit.Plate(page, Palette.Control);
        kit.Pin(page.X + 90, page.Y + 190, "x100_Icons_GravelPit", Palette.Blue, isTarget: true);
        kit.Pin(page.X + 230, page.Y + 190, "x100_Icons_Bank", Palette.Blue);
        kit.Pin(page.X + 370, page.Y + 190, "x40_Icons_Hook", Palette.Yellow);
        kit.Pin(page.X + 510, page.Y + 190, "x100_Icons_ConstructionSite", Palette.Green);
        // Three thumbnails for the first three states; Disabled isn't shown. They are 212 wide and
        // 240 apart, which leaves 28 between them.
        for (int i = 0; i < 3; i++)
        {
            Area place = new(page.X + 640 + i * 240, page.Y + 40, 212, 148);
            Hold(kit.Thumbnail(place, Scenery()), states[i]);
        }
    }

    private static void BuildMission(Kit kit, Area card, bool isLocked)
    {
        Kit inside = kit.Card(card);
        // The picture is cut off before the card is inset, so it fills the whole width while the
        // text below keeps a margin of 24.
        Area top = card.CutTop(192, 20);
        inside.Picture(Scenery(), top, Kit.Corner);
        if (isLocked) inside.Locked(top);
        else KrUIStatusIcon.Build(inside, top.X + 16, top.Y + 14).SetStatus("New", Palette.Yellow);
        card = card.Inset(24, 0);
        // Inset took nothing from the height, so the margin below the button is taken here. The
        // button is then cut from the bottom, and the text shares what lies between.
        card.Height -= 24;
        Area button = card.CutBottom(Kit.ButtonHeight, 16);
        if (isLocked) inside.Button(button, "From level 16").Interactable = false;
        else inside.Button(button, "Accept", rank: Rank.Main);
        inside.Label(card.CutTop(44), "House by the lake", Lettering.Heading, Palette.Text);
        inside.Fact(card.X, card.Y + 20, "map_arrow", "North shore, 1.2 km", Palette.Blue, Lettering.Small, Palette.Blue, card.Width);
        // Fact leaves the area as it is, so its room is cut off by hand.
        card.CutTop(48);
        // Shortens card by the height of the text, so the rating stands below it however many
        // lines it takes.
        inside.Paragraph(ref card, "Dig the pit and take the soil to the gravel plant.", Lettering.Small, Palette.SoftText, gap: 8);
        inside.Rating(card.X, card.Y + 20, "x50_Icons_Hammer", 2, 5, 32, Palette.Text);
    }

    private static void BuildBank(Kit card, Area inside)
    {
        // Both sums are taken by ref from this strip of 204, apart from the pairs below, so a
        // third sum needs a higher strip.
        Area sums = inside.CutTop(204);
        card.Sum(ref sums, "Income this week", "214.300 ₵r", Palette.Green);
        card.Sum(ref sums, "Spending this week", "96.800 ₵r", Palette.Red);
        card.Pair(inside.CutTop(44), "x34_Icons_Clock", "Term", "10 days");
        card.Pair(inside.CutTop(44, 12), "x50_Icons_UpkeepCost", "Upkeep", "110 ₵r");
    }

    /// <summary>
    /// Drawn in code, so the sheet needs no photo. The order counts: sky first, then the ground
    /// from 0.6 of the height, about 202 of 336, then the machine over both.
    /// </summary>
    private static Sprite Scenery() => Sprite.Drawn("Scenery", 444, 336, static pen =>
    {
        pen.Fade(pen.Area, Palette.Blue, Palette.SoftText);
        pen.Fill(pen.Area.Below(pen.Area.Height * 0.6f), Palette.Lime);
        pen.Icon(Icons.Find("x50_Icons_Excavator"), pen.Area.MiddleX, pen.Area.MiddleY, 150, Palette.Night);
    });

    private void BuildSkills(Kit kit)
    {
        Area page = Kit.Page;
        kit.PageHead(ref page, "Skills");
        Kit card = kit.Card(page with { Width = 900 });
        skills = card.SkillTree(card.Area, 4, ("x60_Icon_Skill_MoneyXP", "Reward"), ("x60_Icon_Skill_Business", "Business"),
            ("x60_Icon_Skill_Earthmoving", "Earth"), ("x60_Icon_Skill_Transport", "Transport"), ("x60_Icon_Skill_Abrasion", "Care"));
        // One number for each branch, in the order given above, of 4 levels at most; the last
        // branch is complete.
        int[] learned = [2, 3, 3, 1, 4];
        for (int branch = 0; branch < learned.Length; branch++) skills.SetLearned(branch, learned[branch]);
        // Added after the levels are set, so that filling the tree can't leave entries in heard.
        skills.Changed.Add(chosen => heard.Add($"skill {chosen.Branch}.{chosen.Level}"));
    }

    protected override void Play()
    {
        // The letters of the gamepad's buttons are seen while a gamepad is used.
        ShowSheet(0);
        int pad = PlugInPad();
        // Pushing the stick and letting it go counts as use of the gamepad and leaves nothing
        // held.
        Push(pad, 0, 1);
        Push(pad, 0, 0);
        Pass(0.3f);
        CheckTexts("1-basics");
        ShowSheet(1);
        CheckTexts("2-values");
        Click(Middle(amount.Next));
        Check(heard.Remove("13 pieces"), $"the plus adds one piece: {string.Join(", ", heard)}");
        // Must come while the second sheet is shown, since the table stands there.
        WalkThroughTable();
        ShowSheet(2);
        CheckTexts("3-cards");
        ShowSheet(3);
        Click(Middle(skills.NodeOf(2, 3)));
        Check(heard.Remove("skill 2.3"), "a skill can be chosen");
        CheckTexts("4-skills");
    }

    private void CheckTexts(string picture)
    {
        // The picture is taken before the check, so there is one to look at when a fault is
        // reported.
        Picture(picture);
        foreach (string fault in TextCheck.Run()) Check(false, $"{picture}: {fault}");
    }

    /// <summary>Rows below the table's edge come into sight when keys reach them.</summary>
    private void WalkThroughTable()
    {
        // Rows are known by the name of their object, so renaming it in the table would leave none
        // to walk through.
        Selectable[] rows = [.. table.Object.GetAllInChildren<Selectable>().Where(static row => row.Object.Name == "Stripe")];
        rows[0].Select();
        // The first row is already selected, so the last is reached with one press fewer than
        // there are rows.
        for (int i = 1; i < rows.Length; i++) Tap(KeyCode.DownArrow);
        Pass(0.5f);
        Check(EventSystem.Current!.Selected == rows[^1].Object, "the arrow keys reach the last row");
        // The middle of the last row must lie within the table; its lower edge may still be cut
        // off.
        Check(table.UiRect.OnScreen.Contains(rows[^1].UiRect.OnScreen.Center), "the table follows the selection");
        Picture("2-scrolled");
    }
}
