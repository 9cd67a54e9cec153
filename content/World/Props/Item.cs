using Kr.Content.World.Buildings;
using Kr.Localization;

namespace Kr.Content.World;

/// <summary>
/// Who takes care of a thing in the game, and from how far it is seen. `Loose` things can be knocked over, and so can a `Post`, which may
/// carry a lamp; an `Extension` of a homebase is there once it has been bought. Only buildings and trees are seen in far tiles.
/// </summary>
public enum Role { Building, Extension, Tree, Bush, Furniture, Post, Loose, Car }

/// <summary>A model that stands about in the world, many times over. Nothing of it is made before somebody asks; any thread may.</summary>
public sealed class Item
{
    private readonly Lazy<Structure> look;
    private readonly Lazy<(Mesh Mesh, Oblong Footprint)> outline;

    public Item(string name, Role role, Action<Form> build)
    {
        (Name, Role) = (name, role);
        look = new(() => new(name, build));
        outline = new(() => Outline(build));
    }

    public string Name { get; }

    public Role Role { get; }

    /// <summary>No machine is held up by it.</summary>
    public bool GivesWay => Role is Role.Loose or Role.Post;

    /// <summary>Told to whoever has run into it, and pays for that.</summary>
    public KrText Damage => Role switch
    {
        Role.Building or Role.Extension => KrText.trafficDamageHouse,
        Role.Tree => KrText.trafficDamageTree,
        Role.Car => KrText.trafficDamageCar,
        Role.Post when Name.StartsWith("TrafficLight", StringComparison.Ordinal) => KrText.trafficDamageLights,
        Role.Post => KrText.trafficDamageLamp,
        _ when Name.EndsWith("Fence", StringComparison.Ordinal) => KrText.trafficDamageFence,
        _ when Name.EndsWith("Wall", StringComparison.Ordinal) => KrText.trafficDamageWall,
        _ => KrText.trafficDamage,
    };

    /// <summary>A young tree, or one that never gets a thick trunk: it falls before a machine.</summary>
    public bool IsSlender { get; init; }

    public Structure Look => look.Value;

    /// <summary>Mesh for far tiles; much cheaper to make than <see cref="Look"/>.</summary>
    public Mesh Distant => outline.Value.Mesh;

    /// <summary>The ground that it covers: west to east along its street, north towards it.</summary>
    public Oblong Footprint => outline.Value.Footprint;

    /// <summary>Which of the cheap trees stands in for a tree in far tiles, and how much smaller it is.</summary>
    public (int Kind, float Size) StandIn { get; init; }

    private (Mesh, Oblong) Outline(Action<Form> build)
    {
        var form = new Form(coarse: true);
        build(form);
        Mesh mesh = GameAxes.MeshOf($"{Name} distant", Massing.Of(form));
        Vector3[] corners = form.Solids.Count == 0
            ? [.. form.Vertices.Select(static c => c.Position)]
            : [.. form.Solids.SelectMany(static box =>
                new[] { -0.5f,
                    0.5f }.Select(end =>
                        box.Middle
                        + end
                            * (Vector3.Abs(box.Along) * box.Size.X + Vector3.Abs(Vector3.Cross(box.Along, Vector3.UnitY)) * box.Size.Z)))];
        return (mesh, new(corners.Min(static c => c.X), corners.Min(static c => c.Z), corners.Max(static c => c.X),
            corners.Max(static c => c.Z)));
    }
}

/// <summary>An item in its place.</summary>
public readonly record struct Thing(Item Item, Vector3 At, Quaternion Turn, Vector3 Size, Vector3 Tint)
{
    /// <summary>Upright, its length along `along` and its front to the right of that.</summary>
    public Thing(Item item, Vector3 at, Vector2 along, float size = 1) : this(item, at, Engine.Turn.Look(along.At(0)), new(size),
        Vector3.One) { }

    public Matrix4x4 Matrix => Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Turn) * Matrix4x4.CreateTranslation(At);
}

/// <summary>
/// Paving or paint that lies on the ground: a garden path, a forecourt, a parking line. `Extent` is laid out like a footprint.
/// </summary>
/// <param name="IsLow">On even ground: what is painted or spilt on it lies above it.</param>
public readonly record struct Patch(Vector2 At, Vector2 Along, Oblong Extent, Finish Finish, bool IsLow = false);
