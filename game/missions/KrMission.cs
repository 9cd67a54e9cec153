using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// One mission while it is played. It stands at the root of a template; each of its steps stands on an object of its own below it. The
/// mission manager drives it.
/// </summary>
public partial class KrMission : KrBehaviour
{
    public KrMissionMetaData metaData = new();

    /// <summary>Its steps in the order in which they are played.</summary>
    public readonly List<KrSubmission> submissions = [];

    /// <summary>Nothing for a mission that needs no site; so with <see cref="location"/>.</summary>
    public KrConstructionSite? site;
    public KrLocation? location;

    /// <summary>A tower crane can be set up beside the site.</summary>
    public bool hasCraneArea;
    public KrCraneArea craneArea = new();

    public KrMachine.MachineID machineActiveOnStart;

    /// <summary>The last machine that has met a condition.</summary>
    public KrMachine.MachineID lastTriggeredMachine;

    /// <summary>The machine that the player has chosen for a lesson.</summary>
    public KrMachine.MachineID selectedMachine;

    /// <summary>For the authors of missions only.</summary>
    [Unused] public List<KrMissionEditorNoteData> notes = [];

    /// <summary>The loose material that it has put into machines.</summary>
    public KrMissionGifts Gifts { get; internal set; } = new();

    private List<int> selectedSubmissions = [];
    private KrMissionState state = KrMissionState.Inactive;
    private KrSubmission? activeSubmission;
    private int currentSubmissionIndex = -1;
    private float progressFactorSum, progressSum;
    private bool handleMissionEndRunning, startNextSubmissionRunning;

    public KrMissionState State
    {
        get => state;
        protected internal set
        {
            if (state == value) return;
            KrMissionState old = state;
            state = value;
            KrEvents.MissionStateChanged.Fire(this, new(this, old, value));
        }
    }

    [AliveOrNull] public KrSubmission? ActiveSubmission => activeSubmission.OrNull();

    /// <summary>The places of the steps that the player has chosen to play.</summary>
    public List<int> SelectedSubmissions => selectedSubmissions;

    /// <summary>-1 before the first step.</summary>
    public int CurrentSubmissionIndex
    {
        get => currentSubmissionIndex;
        internal set
        {
            currentSubmissionIndex = value;
            if (value < 0) return;
            activeSubmission = submissions[value];
            if (!KrMissionManager.Instance) return;
            KrMissionManager.Instance.currentSubmissionInfo = activeSubmission.UID;
            KrMissionManager.Instance.UpdateDebugLabel();
        }
    }

    /// <summary>From 0 to 1, over the chosen steps.</summary>
    public float Progress => progressFactorSum > 0 ? Math.Clamp(progressSum / progressFactorSum, 0, 1) : 0;

    public float ProgressSum
    {
        get => progressSum;
        set
        {
            if (progressSum == value) return;
            progressSum = MathF.Max(value, 0);
            KrUIManager.UpdateMissionProgress(Progress, activeSubmission ? activeSubmission.Progress : 0);
        }
    }

    /// <summary>The cells of the site that can be dug.</summary>
    public List<KrTerrain> Terrains => site ? site.terrains : [];

    public KrEVOStage EvoStage => KrMissionHelper.GetEvoStage(this);

    public bool IsStartTutorial => metaData.missionID == KrMissionManager.START_TUTORIAL_ID;

    /// <summary>Seconds played in all steps.</summary>
    public float PlayedTime => submissions.Sum(static submission => submission.PlayedTime);

    public KrMissionStructureObject? GetStructureObjectByID(string id, bool searchActions)
    {
        foreach (KrSubmission submission in submissions)
        {
            KrMissionStructureObject? found = submission.GetStructureObjectByID(id, searchActions);
            if (found) return found;
        }
        return null;
    }

    /// <summary>The texts that the mission uses, by step; its own under "mission".</summary>
    public Dictionary<string, List<KrText>> GetUsedLocaKeys()
    {
        var map = new Dictionary<string, List<KrText>>();
        foreach (KrSubmission submission in submissions) submission.GetUsedLocaKeys(map);
        KrText title = KrTextManager.GetLocaKey(metaData.missionID);
        if (title == KrText.Undefined) Log.Error($"{metaData.missionID}: Could not find Loca Key '{metaData.missionID}'");
        else map["mission"] = [title];
        return map;
    }
}
