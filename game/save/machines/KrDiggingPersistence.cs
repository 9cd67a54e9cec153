using Kr.FileSystem;
using Kr.Scene.Terrain;

namespace Kr.Persistence;

/// <summary>The saved record of a bucket: what it holds.</summary>
public sealed class KrDiggingPersistence : KrMachineComponentPersistence
{
    public float fillState;
    public GroundType containedMaterial;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref fillState);
        fields.Of(ref containedMaterial);
    }
}
