using Kr.Persistence;

namespace Kr.Pooling;

/// <summary>Moves all renderers below its object to a layer that is seen up to its own distance, and is done.</summary>
[Unused]
public sealed class KrSetDistanceMeshLayer : KrBehaviour
{
    public KRCullingLayer layer;

    public override void Init()
    {
        foreach (MeshRenderer renderer in Object.GetAllInChildren<MeshRenderer>()) renderer.Object.Layer = (int)layer;
        Destroy();
    }
}
