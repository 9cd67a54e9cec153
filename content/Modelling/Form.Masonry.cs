namespace Kr.Content.Modelling;

/// <summary>What is seen behind a pane. A hall has a lift, plants and sofas; works and stores look like offices.</summary>
public enum RoomKind { Home, Office, Shop, Hall }

/// <summary>A box to bump into, in the frame of its form.</summary>
public readonly record struct SolidBox(Vector3 Middle, Vector3 Size, Vector3 Along);

/// <summary>A person or a thing that needs its room for itself.</summary>
public readonly record struct Standing(string Name, SolidBox Room);

/// <summary>A thing of the stock that a machine knocks over, in the frame of its form.</summary>
/// <param name="Stretch">Along its length.</param>
public readonly record struct LooseThing(string Name, Vector3 At, Vector3 Along, float Stretch);

/// <summary>Sharp-edged and cheap, for things as big as houses. Walls are drawn in the plane x, y and face +z.</summary>
public sealed partial class Form
{
    public List<SolidBox> Solids { get; } = [];

    /// <summary>What stands there for itself and isn't part of the form.</summary>
    public List<LooseThing> LooseThings { get; } = [];

    /// <summary>Who and what stands about, so that nothing is put into something else.</summary>
    public List<Standing> Things { get; } = [];

    /// <summary>Where the present frame begins.</summary>
    internal Vector3 Here => frame.Translation;

    /// <summary>An oblong on a wall, `z` in front of it.</summary>
    public Form Sheet(double x0, double y0, double x1, double y1, double z = 0) =>
        x1 - x0 < 1e-3 || y1 - y0 < 1e-3 ? this : Pane((x0, y0, z), (x1, y0, z), (x1, y1, z), (x0, y1, z));

    /// <summary>A level oblong, seen from above.</summary>
    public Form Floor(double x0, double z0, double x1, double z1, double y) => Pane((x0, y, z1), (x1, y, z1), (x1, y, z0), (x0, y, z0));

    /// <summary>A block that stands out of a wall from `back` to `z`; it has no back.</summary>
    public Form Ledge(double x0, double y0, double x1, double y1, double z, double back = 0) =>
        Sheet(x0, y0, x1, y1, z).Floor(x0, back, x1, z, y1).Pane((x0, y0, back), (x1, y0, back), (x1, y0, z), (x0, y0, z))
            .Pane((x0, y0, back), (x0, y0, z), (x0, y1, z), (x0, y1, back)).Pane((x1, y0, z), (x1, y0, back), (x1, y1, back), (x1, y1, z));

    /// <summary>A box of twelve triangles.</summary>
    public Form Block(Point from, Point to)
    {
        Vector3 a = Vector3.Min(V(from), V(to)), b = Vector3.Max(V(from), V(to));
        return Ledge(a.X, a.Y, b.X, b.Y, b.Z, a.Z).Pane((b.X, a.Y, a.Z), (a.X, a.Y, a.Z), (a.X, b.Y, a.Z), (b.X, b.Y, a.Z));
    }

    /// <summary>A square bar from one place to another.</summary>
    public Form Beam(Point from, Point to, double width, double height = 0)
    {
        double w = width / 2, h = height > 0 ? height / 2 : w, length = Vector3.Distance(V(from), V(to));
        return Within(Facing(V(from), V(to) - V(from)), () => Block((0, -h, -w), (length, h, w)));
    }

    /// <summary>A flat strip on a wall.</summary>
    public Form Stripe(Flat from, Flat to, double width, double z) => Face(z, false, Contour.Sheet(width, from, to));

    /// <summary>Notes a box that nothing can drive through. It may be turned about y only.</summary>
    public Form Solid(Point from, Point to)
    {
        Solids.Add(BoxOf(from, to));
        return this;
    }

    /// <summary>Notes the room that a thing needs. It may be turned about y only.</summary>
    public Form Stands(string name, Point from, Point to)
    {
        Things.Add(new(name, BoxOf(from, to)));
        return this;
    }

    /// <summary>Puts a loose thing here, along the frame's x axis.</summary>
    public Form Loose(string name, double stretch)
    {
        LooseThings.Add(new(name, Here, Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitX, frame)), (float)stretch));
        return this;
    }

    private SolidBox BoxOf(Point from, Point to)
    {
        Vector3 along = Vector3.TransformNormal(Vector3.UnitX, frame);
        var stretch = new Vector3(along.Length(), Vector3.TransformNormal(Vector3.UnitY, frame).Length(),
            Vector3.TransformNormal(Vector3.UnitZ, frame).Length());
        return new(Vector3.Transform((V(from) + V(to)) / 2, frame), Vector3.Abs(V(to) - V(from)) * stretch, Vector3.Normalize(along));
    }

    public Form SolidBlock(Point from, Point to) => Block(from, to).Solid(from, to);

    /// <summary>Notes a lamp that shines down from dusk to dawn.</summary>
    public Form Light(Point at)
    {
        Lamps.Add(new(LampKind.Work, Vector3.Transform(V(at), frame), -Vector3.UnitY));
        return this;
    }

    /// <summary>Notes a floodlight, such as one that lights a wall from below.</summary>
    public Form Light(Point at, Point towards)
    {
        Vector3 lamp = Vector3.Transform(V(at), frame);
        Lamps.Add(new(LampKind.Work, lamp, Vector3.Normalize(Vector3.Transform(V(towards), frame) - lamp)));
        return this;
    }

    /// <summary>Builds what sees only a share of the sky: reveals, porches, the inside of a shed.</summary>
    public Form Shaded(double open, Action build)
    {
        int first = Vertices.Count;
        build();
        foreach (ref Vertex c in AllVertices[first..])
            if (c.Surface.Kind != SurfaceKind.Room) c.Color.A = (byte)(c.Color.A * open);
        return this;
    }

    /// <summary>
    /// A piece of wall down which rain has washed soot: as much as `left` and `right` say along its top, none at its foot. Walls don't
    /// shine, and keep it where lamps keep their glow.
    /// </summary>
    public Form Sooty(double x0, double y0, double x1, double y1, double z = 0, double left = 1, double right = 1)
    {
        int first = Vertices.Count;
        Sheet(x0, y0, x1, y1, z);
        if (Vertices.Count == first || !KeepsSoot(finish.Kind)) return this;
        AllVertices[first + 2].Surface.Glow = Byte((float)right);
        AllVertices[first + 3].Surface.Glow = Byte((float)left);
        return this;
    }

    /// <summary>What the shader lets weather as a wall.</summary>
    internal static bool KeepsSoot(SurfaceKind kind) =>
        kind is SurfaceKind.Plaster or SurfaceKind.Brick or SurfaceKind.Concrete or SurfaceKind.Ribbed or SurfaceKind.Ashlar;

    /// <summary>A pane with a room behind it. `sill` is the share of the room's height below the pane, `head` that below its top.</summary>
    /// <param name="group">Lit while this divides the number of the city's lights: 1 is never, 29 all night.</param>
    public Form Room(double x0, double y0, double x1, double y1, double z, RoomKind kind, int number, int group, double sill = 0.3,
        double head = 0.85)
    {
        int first = Vertices.Count;
        double half = Math.Min(0.49, (x1 - x0) / 8) * (mirrored ? -1 : 1);
        Sheet(x0, y0, x1, y1, z);
        for (int i = 0; first + i < Vertices.Count; i++)
        {
            ref Vertex c = ref AllVertices[first + i];
            c.Color.A = (byte)((int)kind * 64 + number % 64);
            c.Surface = new(SurfaceKind.Room, Byte((float)(i is 1 or 2 ? 0.5 + half : 0.5 - half)),
                Byte((float)(i < 2 ? sill : head)), (byte)group);
        }
        return this;
    }

    /// <summary>
    /// Builds once for each side of a footprint (x, z): in the plane x, y from the side's left end, with its length and number.
    /// </summary>
    public Form Around(Flat[] footprint, Action<double, int> build, double y = 0)
    {
        for (int i = 0; i < footprint.Length; i++)
        {
            Flat a = footprint[i], b = footprint[(i + 1) % footprint.Length];
            double dx = b.X - a.X, dz = b.Y - a.Y;
            At((a.X, y, a.Y), () => build(Math.Sqrt(dx * dx + dz * dz), i), yaw: double.RadiansToDegrees(Math.Atan2(-dz, dx)));
        }
        return this;
    }

    /// <summary>The footprint of an oblong for <see cref="Around"/>: front, right, back, left.</summary>
    public static Flat[] Oblong(double width, double depth) =>
        [(-width / 2, depth / 2), (width / 2, depth / 2), (width / 2, -depth / 2), (-width / 2, -depth / 2)];

    /// <summary>Letters centred on a place of a wall, made smaller where they would be longer than `room`.</summary>
    public Form Words(string text, Point at, double height, double room = 99, double slant = 0, SignFace? face = null)
    {
        face ??= SignFace.Works;
        height = Math.Min(height, room / face.Set(text).Width);
        return At((at.X, at.Y - height / 2, at.Z), () => Letters(text, height, slant, centred: true, face));
    }

    /// <summary>Whether a bent patch folds from its first corner to its third: the shorter way, so that mirrored skins match.</summary>
    public static bool IsSplitUpwards(Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
        Vector3.DistanceSquared(a, c) <= Vector3.DistanceSquared(b, d);

    /// <summary>
    /// A smooth skin over ribs that all have the same number of points; `paint` is asked for each patch by rib and point. Two ribs or two
    /// points in the same place make an edge there.
    /// </summary>
    public Form Loft(Point[][] ribs, Func<int, int, Finish> paint)
    {
        Vector3 P(int i, int j) => V(ribs[Math.Clamp(i, 0, ribs.Length - 1)][Math.Clamp(j, 0, ribs[0].Length - 1)]);
        Vector3 Way(Vector3 from, Vector3 to) => from == to ? default : Vector3.Normalize(to - from);
        int Vertex(int i, int j) =>
            Add(P(i, j), Vector3.Cross(Way(P(i - 1, j), P(i, j)) + Way(P(i, j), P(i + 1, j)),
                Way(P(i, j - 1), P(i, j)) + Way(P(i, j), P(i, j + 1))));
        bool IsEdge(int i, int j) => P(i, j) == P(i + 1, j) && P(i, j + 1) == P(i + 1, j + 1)
            || P(i, j) == P(i, j + 1) && P(i + 1, j) == P(i + 1, j + 1);
        for (int i = 0; i < ribs.Length - 1; i++)
            for (int j = 0; j < ribs[0].Length - 1; j++)
                if (!IsEdge(i, j)) Patch(i, j);
        return this;

        void Patch(int i, int j)
        {
            Use(paint(i, j));
            int a = Vertex(i, j), b = Vertex(i + 1, j), c = Vertex(i + 1, j + 1), d = Vertex(i, j + 1);
            if (IsSplitUpwards(P(i, j), P(i + 1, j), P(i + 1, j + 1), P(i, j + 1))) Quad(a, b, c, d);
            else Quad(b, c, d, a);
        }
    }
}
