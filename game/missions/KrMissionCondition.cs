using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// One task of a mission. When it begins, it runs its init actions; each frame it checks its goal; when that is met, it runs its fulfil
/// actions and then its child conditions. To make a kind of task, derive from it, implement <see cref="CheckCondition"/>, prepare in
/// <see cref="InitCondition"/>, and give everything back in <see cref="Release"/>.
/// </summary>
public abstract partial class KrMissionCondition : KrMissionStructureObject
{
    private const float BulkRecovered = 0.7f;

    public KrMissionConditionPriority priority;
    public KrMissionConditionShowInOverview showInMissionOverview;
    [Unused] public KrMissionConditionShowObjective showObjective;
    public KrMissionConditionCountInProgress countInProgress;
    public KrMissionConditionSkipBehaviour skipBehaviour;
    public KrMissionGamePausedBehaviour gamePausedBehaviour;

    /// <summary>Its record in the catalogue.</summary>
    public KrMissionConditionMetaData metaData = new();

    /// <summary>They begin when this condition is fulfilled.</summary>
    public List<KrMissionCondition> conditions = [];
    public List<KrMissionAction> initActions = [], fullfillActions = [];

    /// <summary>What the player buys for it, besides cargo.</summary>
    public KrMissionBulk? bulk;

    /// <summary>
    /// Whoever has this machine already needn't go or look where the task leads: it can also be bought from the map. Only
    /// <see cref="KrConditionMachineTrigger"/> and <see cref="KrConditionUIEvent"/> ask for it.
    /// </summary>
    public KrMachine.MachineID machineToGet;

    /// <summary>Somebody else has settled it already: its parent does not start it.</summary>
    public bool skippedByWaitForCondition;

    private KrMissionConditionFinishedState finishedState = KrMissionConditionFinishedState.Undefined;
    private KrMissionConditionState state;
    private bool finishedInitActions, finishedPostActions, childConditionsStarted, finishedAccomplishmentWindow = true;
    private float progress;

    public override string UID => metaData.uid;

    public override bool ShowLanguageDropdown => true;

    public override KrMissionStructureObjectType Type => KrMissionStructureObjectType.Condition;

    public KrMissionConditionFinishedState FinishedState => finishedState;

    /// <summary>Setting it tells everybody, unless nothing changes.</summary>
    public KrMissionConditionState State
    {
        get => state;
        private set
        {
            if (state == value) return;
            KrMissionConditionState old = state;
            state = value;
            KrEvents.ConditionStateChanged.Fire(this, new(this, old, value));
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Progress
    {
        get => progress;
        protected set
        {
            if (float.IsNaN(value))
            {
                Log.Error(DebugHeader + "The progress is no number.");
                return;
            }
            float difference = Math.Clamp(value, 0, 1) - progress;
            if (difference == 0) return;
            progress = Math.Clamp(value, 0, 1);
            UpdateSubmissionProgress(difference);
        }
    }

    /// <summary>Progress without what the player has let others do: only this is work that is paid.</summary>
    internal virtual float OwnProgress => progress;

    /// <summary>What others have cost who did some of the work. The client pays it, and no more.</summary>
    internal virtual int CostsOfOthers => 0;

    /// <summary>What the player has spent on the goods that are set. Whoever takes the mission again buys them again.</summary>
    internal virtual float CostsOfGoods => CostsOfOthers;

    /// <summary>
    /// Cubic metres of loose material that come out again: a task counts as done before all of it is in, concrete from this share on.
    /// </summary>
    internal float BulkInside => bulk is { } wanted ? wanted.Volume * progress * BulkRecovered : 0;

    internal float ValueOfBulk => bulk is { } wanted ? KrEconomyManager.Instance.GetLoadValue(BulkInside, wanted.Material) : 0;

    /// <summary>The money for what has been done up to now.</summary>
    internal int EarnedMoney => Math.Max(0, (int)MathF.Ceiling(OwnProgress * metaData.Profit)) + CostsOfOthers;

    public float DisplayProgress => state switch
    {
        KrMissionConditionState.Inactive => 0,
        KrMissionConditionState.Active => progress,
        _ => 1,
    };

    public bool ShowInMissionOverview => showInMissionOverview == KrMissionConditionShowInOverview.Auto
        ? ShowInMissionOverviewOverride : showInMissionOverview == KrMissionConditionShowInOverview.Show;

    public bool ShowObjective => showObjective == KrMissionConditionShowObjective.Auto
        ? ShowObjectiveOverride : showObjective == KrMissionConditionShowObjective.Show;

    /// <summary>Guidance never counts.</summary>
    public bool CountInProgress =>
        priority == KrMissionConditionPriority.Important && (countInProgress == KrMissionConditionCountInProgress.Auto
            ? CountInProgressOverride : countInProgress == KrMissionConditionCountInProgress.Count);

    public bool ExecuteOnSkip => skipBehaviour == KrMissionConditionSkipBehaviour.Auto
        ? ExecuteOnSkipOverride : skipBehaviour == KrMissionConditionSkipBehaviour.Excecute;

    public bool UpdateOnGamePaused => gamePausedBehaviour == KrMissionGamePausedBehaviour.Auto
        ? UpdateOnGamePausedOverride : gamePausedBehaviour == KrMissionGamePausedBehaviour.Update;

    public string DescriptionHeader => metaData.useCustomHeader ? metaData.customHeaderID.Translate() : DefaultDescriptionHeader;

    public override string GetDescription() =>
        metaData.useCustomDescription ? metaData.customDescriptionID.Translate() : GetSpecificDescription();

    protected bool HasMachineToGet => machineToGet != KrMachine.MachineID.Undefined
        && KrMachineManager.Instance.GetMachineData(machineToGet).IsInCompany;

    public void UpdateSubmissionProgress(float difference)
    {
        if (CountInProgress) Submission.ProgressSum += difference;
    }
}
