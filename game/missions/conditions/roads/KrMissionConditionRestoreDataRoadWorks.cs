using Kr.Roads;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>Road works as the saved game keeps them.</summary>
public sealed class KrMissionConditionRestoreDataRoadWorks : KrMissionConditionRestoreData
{
    /// <summary>One for each vertex of the section.</summary>
    public KrRoadVertexState[] vertexStates = [];

    public override KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
    {
        base.Read(reader, profileVersion);
        vertexStates = new KrRoadVertexState[CheckCount(reader, ReadInt32(reader))];
        for (int i = 0; i < vertexStates.Length; i++) vertexStates[i] = (KrRoadVertexState)ReadInt32(reader);
        return this;
    }

    public override void Write(BinaryWriter writer)
    {
        base.Write(writer);
        WriteInt32(writer, vertexStates.Length);
        foreach (KrRoadVertexState state in vertexStates) WriteInt32(writer, (int)state);
    }
}
