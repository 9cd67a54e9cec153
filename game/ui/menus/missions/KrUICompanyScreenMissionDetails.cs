/*
 * Shows the mission that the company menu holds as MissionDetails: a side card with picture, pay
 * and accept button, and a table of steps and needs beside it. InitScreen builds the parts empty,
 * FillScreen reads the mission and writes into them, and ShowSteps refills the table from the top.
 * Mission is looked up afresh at each use, so choosing another lesson means changing it in the
 * menu and refreshing, after which the button accepts the new one.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissionDetails>(ScreenType.MissionDetails, above: ScreenType.MissionSelection)]

namespace Kr.UI;

/// <summary>Everything about one mission: its steps, what it asks for, what the player lacks, and the button to accept it.</summary>
public sealed class KrUICompanyScreenMissionDetails : KrUIScreen
{
    private const float SideWidth = 560;
    private const int MostFunctions = 4;
    private const float PictureHeight = 250;

    private PageFrame frame = null!;
    private Image picture = null!;
    private Image fallback = null!;
    private KrUIStatusIcon time = null!;
    private PlaceOfMission place = null!;
    private Text description = null!;
    private Text money = null!;
    private Text experience = null!;
    private CostLine material = null!;
    private CostLine left = null!;
    private Rating difficulty = null!;
    private KrUIMachineFunctions functions = null!;
    private Table steps = null!;
    private KrUIButton accept = null!;

    /// <summary>
    /// Can be null, so FillScreen and Accept test it before they use it.
    /// </summary>
    private static KrMissionMetaData? Mission => KrUIManager.CompanyMenu.MissionDetails;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_missions);
        // The cut takes the side card off frame.Place itself; what frame.Place holds afterwards is
        // the room for the table.
        Area side = frame.Place.CutLeft(SideWidth, 24);
        BuildSide(frame.Kit.Card(side, "Mission"), side);
        Area rows = frame.Place;
        steps = frame.Kit.Card(rows, "Steps").Table(rows.Inset(16, 12), scrolls: true, 220);
        steps.SetHead("x38_Icons_Money");
    }

    private void BuildSide(Kit card, Area side)
    {
        // After the picture, parts are cut from the bottom up: accept button, pay, what is left,
        // material cost, then functions beside difficulty. The description takes what remains, so
        // a part added here makes it shorter.
        Area top = side.CutTop(PictureHeight, 16);
        fallback = card.Icon("x100_Icons_ConstructionSite", top.MiddleX, top.MiddleY, 130, Palette.Edge);
        picture = card.Picture(null, top, Kit.Corner);
        picture.IsPointerTarget = false;
        card.Fade(top.Below(top.MiddleY), Palette.Ground.WithAlpha(0), Palette.Ground);
        time = KrUIStatusIcon.Build(card, top.X + 20, top.Bottom - KrUIStatusIcon.Height - 12);
        Area inside = side.Inset(28, 0);
        inside.Height -= 28;
        accept = card.Button(inside.CutBottom(Kit.ButtonHeight, 16), KrText.missions_accept, Accept, Rank.Main);
        NavigationStartElement = accept;
        Area pay = inside.CutBottom(44, 12);
        money = card.Fact(pay.X - 2, pay.MiddleY, "x38_Icons_Money", "", Palette.Yellow, room: pay.Width / 2);
        experience = card.Fact(pay.MiddleX + 20, pay.MiddleY, "x640_RatingStars", "", Palette.Green, room: pay.Width / 2 - 20);
        left = new CostLine(card, inside.CutBottom(CostLine.Height), KrText.missions_left);
        material = new CostLine(card, inside.CutBottom(CostLine.Height, 4), KrText.missions_cargo);
        Area needs = inside.CutBottom(64, 12);
        functions = KrUIMachineFunctions.Build(card, needs.CutLeft(KrUIMachineFunctions.WidthOf(MostFunctions), 8), MostFunctions);
        functions.Get<HorizontalLayout>()!.Alignment = new(0, 0.5f);
        difficulty = card.Rating(needs.Right - Rating.WidthOf(5, 32), needs.MiddleY, "x30_Icons_Hammer", 1, 5, 32, Palette.Text);
        place = new(card.Fact(inside.X - 6, inside.Y + 18, "map_arrow", "", Palette.Blue, Lettering.Small, Palette.Blue, inside.Width));
        // The strip itself is not used: the cut keeps the description below the place, which was
        // set by hand 18 under the upper edge.
        inside.CutTop(46);
        description = card.Paragraph(inside, "", Lettering.Body, Palette.SoftText);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.missions_accept));
        if (Mission is not { } mission) return;
        frame.SetTitle(MissionFacts.NameOf(mission));
        Sprite? found = MissionPictures.Find(mission);
        picture.Sprite = found;
        picture.Color = found is null ? Color.Clear : Color.White;
        fallback.Object.SetActive(found is null);
        time.SetStatus(Icons.Find("x34_Icons_Clock"), KrText.missions_minutes.Translate(mission.timePrediction));
        time.SetActive(mission.timePrediction > 0);
        place.Show(mission);
        description.Content = MissionFacts.Describe(mission);
        int pay = MissionFacts.PayOf(mission);
        float cost = MissionNeeds.MaterialCostOf(mission);
        money.Content = MoneyText.Plain(pay);
        experience.Content = KrText.missions_experience.Translate(MissionFacts.ExperienceOf(mission));
        // Both lines vanish for a mission without material. With a pay of 1000 and a cost of 300
        // they read 300 and 700.
        material.Show(cost);
        left.Show(cost > 0 ? pay - cost : 0);
        difficulty.Value = mission.difficulty;
        functions.ShowWithinRow(mission.RequiredMachineFunctions);
        ShowSteps(mission);
        // The mission's own requirements go before another mission that is in the way, so the
        // button names the first of the two that applies.
        string? obstacle = MissionFacts.ReasonWhyNot(mission.MissionRequirements) ?? MissionFacts.OtherMission();
        accept.textLabel!.Content = obstacle ?? KrText.missions_accept.Translate();
        accept.SetEnabled(obstacle is null, keepFunctionalityActive: true);
    }

    /// <summary>
    /// Starts from an empty table, since a refresh comes through here again and would double the
    /// rows. The calls set the order the player reads: the reason against the mission first, then
    /// machines, steps, bonus, other lessons and material. What OtherMission tells stands on the
    /// button alone.
    /// </summary>
    private void ShowSteps(KrMissionMetaData mission)
    {
        steps.Clear();
        if (MissionFacts.ReasonWhyNot(mission.MissionRequirements) is { } reason) steps.AddHeading(reason, "");
        ShowMachines(MissionNeeds.Machines(mission));
        foreach (KrSubmissionMetaData step in mission.submissions)
        {
            steps.AddHeading(step.Header, MoneyText.Plain(MissionFacts.PayOf(step)));
            // Tasks that read the same are told once: three conditions with one text make one row.
            foreach (string task in step.AllVisibleImportantConditions.Select(static task => task.GetDescription()).Distinct())
                steps.AddText(task);
        }
        if (MissionFacts.SkillBonusOf(mission) is > 0 and var bonus)
            steps.AddHeading(KrText.missionEnding_skillBonus.Translate(), MoneyText.Plain(bonus));
        ShowChoice(mission);
        ShowMaterial(MissionNeeds.Material(mission, isRunning: false));
        ShowMaterial(MissionNeeds.InWarehouse(mission));
        ShowMaterial(MissionNeeds.FromClient(mission));
    }

    /// <summary>A lesson is taken with one of the player's machines. The chosen one is the first.</summary>
    private void ShowChoice(KrMissionMetaData mission)
    {
        // The list counts the mission itself too, so fewer than two means there is no other
        // machine to choose.
        List<KrMissionMetaData> lessons = MissionFacts.FindSiblings(mission);
        if (lessons.Count < 2) return;
        steps.AddHeading(KrText.missions_with.Translate(KrTextManager.GetTranslation(mission.selectedMachine)), "");
        foreach (KrMissionMetaData other in lessons)
            if (other != mission) steps.AddWay(KrTextManager.GetTranslation(other.selectedMachine), () => Choose(other));
    }

    private void Choose(KrMissionMetaData lesson)
    {
        // The menu must hold the lesson before the refresh, because FillScreen reads it from
        // there. The refresh clears the table and with it the row that was pressed, so the accept
        // button takes over the selection where one is needed.
        KrUIManager.CompanyMenu.SetMissionDetailsData(lesson);
        RefreshScreen(immediate: true);
        if (NeedsSelection) accept.Select();
    }

    private void ShowMachines(MissionNeeds machines)
    {
        if (machines.Rows.Count == 0) return;
        steps.AddHeading(machines.Title.Translate(), "");
        foreach ((string name, string amount, KrMachine.MachineData? offer) in machines.Rows)
        {
            // The amount is tested first: a row that has one stays plain even if it has an offer.
            // Without an amount, an offer makes the row a way to the vehicle trader, and without
            // an offer it is mere text.
            if (amount.Length > 0) steps.AddRow(name, amount);
            else if (offer is null) steps.AddText(name);
            else steps.AddWay(name, () => KrUIManager.VisitTrader(KrLocationType.VehicleTrader, offer));
        }
    }

    private void ShowMaterial(MissionNeeds material)
    {
        // An empty list leaves no heading behind, so ShowSteps can call this for its three sources
        // without asking first.
        if (material.Rows.Count == 0) return;
        steps.AddHeading(material.Title.Translate(), material.Sum);
        foreach ((string name, string amount, _) in material.Rows) steps.AddRow(name, amount);
    }

    private static void Accept()
    {
        if (Mission is { } mission) MissionFacts.AskToStart(mission);
    }
}
