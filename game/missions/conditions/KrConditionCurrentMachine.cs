/*
 * Checks whether the player sits in the wanted machine, given by its id, by the mission's
 * selection or by a category of work. InitCondition finishes at once if that already holds, and
 * otherwise may hang a sign over the machine; CheckCondition tests the current machine, and for
 * categories also the one it tows. Skipping an important condition puts the player into a matching
 * machine through TakeSeat. Both CheckCondition and TakeSeat can store the machine found in the
 * mission for later conditions. Release takes the sign down, and the nested record repeats the
 * selection for descriptions.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to sit in a machine: a certain one, or one that can do a job.</summary>
public sealed class KrConditionCurrentMachine : KrMissionCondition
{
    private const string Indicator = "MissionObjects/CurrentMachineIndicator";
    private static readonly Vector3 aboveMachine = new(0, 5, 0);

    public KrMissionMachineSelection selectionType;
    public KrMachine.MachineID machineID;
    public KrMachineCategory category = KrMachineCategory.None;
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;

    /// <summary>A sign hangs over the machine until the player has found it.</summary>
    public bool showIndicator;

    /// <summary>Later conditions can mean this machine.</summary>
    public bool setTriggeredMachine;

    /// <summary>
    /// Null unless ShowSign made one; it stays up until Release.
    /// </summary>
    private SceneObject? indicator;

    public override string InfoText => KrMissionHelper.GetMachineSelectionInfoText(selectionType, machineID, category, rank);

    public override Type MetaDataType => typeof(KrConditionCurrentMachineMetaData);

    public override bool RequiresMachinesForSkipping => true;

    public override string DefaultDescriptionHeader => KrText.ConditionCurrentMachine_h.Translate();

    public override void ShowDescription() => KrUIWindowController.ShowConfirmWindow(DescriptionHeader, GetDescription(), null);

    public override string GetSpecificDescription() => Describe(selectionType, WantedMachine, category, rank);

    /// <summary>Undefined where any machine will do that can do the job.</summary>
    private KrMachine.MachineID WantedMachine => selectionType switch
    {
        KrMissionMachineSelection.SelectedMachine => Mission.selectedMachine,
        KrMissionMachineSelection.TriggeredMachine => Mission.lastTriggeredMachine,
        _ => machineID,
    };

    /// <summary>
    /// Static, so that the condition and its record word the task alike. A category is named with
    /// its rank, any other selection by the machine itself.
    /// </summary>
    private static string Describe(KrMissionMachineSelection selection, KrMachine.MachineID machine, KrMachineCategory category,
        KrMachineCategoryRank rank) =>
        KrText.ConditionCurrentMachine_description.Translate(
            selection == KrMissionMachineSelection.MachineCategory
                ? KrMissionMachineText.NameOf(category, rank)
                : KrMissionMachineText.NameOf(machine));

    /// <summary>
    /// Only a fixed id can be named in advance. Selected and triggered machines are known to the
    /// mission, and a category is reported by GetRequieredFunctions.
    /// </summary>
    public override List<KrMachine.MachineID> GetRequieredMachineIDs() =>
        selectionType == KrMissionMachineSelection.MachineID && machineID != KrMachine.MachineID.Undefined ? [machineID] : [];

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() =>
        selectionType == KrMissionMachineSelection.MachineCategory ? [new(category, rank, 0)] : [];

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionCurrentMachineMetaData)metaData;
        record.selectionType = selectionType;
        record.machineID = machineID;
        record.category = category;
        record.rank = rank;
    }

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // Without an id the condition could not be met, so it is logged and reported as done to
        // keep the mission from getting stuck.
        if (selectionType == KrMissionMachineSelection.MachineID && machineID == KrMachine.MachineID.Undefined)
        {
            Log.Error("KrConditionCurrentMachine: No machineID defined!");
            return true;
        }
        // This call can already set the mission's triggered machine. Comparing with 1 is exact,
        // because the method returns only 0 or 1.
        if (CheckCondition() == 1) return true;
        if (showIndicator && WantedMachine != KrMachine.MachineID.Undefined)
            ShowSign(KrMachineManager.Instance.GetMachineData(WantedMachine));
        return false;
    }

    private void ShowSign(KrMachine.MachineData wanted)
    {
        // A machine that is not in the world has no position to hang the sign over.
        if (!wanted.IsInstantiated || !Resources.Exists<Template>(Indicator)) return;
        indicator = Resources.Create(Indicator, wanted.machineInstance!.GetPosition() + aboveMachine);
        // The sign belongs to the condition, not to the machine. It keeps its place in the world
        // and does not follow a machine that drives off.
        if (indicator) indicator.Transform.SetParent(Transform, keepWorld: true);
    }

    public override float CheckCondition()
    {
        if (KrMachineManager.CurrentMachine is not { } current) return 0;
        // The machine the player sits in goes first. Only for a category may the towed one count
        // instead, as when a truck pulls a trailer that does the job.
        KrMachine? found = IsMeant(current.data) ? current
            : selectionType == KrMissionMachineSelection.MachineCategory && current.ConnectedPassiveMachine is { } towed
                && IsMeant(towed.data) ? towed
            : null;
        if (!found) return 0;
        // This is the machine that matched, so it can be the towed one and not the one the player
        // sits in.
        if (setTriggeredMachine) Mission.lastTriggeredMachine = found.data.machineID;
        return 1;
    }

    private bool IsMeant(KrMachine.MachineData machine) => CheckMachineData(machine, selectionType, machineID, category, rank);

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        bool isLastStep = SubmissionIndex + 1 == Mission.submissions.Count;
        // An aborted condition always counts as a skip, an aborted submission only if another
        // follows. With 3 submissions, index 2 gives 2 + 1 = 3, the last step, and the player
        // stays where they are.
        bool isSkip = operation == KrMissionOperation.AbortCondition || operation == KrMissionOperation.AbortSubmission && !isLastStep;
        if (isSkip && priority == KrMissionConditionPriority.Important) TakeSeat();
    }

    private void TakeSeat()
    {
        // The first match with a live instance is taken; without one nothing happens.
        KrMachine? machine = GetRelevantMachines(selectionType, machineID, category, rank)
            .Find(static data => data.IsInstantiated)?.machineInstance;
        // The triggered machine is set only after the switch has succeeded, so a refused switch
        // leaves the mission's value alone.
        if (!machine || !KrMachineManager.Instance.SwitchMachine(machine, skipExitCheck: true, skipLoadingscreen: true, null)) return;
        if (setTriggeredMachine) Mission.lastTriggeredMachine = machine.data.machineID;
    }

    protected override void Release()
    {
        if (indicator) indicator.Destroy();
        indicator = null;
    }

    /// <summary>
    /// For a selected machine the text uses the choice in the mission's own record, and falls back
    /// to machineID if there is no such record. Other selections use the stored values directly.
    /// </summary>
    public sealed class KrConditionCurrentMachineMetaData : KrMissionConditionMetaData
    {
        public KrMissionMachineSelection selectionType;
        public KrMachine.MachineID machineID;
        public KrMachineCategory category;
        public KrMachineCategoryRank rank;

        /// <summary>The catalogue has a record of a lesson for each machine that the player may choose.</summary>
        public override string GetSpecificDescription()
        {
            bool isChosen = selectionType == KrMissionMachineSelection.SelectedMachine;
            return Describe(selectionType, isChosen ? missionMetaData?.selectedMachine ?? machineID : machineID, category, rank);
        }

        /// <summary>
        /// The four fields come before the base fields, and their order is part of the record's
        /// layout.
        /// </summary>
        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref selectionType);
            fields.Of(ref machineID);
            fields.Of(ref category);
            fields.Of(ref rank);
            base.Fields(fields);
        }
    }
}
