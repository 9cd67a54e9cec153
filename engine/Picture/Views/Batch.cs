namespace Kr.Engine;

/// <summary>Equal things that are drawn with one call.</summary>
internal struct Batch
{
    public Mesh Mesh;
    public MeshPart Part;
    public Material Material;
    public ShaderValues? Values;

    /// <summary>Set when the copies lie in a buffer of their own.</summary>
    public MeshCopies? Copies;

    /// <summary>Place in <see cref="ViewList.Instances"/>.</summary>
    public int First;

    public int Count;

    /// <summary>Distance of the nearest copy.</summary>
    public float Nearest;

    /// <summary>One of the copies has faded: what is left of its walls is seen from within, too.</summary>
    public bool HasFaded;

    /// <summary>A machine in it is a veil that has solid parts behind it.</summary>
    public readonly bool IsThin => HasFaded && Material.Family.Thins && !IsBlended;

    public readonly bool IsBlended => Part == MeshPart.Glass || Material.IsBlended;
}
