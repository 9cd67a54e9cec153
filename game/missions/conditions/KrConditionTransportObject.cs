/*
 * Waits until one machine is loaded onto another or taken off it. InitCondition first looks
 * whether the wanted state already exists and subscribes to the transport event only if it does
 * not. The handler then sets the triggered flag, CheckCondition turns it into 0 or 1, and Release
 * ends the subscription. Both machines are described by a MachineChoice, which the metadata record
 * holds too, so that the same sentence can be built from either.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to load a machine onto another one, such as a low loader, or to unload it.</summary>
public sealed class KrConditionTransportObject : KrMissionCondition
{
    public enum Direction { Load = 0, Unload = 1 }

    /// <summary>Only machines are noticed.</summary>
    public enum ObjectType { Machine = 0, Cargo = 1 }

    public Direction direction;
    [Unused] public ObjectType objectType;
    public MachineChoice transporter = new();
    public MachineChoice machineToLoad = new();

    private bool triggered, isSubscribed;

    public override Type MetaDataType => typeof(KrConditionTransportObjectMetaData);

    protected override KrText HeaderText => KrText.ConditionTransportObject_h;

    protected override KrText DescriptionText => TextOf(direction);

    private static KrText TextOf(Direction direction) =>
        direction == Direction.Load ? KrText.ConditionTransportObject_description1 : KrText.ConditionTransportObject_description2;

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() => DescriptionText.Translate(transporter.Name, machineToLoad.Name);

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionTransportObjectMetaData)metaData;
        record.direction = direction;
        // The record gets the same MachineChoice object, not a copy, so a later change to the
        // condition's choice shows in the record as well. The same goes for machineToLoad.
        record.transporter = transporter;
        record.machineToLoad = machineToLoad;
    }

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // Unloading counts as done from the start when no matching pair is found, so a machine
        // that already stands on the ground need not be loaded first.
        triggered = direction == Direction.Load ? IsCarried() : objectType == ObjectType.Cargo || !IsCarried();
        if (triggered || objectType == ObjectType.Cargo) return triggered;
        KrEvents.TransportMachine += OnTransportMachine;
        isSubscribed = true;
        return false;
    }

    /// <summary>
    /// Looks through the decks of the active machines that fit the transporter. IsInstantiated is
    /// tested first because machineInstance is read straight after it without a null check.
    /// </summary>
    private bool IsCarried() => objectType == ObjectType.Machine && KrMachineManager.Instance.ActiveMachineData.Any(machine =>
        machine.IsInstantiated && IsMeant(transporter, machine)
        && machine.machineInstance!.machineComponents.OfType<KrMachineTransportArea>()
            .Any(deck => deck.CarriedMachines.Any(carried => IsMeant(machineToLoad, carried))));

    private bool IsMeant(MachineChoice choice, KrMachine.MachineData machine) =>
        CheckMachineData(machine, choice.selectionType, choice.machineID, choice.category, choice.rank);

    private void OnTransportMachine(KrMachineTransportArgs args)
    {
        if (!IsMeant(transporter, args.loadingMachine.data)) return;
        // Noted as soon as the transporter fits, even if the direction or the carried machine
        // turns out to be wrong.
        Mission.lastTriggeredMachine = args.loadingMachine.data.machineID;
        // For Unload the right side of the comparison is false, so an event with load == false
        // fits. The |= keeps an earlier success when a later event does not match.
        triggered |= args.load == (direction == Direction.Load) && IsMeant(machineToLoad, args.loadedMachine.data);
    }

    public override float CheckCondition() => triggered ? 1 : 0;

    /// <summary>
    /// Clears the flag only; the subscription stays, so a new matching event can fulfil the
    /// condition again.
    /// </summary>
    public override void OnResetCondition() => triggered = false;

    protected override void Release()
    {
        if (isSubscribed) KrEvents.TransportMachine -= OnTransportMachine;
        isSubscribed = false;
    }

    /// <summary>One machine, or all that can do a job.</summary>
    public sealed class MachineChoice
    {
        public KrMissionMachineSelection selectionType;
        public KrMachine.MachineID machineID;
        public KrMachineCategory category = KrMachineCategory.None;
        public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;

        /// <summary>
        /// A selection type without an arm of its own is named by category and rank, so a new one
        /// needs an arm if those two do not describe it.
        /// </summary>
        public string Name => selectionType switch
        {
            KrMissionMachineSelection.MachineID => KrMissionMachineText.NameOf(machineID),
            KrMissionMachineSelection.TriggeredMachine => "",
            _ => KrMissionMachineText.NameOf(category, rank),
        };

        /// <summary>
        /// Runs twice for each record, for the transporter and then for the machine to load, so a
        /// field added here enters the record twice.
        /// </summary>
        internal void Fields(KrRecordFields fields)
        {
            fields.Of(ref selectionType);
            fields.Of(ref machineID);
            fields.Of(ref category);
            fields.Of(ref rank);
        }
    }

    public sealed class KrConditionTransportObjectMetaData : KrMissionConditionMetaData
    {
        public Direction direction;
        public MachineChoice transporter = new();
        public MachineChoice machineToLoad = new();

        public override string GetSpecificDescription() => TextOf(direction).Translate(transporter.Name, machineToLoad.Name);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref direction);
            transporter.Fields(fields);
            machineToLoad.Fields(fields);
            base.Fields(fields);
        }
    }
}
