/*
 * Builds the rows of the mission page: either one line for a mission of the catalogue, or a block
 * of lines for the running mission, its active step and that step's visible tasks. Create makes an
 * empty item in the list, and one of the two Init methods then fills it through AddLine. Lines
 * stand in the order in which they are added, since a vertical layout stacks them. State and
 * progress are read once while a line is built, so a change shows up only when the screen fills
 * its list again. Clicks act directly on the mission, step or task that the row was built from.
 */
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>A mission of the catalogue, or the one that runs, with its step and the tasks of that step.</summary>
public sealed class KrUIDebugMissionHelperItem : KrBehaviour
{
    private const float RowHeight = 64;
    private const float Gap = 8;

    public KrUIText textMissionHeader = null!, textMissionState = null!;
    /// <summary>
    /// Set only for a running mission; a row of the catalogue leaves both null, as it does the
    /// Abort button.
    /// </summary>
    public Bar? spriteMissionProgress, spriteSubMissionProgress;
    public KrUIButton? buttonAbortMission;
    public KrUIButton buttonStartMission = null!, buttonShowMissionDetails = null!;
    /// <summary>
    /// Stay null for a mission of the catalogue, and also for a running one that has no active
    /// step.
    /// </summary>
    public KrUIText? textSubMissionHeader, textSubMissionState;
    public KrUIButton? buttonSkipSubMission, buttonRestartSubMission;
    /// <summary>
    /// Holds the tasks in the order of their lines. Tasks that are hidden from the overview are
    /// missing here, so an index doesn't match one in ActiveConditions.
    /// </summary>
    public readonly List<KrUIDebugMissionHelperItemCondition> conditions = [];

    private ScrollView list = null!;

    /// <summary>
    /// Returns an item without lines, whose texts and buttons are still null until Init runs. Call
    /// one Init once per item: each call adds lines and removes none.
    /// </summary>
    public static KrUIDebugMissionHelperItem Create(ScrollView list)
    {
        SceneObject item = list.Content!.Object.AddChild("Mission");
        item.Add<VerticalLayout>(static l => l.Spacing = Gap);
        // The width stays as pinned below, and only the height follows the lines that Init adds.
        item.Add<FitToContent>(static f => f.Width = false);
        // The list's margin comes off on both sides: with a margin of 20, a list 1000 wide gives
        // an item 960 wide. AddLine reckons the same width, so the two must change together.
        item.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(list.UiRect.Size.X - 2 * Kit.ListMargin, RowHeight));
        var made = item.Add<KrUIDebugMissionHelperItem>();
        // AddLine reads the list's width from here, so it must be set before Init is called.
        made.list = list;
        return made;
    }

    private Kit AddLine(string name) => Kit.Row(Object, list.UiRect.Size.X - 2 * Kit.ListMargin, RowHeight, name);

    /// <summary>A mission that doesn't run.</summary>
    public void Init(KrMissionMetaData metaData, KrUIDebugScreenMissionHelper screen)
    {
        // Each cut takes its strip off the right end of what is left. The first button made
        // therefore stands outermost, and the header must come last because it gets the rest.
        Kit line = AddLine(metaData.missionID);
        Area place = line.Area;
        buttonShowMissionDetails = line.Button<KrUIButton>(place.CutRight(180, 12), "Details");
        buttonStartMission = line.Button<KrUIButton>(place.CutRight(180, 12), "Start", rank: Rank.Main);
        textMissionState = line.Label<KrUIText>(place.CutRight(160, 12), "inactive", Lettering.Small, Palette.SoftText);
        // A mission "M1" with the header "Dig" reads "M1 (Dig)"; once a machine is chosen, its ID
        // takes the header's place, as in "M1 (Instance for ...)".
        string header = metaData.selectedMachine == KrMachine.MachineID.Undefined
            ? $"{metaData.missionID} ({metaData.Header})"
            : $"{metaData.missionID} (Instance for {metaData.selectedMachine})";
        textMissionHeader = line.Label<KrUIText>(place, header, Lettering.Body, Palette.Text);
        buttonStartMission.onClick += () =>
        {
            // Closed before the start, as the start changes the mission's state and the screen
            // answers that by closing the menu if it is still open.
            screen.CloseMenu(enableHUD: true);
            // The callback copies the entry's machine to the mission, where the other Init reads
            // it for the header. The site isn't passed along: SetSelectedSite has left it with
            // KrConstructionSiteManager.
            KrMissionManager.StartMission(metaData.missionID,
                beforeMissionStartCallback: mission => mission.selectedMachine = metaData.selectedMachine);
        };
        buttonShowMissionDetails.onClick += () =>
        {
            // The HUD stays off because the details screen opens next; Start returns to the game
            // and needs it.
            screen.CloseMenu(enableHUD: false);
            KrUIManager.ShowMissionDetailsScreen(metaData);
        };
    }

    /// <summary>The mission that runs.</summary>
    public void Init(KrMission mission, KrUIDebugScreenMissionHelper screen)
    {
        Kit line = AddLine("Mission");
        Area place = line.Area;
        buttonShowMissionDetails = line.Button<KrUIButton>(place.CutRight(180, 12), "Details");
        // The field that holds Start in the catalogue holds Fulfill here, so its meaning depends
        // on which Init ran.
        buttonStartMission = line.Button<KrUIButton>(place.CutRight(180, 12), "Fulfill", rank: Rank.Main);
        buttonAbortMission = line.Button<KrUIButton>(place.CutRight(180, 12), "Abort", rank: Rank.Danger);
        textMissionState = line.Label<KrUIText>(place.CutRight(160, 12), mission.State.ToString(), Lettering.Small, Palette.SoftText);
        spriteMissionProgress = line.Bar(place.CutRight(180, 12).Center(180, 10), mission.Progress, Palette.Yellow);
        string header = mission.selectedMachine == KrMachine.MachineID.Undefined
            ? $"{mission.metaData.missionID}({mission.metaData.Header})"
            : $"{mission.metaData.missionID} (Instance for {mission.selectedMachine})";
        textMissionHeader = line.Label<KrUIText>(place, header, Lettering.Body, Palette.Text);
        buttonShowMissionDetails.onClick += () =>
        {
            screen.CloseMenu(enableHUD: false);
            KrUIManager.ShowMissionDetailsScreen(mission.metaData);
        };
        buttonAbortMission.onClick += () =>
        {
            screen.CloseMenu(enableHUD: true);
            mission.AbortMission(isReturnToHomescreen: false, null);
        };
        buttonStartMission.onClick += () =>
        {
            screen.CloseMenu(enableHUD: true);
            // Ends the mission as fulfilled but asks for no rewards, so the test leaves those out.
            mission.FulfillMission(null, withRewards: false);
        };
        // Without an active step the block ends after the mission's own line.
        if (mission.ActiveSubmission is { } step) AddStep(step, screen);
    }

    /// <summary>
    /// Adds the step's line and one for each visible task beneath it. With three tasks, one of them
    /// hidden, the whole item has four lines: mission, step and two tasks.
    /// </summary>
    private void AddStep(KrSubmission step, KrUIDebugScreenMissionHelper screen)
    {
        Kit line = AddLine("Step");
        Area place = line.Area;
        // Only the shrinking of the place matters, not the strip cut off: 40 here and 80 for tasks
        // indent the lines like a tree.
        place.CutLeft(40);
        buttonRestartSubMission = line.Button<KrUIButton>(place.CutRight(180, 12), "Restart");
        buttonSkipSubMission = line.Button<KrUIButton>(place.CutRight(180, 12), "Skip");
        textSubMissionState = line.Label<KrUIText>(place.CutRight(160, 12), step.State.ToString(), Lettering.Small, Palette.SoftText);
        spriteSubMissionProgress = line.Bar(place.CutRight(180, 12).Center(180, 10), step.Progress, Palette.Yellow);
        textSubMissionHeader = line.Label<KrUIText>(place, step.metaData.Header, Lettering.Body, Palette.Text);
        // Skip and Restart leave the menu open, unlike the mission's buttons. The screen hears of
        // the step's new state and refreshes, which replaces these rows.
        buttonSkipSubMission.onClick += () => step.SkipSubmission(null, isDebug: false);
        buttonRestartSubMission.onClick += () => step.RestartSubmission(null);
        foreach (KrMissionCondition task in step.ActiveConditions)
        {
            if (!task.ShowInMissionOverview) continue;
            Kit below = AddLine(task.GetType().Name);
            // The component sits on the line's own object and so goes when the line is destroyed;
            // the kit is handed over for Init to draw into.
            var item = below.Parent.Add<KrUIDebugMissionHelperItemCondition>();
            item.Init(task, screen, below);
            conditions.Add(item);
        }
    }
}

/// <summary>One task of the step that runs.</summary>
public sealed class KrUIDebugMissionHelperItemCondition : KrBehaviour
{
    public KrUIText textConditionHeader = null!, textConditionState = null!;
    public Bar spriteConditionProgress = null!;
    public KrUIButton buttonSkipCondition = null!, buttonShowDescription = null!;

    public void Init(KrMissionCondition missionCondition, KrUIDebugScreenMissionHelper screen, Kit line)
    {
        // Read once, so that the text, the bar and the Skip button agree with each other.
        KrMissionConditionState state = missionCondition.State;
        bool isActive = state == KrMissionConditionState.Active;
        Area place = line.Area;
        place.CutLeft(80);
        buttonShowDescription = line.Button<KrUIButton>(place.CutRight(180, 12), "Describe");
        buttonSkipCondition = line.Button<KrUIButton>(place.CutRight(180, 12), "Skip");
        textConditionState = line.Label<KrUIText>(place.CutRight(160, 12), state.ToString(), Lettering.Small, Palette.SoftText);
        // Only an active task is asked for its progress, say 0.4. An inactive one shows 0, and
        // every other state counts as done and shows 1.
        float progress = isActive ? missionCondition.DisplayProgress : state == KrMissionConditionState.Inactive ? 0 : 1;
        spriteConditionProgress = line.Bar(place.CutRight(180, 12).Center(180, 10), progress, Palette.Yellow);
        // Shows the type's name, so two tasks of one type carry the same header.
        textConditionHeader = line.Label<KrUIText>(place, missionCondition.GetType().Name, Lettering.Small, Palette.Text);
        buttonSkipCondition.SetEnabled(isActive);
        // The handler is attached only for an active task, matching the disabled button. A task
        // that becomes active later gets a working Skip through the new row.
        if (isActive) buttonSkipCondition.onClick += () => missionCondition.SkipCondition(null);
        buttonShowDescription.onClick += () => missionCondition.ShowDescription();
    }
}
