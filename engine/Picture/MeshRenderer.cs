using System.Numerics;

namespace Kr.Engine;

public enum ShadowCasting { Off, On, ShadowsOnly }

/// <summary>Shows a mesh at its object's place. Renderers that share mesh and material are drawn together.</summary>
public class MeshRenderer : FadingComponent
{
    internal static readonly List<MeshRenderer> All = [];
    internal int IndexInAll = -1;
    private int seenPose = -1, seenShape = -1, seenMesh;

    public Mesh? Mesh { get; set; }

    public Material? Material { get; set; }

    /// <summary>A finer one that stands in for <see cref="Mesh"/> up to <see cref="CloseDistance"/>, except in shadows.</summary>
    public Mesh? CloseMesh { get; set; }

    public float CloseDistance { get; set; }

    /// <summary>
    /// Takes over from <see cref="Mesh"/> beyond <see cref="FarDistance"/>; null draws nothing there when the distance is set.
    /// </summary>
    public Mesh? FarMesh { get; set; }

    /// <summary>Distance in metres at which the far mesh takes over; 0 never does.</summary>
    public float FarDistance { get; set; }

    /// <summary>Not drawn beyond this distance; 0 draws it at any.</summary>
    public float EndDistance { get; set; }

    public ShadowCasting Shadows { get; set; } = ShadowCasting.On;

    public bool ReceivesShadows { get; set; } = true;

    /// <summary>Multiplies the mesh's colours.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>The machine that it is a part of, or in which it lies: both fade together.</summary>
    public PartedMesh? Carrier { get; set; }

    /// <summary>A tree never does, not even a mission's own.</summary>
    public override bool CarriesThings { get => base.CarriesThings && !IsTree; set => base.CarriesThings = value; }

    /// <summary>How dirty the thing is: 0 washed, 1 after a working day, 1.5 after a wet week.</summary>
    public float Dirt { get; set; } = 1;

    /// <summary>Overrides material values for this renderer alone.</summary>
    public ShaderValues? Values { get; set; }

    /// <summary>Set while some camera saw it in the last frame.</summary>
    public bool IsVisible { get; internal set; }

    public Bounds WorldBounds => (Mesh?.Bounds ?? default).Transformed(Transform.LocalToWorld);

    /// <summary>A <see cref="PartedMesh"/> draws this mesh together with others.</summary>
    internal bool IsDrawnWithOthers { get; set; }

    /// <summary>Middle of the mesh in the world and, in W, how far it reaches.</summary>
    internal Vector4 Sphere { get; private set; }

    internal override bool IsDrawn => IndexInAll >= 0 && !IsDrawnWithOthers && (!IsCarried || CarriesThings) && !Carrier
        && Shadows != ShadowCasting.ShadowsOnly && Mesh && Material is { Family.Fades: true };

    internal override Vector4 Place
    {
        get
        {
            if (Mesh is { } mesh) Locate(mesh);
            return Sphere;
        }
    }

    internal override bool IsPost
    {
        get
        {
            const float Lowest = 3, Widest = 3;
            Vector3 size = Mesh!.Bounds.Size;
            float wide = MathF.Max(size.X, size.Z);
            return size.Y > Lowest && wide < Widest && wide < size.Y / 2 && !IsTree;
        }
    }

    internal override bool Surrounds(Vector3 place)
    {
        const float Largest = 50;
        Bounds box = Solid(0);
        Vector3 local = Transform.ToLocalPoint(place);
        local.Y = MathF.Max(local.Y, box.Min.Y); // a pit within a fence
        return MathF.Max(box.Size.X, box.Size.Z) > Largest || box.Contains(local);
    }

    internal override bool Bears(Vector3 place)
    {
        Bounds box = Solid(0);
        Vector3 local = Transform.ToLocalPoint(place);
        return local.Y > box.Center.Y && box.Contains(local with { Y = box.Center.Y });
    }

    internal override bool Crosses(Vector3 from, Vector3 to, float beside)
    {
        Vector3 start = Transform.ToLocalPoint(from), end = Transform.ToLocalPoint(to);
        return Solid(beside).Crosses(start, end) || IsTree && Crown(beside).Crosses(start, end);
    }

    private bool IsTree => Mesh is { } mesh && mesh.SizeOf(MeshPart.Leaves) > mesh.SizeOf(MeshPart.Solid);

    /// <summary>The room that it takes up, with some more at its sides. Of a tree that is the trunk.</summary>
    private Bounds Solid(float beside)
    {
        const float Trunk = 0.3f;
        Bounds box = Mesh!.Bounds;
        return Widen(IsTree ? new(box.Center with { X = 0, Z = 0 }, new(Trunk, box.Size.Y, Trunk)) : box, beside);
    }

    /// <summary>The dense part of a tree's leaves. What looks through its edge sees enough.</summary>
    private Bounds Crown(float beside)
    {
        const float Dense = 0.6f;
        Bounds box = Mesh!.Bounds;
        return Widen(new(box.Center + box.Size.Y / 2 * (1 - Dense) * Vector3.UnitY, box.Size * Dense), beside);
    }

    private static Bounds Widen(Bounds box, float beside) => box with { Size = box.Size + new Vector3(2 * beside, 0, 2 * beside) };

    /// <summary>Brings <see cref="Sphere"/> up to date; cheap while nothing has moved.</summary>
    internal void Locate(Mesh mesh)
    {
        Transform place = Transform;
        if (seenPose == place.Version && seenMesh == mesh.Id && seenShape == mesh.ShapeVersion) return;
        mesh.Measure();
        seenPose = place.Version;
        seenMesh = mesh.Id;
        seenShape = mesh.ShapeVersion;
        Sphere = Instance.SphereOf(mesh, place.LocalToWorld);
    }

    protected internal override void OnEnable()
    {
        IndexInAll = All.Count;
        All.Add(this);
    }

    protected internal override void OnDisable()
    {
        MeshRenderer last = All[^1];
        All[IndexInAll] = last;
        last.IndexInAll = IndexInAll;
        All.RemoveAt(All.Count - 1);
        IndexInAll = -1;
        IsVisible = false;
    }
}
