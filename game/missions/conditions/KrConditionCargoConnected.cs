/*
 * Watches whether a fitting machine takes up or sets down a given cargo, through hooks or through
 * the pipe clamps of a drilling rig. InitCondition looks at what the machines hold at the start
 * and subscribes to an event only if the goal isn't met yet. The event handler then sets
 * triggered, which CheckCondition reports as 0 or 1, and Release ends the subscription.
 * UpdateMetaData copies the values that the nested record needs to give the same description
 * without a running condition.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to take cargo up with a hook or fork, or to set it down.</summary>
public sealed class KrConditionCargoConnected : KrMissionCondition
{
    public enum CargoConnectedType { Connect = 0, Disconnect = 1 }

    [Unused] public KrMachine.MachineID machineID;
    [Unused] public KrMissionMachineSelection selectionType;
    public KrMachineCategory category = KrMachineCategory.None;
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;
    public CargoConnectedType connectType;

    /// <summary>Empty for any.</summary>
    public string cargoID = "";

    /// <summary>Pipes of a drilling rig are meant, and not hooks.</summary>
    [Unused] public bool useDrillingPipeConnetor;

    /// <summary>
    /// Once set, triggered stays so until OnResetCondition; isSubscribed tells Release whether
    /// there is a handler to remove.
    /// </summary>
    private bool triggered, isSubscribed;

    public override Type MetaDataType => typeof(KrConditionCargoConnectedMetaData);

    public override bool PlayFulfillSound => priority == KrMissionConditionPriority.Important;

    public override bool ExecuteOnSkipOverride => false;

    protected override KrText HeaderText => KrText.ConditionCargoConnected_h;

    protected override KrText DescriptionText =>
        connectType == CargoConnectedType.Connect
            ? KrText.ConditionCargoConnected_description1
            : KrText.ConditionCargoConnected_description2;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() => machineID == KrMachine.MachineID.Undefined ? [] : [machineID];

    /// <summary>
    /// The hook's rank comes from the cargo's catalogue entry. Without a cargoID, or with one that
    /// has no entry, no function is demanded.
    /// </summary>
    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() =>
        cargoID.Length > 0 && KrMissionCargo.FindEntry(cargoID) is { } cargo ? [new(KrMachineCategory.Hook, cargo.cargoRank, 0)] : [];

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() => CreateDescription(machineID, connectType, cargoID);

    /// <summary>
    /// Static, so that the condition and its record share one wording. Without a fixed machine it
    /// names the current one, and without a cargo it says any cargo.
    /// </summary>
    private static string CreateDescription(KrMachine.MachineID machine, CargoConnectedType type, string cargo)
    {
        string machineName = machine == KrMachine.MachineID.Undefined
            ? KrUIHelper.GetColoredCurrentMachine()
            : KrUIHelper.GetColoredMachineName(machine);
        string cargoName = cargo.Length == 0
            ? KrUIHelper.GetColoredString(KrText.ConditionCargoConnected_AnyCargo.Translate(),
                KrUIHelper.COLOR_GREEN) : KrUIHelper.GetColoredCargoName(cargo);
        return (type == CargoConnectedType.Connect
            ? KrText.ConditionCargoConnected_description1
            : KrText.ConditionCargoConnected_description2)
            .Translate(cargoName, machineName);
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        // The cast relies on metaData being of the class that MetaDataType names. Category, rank
        // and selectionType aren't copied, since the record has no fields for them.
        var record = (KrConditionCargoConnectedMetaData)metaData;
        record.machineID = machineID;
        record.connectType = connectType;
        record.cargoID = cargoID;
    }

    /// <summary>What holds already is fulfilled by the first check.</summary>
    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // Connect wants the cargo held and Disconnect wants it not held, so the goal is met when
        // both sides are equal. Cargo on the hook with Disconnect gives true == false: not met,
        // and the event is awaited.
        triggered = IsHeld() == (connectType == CargoConnectedType.Connect);
        if (triggered) return false;
        if (useDrillingPipeConnetor) KrEvents.DrillingPipeConnected += OnCargoConnectedEvent;
        else KrEvents.CargoConnected += OnCargoConnectedEvent;
        isSubscribed = true;
        return false;
    }

    /// <summary>
    /// IsInstantiated is tested first, because only such a machine has an instance whose components
    /// can be searched.
    /// </summary>
    private bool IsHeld() => GetRelevantMachines(selectionType, machineID, category, rank)
        .Exists(machine => machine.IsInstantiated && machine.machineInstance!.machineComponents.Any(IsHolding));

    private bool IsHolding(KrMachineComponent part)
    {
        KrCargoObject? held = useDrillingPipeConnetor
            ? part is KrDrillingPipeConnecterComponent clamp ? clamp.ConnectedCargo : null
            : part is KrHookComponent hook ? hook.ConnectedCargo : null;
        // A part of the other kind, or one with nothing attached, leaves held null; the test
        // before the comparison makes that count as not holding.
        return held && held.cargoID == cargoID;
    }

    private void OnCargoConnectedEvent(KrCargoConnectedArgs args)
    {
        KrMachine.MachineData machine = KrMachineManager.Instance.GetMachineData(args.machineID);
        // With |= a later event can't undo the success: cargo taken up and dropped again still
        // fulfils Connect. The event's value must be true for Connect and false for Disconnect.
        triggered |= CheckMachineData(machine, selectionType, machineID, category, rank) && (cargoID.Length == 0 || cargoID == args.cargoID)
            && args.value == (connectType == CargoConnectedType.Connect);
    }

    public override float CheckCondition() => triggered ? 1 : 0;

    public override void OnResetCondition() => triggered = false;

    protected override void Release()
    {
        // A condition that was met at the start never subscribed and leaves here, as does a second
        // call.
        if (!isSubscribed) return;
        isSubscribed = false;
        // Only one of the two was subscribed; removing a handler that isn't there does nothing, so
        // the choice needn't be repeated.
        KrEvents.DrillingPipeConnected -= OnCargoConnectedEvent;
        KrEvents.CargoConnected -= OnCargoConnectedEvent;
    }

    /// <summary>
    /// Records are found by their full type name, which for a nested class contains the outer one
    /// too. Renaming either class would keep existing files from being read.
    /// </summary>
    public sealed class KrConditionCargoConnectedMetaData : KrMissionConditionMetaData
    {
        public KrMachine.MachineID machineID;
        public CargoConnectedType connectType;
        public string cargoID = "";

        public override string GetSpecificDescription() => CreateDescription(machineID, connectType, cargoID);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref machineID);
            fields.Of(ref connectType);
            fields.Of(ref cargoID);
            // The base's fields follow the own ones; records already written have this order.
            base.Fields(fields);
        }
    }
}
