using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

/// <summary>The player has to fill forms with concrete. When they are full, finished concrete stands in their place.</summary>
public sealed partial class KrConditionConcrete : KrMissionCondition
{
    /// <summary>Concrete above this height takes more than a chute, below it counts as lying on the ground.</summary>
    private const float HIGHEST_OF_A_CHUTE = 0.5f;

    /// <summary>Holds the forms.</summary>
    public Template? concreteTemplate;

    /// <summary>Where the forms stand in this object's space, and how they are turned, in degrees.</summary>
    public Vector3 offset, rotation;

    /// <summary>When the finished concrete goes.</summary>
    public KrMissionObjectLifespan lifeSpan = KrMissionObjectLifespan.MissionEnd;

    /// <summary>The share to which the forms have to be filled on an average.</summary>
    public float targetState = 0.9f;

    private float WorkingHeight => offset.Y > HIGHEST_OF_A_CHUTE ? offset.Y : 0;

    public override bool PlayFulfillSound => true;

    public override Type MetaDataType => typeof(KrConditionConcreteMetaData);

    public override KrAchievements? Trade => KrAchievements.CompleteConcreteMissions;

    protected override KrText HeaderText => KrText.ConditionConcrete_h;

    protected override KrText DescriptionText => KrText.ConditionConcrete_description;

    public override void ShowDescription() => ShowNavigationDescription(DescriptionHeader, GetDescription(), KrText.okay);

    public override string GetSpecificDescription() => Describe();

    private static string Describe() => KrText.ConditionConcrete_description.Translate(KrUIHelper.GetColoredLocationName("mission"));

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() => concreteTemplate is null ? [] :
    [
        new(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, WorkingHeight),
        new(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank1, 0),
    ];

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        if (!templateInstance) PlaceForms();
        if (concreteLogicParents.Length > 0 && AverageState() > targetState) return true;
        if (restoreData is KrMissionConditionRestoreDataConcrete record) RestoreHeights(record.heights);
        else if (restoreData is null) CheckConcreteBucket();
        FindPiledGround();
        return false;
    }

    private void RestoreHeights(List<float> heights)
    {
        int next = 0;
        for (int i = 0; i < concreteLogicParents.Length; i++)
        {
            concreteLogicParents[i].RestoreHeightData(heights, ref next);
            lastStates[i] = ProgressOf(i);
        }
    }

    private float ProgressOf(int form) => concreteLogicParents[form].State / targetState;

    private float AverageState()
    {
        float sum = 0;
        for (int i = 0; i < concreteLogicParents.Length; i++)
        {
            sum += concreteLogicParents[i].State;
            lastStates[i] = ProgressOf(i);
        }
        return sum / concreteLogicParents.Length;
    }

    public override float CheckCondition()
    {
        if (concreteLogicParents.Length == 0) return 0;
        for (int i = 0; i < concreteLogicParents.Length; i++)
            if (ProgressOf(i) != lastStates[i]) ShowProgress(i);
        return AverageState() / targetState;
    }

    /// <summary>Who can't pour so high without a crane is told how it is done with one.</summary>
    public void CheckConcreteBucket()
    {
        bool isHigh = metaData.requiredFunctionCategories.Exists(
            static function => function.category == KrMachineCategory.PourConcrete && function.workingHeight > 0);
        if (!isHigh) return;
        KrMachineManager fleet = KrMachineManager.Instance;
        if (fleet.ActiveMachineDataCopy.Exists(HasPump) || fleet.StoredMachineDataCopy.Exists(HasPump)) return;
        KrUIWindowController.ShowConfirmWindow(KrText.ConcreteBucket01, KrText.useConcreteBucketMessage, null);
    }

    private static bool HasPump(KrMachine.MachineData machine) =>
        machine.functionCategories.Exists(
            static job => job.category == KrMachineCategory.PourConcrete && job.workingHeight > HIGHEST_OF_A_CHUTE)
        && !machine.functionCategories.Exists(static job => job.category == KrMachineCategory.Hook);

    /// <summary>A crane's bucket goes on.</summary>
    private static void StopPouring()
    {
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineDataCopy)
        {
            if (!data.IsInstantiated || data.machineInstance is not { } machine || !machine) continue;
            foreach (KrConcretePouringComponent outlet in machine.concretePouringComponents)
                if (outlet.IsPouring && !outlet.LastWasGatherer) outlet.EnablePouring(false);
        }
    }

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        StopPouring();
        if (!showFinalStateOnConditionEnd) ShowFinalState();
        if (lifeSpan == KrMissionObjectLifespan.ConditionFulfill) DestroyFinalState();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (showFinalStateOnConditionEnd) ShowFinalState();
        DeleteGos();
        if (lifeSpan == KrMissionObjectLifespan.ConditionEnd) DestroyFinalState();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        DeleteGos();
        if (lifeSpan == KrMissionObjectLifespan.SubmissionEnd) DestroyFinalState();
        yield break;
    }

    public override void OnResetCondition() => DestroyFinalState();

    public override void OnRestoreCondition(KrMissionConditionRestoreData data)
    {
        if (showFinalState) ShowFinalState();
    }

    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataConcrete();
        foreach (KrConcreteLogicParent form in concreteLogicParents) form.GetStorableHeightData(record.heights);
        return base.GetRestoreData(record);
    }

    public sealed class KrConditionConcreteMetaData : KrMissionConditionMetaData
    {
        public override string GetSpecificDescription() => Describe();
    }
}
