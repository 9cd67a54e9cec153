/*
 * Runs a mission task that is fulfilled by filling forms with concrete to an average share.
 * InitCondition places the forms and restores saved heights, CheckCondition measures them and
 * refreshes the signs of those that changed, and GetRestoreData writes the heights in the same
 * order. OnConditionFulfill stops outlets, finds the drilled hole and shows the finished concrete,
 * unless that is left to OnConditionEnd. The forms, their signs and lastStates share one index,
 * which PlaceForms sets up. templateInstance tells whether forms stand, and lifeSpan decides at
 * which hook the finished concrete is removed.
 */
using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

/// <summary>The player has to fill forms with concrete. When they are full, finished concrete stands in their place.</summary>
public sealed class KrConditionConcrete : KrMissionCondition
{
    /// <summary>Concrete above this height takes more than a chute, below it counts as lying on the ground.</summary>
    private const float HighestOfAChute = 0.5f;

    /// <summary>Holds the forms.</summary>
    public Template? concreteTemplate;

    /// <summary>Where the forms stand in this object's space, and how they are turned, in degrees.</summary>
    public Vector3 offset, rotation;

    /// <summary>When the finished concrete goes.</summary>
    public KrMissionObjectLifespan lifeSpan = KrMissionObjectLifespan.MissionEnd;

    /// <summary>The share to which the forms have to be filled on an average.</summary>
    public float targetState = 0.9f;

    private const float SignAlpha = 0.7f, BackgroundAlpha = 0.5f;

    /// <summary>Finished concrete is shown at all; when the condition is fulfilled, or only when it ends.</summary>
    public bool showFinalState = true, showFinalStateOnConditionEnd;

    /// <summary>The task of this mission that has drilled the hole for the concrete.</summary>
    public string connectedDrillingConditionID = "";

    /// <summary>The hole stays open.</summary>
    [Unused] public bool disableTerrainReset;

    /// <summary>
    /// The progress of each form at the last measurement, as a share of targetState. CheckCondition
    /// compares against it to find the signs to renew.
    /// </summary>
    private readonly List<float> lastStates = [];
    private readonly List<Transform> progressTransforms = [];
    private KrConcreteLogicParent[] concreteLogicParents = [];
    private SceneObject? templateInstance, finalState;
    private IKrPiledGround? connectedDrillingConditon;

    /// <summary>It takes a pump, or a crane with a bucket.</summary>
    public bool IsTooHighForChute => offset.Y > HighestOfAChute;

    /// <summary>
    /// An offset.Y of 0.5 or less counts as ground level and gives 0, while 0.8 gives 0.8.
    /// CheckConcreteBucket takes a height above 0 to mean that a chute won't do.
    /// </summary>
    private float WorkingHeight => IsTooHighForChute ? offset.Y : 0;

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
        // Forms that still stand are kept with their concrete. DeleteGos and ShowFinalState set
        // templateInstance to null, after which new forms are placed here.
        if (!templateInstance) PlaceForms();
        // The length test keeps AverageState from dividing by zero. The comparison is strict: with
        // a targetState of 0.9, an average of 0.92 returns true and one of exactly 0.9 goes on.
        if (concreteLogicParents.Length > 0 && AverageState() > targetState) return true;
        // The advice about the bucket is only for a task without any saved data; a record of
        // another type leads to neither step.
        if (restoreData is KrMissionConditionRestoreDataConcrete record) RestoreHeights(record.heights);
        else if (restoreData is null) CheckConcreteBucket();
        return false;
    }

    private void RestoreHeights(List<float> heights)
    {
        // The heights of all forms lie in one list. Each form reads its part and moves next on, so
        // the forms must come in the order in which GetRestoreData wrote them.
        int next = 0;
        for (int i = 0; i < concreteLogicParents.Length; i++)
        {
            concreteLogicParents[i].RestoreHeightData(heights, ref next);
            // Noted at once, so that CheckCondition does not take the restored filling for a
            // change.
            lastStates[i] = ProgressOf(i);
        }
    }

    /// <summary>
    /// With a targetState of 0.9, a State of 0.45 gives 0.5. The result is not capped: 0.99 gives
    /// 1.1. targetState must not be zero.
    /// </summary>
    private float ProgressOf(int form) => concreteLogicParents[form].State / targetState;

    /// <summary>
    /// Each form counts the same, whatever its size: States of 1 and 0.8 average 0.9, which meets a
    /// targetState of 0.9 though the second form is short of it. It also renews lastStates, and
    /// needs at least one form.
    /// </summary>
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
        // This has to run before AverageState, which overwrites lastStates; the other way round no
        // change would be seen.
        for (int i = 0; i < concreteLogicParents.Length; i++)
            if (ProgressOf(i) != lastStates[i]) ShowProgress(i);
        return AverageState() / targetState;
    }

    /// <summary>Whoever can't pour so high without a crane is told how it is done with one.</summary>
    public void CheckConcreteBucket()
    {
        bool isHigh = metaData.requiredFunctionCategories.Exists(
            static function => function.category == KrMachineCategory.PourConcrete && function.workingHeight > 0);
        if (!isHigh) return;
        KrMachineManager fleet = KrMachineManager.Instance;
        // Both active and stored machines count, so one pump in either place is enough to keep the
        // advice away.
        if (fleet.ActiveMachineDataCopy.Exists(HasPump) || fleet.StoredMachineDataCopy.Exists(HasPump)) return;
        KrUIWindowController.ShowConfirmWindow(KrText.ConcreteBucket01, KrText.useConcreteBucketMessage, null);
    }

    private static bool HasPump(KrMachine.MachineData machine) =>
        machine.functionCategories.Exists(
            static job => job.category == KrMachineCategory.PourConcrete && job.workingHeight > HighestOfAChute)
        && !machine.PoursFromBucket;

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
        FindPiledGround(); // only now: who skips the task may never have begun it
        if (!showFinalStateOnConditionEnd) ShowFinalState();
        if (lifeSpan == KrMissionObjectLifespan.ConditionFulfill) DestroyFinalState();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        // The finished concrete is built from the forms, so it comes before DeleteGos, which
        // empties the array; with an empty array BuildFinalState would create the forms anew.
        if (showFinalStateOnConditionEnd) ShowFinalState();
        DeleteGos();
        if (lifeSpan == KrMissionObjectLifespan.ConditionEnd) DestroyFinalState();
    }

    /// <summary>
    /// Being an iterator, it does nothing until the caller first advances it.
    /// </summary>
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

    // The forms, the signs over them, and the finished concrete that takes their place.

    public IReadOnlyList<KrConcreteLogicParent> Forms => concreteLogicParents;

    private Quaternion FormRotation => Turn.Euler(rotation.X, rotation.Y, rotation.Z);

    private void PlaceForms()
    {
        ClearProgressTransforms();
        lastStates.Clear();
        TakeForms();
        foreach (KrConcreteLogicParent form in concreteLogicParents)
        {
            form.InitConcrete(Transform, offset, FormRotation);
            progressTransforms.Add(new SceneObject("ConcreteProgress " + form.Name, Object).Transform);
            // A start of 0 means that a form whose State is 0 gets no sign until concrete lands in
            // it.
            lastStates.Add(0);
        }
    }

    /// <summary>The corners of what the forms cover, also before they stand there.</summary>
    internal Vector3[] FindArea()
    {
        // Measures a throwaway instance, so concreteTemplate must be set and must hold at least
        // one MeshRenderer, since Aggregate without a seed throws on an empty sequence. Aggregate
        // runs at once, so the box is complete before DestroyNow.
        SceneObject forms = concreteTemplate!.Create();
        Bounds box = forms.GetAllInChildren<MeshRenderer>(includeInactive: true).Select(static part => part.WorldBounds)
            .Aggregate(static (all, next) => all.Including(next));
        forms.DestroyNow();
        return KrWorkAhead.Corners(box, new(Transform.ToWorldPoint(offset), Transform.Rotation * FormRotation));
    }

    private void TakeForms()
    {
        templateInstance = concreteTemplate?.Create();
        concreteLogicParents = templateInstance ? [.. templateInstance.GetAllInChildren<KrConcreteLogicParent>()] : [];
    }

    private void ShowProgress(int form)
    {
        Transform sign = progressTransforms[form];
        sign.Position = concreteLogicParents[form].progressPosition;
        // UID keeps the signs of two conditions apart, and the index those within one condition.
        KrUIManager.RegisterProgress(
            $"Progress_{UID}_{form}", sign, ProgressOf(form), KrSprite.x50_Icons_Job, BackgroundAlpha, SignAlpha, SignAlpha);
    }

    public void ClearProgressTransforms()
    {
        foreach (Transform sign in progressTransforms) if (!sign.Object.IsDestroyed) sign.Object.Destroy();
        progressTransforms.Clear();
    }

    private void FindPiledGround()
    {
        if (connectedDrillingConditionID.Length == 0) return;
        connectedDrillingConditon = Mission.submissions
            .Select(step => step.GetStructureObjectByID(connectedDrillingConditionID, searchActions: false))
            .OfType<IKrPiledGround>().FirstOrDefault();
        // The error is only logged: ShowFinalState can still show the concrete and then leaves the
        // ground alone.
        if (!connectedDrillingConditon.IsAlive())
            Log.Error($"{DebugHeader}Could not find connected drilling condition '{connectedDrillingConditionID}'.");
    }

    public void ShowFinalState()
    {
        if (showFinalState && !finalState) BuildFinalState();
        if (templateInstance) templateInstance.Destroy();
        templateInstance = null;
        if (!connectedDrillingConditon.IsAlive()) return;
        connectedDrillingConditon.RemovePipes();
        if (!disableTerrainReset) connectedDrillingConditon.ResetTerrainHeight();
    }

    private void BuildFinalState()
    {
        if (concreteLogicParents.Length == 0)
        {
            // The game was saved after the work: there is nothing to pour any more.
            TakeForms();
            foreach (KrConcreteLogicParent form in concreteLogicParents)
            {
                form.Transform.SetParent(Transform, keepWorld: false);
                form.Transform.SetLocalPose(offset, FormRotation);
            }
        }
        finalState = new SceneObject("FinalState", Object);
        foreach (KrConcreteLogicParent form in concreteLogicParents)
        {
            form.ShowFinalState(true);
            // Gathered under one object, so that DestroyFinalState has only that to remove;
            // keepWorld leaves each where it stood.
            if (form.finalStateObject) form.finalStateObject.Transform.SetParent(finalState.Transform, keepWorld: true);
        }
    }

    public void DestroyFinalState()
    {
        if (finalState) finalState.Destroy();
        finalState = null;
    }

    /// <summary>Takes the forms away, so that a task which begins anew gets empty ones.</summary>
    public void DeleteGos()
    {
        foreach (KrConcreteLogicParent form in concreteLogicParents) if (form) form.Object.Destroy();
        concreteLogicParents = [];
        if (templateInstance) templateInstance.Destroy();
        // With this at null, the next InitCondition places fresh forms.
        templateInstance = null;
    }

    protected override void Release() => ClearProgressTransforms();
}
