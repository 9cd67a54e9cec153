using Kr.Localization;
using Kr.MachineSystem;
using Kr.Sound;

namespace Kr.Mission;

/// <summary>One step of a mission: it holds conditions, ends when the important ones are done, and pays for them.</summary>
public partial class KrSubmission : KrMissionStructureObject
{
    public KrSubmissionMetaData metaData = new();

    /// <summary>Its place in the mission, once it has been played.</summary>
    public int submissionIndex;

    /// <summary>Its weight in the progress of the mission.</summary>
    public float progressFactor = 1;
    public ConstructionMusicType musicType = ConstructionMusicType.DEFAULT;

    /// <summary>Places for machines while it runs, first in the mission's space and from its start on in the world's.</summary>
    public KrPoint[] jumpPoints = [];

    /// <summary>Those at its top, in their order.</summary>
    public List<KrMissionCondition> conditions = [];

    /// <summary>The cargo of the mission as it was when the step began.</summary>
    public List<KrCargoPersistence> restoreCargos = [];

    internal bool handleSubmissionEndRunning;

    private readonly List<KrMissionCondition> activeConditions = [], allVisibleConditions = [], allVisibleImportantConditions = [],
        allConditions = [];
    private int allImportantConditionsCount, allProgressConditionsCount;
    private float progressSum;
    private bool jumpPointsAreWorldSpace, restartSubmissionRunning, finishedAccomplishmentWindow = true;
    private KrMachine.MachineID triggeredMachineOnStart;
    private KrSubmissionState state;

    public override string UID => metaData.uid;

    public override bool ShowLanguageDropdown => true;

    public override KrMissionStructureObjectType Type => KrMissionStructureObjectType.Submission;

    public override string InfoText => metaData.Header;

    public KrSubmissionState State
    {
        get => state;
        private set
        {
            if (state == value) return;
            KrSubmissionState old = state;
            state = value;
            KrEvents.SubmissionStateChanged.Fire(this, new(this, old, value));
        }
    }

    public float Progress => ShareOf(progressSum);

    /// <summary>The progress of all conditions that count. The mission gets its part of each change.</summary>
    public float ProgressSum
    {
        get => progressSum;
        set
        {
            if (value == progressSum) return;
            float old = Progress;
            progressSum = MathF.Max(value, 0);
            Mission.ProgressSum += progressFactor * (Progress - old);
        }
    }

    public bool RestartSubmissionRunning => restartSubmissionRunning;

    /// <summary>Those that wait for the player now.</summary>
    public List<KrMissionCondition> ActiveConditions => activeConditions;

    public List<KrMissionCondition> AllVisibleImportantConditions
    {
        get
        {
            if (allConditions.Count == 0) GetAllChildConditions();
            return allVisibleImportantConditions;
        }
    }

    internal bool IsOver => state is KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished or KrSubmissionState.Aborted;

    private float ShareOf(float sum) => allProgressConditionsCount < 1 ? 0 : sum / allProgressConditionsCount;

    internal void AddActiveCondition(KrMissionCondition condition)
    {
        if (activeConditions.Contains(condition)) return;
        activeConditions.Add(condition);
        if (KrMissionManager.Instance) KrMissionManager.Instance.AddConditionDebugInfo(condition.UID);
    }

    internal void RemoveActiveCondition(KrMissionCondition condition)
    {
        if (activeConditions.Remove(condition) && KrMissionManager.Instance)
            KrMissionManager.Instance.RemoveConditionDebugInfo(condition.UID);
    }
}
