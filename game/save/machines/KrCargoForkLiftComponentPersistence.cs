using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The cargo on a fork.</summary>
public sealed class KrCargoForkLiftComponentPersistence : KrMachineComponentPersistence
{
    public bool isConnected;
    public string cargoID = "", cargoUID = "";

    /// <summary>All that is known of the piece, also what lies in it. Null in old saves.</summary>
    public KrCargoPersistence? cargo;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isConnected);
        if (!isConnected) return;
        WriteString(writer, cargoID);
        WriteString(writer, cargoUID);
        KrCarriedCargo.Write(writer, cargo);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isConnected = ReadBoolean(reader);
        if (!isConnected) return this;
        cargoID = ReadString(reader);
        cargoUID = ReadString(reader);
        cargo = KrCarriedCargo.Read(reader, file);
        return this;
    }
}
