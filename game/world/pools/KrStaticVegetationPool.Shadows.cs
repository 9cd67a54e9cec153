namespace Kr.Pooling;

public sealed partial class KrStaticVegetationPool
{
    /// <summary>The coarse mesh of a kind of tree: enough for its shadow.</summary>
    public Mesh? GetShadowMesh(int treeId) => config is null ? null : TreeOf(treeId)?.mesh[^1];
}
