using Kr.MachineSystem;
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The machines on a low loader.</summary>
public sealed class KrMachineTransportAreaPersistence : KrMachineComponentPersistence
{
    /// <summary>True in a record that was read with machines on it.</summary>
    public bool machinesFixated;
    public KrMachine.MachineID[] machineIDs = [];

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, machineIDs.Length > 0);
        if (machineIDs.Length == 0) return;
        WriteInt32(writer, machineIDs.Length);
        foreach (KrMachine.MachineID id in machineIDs) WriteInt32(writer, (int)id);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        machinesFixated = ReadBoolean(reader);
        if (!machinesFixated) return this;
        machineIDs = new KrMachine.MachineID[CheckCount(reader, ReadInt32(reader))];
        for (int i = 0; i < machineIDs.Length; i++) machineIDs[i] = (KrMachine.MachineID)ReadInt32(reader);
        return this;
    }
}
