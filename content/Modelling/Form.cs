using System.Runtime.InteropServices;

namespace Kr.Content.Modelling;

/// <summary>One vertex of a form.</summary>
public struct Vertex
{
    public Vector3 Position, Normal;

    /// <summary>Alpha tells how much open sky the vertex sees.</summary>
    public Color32 Color;

    public SurfaceVertex Surface;

    /// <summary>On a belt: the way to the vertex's next place, and the turn in radians about z.</summary>
    public Vector4 Step;
}

/// <summary>
/// A mesh put together from simple solids. Metres; x forward, y up, z to the right: a side outline is drawn as the thing is
/// seen from its right, nose to the right. <see cref="GameAxes"/> turns it round when it becomes a mesh.
/// </summary>
/// <param name="coarse">Leaves out bevels, bolts and slats: the same code then gives the model for the distance.</param>
/// <param name="size">Scales all that is built; see <see cref="LifeSize"/> for what stays as it is.</param>
public sealed partial class Form(bool coarse = false, double size = 1)
{
    private Matrix4x4 frame = Matrix4x4.CreateScale((float)size);
    private Finish finish = Paints.ChassisGrey;
    private float soiled;
    private bool mirrored;

    public bool Coarse { get; } = coarse;

    public List<Vertex> Vertices { get; } = [];

    /// <summary>Three vertices each, counter-clockwise as seen from the front.</summary>
    public List<int> Triangles { get; } = [];

    /// <summary>Sets colour and surface of what follows.</summary>
    public Form Use(Finish next)
    {
        finish = next;
        return this;
    }

    /// <summary>Parts that dig get dirt of their own (0 to 1), wherever they are held.</summary>
    public Form Soiled(double dirt)
    {
        soiled = (float)dirt;
        return this;
    }

    /// <summary>Builds in a frame moved and turned in degrees: yaw about y, roll about x, pitch about z.</summary>
    public Form At(Point at, Action build, double yaw = 0, double pitch = 0, double roll = 0, double scale = 1) =>
        Within(Matrix4x4.CreateScale((float)scale) * Matrix4x4.CreateRotationX(Radians(roll)) * Matrix4x4.CreateRotationZ(Radians(pitch))
            * Matrix4x4.CreateRotationY(Radians(yaw)) * Matrix4x4.CreateTranslation(V(at)), build);

    /// <summary>Builds twice: as written, and mirrored to the other side (z becomes -z).</summary>
    public Form BothSides(Action build) => Within(Matrix4x4.Identity, build).Within(Matrix4x4.CreateScale(1, 1, -1), build);

    /// <summary>The same, telling which side it is: 1 for the right, -1 for the mirrored left.</summary>
    public Form BothSides(Action<int> build) =>
        Within(Matrix4x4.Identity, () => build(1)).Within(Matrix4x4.CreateScale(1, 1, -1), () => build(-1));

    /// <summary>Builds in a slanted frame: z grows with height, x and y with z. For walls that lean and arms that splay.</summary>
    public Form Leaning(double zPerY, double xPerZ, double yPerZ, Action build) =>
        Within(new(1, 0, 0, 0, 0, 1, (float)zPerY, 0, (float)xPerZ, (float)yPerZ, 1, 0, 0, 0, 0, 1), build);

    /// <summary>Builds cabs, people and ladders in real metres on a machine that is scaled.</summary>
    public Form LifeSize(Point at, Action build) => At(at, build, scale: 1 / size);

    public Form Within(Matrix4x4 inner, Action build)
    {
        Matrix4x4 outerFrame = frame;
        Finish outerFinish = finish;
        Enter(inner * frame);
        build();
        Enter(outerFrame);
        finish = outerFinish;
        return this;
    }

    private void Enter(Matrix4x4 next)
    {
        frame = next;
        mirrored = frame.GetDeterminant() < 0;
    }

    /// <summary>Copies another form into this one at the present frame.</summary>
    public Form Copy(Form other)
    {
        int first = Vertices.Count;
        foreach (Vertex c in other.Vertices)
            Vertices.Add(c with { Position = Vector3.Transform(c.Position, frame), Normal = TurnedNormal(c.Normal) });
        for (int i = 0; i < other.Triangles.Count; i += 3)
            Triangle(first + other.Triangles[i], first + other.Triangles[i + 1], first + other.Triangles[i + 2]);
        return this;
    }

    internal int Add(Vector3 position, Vector3 normal, float wear = 0, float dirt = 0)
    {
        Vertices.Add(new Vertex
        {
            Position = Vector3.Transform(position, frame),
            Normal = TurnedNormal(normal),
            Color = finish.Colour,
            Surface = new(finish.Kind, Byte(wear), Byte(Math.Max(dirt, soiled)), Byte((float)finish.Glow)),
        });
        return Vertices.Count - 1;
    }

    internal Span<Vertex> AllVertices => CollectionsMarshal.AsSpan(Vertices);

    internal void Triangle(int a, int b, int c)
    {
        Triangles.Add(a);
        Triangles.Add(mirrored ? c : b);
        Triangles.Add(mirrored ? b : c);
    }

    internal void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    private Vector3 TurnedNormal(Vector3 normal)
    {
        normal = Vector3.TransformNormal(normal, frame);
        float length = normal.Length();
        return length > 1e-6f ? normal / length : Vector3.UnitY;
    }

    internal static Vector3 V(Point p) => new((float)p.X, (float)p.Y, (float)p.Z);

    /// <summary>A share of the way from one place to another.</summary>
    public static Point Between(Point from, Point to, double share) =>
        (double.Lerp(from.X, to.X, share), double.Lerp(from.Y, to.Y, share), double.Lerp(from.Z, to.Z, share));

    internal static byte Byte(float share) => (byte)(255 * Math.Clamp(share, 0, 1));

    private static float Radians(double degrees) => (float)double.DegreesToRadians(degrees);

    /// <summary>A frame at a place whose x axis points along a direction and whose z axis lies as near to `pin` as it can.</summary>
    internal static Matrix4x4 Facing(Vector3 at, Vector3 towards, Vector3? pin = null)
    {
        Vector3 x = Vector3.Normalize(towards);
        Vector3 z = pin ?? Vector3.Cross(x, MathF.Abs(x.Y) < 0.99f ? Vector3.UnitY : Vector3.UnitX);
        z = Vector3.Normalize(z - x * Vector3.Dot(x, z));
        Vector3 y = Vector3.Cross(z, x);
        return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, at.X, at.Y, at.Z, 1);
    }
}
