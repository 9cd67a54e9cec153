/*
 * Measures how far a bucket, bed or drum has been filled or emptied, as a number that means done
 * from 1 upwards. InitCondition and CheckCondition both ask GetProgress, which finds the machine
 * through holders and then either combines the listed holders or hands over to the overload for a
 * single one. ShareOf and ShareOfAmount set a reading against fillState or fillAmount, as
 * useFillState decides. The text is built from the nested record, so UpdateMetaData has to copy a
 * changed goal there before a description can show it.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to fill a bucket, bed or drum, or to empty it.</summary>
public sealed class KrConditionMachineFill : KrMissionCondition
{
    public KrMissionFillHolders holders = new();

    /// <summary>Only for the description.</summary>
    public string locationID = "mission";

    /// <summary>NONE for any material.</summary>
    [Unused] public GroundType transportType;
    public FillDirection fillDirection = FillDirection.FillUp;

    /// <summary>The goal is a share of what the holder can take, and not an amount.</summary>
    public bool useFillState = true;

    /// <summary>Cubic metres.</summary>
    public float fillAmount;
    /// <summary>
    /// The goal as a share, used while useFillState is set: 0.8 means four fifths full. For
    /// filling, a goal of 0 or less counts as reached; for emptying, a goal of 1 or more does.
    /// </summary>
    public float fillState;

    /// <summary>The holder hangs on a hook and may not be there yet.</summary>
    [Unused] public bool isConnectableCargo;

    /// <summary>
    /// Set by the first fault that is logged and cleared by OnResetCondition, so a restarted
    /// condition may report again.
    /// </summary>
    private bool isFaultTold;

    public override Type MetaDataType => typeof(KrConditionMachineFillMetaData);

    public override bool PlayFulfillSound => priority == KrMissionConditionPriority.Important;

    public override bool RequiresMachinesForSkipping => true;

    protected override KrText HeaderText => KrText.ConditionMachineFill_h;

    protected override KrText DescriptionText =>
        useFillState ? fillDirection == FillDirection.FillUp
            ? KrText.ConditionMachineFill_description1
            : KrText.ConditionMachineFill_description2
        : holders.machineID != KrMachine.MachineID.Undefined ? KrText.ConditionMachineFill_description4
            : KrText.ConditionMachineFill_description3;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() => holders.RequiredMachines;

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription()
    {
        // The selected machine goes before the last triggered one, and that before the fixed id.
        // The last triggered machine is named only while the condition is active; before and
        // after, Undefined makes Describe write the text for the current machine instead.
        KrMachine.MachineID machine = holders.useSelectedMachine ? Mission.selectedMachine
            : !holders.useLastTriggeredMachine ? holders.machineID
            : State == KrMissionConditionState.Active ? Mission.lastTriggeredMachine : KrMachine.MachineID.Undefined;
        var record = (KrConditionMachineFillMetaData)metaData;
        return record.Describe(machine, isMetaData: false);
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionMachineFillMetaData)metaData;
        record.machineID = holders.machineID;
        record.componentID = holders.componentID;
        record.fillDirection = fillDirection;
        record.fillAmount = fillAmount;
        record.fillState = fillState;
        record.useFillState = useFillState;
        record.locationID = locationID;
        record.transportType = transportType;
    }

    /// <summary>
    /// True when the goal is met from the start. Progress is read from the machine itself each
    /// time, so nothing is taken from restoreData.
    /// </summary>
    public override bool InitCondition(KrMissionConditionRestoreData? restoreData) => GetProgress() >= 1;

    public override float CheckCondition() => GetProgress();

    public override void OnResetCondition() => isFaultTold = false;

    private float GetProgress()
    {
        // Without a machine there is no progress, even where the goal is nothing.
        if (holders.FindMachine(Mission) is not { } machine || !machine) return 0;
        if (holders.fillStateProviderID.Count == 0) return GetProgress(machine);
        double sum = 0;
        int count = 0;
        for (int i = 0; i < holders.fillStateProviderID.Count; i++)
        {
            IKrFillState? holder = holders.Listed(machine, i);
            // A holder that is gone is left out of the count as well as the sum, so it doesn't
            // pull the average down.
            if (!holder.IsAlive()) continue;
            sum += useFillState ? ShareOf(holder) : holder.CurrentFillAmount;
            count++;
        }
        // Shares are averaged and amounts are added up. Two holders with shares of 1 and 0.5 give
        // 0.75, while 2 and 3 cubic metres toward a goal of 10 give 0.5. With no holder left, the
        // share is 0, which also avoids a division by zero.
        return useFillState ? count == 0 ? 0 : (float)(sum / count) : ShareOfAmount(sum);
    }

    private float GetProgress(KrMachine machine)
    {
        bool usesPart = !holders.useLastTriggeredMachine && !holders.useSelectedMachine;
        object? found = holders.FindSingle(machine, usesPart);
        if (found is not IKrFillState holder)
        {
            // Something of the wrong type is always a fault. Finding nothing is one only if the
            // holder can't be cargo that is still to be hooked on and the condition isn't open to
            // any machine.
            if (found is not null) TellFault("Machine Component is no FillState Provider!");
            else if (!isConnectableCargo && !holders.IsAnyMachine) TellFault("No Machine Component defined!");
            return 0;
        }
        // With a material set, a holder that contains another one counts as no progress, however
        // full it is.
        if (transportType != GroundType.NONE && holder.ContainedMaterial != transportType) return 0;
        // Emptying is measured from full down to the goal. With a goal of 0.2, a holder at 0.6
        // gives 0.4 / 0.8 = 0.5, and at 0.2 it gives 1. A goal of 1 would divide by zero, so it is
        // answered beforehand.
        if (useFillState && fillDirection == FillDirection.Empty)
            return fillState >= 1 ? 1 : Math.Clamp((1 - holder.FillState) / (1 - fillState), 0, 1);
        if (useFillState) return ShareOf(holder);
        // For a bulk cargo component the player's skill factor is multiplied in first: 4 cubic
        // metres at a factor of 1.5 count as 6, which is half of a goal of 12.
        return ShareOfAmount(
            holder.CurrentFillAmount * (holder is KrBulkCargoComponent ? KrSkillSystem.SkillProperties.GetEarthCapacityFactor() : 1));
    }

    /// <summary>A goal of nothing is reached.</summary>
    private float ShareOf(IKrFillState holder) => fillState > 0 ? Math.Clamp(holder.FillState / fillState, 0, 1) : 1;

    /// <summary>
    /// Unlike ShareOf this has no upper limit: 15 cubic metres toward a goal of 10 give 1.5, so
    /// callers have to test for 1 or more. A goal of 0 or less is reached at once, which also keeps
    /// it out of the division.
    /// </summary>
    private float ShareOfAmount(double amount) => fillAmount > 0 ? (float)(amount / fillAmount) : 1;

    /// <summary>Once, not each frame.</summary>
    private void TellFault(string fault)
    {
        if (!isFaultTold) Log.Error(DebugHeader + fault);
        isFaultTold = true;
    }

    public sealed class KrConditionMachineFillMetaData : KrMissionConditionMetaData
    {
        public KrMachine.MachineID machineID;
        public int componentID;
        public FillDirection fillDirection;
        public float fillAmount;
        public float fillState;
        public bool useFillState;
        public string locationID = "";
        public GroundType transportType;

        public override string GetSpecificDescription() => Describe(machineID, isMetaData: true);

        internal string Describe(KrMachine.MachineID machine, bool isMetaData)
        {
            bool isKnown = machine != KrMachine.MachineID.Undefined;
            string machineName = isKnown ? KrUIHelper.GetColoredMachineName(machine)
                : KrUIHelper.GetColoredString(KrText.ConditionMachineFill_currentMachine.Translate(), KrUIHelper.COLOR_YELLOW);
            string type = transportType == GroundType.NONE
                ? KrText.Terrain_GroundType_Any.Translate()
                : KrTextManager.GetTranslation(transportType);
            string material = KrUIHelper.GetColoredString(type, KrUIHelper.COLOR_GREEN);
            // A goal given as a share ends here, and its text has a slot for the machine in the
            // live condition and in the record alike. The place is used only for amounts.
            if (useFillState)
                return (fillDirection == FillDirection.FillUp
                    ? KrText.ConditionMachineFill_description1
                    : KrText.ConditionMachineFill_description2)
                    .Translate(machineName, material, Written.Percent(fillState));
            string place = KrUIHelper.GetColoredLocationName(locationID);
            // The record and an unknown machine get the text without a machine name; only a live
            // condition whose machine is known names it.
            return isMetaData || !isKnown ? KrText.ConditionMachineFill_description3.Translate(material, place)
                : KrText.ConditionMachineFill_description4.Translate(machineName, material, place);
        }

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref machineID);
            fields.Of(ref componentID);
            fields.Of(ref fillDirection);
            fields.Of(ref fillAmount);
            fields.Of(ref fillState);
            fields.Of(ref useFillState);
            fields.After(1.5f).Of(ref locationID);
            fields.After(1.5f).OfByte(ref transportType);
            base.Fields(fields);
        }
    }
}
