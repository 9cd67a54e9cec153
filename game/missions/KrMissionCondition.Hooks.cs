using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

// What the kinds of conditions decide for themselves.
public abstract partial class KrMissionCondition
{
    /// <summary>The class of its record in the catalogue; see <see cref="KrMissionRecords"/>.</summary>
    public virtual Type MetaDataType => typeof(KrMissionConditionMetaData);

    [Unused] public virtual bool CollectStatistics => false;

    /// <summary>The accomplishment for missions with this kind of work, if there is one.</summary>
    public virtual KrAchievements? Trade => null;

    public virtual bool ShowInMissionOverviewOverride => priority == KrMissionConditionPriority.Important;

    public virtual bool ShowObjectiveOverride => true;

    public virtual bool CountInProgressOverride => ShowInMissionOverview;

    /// <summary>Meeting its goal is celebrated, and its children wait for that.</summary>
    public virtual bool PlayFulfillSound => false;

    public virtual bool ExecuteOnSkipOverride => true;

    [Unused] public virtual bool ShowExecuteOnSkipDropdown => false;

    public virtual bool UpdateOnGamePausedOverride => false;

    /// <summary>Whoever skips it must have the machines for it.</summary>
    public virtual bool RequiresMachinesForSkipping => false;

    /// <summary>Some of its cargo is needed on the site.</summary>
    public virtual bool RequiresCargoObjects => false;

    public virtual List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() => [];

    /// <summary>What machines have to do for it as things stand.</summary>
    public virtual IEnumerable<KrMachine.MachineData.FunctionCategory> GetOpenJobs() => metaData.requiredFunctionCategories;

    public virtual List<KrMachine.MachineID> GetRequieredMachineIDs() => [];

    public virtual Dictionary<string, int> GetRequiredCargoObjects() => [];

    /// <summary>How far the goal is reached, 0 to 1. With 1 the condition is fulfilled.</summary>
    public abstract float CheckCondition();

    /// <summary>Prepares the checks. True fulfils the condition at once.</summary>
    /// <param name="restoreData">Its record when the game is loaded, otherwise nothing.</param>
    public virtual bool InitCondition(KrMissionConditionRestoreData? restoreData) => false;

    public virtual void OnConditionFulfill(KrMissionOperation operation) { }

    public virtual void OnConditionEnd(KrMissionOperation operation) { }

    /// <summary>The step waits for it.</summary>
    public virtual IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        yield break;
    }

    public virtual void OnMissionEnd(KrMissionOperation operation) { }

    public virtual void OnResetCondition() { }

    /// <summary>For conditions that were done or aborted when the game was saved.</summary>
    public virtual void OnRestoreCondition(KrMissionConditionRestoreData data) { }

    /// <summary>
    /// Gives back what the condition holds while it waits for its goal: event handlers, markers, signs on the HUD, menu checks. Called on
    /// every way out of it (fulfilled, skipped, aborted, restarted, mission gone), so more than once: what is gone already must not matter.
    /// </summary>
    protected virtual void Release() { }

    /// <summary>A kind with a record of its own creates it when there is none, adds its fields and calls the base.</summary>
    public virtual KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        data ??= new();
        data.uid = UID;
        data.state = state;
        data.finishedState = finishedState;
        data.progress = progress;
        data.playedTime = playedTime;
        data.childConditionsStarted = childConditionsStarted;
        return data;
    }
}
