namespace Kr.Pooling;

/// <summary>Marks a mesh that reaches over many tiles.</summary>
[Unused]
public sealed class KrBigMesh : Component
{
    /// <summary>It has been taken into the data of the world.</summary>
    public bool baked;
}
