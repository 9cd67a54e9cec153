using Kr.MachineSystem;
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The machine that hangs on a coupling.</summary>
public sealed class KrMachineCouplingPersistence : KrMachineComponentPersistence
{
    public KrMachine.MachineID connectedMachineID;
    public uint connectedCouplingComponentID;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteInt32(writer, (int)connectedMachineID);
        WriteUInt32(writer, connectedCouplingComponentID);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        connectedMachineID = (KrMachine.MachineID)ReadInt32(reader);
        connectedCouplingComponentID = ReadUInt32(reader);
        return this;
    }
}
