/*
 * Saves and loads one machine in as much detail as its existence calls for: None ends after the
 * common fields, Stored adds only the condition, and the others go on with place, state and part
 * records. Write and Read share the methods that list the fields, so a change there alters both
 * directions. Each part record follows its class name and number, and Read creates the part's
 * class from that name. When state or parts can't be read, the place that was read before them is
 * kept.
 */
using Kr.FileSystem;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a machine.</summary>
public class KrMachinePersistence : ISerializableData
{
    /// <summary>The classes of component records under the names by which saved games know them: never rename one.</summary>
    private static readonly Dictionary<string, Type> componentRecords = NamedRecords<KrMachineComponentPersistence>();

    public KrMachine.MachineID machineID;
    public KrMachineExistence existence;

    /// <summary>The player sat in this machine.</summary>
    public bool isActive;
    public Vector3 mainPosition;
    public Quaternion mainRotation = Quaternion.Identity;
    public KrMachineState machineState = KrMachineState.Off;

    /// <summary>1 is as good as new.</summary>
    public float machineCondition = 1;
    [Unused] public bool isNew = true;
    public float ecoCycleUsedTime, ecoCycleIdleTime, ecoCycleRepairTime, ecoCycleStoredTime;
    public float idleTime;
    public bool isInTransportMode;
    /// <summary>
    /// Part records by the part's number on its machine. They are neither written nor read for a
    /// machine that is None or Stored.
    /// </summary>
    public Dictionary<uint, KrMachineComponentPersistence> componentsData = [];

    public static KrMachinePersistence CreateInstance() => new();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        var fields = new KrRecordFields(writer);
        FieldsOfAll(fields);
        // These branches must match those in Read: a field written for an existence that Read
        // doesn't expect would shift all that follows.
        if (existence == KrMachineExistence.None) return;
        if (existence == KrMachineExistence.Stored)
        {
            fields.Of(ref machineCondition);
            return;
        }
        FieldsOfPlace(fields);
        FieldsOfState(fields);
        WriteInt32(writer, componentsData.Count);
        foreach ((uint uid, KrMachineComponentPersistence component) in componentsData)
        {
            // ReadState looks up this full class name to find the record's class. The number after
            // it becomes the key in componentsData; the component's own Write then puts its uid
            // out once more.
            WriteString(writer, component.GetType().FullName);
            WriteUInt32(writer, uid);
            component.Write(writer, declaredType, instance);
        }
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        float version = KrProfile.VersionOf(file);
        var fields = new KrRecordFields(reader, version);
        FieldsOfAll(fields);
        if (existence == KrMachineExistence.None) return this;
        if (existence == KrMachineExistence.Stored)
        {
            // No state is saved for a stored machine, so it gets Undefined instead of the Off that
            // a new record starts with.
            machineState = KrMachineState.Undefined;
            ReadCondition(fields);
            return this;
        }
        FieldsOfPlace(fields);
        // For a listed machine at version 1.4 the bytes after the place stay unread, while at 1.5
        // ReadState takes them. A caller can't count on the reader standing at the end of the
        // record afterwards.
        if (ApplyFillstateFix(machineID, version)) ForgetState();
        else ReadState(reader, fields, declaredType, file);
        return this;
    }

    /// <summary>What is kept of each machine of the catalogue, also of one that the company hasn't got.</summary>
    private void FieldsOfAll(KrRecordFields fields)
    {
        fields.Of(ref machineID);
        fields.Of(ref existence);
        // Reads a boolean and drops it, only to bring the reader to the next field.
        if (fields.IsOlderThan(0.6f)) fields.After(0.3f).Of(false); // nobody knows any more what it said
        // One version limit serves all four times; in older saves they stay 0.
        KrRecordFields times = fields.After(0.5f);
        times.Of(ref ecoCycleUsedTime);
        times.Of(ref ecoCycleIdleTime);
        times.Of(ref ecoCycleRepairTime);
        times.Of(ref ecoCycleStoredTime);
        fields.After(0.9f).Of(ref idleTime);
        fields.After(2.4f).Of(ref isInTransportMode);
    }

    /// <summary>Of one that stands in the world.</summary>
    private void FieldsOfPlace(KrRecordFields fields)
    {
        fields.Of(ref isActive);
        fields.Of(ref mainPosition);
        fields.Of(ref mainRotation);
    }

    /// <summary>Of one that stands in the world; its parts have records of their own.</summary>
    private void FieldsOfState(KrRecordFields fields)
    {
        fields.Of(ref machineState);
        fields.Of(ref machineCondition);
    }

    /// <summary>
    /// Only the end of the stream is caught here: a stored record that stops before its condition
    /// keeps the initial 1. Other errors go on to the caller of Read.
    /// </summary>
    private void ReadCondition(KrRecordFields fields)
    {
        try { fields.Of(ref machineCondition); }
        catch (EndOfStreamException)
        {
            Log.Warning($"Error while reading Machine data of {machineID} - Only Position will be restored");
        }
    }

    /// <summary>
    /// Two failures end differently. An unknown class name stops the loop but keeps the state, the
    /// condition and the parts read so far: of three parts with the second unknown, the first
    /// stays. An exception drops them all through ForgetState.
    /// </summary>
    private void ReadState(BinaryReader reader, KrRecordFields fields, Type declaredType, KrFile? file)
    {
        try
        {
            FieldsOfState(fields);
            int count = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < count; i++)
            {
                string name = ReadString(reader);
                if (!componentRecords.TryGetValue(name, out Type? record))
                {
                    // Nothing tells how long the record is: what follows it can't be found.
                    Log.Error("Can't find type " + name);
                    return;
                }
                uint uid = ReadUInt32(reader);
                // Read fills the new instance and returns it. A number that comes twice replaces
                // the earlier part.
                componentsData[uid] = (KrMachineComponentPersistence)((KrMachineComponentPersistence)Activator.CreateInstance(
                    record)!).Read(reader, declaredType, file);
            }
        }
        catch (Exception e)
        {
            Log.Warning(
                $"Error while reading Machine data of {machineID} - Only Position will be restored. {e.Message} - {e.InnerException}");
            // The exception may come when some parts are already in the dictionary, so all are
            // dropped and no half-read machine remains.
            ForgetState();
        }
    }

    /// <summary>
    /// Resets just what ReadState fills; existence, times and place stay as they were read.
    /// </summary>
    private void ForgetState()
    {
        machineState = KrMachineState.Undefined;
        machineCondition = 1;
        componentsData = [];
    }

    /// <summary>Old versions stored buckets and hooks of these machines in a way that can't be read any more.</summary>
    private static bool ApplyFillstateFix(KrMachine.MachineID id, float version) => version <= 1.4f && id is
        KrMachine.MachineID.Ostrin_E49_Excavator or KrMachine.MachineID.Ostrin_B43_Backhoe or KrMachine.MachineID.Ostrin_T66_FlatbedTruck
        or KrMachine.MachineID.Ostrin_M18_WheelExcavator or KrMachine.MachineID.BR_S81_TowerCrane or KrMachine.MachineID.BR_S10_TowerCrane
        or KrMachine.MachineID.BR_A18_WheelExcavator or KrMachine.MachineID.BR_S150_TowerCrane or KrMachine.MachineID.BR_M60_MobileCrane
        or KrMachine.MachineID.BR_M300_MobileCrane or KrMachine.MachineID.BR_E36_Excavator or KrMachine.MachineID.BR_E56_Excavator
        or KrMachine.MachineID.KR_SemiTrailer_Flatbed or KrMachine.MachineID.Dunmar_M16_WheelExcavator
        or KrMachine.MachineID.Dunmar_E34_Excavator;
}
