namespace Kr.Content.Modelling;

/// <summary>A machine, a building or a thing: parts at their joints in rest pose, and what follows them when they move.</summary>
/// <param name="size">Scales the steelwork, so that one description serves a family of machines.</param>
public sealed class Model(string name, bool coarse = false, double size = 1)
{
    private readonly Dictionary<(double, double, double, Finish), (Form Barrel, Form Rod)> ramForms = [];

    public string Name { get; } = name;

    public bool Coarse { get; } = coarse;

    public double Size { get; } = size;

    public List<Part> Parts { get; } = [];

    internal List<Aim> Aims { get; } = [];

    internal List<Link> Links { get; } = [];

    internal List<Slide> Slides { get; } = [];

    /// <summary>Longer edges are split before shading. Big plain things can do with less.</summary>
    public float LongestEdge { get; init; } = coarse ? 4 : 0.75f;

    public Part this[string part] => Parts.Find(p => p.Name == part) ?? throw new ArgumentException($"{Name} has no part {part}.");

    public Form NewForm() => new(Coarse, Size);

    /// <summary>The box round everything that is seen of the model as it is posed now.</summary>
    public Bounds MeasureBounds()
    {
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        foreach (Part part in Parts)
        {
            if (part.Hidden) continue;
            Matrix4x4 frame = part.Frame;
            foreach (ref Vertex vertex in part.Form.AllVertices)
            {
                Vector3 place = Vector3.Transform(vertex.Position, frame);
                low = Vector3.Min(low, place);
                high = Vector3.Max(high, place);
            }
        }
        return Bounds.FromMinMax(low, high);
    }

    /// <summary>Adds a part at its joint in the parent's frame, with a form of its own unless one is given.</summary>
    public Part Add(string name, Part? parent = null, Point joint = default, Form? form = null, bool spins = false, bool hidden = false,
        double soft = 0)
    {
        var part = new Part(name, parent, Scaled(joint), form ?? NewForm()) { Spins = spins, Hidden = hidden, Soft = soft * Size };
        Parts.Add(part);
        return part;
    }

    /// <summary>A part whose links run round in its frame; see <see cref="Form.Lay"/>.</summary>
    public Part AddBelt(string name, Part parent, Form links, BeltDrive drive)
    {
        var part = new Part(name, parent, Vector3.Zero, links) { Drive = drive };
        Parts.Add(part);
        return part;
    }

    /// <summary>
    /// A hydraulic cylinder from a point on one part to a point on another, `closed` metres long when shut. Its barrel belongs to the
    /// first part and its rod (called name + "Rod") to the second; both turn about `pin` and keep pointing at each other.
    /// A barrel that hangs in the middle reaches `behind` metres beyond its pin.
    /// </summary>
    public void Ram(string name, Part from, Point a, Part to, Point b, double bore, double closed, Finish paint, Point? pin = null,
        double behind = 0)
    {
        if (!ramForms.TryGetValue((bore, closed, behind, paint), out var forms))
        {
            forms = ramForms[(bore, closed, behind, paint)] = (NewForm(), NewForm().RamRod(bore, closed));
            forms.Barrel.At((-behind, 0, 0), () => forms.Barrel.RamBarrel(bore, closed, paint));
        }
        Vector3 axis = Form.V(pin ?? (0, 0, 1));
        Vector3 A() => Vector3.Transform(Scaled(a), from.Frame);
        Vector3 B() => Vector3.Transform(Scaled(b), to.Frame);
        Part barrel = Follower(name, from, a, forms.Barrel, () => Form.Facing(A(), B() - A(), Vector3.TransformNormal(axis, from.Frame)));
        Part rod = Follower(name + "Rod", to, b, forms.Rod, () => Form.Facing(B(), A() - B(), Vector3.TransformNormal(axis, to.Frame)));
        Aims.Add(new(barrel, rod, axis));
        Aims.Add(new(rod, barrel, axis));
    }

    /// <summary>
    /// Two bars that meet in a joint above (or below) the line between them: the first turns on one part, the second on another.
    /// What pushes the joint is fastened to the first bar, `first` metres along its x axis.
    /// </summary>
    public (Part First, Part Second) Linkage(string name, Part from, Point p, double first, Part to, Point q, double second,
        bool below = false)
    {
        float r = (float)(first * Size), s = (float)(second * Size);
        Vector3 A() => Vector3.Transform(Scaled(p), from.Frame);
        Vector3 B() => Vector3.Transform(Scaled(q), to.Frame);
        Vector3 Pin() => Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, from.Frame));
        Vector3 Joint() => Link.Joint(A(), B(), r, s, below ? -Pin() : Pin());
        Part one = Follower(name, from, p, NewForm(), () => Form.Facing(A(), Joint() - A(), Pin()));
        Part two = Follower(name + "Bar", to, q, NewForm(), () => Form.Facing(B(), Joint() - B(), Pin()));
        Links.Add(new(one, two, r, s, below));
        return (one, two);
    }

    /// <summary>
    /// A tipping ram of several stages that slide out of each other: `closed` metres long when shut. The barrel is part `name`,
    /// the stages follow as name + "Stage1" and so on, and the last one reaches the second point.
    /// </summary>
    public void TelescopicRam(string name, Part from, Point a, Part to, Point b, double bore, double closed, int stages, Finish paint)
    {
        Ram(name, from, a, to, b, bore, closed, paint);
        Part barrel = this[name], end = this[name + "Rod"];
        end.Form.Vertices.Clear();
        end.Form.Triangles.Clear();
        end.Form.Use(Paints.BareSteel).Cylinder((0, 0, -bore * 0.7), (0, 0, bore * 0.7), bore * 0.25, 12);
        for (int i = 1; i <= stages; i++)
        {
            double share = (double)i / stages, r = bore / 2 * (1 - 0.62 * share), length = closed * 0.97;
            Part stage = Add($"{name}Stage{i}", barrel);
            stage.Form.Use(Paints.Chrome).Cylinder((0.1, 0, 0), (length, 0, 0), r, 18, 0.004);
            Slides.Add(new(stage, end, (float)(closed * Size), (float)share));
        }
    }

    /// <summary>A rope from one part to another, as long as it needs to be.</summary>
    public void Rope(string name, Part from, Point a, Part to, Point b, double radius)
    {
        Form metre = new(Coarse);
        metre.Use(Paints.BareSteel).Cylinder((0, 0, 0), (1, 0, 0), radius, 6, 0);
        Vector3 A() => Vector3.Transform(Scaled(a), from.Frame);
        Vector3 B() => Vector3.Transform(Scaled(b), to.Frame);
        Part end = Add(name + "End", to, b);
        Part rope = Follower(name, from, a, metre, () =>
            Matrix4x4.CreateScale(Vector3.Distance(A(), B()), 1, 1) * Form.Facing(A(), B() - A(),
                Vector3.TransformNormal(Vector3.UnitZ, from.Frame)));
        Aims.Add(new(rope, end, Vector3.UnitZ, Stretches: true));
    }

    private Part Follower(string name, Part parent, Point joint, Form form, Func<Matrix4x4> frame)
    {
        var part = new Part(name, parent, Scaled(joint), form) { Follows = frame };
        Parts.Add(part);
        return part;
    }

    private Vector3 Scaled(Point p) => Form.V(p) * (float)Size;

    public int TriangleCount => Parts.Sum(p => p.Form.Triangles.Count / 3);
}

/// <summary>A part that always points at another, turning about `Pin` in its parent's frame; a rope also stretches.</summary>
internal sealed record Aim(Part Part, Part Target, Vector3 Pin, bool Stretches = false);

/// <summary>A part that slides forward in its parent by its share of the way that a target is further than `Closed`.</summary>
internal sealed record Slide(Part Part, Part Target, float Closed, float Share);

/// <summary>Two bars that meet: `First` and `Second` are their lengths.</summary>
internal sealed record Link(Part One, Part Two, float First, float Second, bool Below)
{
    /// <summary>Where bars from `a` and `b` meet, on the left of the way from `a` to `b` as seen along the pin.</summary>
    public static Vector3 Joint(Vector3 a, Vector3 b, float first, float second, Vector3 pin)
    {
        Vector3 way = b - a;
        float distance = Math.Min(way.Length(), (first + second) * 0.999f);
        float along = (distance * distance + first * first - second * second) / (2 * distance);
        way = Vector3.Normalize(way);
        return a + way * along + Vector3.Cross(pin, way) * MathF.Sqrt(Math.Max(0, first * first - along * along));
    }
}
