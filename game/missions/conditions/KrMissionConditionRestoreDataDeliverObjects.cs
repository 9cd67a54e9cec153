using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>A delivery as the saved game keeps it.</summary>
public sealed class KrMissionConditionRestoreDataDeliverObjects : KrMissionConditionRestoreData
{
    /// <summary>For each slot, whether it is done.</summary>
    public List<bool> fulfilledCargos = [];

    public override KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
    {
        base.Read(reader, profileVersion);
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) fulfilledCargos.Add(ReadBoolean(reader));
        return this;
    }

    public override void Write(BinaryWriter writer)
    {
        base.Write(writer);
        WriteInt32(writer, fulfilledCargos.Count);
        foreach (bool isDone in fulfilledCargos) WriteBoolean(writer, isDone);
    }
}
