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
    public Dictionary<uint, KrMachineComponentPersistence> componentsData = [];

    public static KrMachinePersistence CreateInstance() => new();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteInt32(writer, (int)machineID);
        WriteInt32(writer, (int)existence);
        WriteSingle(writer, ecoCycleUsedTime);
        WriteSingle(writer, ecoCycleIdleTime);
        WriteSingle(writer, ecoCycleRepairTime);
        WriteSingle(writer, ecoCycleStoredTime);
        WriteSingle(writer, idleTime);
        WriteBoolean(writer, isInTransportMode);
        if (existence == KrMachineExistence.None) return;
        if (existence == KrMachineExistence.Stored)
        {
            WriteSingle(writer, machineCondition);
            return;
        }
        WriteBoolean(writer, isActive);
        WriteVector3(writer, mainPosition);
        WriteQuaternion(writer, mainRotation);
        WriteInt32(writer, (int)machineState);
        WriteSingle(writer, machineCondition);
        WriteInt32(writer, componentsData.Count);
        foreach ((uint uid, KrMachineComponentPersistence component) in componentsData)
        {
            WriteString(writer, component.GetType().FullName);
            WriteUInt32(writer, uid);
            component.Write(writer, declaredType, instance);
        }
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        float version = KrProfile.VersionOf(file);
        machineID = (KrMachine.MachineID)ReadInt32(reader);
        existence = (KrMachineExistence)ReadInt32(reader);
        if (version > 0.3f && version < 0.6f) ReadBoolean(reader);
        if (version > 0.5f)
        {
            ecoCycleUsedTime = ReadSingle(reader);
            ecoCycleIdleTime = ReadSingle(reader);
            ecoCycleRepairTime = ReadSingle(reader);
            ecoCycleStoredTime = ReadSingle(reader);
        }
        if (version > 0.9f) idleTime = ReadSingle(reader);
        if (version > 2.4f) isInTransportMode = ReadBoolean(reader);
        if (existence == KrMachineExistence.None) return this;
        if (existence == KrMachineExistence.Stored)
        {
            machineState = KrMachineState.Undefined;
            ReadCondition(reader);
            return this;
        }
        isActive = ReadBoolean(reader);
        mainPosition = ReadVector3(reader);
        mainRotation = ReadQuaternion(reader);
        if (ApplyFillstateFix(machineID, version)) ForgetState();
        else ReadState(reader, declaredType, file);
        return this;
    }

    private void ReadCondition(BinaryReader reader)
    {
        try { machineCondition = ReadSingle(reader); }
        catch (EndOfStreamException)
        {
            Log.Warning($"Error while reading Machine data of {machineID} - Only Position will be restored");
        }
    }

    private void ReadState(BinaryReader reader, Type declaredType, KrFile? file)
    {
        try
        {
            machineState = (KrMachineState)ReadInt32(reader);
            machineCondition = ReadSingle(reader);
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
                componentsData[uid] = (KrMachineComponentPersistence)((KrMachineComponentPersistence)Activator.CreateInstance(
                    record)!).Read(reader, declaredType, file);
            }
        }
        catch (Exception e)
        {
            Log.Warning(
                $"Error while reading Machine data of {machineID} - Only Position will be restored. {e.Message} - {e.InnerException}");
            ForgetState();
        }
    }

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
