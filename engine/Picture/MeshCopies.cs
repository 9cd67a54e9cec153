using System.Numerics;

namespace Kr.Engine;

/// <summary>One copy: its place relative to the object that holds the copies, its tint, and how dirty it is.</summary>
public record struct MeshCopy(Matrix4x4 At, Vector3 Tint, float Dirt = 1)
{
    public MeshCopy(Matrix4x4 at, float dirt = 1) : this(at, Vector3.One, dirt) { }
}

/// <summary>
/// Shows many copies of one mesh with one call: woods, grass, the shoes of a track. All are shown, shown coarsely or left out
/// together, by the distance to their <see cref="Bounds"/>: hold neighbours in one group.
/// </summary>
public sealed class MeshCopies : Component
{
    internal static readonly List<MeshCopies> All = [];

    public Mesh? Mesh { get; set; }

    public Material? Material { get; set; }

    /// <summary>
    /// Takes over from <see cref="Mesh"/> beyond <see cref="FarDistance"/>; null draws nothing there when the distance is set.
    /// </summary>
    public Mesh? FarMesh { get; set; }

    /// <summary>Distance in metres at which the far mesh takes over; 0 never does.</summary>
    public float FarDistance { get; set; }

    /// <summary>Not drawn beyond this distance; 0 draws at any.</summary>
    public float EndDistance { get; set; }

    /// <summary>
    /// Beyond this distance fewer and fewer of the copies are drawn, none at <see cref="EndDistance"/>; 0 draws all. The last in the array
    /// go first: neighbours should not follow each other there.
    /// </summary>
    public float ThinDistance { get; set; }

    /// <summary>Distances are measured to the middle rather than to the nearest edge: right for small groups.</summary>
    public bool IsSmall { get; set; }

    public ShadowCasting Shadows { get; set; } = ShadowCasting.On;

    /// <summary>Call <see cref="Changed"/> after writing into the array.</summary>
    public MeshCopy[] Copies { get; private set; } = [];

    /// <summary>Bounds of all copies, relative to the object.</summary>
    public Bounds Bounds { get; private set; }

    public int Version { get; private set; } = 1;

    /// <summary>What the renderer keeps for these copies.</summary>
    internal object? Uploaded { get; set; }

    internal Bounds WorldBounds => Bounds.Transformed(Transform.LocalToWorld);

    public void Set(MeshCopy[] copies)
    {
        Copies = copies;
        RecalculateBounds();
        Changed();
    }

    public void Changed() => Version++;

    /// <summary>Needed after <see cref="Set"/> only when the mesh came later or copies have left the old box.</summary>
    public void RecalculateBounds()
    {
        if (Mesh is null || Copies.Length == 0) return;
        Bounds all = Mesh.Bounds.Transformed(Copies[0].At);
        foreach (MeshCopy copy in Copies) all = all.Including(Mesh.Bounds.Transformed(copy.At));
        Bounds = all;
    }

    protected internal override void OnEnable() => All.Add(this);

    protected internal override void OnDisable() => All.Remove(this);
}
