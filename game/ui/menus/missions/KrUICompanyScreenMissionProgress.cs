/*
 * Shows the running mission with its steps, amounts and needs, or a note with a button to the
 * offers when none runs. InitScreen builds both groups on the same place; FillScreen turns one of
 * them on and appends rows to the list, which ClearScreen has to empty before the next filling.
 * The buttons for skipping, restarting and giving up lead to Ask, which closes the menu once the
 * player agrees and then acts on the mission.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissionProgress>(ScreenType.MissionProgress, above: ScreenType.MissionSelection)]

namespace Kr.UI;

/// <summary>How far the running mission has come; its steps can be skipped or begun again, and the mission given up.</summary>
public sealed class KrUICompanyScreenMissionProgress : KrUIScreen
{
    private const float SideWidth = 440;
    /// <summary>
    /// Progress is a fraction and may end just short of 1, so 0.9995 counts as done while 0.95 does
    /// not. AddStep and TellOpenTasks must share this limit, or a task ticked in the list could be
    /// named as open in the question about skipping.
    /// </summary>
    private const float Done = 0.999f;

    private PageFrame frame = null!;
    private ScrollView list = null!;
    private SceneObject running = null!;
    private SceneObject nothing = null!;
    private Bar progress = null!;
    private Text share = null!;
    private Text pay = null!;
    private Text earned = null!;
    private Text time = null!;
    private KrUIButton skip = null!;
    private KrUIButton way = null!;
    private KrUIButton choose = null!;

    /// <summary>
    /// Can be null in spite of the exclamation mark. Test IsMissionActive before reading it, as
    /// FillScreen and Ask do.
    /// </summary>
    private static KrMission Mission => KrMissionManager.CurrentMission!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_missions);
        Area place = frame.Place;
        // Comes before the cut for the side card, which shrinks place: the empty note is to have
        // the whole page, not just the part of the list.
        BuildEmpty(frame.Kit.Group(place, "No mission"), place);
        Kit kit = frame.Kit.Group(place, "Running mission");
        running = kit.Parent;
        Area side = place.CutRight(SideWidth, 24);
        list = kit.Card(place, "Tasks").List(place.Inset(12, 12), spacing: 4);
        BuildSide(kit.Card(side, "Progress"), side.Inset(32, 28));
    }

    private void BuildEmpty(Kit kit, Area place)
    {
        nothing = kit.Parent;
        kit.EmptyNote(place with { Height = place.Height - 140 }, "x50_Icons_Contracts", KrText.missions_none);
        Area button = place.Center(420, Kit.ButtonHeight) with { Y = place.Bottom - 160 };
        choose = kit.Button(button, KrText.missions_choose, () => LeadTo(ScreenType.MissionSelection), Rank.Main);
    }

    private void BuildSide(Kit card, Area place)
    {
        // Cut from the bottom, so the first button here is the lowest, and the way to the next
        // task stands highest of the five.
        card.Button(place.CutBottom(Kit.ButtonHeight, 16), KrText.missions_others, () => LeadTo(ScreenType.MissionSelection));
        card.Button(place.CutBottom(Kit.ButtonHeight, 16), KrText.missions_abort, AskToAbort);
        card.Button(place.CutBottom(Kit.ButtonHeight, 16), KrText.missions_restart, AskToRestart);
        skip = card.Button<KrUIButton>(place.CutBottom(Kit.ButtonHeight, 16), "Skip", AskToSkip); // its caption names the step
        way = card.Button(place.CutBottom(Kit.ButtonHeight, 20), KrText.startNavigation, ShowWay);
        Area head = place.CutTop(46, 8);
        share = card.Label(head.CutRight(110), "", Lettering.Heading, Palette.Text, TextAlign.Right);
        card.Label(head, KrText.missions_progress, Lettering.Heading, Palette.Text);
        progress = card.Bar(place.CutTop(16, 28), 0, Palette.Green);
        pay = card.Pair(place.CutTop(48), "x50_Icons_Money", KrText.missionEnding_paid);
        earned = card.Pair(place.CutTop(48), "x50_Icons_Money", KrText.missions_earned);
        time = card.Pair(place.CutTop(48), "x34_Icons_Clock", KrText.missions_time);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        bool isRunning = KrMissionManager.IsMissionActive;
        running.SetActive(isRunning);
        nothing.SetActive(!isRunning);
        NavigationStartElement = isRunning ? way : choose;
        frame.SetTitle(isRunning ? Mission.metaData.Header : KrText.company_missions.Translate());
        if (!isRunning) return;
        skip.textLabel!.Content = Mission.ActiveSubmission is { } step ? NameSkip(step) : KrText.missions_skip.Translate();
        progress.Jump(Mission.Progress);
        share.Content = Written.Percent(Mission.Progress);
        int skillBonus = MissionFacts.SkillBonusOf(Mission);
        // The pay of all steps and the bonus: steps of 200 and 300 with a bonus of 50 give 550.
        // The same amounts stand in the rows added below, which therefore add up to this one.
        pay.Content = MoneyText.Plain(Mission.submissions.Sum(MissionFacts.PayOf) + skillBonus);
        earned.Content = MoneyText.Plain(MissionFacts.EarnedOf(Mission));
        time.Content = KrProfile.PlayerStats.convertToTimeFormat((int)Mission.PlayedTime);
        foreach (KrSubmission part in Mission.submissions) AddStep(part);
        if (skillBonus > 0) AddLine(KrText.missionEnding_skillBonus.Translate(), MoneyText.Plain(skillBonus), Lettering.Strong);
        AddNeeds(MissionNeeds.Material(Mission.metaData, isRunning: true));
        AddNeeds(MissionNeeds.OwnMaterial(Mission.metaData));
        AddNeeds(MissionNeeds.FromClient(Mission.metaData));
        AddNeeds(MissionNeeds.Machines(Mission.metaData));
    }

    /// <summary>While a mission runs, this is the first page of its room, and the offers lie beside it.</summary>
    public override bool ShowPreviousScreen()
    {
        // Going back jumps over the offers, because their own previous page is asked for instead.
        // If that fails, the answer is false and the remembered element is kept; it is forgotten
        // once the step back has worked.
        if (PreviousScreen is not KrUICompanyScreenMissions offers || !offers) return base.ShowPreviousScreen();
        if (!offers.ShowPreviousScreen()) return false;
        LastActiveNavigationElement = null;
        return true;
    }

    /// <summary>
    /// The rows must be gone at once: FillScreen appends to the list, and old ones would stand
    /// above the new.
    /// </summary>
    public override void ClearScreen() => list.Content!.DestroyChildren(immediate: true);

    private void AddStep(KrSubmission step)
    {
        // A partly finished step is ticked like a finished one. States not named here show as
        // open.
        TaskState state = step.State switch
        {
            KrSubmissionState.Active => TaskState.Current,
            KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished => TaskState.Done,
            KrSubmissionState.Aborted => TaskState.Failed,
            _ => TaskState.Open,
        };
        KrUIControllerButtonElementWrapper row =
            AddRow(step.metaData.Header, state, MoneyText.Plain(MissionFacts.PayOf(step)), indent: 0);
        // Tasks are listed for the current step alone. Its row passes confirm on to the skip
        // button, so confirming the row leads to the same question.
        if (state != TaskState.Current) return;
        row.confirm = skip;
        foreach (KrMissionCondition task in step.AllVisibleImportantConditions)
        {
            string text = task.GetDescription();
            bool isDone = task.DisplayProgress > Done;
            // A task without a text gets no row. Equal texts are not merged here, because the rows
            // also tell how far their own task has come.
            if (text.Length > 0) AddRow(text, isDone ? TaskState.Done : TaskState.Open, Written.Percent(task.DisplayProgress), indent: 56);
        }
    }

    private void AddNeeds(MissionNeeds needs)
    {
        if (needs.Rows.Count == 0) return;
        AddLine(needs.Title.Translate(), needs.Sum, Lettering.Strong);
        foreach ((string name, string amount, KrMachine.MachineData? offer) in needs.Rows)
        {
            // The offer decides here, and a row that leads to the trader shows no amount.
            if (offer is null) AddLine(name, amount, Lettering.Body);
            else AddWay(name, () => KrUIManager.VisitTrader(KrLocationType.VehicleTrader, offer));
        }
    }

    private void AddWay(string text, Action go)
    {
        Kit row = Kit.Row(list, TaskRow.Height, "Way");
        row.Way(row.Area, text, go);
    }

    private void AddLine(string text, string amount, Lettering type)
    {
        Kit row = AddSelectable("Need", out _);
        Area place = row.Area.Inset(20, 0);
        if (amount.Length > 0) row.Label(place.CutRight(180, 16), amount, Lettering.Strong, Palette.Text, TextAlign.Right);
        row.LabelOrLines(place, text, type, Palette.Text);
    }

    /// <summary>Keys and gamepad scroll the list by walking through its rows.</summary>
    private Kit AddSelectable(string name, out KrUIControllerButtonElementWrapper control)
    {
        Kit row = Kit.Row(list, TaskRow.Height, name);
        control = row.Plate(row.Area, Color.Clear).Object.Add<KrUIControllerButtonElementWrapper>();
        ControlLook.On(control, null, default, shrinks: false).FrameDistance = -5;
        return row;
    }

    private KrUIControllerButtonElementWrapper AddRow(string text, TaskState state, string amount, float indent)
    {
        Kit row = AddSelectable("Task", out KrUIControllerButtonElementWrapper control);
        // An indent of 56 moves the left edge by 56 and takes as much off the width, so the
        // amounts stay in line at the right. The plate was already made over the full row, so the
        // part that can be selected is not indented.
        row.Task(row.Area with { X = indent, Width = row.Area.Width - indent }, text).Show(state, amount);
        return control;
    }

    /// <summary>To the task that comes next.</summary>
    private void ShowWay()
    {
        // The task is picked before the menu closes, and the way is shown after. If no active task
        // shows an objective, the menu still closes and nothing more happens.
        KrSubmission? step = Mission.ActiveSubmission;
        KrMissionCondition? task = step ? step.ActiveConditions.FirstOrDefault(static one => one.ShowObjective) : null;
        CloseMenu(enableHUD: true);
        if (task) task.NavigateToLocation();
    }

    private static string NameSkip(KrSubmission step) => KrText.missions_skipStep.Translate(step.metaData.Header);

    /// <summary>All tasks of the step go, not only the first.</summary>
    private static string TellOpenTasks(KrSubmission step) => string.Concat(step.AllVisibleImportantConditions
        .Where(static task => task.DisplayProgress <= Done).Select(static task => task.GetDescription())
        .Where(static text => text.Length > 0).Distinct().Select(static text => $"– {text}\n"));

    private void AskToSkip()
    {
        if (Mission.ActiveSubmission is not { } step) return;
        var machines = new List<KrMachine.MachineID>();
        var jobs = new List<KrMachine.MachineData.FunctionCategory>();
        step.GetRequiresMachinesForSkipping(machines, jobs);
        // The call above fills both lists with what the skipping requires. A true result here ends
        // the matter before any question is asked.
        if (KrMissionHelper.CheckRequiredMachinesForSkipping(machines, jobs)) return;
        string text = TellOpenTasks(step) + KrText.missions_skipText.Translate() + SkippedGoods.Describe(step);
        // Mission is read when the player agrees, so what is skipped is the step that is current
        // by then.
        Ask(NameSkip(step), text, KrText.missions_skip, static () => Mission.SkipCurrentSubmission());
    }

    private void AskToRestart() =>
        Ask(KrText.missions_restartHeader.Translate(), KrText.missions_restartText.Translate() + TellOfGoods(), KrText.missions_restart,
            static () => Mission.RestartCurrentSubmission());

    /// <summary>Without its first mission a company would have nothing to do, nor the level that opens everything else.</summary>
    private void AskToAbort()
    {
        // While the start tutorial is active, the window is given no action and Ask is not
        // reached, so nothing is aborted from here.
        if (KrMissionManager.isStartTutorialActive)
            KrUIWindowController.ShowConfirmWindow(KrText.missions_notNow, KrText.missions_beginning, null);
        else
            Ask(KrText.missions_abortHeader.Translate(), TextOfAbort().Translate() + TellOfGoods(), KrText.missions_abort,
                static () => Mission.AbortMission(isReturnToHomescreen: false, null));
    }

    /// <summary>
    /// A lesson, or a mission still in its first step (index 0), gets the first text. Any other
    /// mission gets the second from index 1 on.
    /// </summary>
    private static KrText TextOfAbort() =>
        Mission.metaData.IsLesson || Mission.CurrentSubmissionIndex == 0 ? KrText.missions_abortText : KrText.missions_abortPart;

    /// <summary>A line for whoever has set goods of his own already.</summary>
    private static string TellOfGoods() => Mission.ActiveSubmission is { } step && step.HasGoodsOfPlayer
        ? "\n" + KrText.missions_goodsBack.Translate() : "";

    /// <summary>What the player has chosen happens in the world, not behind the menu. All of it costs work that was done.</summary>
    private void Ask(string header, string text, KrText accept, Action act) =>
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(header, text, () =>
        {
            CloseMenu(enableHUD: true);
            // The mission may have ended while the window stood open, so this is tested again
            // before act reads Mission.
            if (KrMissionManager.IsMissionActive) act();
        }, null, accept.Translate(), KrText.cancel.Translate()) { useSecureConfirm = true });
}
