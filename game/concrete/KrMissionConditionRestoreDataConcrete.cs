using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>Half-filled forms as the saved game keeps them.</summary>
public sealed class KrMissionConditionRestoreDataConcrete : KrMissionConditionRestoreData
{
    /// <summary>Of each vertex of each form, one form after the other.</summary>
    public List<float> heights = [];

    public override KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
    {
        base.Read(reader, profileVersion);
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) heights.Add(ReadSingle(reader));
        return this;
    }

    public override void Write(BinaryWriter writer)
    {
        base.Write(writer);
        WriteInt32(writer, heights.Count);
        foreach (float height in heights) WriteSingle(writer, height);
    }
}
