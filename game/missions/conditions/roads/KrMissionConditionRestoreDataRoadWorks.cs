using Kr.FileSystem;
using Kr.Roads;

namespace Kr.Mission;

/// <summary>Road works as the saved game keeps them.</summary>
public sealed class KrMissionConditionRestoreDataRoadWorks : KrMissionConditionRestoreData
{
    /// <summary>One for each vertex of the section.</summary>
    public KrRoadVertexState[] vertexStates = [];

    protected internal override void Fields(KrRecordFields fields)
    {
        base.Fields(fields);
        Array.Resize(ref vertexStates, fields.Count(vertexStates.Length));
        foreach (ref KrRoadVertexState state in vertexStates.AsSpan()) fields.Of(ref state);
    }
}
