/*
 * Shows the running mission if there is one, otherwise the catalogue narrowed by stage and search
 * text. Changing a filter refreshes the page, and FillScreen then builds the rows anew from the
 * two filter fields. Game events refresh the page, too, when a step or task changes, and close the
 * menu when a mission does. The chosen site isn't kept here but written to
 * KrConstructionSiteManager. ClearScreen notes which control was selected so that FillScreen can
 * select it again.
 */
using Kr.Mission;

namespace Kr.UI;

/// <summary>Starts any mission at once, on any site; while one runs, shows its steps and tasks and lets them be skipped.</summary>
public sealed class KrUIDebugScreenMissionHelper : KrUIDebugScreen
{
    private const float BarHeight = 60;

    /// <summary>
    /// Sets the order of the stage buttons. None comes first, is labelled "All", and is where
    /// navigation starts.
    /// </summary>
    private static readonly KrEVOStage[] stages = [KrEVOStage.None, KrEVOStage.EVO1, KrEVOStage.EVO2, KrEVOStage.EVO3];

    public KrUIScrollRect scrollView = null!;
    public InputField inputSearch = null!;
    public KrUIButton[] buttonsEvo = [];
    public Dropdown dropdownSiteSelection = null!;

    /// <summary>
    /// Must match the dropdown's entries one for one, as SetSelectedSite turns an index into a site
    /// ID with it.
    /// </summary>
    private List<string> dropdownSiteSelectionOptions = [];
    private KrEVOStage selectedEvo = KrEVOStage.None;
    private string searchString = "";

    protected override KrUIScrollRect? ScrolledList => scrollView;

    public override void InitScreen()
    {
        Area place = PagePlace, bar = place.CutTop(BarHeight, 12);
        Kit kit = Kit.On(Object);
        inputSearch = kit.Field(bar.CutLeft(420, 12), "", "Search", text =>
        {
            searchString = text;
            RefreshScreen(immediate: false);
        });
        dropdownSiteSelection = kit.Choice(bar.CutRight(560, 12), ["None"], 0, SetSelectedSite);
        // The stage buttons share what the search field and the dropdown have left of the bar, so
        // both must be cut off first.
        Area[] places = bar.Columns(stages.Length, 8);
        buttonsEvo = [.. stages.Select((stage, i) => StageButton(kit, places[i], stage))];
        NavigationStartElement = buttonsEvo[0];
        scrollView = kit.List<KrUIScrollRect>(place);
        // The handlers stay attached while the page is closed, hence their tests of IsOpen.
        // OnDestroy must detach the same four, or these static events would go on calling a
        // destroyed page.
        KrEvents.ConditionStateChanged += OnConditionStateChange;
        KrEvents.SubmissionStateChanged += OnSubMissionStateChange;
        KrEvents.MissionStateChanged += OnMissionStateChange;
        KrEvents.GameStarted += OnGameStarted;
        // If the game already runs, its start event has passed and won't fill the dropdown.
        if (KrAdministration.GameStarted) SetupSiteSelection();
    }

    protected override void OnDestroy()
    {
        KrEvents.ConditionStateChanged -= OnConditionStateChange;
        KrEvents.SubmissionStateChanged -= OnSubMissionStateChange;
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        KrEvents.GameStarted -= OnGameStarted;
        base.OnDestroy();
    }

    private KrUIButton StageButton(Kit kit, Area at, KrEVOStage stage)
    {
        KrUIButton button = kit.Button<KrUIButton>(at, stage == KrEVOStage.None ? "All" : stage.ToString());
        button.onClick += () =>
        {
            selectedEvo = stage;
            RefreshScreen(immediate: true);
        };
        return button;
    }

    private void OnGameStarted(KrGameStartedArgs args)
    {
        if (args.gameStarted) SetupSiteSelection();
    }

    private void OnMissionStateChange(KrMissionStateChangeArgs args)
    {
        // Covers a mission's start as well as its end, whether caused by this menu or by the game.
        if (IsOpen) CloseMenu(enableHUD: true);
    }

    private void OnSubMissionStateChange(KrSubmissionStateChangeArgs args)
    {
        if (IsOpen) RefreshScreen(immediate: true);
    }

    private void OnConditionStateChange(KrMissionConditionStateChangeArgs args)
    {
        if (IsOpen) RefreshScreen(immediate: true);
    }

    private void SetupSiteSelection()
    {
        // "None" takes index 0, so the first site has index 1. Without a site manager it remains
        // the only entry.
        dropdownSiteSelectionOptions = ["None"];
        if (KrConstructionSiteManager.Instance)
            foreach (KrConstructionSite site in KrConstructionSiteManager.Instance.sites) dropdownSiteSelectionOptions.Add(site.siteID);
        dropdownSiteSelection.Options = dropdownSiteSelectionOptions;
        dropdownSiteSelection.Value = 0;
    }

    /// <summary>The next mission begins on this site; on one of its own choice after "None".</summary>
    public void SetSelectedSite(int index)
    {
        KrConstructionSiteManager sites = KrConstructionSiteManager.Instance;
        if (!sites) return;
        // With the options "None", "A" and "B", index 2 chooses "B"; 0 or an index outside the
        // list switches the choice off and empties the ID.
        sites.useDebugSite = index > 0 && index < dropdownSiteSelectionOptions.Count;
        sites.debugSiteID = sites.useDebugSite ? dropdownSiteSelectionOptions[index] : "";
    }

    public override void FillScreen()
    {
        if (!KrMissionManager.Instance) return;
        // The running mission takes the place of the whole catalogue, and neither filter applies
        // to it.
        if (KrMissionManager.IsMissionActive) AddRow().Init(KrMissionManager.CurrentMission!, this);
        else
            foreach (KrMissionMetaData mission in KrMissionManager.Instance.allMissionMetaDatas)
                if (IsWanted(mission)) AddRow().Init(mission, this);
        // Each change of the search text refills the page, so selecting a button here would take
        // the focus away while someone types.
        if (KrUIManager.ActiveWindow || inputSearch.IsFocused) return;
        (LastActiveNavigationElement ? LastActiveNavigationElement : buttonsEvo[0]).Select();
    }

    /// <summary>
    /// Both filters must agree: with EVO2 chosen and "dig" typed, a mission needs that stage and
    /// "dig" in its ID or its header, in upper or lower case. An empty search lets everything
    /// through.
    /// </summary>
    private bool IsWanted(KrMissionMetaData mission)
    {
        if (selectedEvo != KrEVOStage.None && !mission.evoStages.Contains(selectedEvo)) return false;
        return searchString.Length == 0
            || mission.missionID.IgnoreCaseContains(searchString)
            || mission.Header.IgnoreCaseContains(searchString);
    }

    /// <summary>
    /// The row is still empty when returned; the caller picks the Init that suits a catalogue entry
    /// or a running mission.
    /// </summary>
    private KrUIDebugMissionHelperItem AddRow()
    {
        KrUIDebugMissionHelperItem item = KrUIDebugMissionHelperItem.Create(scrollView);
        scrollView.AddElement(item.Object.UiRect, setParent: false);
        return item;
    }

    public override void ClearScreen()
    {
        // The selection has to be read before the rows are destroyed. Only a control of this page
        // outside the list is kept, such as a stage button; anything else resets it to null.
        EventSystem? events = EventSystem.Current;
        SceneObject? selected = events ? events.Selected : null;
        // What is selected in the list goes with it.
        bool isKept = selected && selected.Transform.IsChildOf(Transform) && !selected.Transform.IsChildOf(scrollView.Transform);
        LastActiveNavigationElement = isKept ? selected!.Get<Selectable>() : null;
        scrollView.ClearContent(destroyElements: true);
    }
}
