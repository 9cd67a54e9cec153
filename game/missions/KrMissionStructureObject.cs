using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// Base of what a mission is made of: its steps (<see cref="KrSubmission"/>), their conditions and actions. Texts belong to it by name: the
/// mission's id, an underscore, the <see cref="UID"/> and a suffix such as _h.
/// </summary>
public abstract partial class KrMissionStructureObject : KrBehaviour
{
    /// <summary>For the authors of missions only, as <see cref="hasErrors"/>.</summary>
    [Unused] public string tooltip = "";
    [Unused] public bool hasErrors;

    protected KrMission? mission;
    protected KrSubmission? submission;
    protected KrMissionCondition? parentCondition;
    protected KrMissionStructureObject? parent;
    protected float playedTime;

    /// <summary>One letter for the kind and a number. Unique in the mission, and stored in saved games.</summary>
    public virtual string UID
    {
        get
        {
            Log.Error("MissionStructureObject has no UID. This should not happen.");
            return "Undefined";
        }
    }

    public abstract KrMissionStructureObjectType Type { get; }

    /// <summary>It shows or changes diggable ground.</summary>
    public virtual bool IsTerrainModifier => false;

    public KrMission Mission { get => (mission ? mission : mission = FindMission())!; set => mission = value; }

    /// <summary>The step to which it belongs; a step belongs to itself.</summary>
    public KrSubmission Submission => (submission ? submission : submission = FindSubmission())!;

    /// <summary>None for a condition at the top of its step.</summary>
    public KrMissionCondition? ParentCondition =>
        parentCondition ? parentCondition : parentCondition = IsSubmission ? null : parent as KrMissionCondition;

    public KrMissionStructureObject? Parent
    {
        get => parent;
        set
        {
            parent = value;
            if (value) submission = value.submission;
        }
    }

    public string MissionID => Mission.metaData.missionID;

    /// <summary>Begins each line that it logs.</summary>
    public string DebugHeader => $"[{MissionID} - {GetType().Name} - {UID}]: ";

    public bool IsSubmission => Type == KrMissionStructureObjectType.Submission;

    public List<Scene.Terrain.KrTerrain> Terrains => Mission.Terrains;

    /// <summary>How the names of its texts begin.</summary>
    public string TranslationID => MissionID + "_" + UID;

    /// <summary>The place of its step in the mission; -1 when the mission doesn't have it.</summary>
    public int SubmissionIndex => Mission.submissions.IndexOf(Submission);

    /// <summary>Seconds played in this object.</summary>
    public float PlayedTime => playedTime;

    /// <summary>Tells the player what is to be done.</summary>
    public virtual void ShowDescription() => Log.Info("No Description found.");

    /// <summary>Shows the player where it is to be done.</summary>
    public virtual void DoDescriptionAction() { }

    public virtual string GetSpecificDescription() => "";

    /// <summary>Takes what the mission wants to be done with the ground, one record for each cell of the site.</summary>
    public virtual void SetTerrainFractions(List<KrTerrainConditionFraction> fractions) { }

    /// <summary>Adds the texts that it uses to those of its step.</summary>
    public virtual void GetUsedLocaKeys(Dictionary<string, List<KrText>> map) { }

    /// <summary>Leads the player to the site.</summary>
    public virtual void NavigateToLocation()
    {
        if (Mission.location is { } site) KrUIManager.ShowNavigationIndicator(site, showMessage: false);
    }

    public virtual void OnReset() { }

    public void ResetTimeTracking() => playedTime = 0;

    public void UpdateTimeTracking(float delta) => playedTime += delta;

    public void RestoreTimeTracking(float savedTime) => playedTime = savedTime;

    /// <summary>Shows a text; where the mission has a site, a second button leads there.</summary>
    protected void ShowNavigationDescription(string header, string text, KrText confirmText)
    {
        if (Mission.location is null) KrUIWindowController.ShowConfirmWindow(header, text, null, confirmText.Translate());
        else ShowWithWay(header, text, null, confirmText);
    }

    /// <summary>Shows a text; the second button leads to where it is to be done.</summary>
    protected void ShowWithWay(string header, string text, Action? accept, KrText confirmText) =>
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(header, text, accept, NavigateToLocation,
            confirmText.Translate(), KrText.startNavigation.Translate()) { isCancelAnOffer = true });

    /// <summary>A uid that is of the right kind stays, so that saved games and texts find it again.</summary>
    protected static string NextUID(string uid, string letter, bool forceOverride, ref int counter) =>
        forceOverride || !uid.StartsWith(letter, StringComparison.Ordinal) ? letter + counter++ : uid;

    private KrMission? FindMission() => parent ? Submission.Mission : GetInParents<KrMission>(includeInactive: true);

    private KrSubmission? FindSubmission()
    {
        if (parent) return parent.Submission;
        if (this is not KrSubmission step) return null;
        if (!mission) mission = Object.Parent ? Object.Parent.Get<KrMission>() : null;
        return step;
    }

    /// <summary>The text that belongs to this object by its name, such as EVOI_GameStart_25x25_01_A3_m.</summary>
    protected string OwnText(string suffix) => KrTextManager.GetTranslation(TranslationID + suffix);

    /// <summary>Adds a text to those that this object uses.</summary>
    protected void NoteText(Dictionary<string, List<KrText>> map, KrText text)
    {
        if (!map.TryGetValue(UID, out List<KrText>? texts)) map[UID] = texts = [];
        if (text != KrText.Undefined) texts.Add(text);
    }

    protected void NoteText(Dictionary<string, List<KrText>> map, string name)
    {
        KrText text = KrTextManager.GetLocaKey(name);
        if (text == KrText.Undefined) Log.Error($"{DebugHeader}Could not find Loca Key '{name}'");
        NoteText(map, text);
    }
}
