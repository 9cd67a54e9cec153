namespace Kr.Content.Modelling;

/// <summary>
/// A place on a part that the game needs to know: a box or, where `From` equals `To`, a point. `Towards` is the way it faces, or zero.
/// </summary>
public readonly record struct Mark(string Name, Vector3 From, Vector3 To, Vector3 Towards)
{
    /// <summary>Boxes of this name are what other things bump into.</summary>
    public const string Solid = "Solid";

    public Vector3 Middle => (From + To) / 2;

    public Vector3 Size => Vector3.Abs(To - From);

    public Bounds Box => Bounds.FromMinMax(Vector3.Min(From, To), Vector3.Max(From, To));

    /// <summary>A turned box becomes the one around it.</summary>
    public static Mark Of(SolidBox box)
    {
        Vector3 across = Vector3.Cross(box.Along, Vector3.UnitY);
        Vector3 half = (Vector3.Abs(box.Along) * box.Size.X + Vector3.UnitY * box.Size.Y + Vector3.Abs(across) * box.Size.Z) / 2;
        return new(Solid, box.Middle - half, box.Middle + half, Vector3.Zero);
    }
}

public sealed partial class Form
{
    /// <summary>Marks where smoke comes out.</summary>
    public const string ExhaustEnd = "ExhaustEnd";

    /// <summary>Marks the glass of mirrors.</summary>
    public const string MirrorMark = "Mirror";

    /// <summary>In the frame of the part, like its vertices.</summary>
    public List<Mark> Marks { get; } = [];

    /// <summary>A point for the rig to use.</summary>
    /// <param name="towards">Another point, which it faces.</param>
    public Form Spot(string name, Point at, Point? towards = null) => Area(name, at, at, towards);

    /// <summary>A box, or a flat opening, for the rig to use. In a turned frame it is the box around the turned one.</summary>
    /// <param name="towards">A point that its middle faces.</param>
    public Form Area(string name, Point from, Point to, Point? towards = null)
    {
        Vector3 a = V(from);
        Vector3 b = V(to);
        Vector3 middle = Vector3.Transform((a + b) / 2, frame);
        Vector3 half = Vector3.Abs(b - a) / 2;
        half = HalfAlong(half.X, frame.M11, frame.M12, frame.M13) + HalfAlong(half.Y, frame.M21, frame.M22,
            frame.M23) + HalfAlong(half.Z, frame.M31, frame.M32, frame.M33);
        Vector3 facing = towards is { } point ? Vector3.Normalize(Vector3.Transform(V(point), frame) - middle) : Vector3.Zero;
        Marks.Add(new(name, middle - half, middle + half, facing));
        return this;
    }

    /// <summary>A bent tube whose last point lets smoke out.</summary>
    public Form ExhaustPipe(double radius, double bend, params Point[] path) =>
        Use(Paints.Exhaust).Tube(radius, bend, path).Spot(ExhaustEnd, path[^1]);

    private static Vector3 HalfAlong(float half, float x, float y, float z) => Vector3.Abs(new Vector3(x, y, z)) * half;
}
