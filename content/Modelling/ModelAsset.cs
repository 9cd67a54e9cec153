namespace Kr.Content.Modelling;

/// <summary>
/// What the game keeps of a model: its parts in the game's axes with their meshes, near and far, and what moves with what.
/// </summary>
public sealed class ModelAsset : IDisposable
{
    /// <summary>A part at rest. `Parent` and `Form` are -1 when it has none; `Length` stretches a rope along its forward axis.</summary>
    public readonly record struct Node(string Name, int Parent, int Form, Vector3 Position, Quaternion Rotation, float Length, bool Hidden);

    public readonly record struct AimRow(int Part, int Target, Vector3 Pin, bool Stretches);

    public readonly record struct LinkRow(int One, int Two, float First, float Second, bool Below);

    public readonly record struct SlideRow(int Part, int Target, float Closed, float Share);

    public readonly record struct WheelRow(int Part, float Radius);

    public readonly record struct BeltRow(int Part, float Pitch, WheelRow[] Wheels);

    public readonly record struct LampRow(int Part, LampKind Kind, Vector3 At, Vector3 Towards);

    public readonly record struct MarkRow(int Part, Mark Mark);

    public required string Name { get; init; }

    public required Node[] Nodes { get; init; }

    public required AimRow[] Aims { get; init; }

    public required LinkRow[] Links { get; init; }

    public required SlideRow[] Slides { get; init; }

    public required BeltRow[] Belts { get; init; }

    public required LampRow[] Lamps { get; init; }

    public required MarkRow[] Marks { get; init; }

    /// <summary>The forms that the parts refer to. A far mesh without triangles draws nothing.</summary>
    public required (Mesh Near, Mesh Far)[] Forms { get; init; }

    /// <summary>All parts but belts in one mesh, to be drawn together.</summary>
    internal (Mesh Near, Mesh Far) Whole { get; } = (new(), new());

    /// <summary>The mesh of a model that is one piece: a tree, a house, a cone.</summary>
    public Mesh Mesh => Forms[0].Near;

    public Mesh FarMesh => Forms[0].Far;

    /// <summary>Frees the meshes, also those on the GPU.</summary>
    public void Dispose()
    {
        Whole.Near.Destroy();
        Whole.Far.Destroy();
        foreach (var (near, far) in Forms)
        {
            near.Destroy();
            far.Destroy();
        }
    }

    /// <summary>Reads the structure off a model. The meshes are still empty.</summary>
    internal static ModelAsset Of(Model model)
    {
        List<Form> forms = FormsOf(model);
        int Index(Part? part) => part is null ? -1 : model.Parts.IndexOf(part);
        WheelRow[] Wheels(BeltDrive drive) => [.. drive.Wheels.Select(w => new WheelRow(Index(w.Wheel), w.Radius))];
        return new()
        {
            Name = model.Name,
            Nodes = [.. model.Parts.Select(p => NodeOf(p, Index(p.Parent), forms.IndexOf(p.Form)))],
            Aims = [.. model.Aims.Select(a => new AimRow(Index(a.Part), Index(a.Target), GameAxes.Turned(a.Pin), a.Stretches))],
            Links = [.. model.Links.Select(l => new LinkRow(Index(l.One), Index(l.Two), l.First, l.Second, l.Below))],
            Slides = [.. model.Slides.Select(l => new SlideRow(Index(l.Part), Index(l.Target), l.Closed, l.Share))],
            Belts = [.. model.Parts.Where(p => p.Drive is not null).Select(p => new BeltRow(Index(p), p.Drive!.Pitch, Wheels(p.Drive)))],
            Lamps = [.. model.Parts.SelectMany(p => p.Form.Lamps.Select(l =>
                new LampRow(Index(p), l.Kind, GameAxes.Turned(l.At), GameAxes.Turned(l.Towards))))],
            Marks =
                [.. model.Parts.SelectMany(p =>
                    p.Form.Marks.Concat(p.Form.Solids.Select(Mark.Of)).Select(m => new MarkRow(Index(p), GameAxes.Turned(m))))],
            Forms = [.. forms.Select((_, i) => (new Mesh($"{model.Name} {i}"), new Mesh($"{model.Name} {i} far")))],
        };
    }

    /// <summary>Shows another asset's meshes in place of its own; everything that holds them sees it.</summary>
    internal void TakeMeshes(ModelAsset other)
    {
        for (int i = 0; i < Forms.Length; i++)
        {
            Take(Forms[i].Near, other.Forms[i].Near);
            Take(Forms[i].Far, other.Forms[i].Far);
        }
        Take(Whole.Near, other.Whole.Near);
        Take(Whole.Far, other.Whole.Far);
    }

    /// <summary>Whether a part is drawn with the others.</summary>
    internal bool IsJoined(in Node node) => node.Form >= 0 && Forms[node.Form].Near is { Vertices.Length: > 0, Tangents.Length: 0 };

    internal ModelAsset Join()
    {
        Node[] joined = [.. Nodes.Where(n => IsJoined(n))];
        if (joined.Length is < 2 or > PartedMesh.MostParts) return this;
        Whole.Near.Name = $"{Name} whole";
        Whole.Far.Name = $"{Name} whole far";
        PartedMesh.Join([.. joined.Select(n => Forms[n.Form].Near)], Whole.Near);
        PartedMesh.Join([.. joined.Select(n => Forms[n.Form].Far)], Whole.Far);
        return this;
    }

    private static void Take(Mesh mesh, Mesh other)
    {
        mesh.Vertices = other.Vertices;
        mesh.Normals = other.Normals;
        mesh.Colors = other.Colors;
        mesh.Surfaces = other.Surfaces;
        mesh.Tangents = other.Tangents;
        mesh.Uv = other.Uv;
        mesh.Indices = other.Indices;
        mesh.Bounds = other.Bounds;
        mesh.Changed();
    }

    /// <summary>Each form once, in the order in which the parts use them; near and far version of a model agree in it.</summary>
    internal static List<Form> FormsOf(Model model) => [.. model.Parts.Select(p => p.Form).Distinct()];

    private static Node NodeOf(Part part, int parent, int form)
    {
        Matrix4x4 local = part.Frame;
        if (part.Parent is not null && Matrix4x4.Invert(part.Parent.Frame, out Matrix4x4 inverse)) local *= inverse;
        float length = new Vector3(local.M11, local.M12, local.M13).Length();
        local = Matrix4x4.CreateScale(1 / length, 1, 1) * local;
        Quaternion rotation = Quaternion.CreateFromRotationMatrix(local);
        return new(part.Name, parent, form, GameAxes.Turned(local.Translation), GameAxes.Turned(rotation), length, part.Hidden);
    }
}
