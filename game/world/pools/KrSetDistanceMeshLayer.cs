using Kr.Persistence;

namespace Kr.Pooling;

/// <summary>Moves all renderers below its object to a layer that is seen up to its own distance, and is done.</summary>
public sealed class KrSetDistanceMeshLayer : KrBehaviour
{
    [Unused] public KRCullingLayer layer;

    public override void Init()
    {
        foreach (MeshRenderer renderer in Object.GetAllInChildren<MeshRenderer>()) renderer.Object.Layer = (int)layer;
        Destroy();
    }
}
