namespace Kr.Content.Modelling;

/// <summary>
/// Which lamps burn together. A lamp's vertices keep the number in their Wear byte: the world shader lights them while it divides
/// the renderer's value "_Input", the product of the numbers of all groups that are on.
/// </summary>
public enum LampGroup : byte
{
    Main = 2, Brake = 3, Backup = 5, IndicatorLeft = 11, IndicatorRight = 17, Beacon = 19, Special = 23,
}

/// <summary>What a lamp is for; names the object that marks its place on a machine.</summary>
public enum LampKind
{
    Head, Tail, Brake, Backup, IndicatorLeft, IndicatorRight, IndicatorLeftRed, IndicatorRightRed, Beacon, Work,

    /// <summary>Burns while a truck's crane is at work.</summary>
    Crane,
}

/// <summary>A lamp's place and the way it shines, in the frame of its part.</summary>
public readonly record struct LampSpot(LampKind Kind, Vector3 At, Vector3 Towards);

public sealed partial class Form
{
    /// <summary>Every lamp that was built, for flares and beams of light.</summary>
    public List<LampSpot> Lamps { get; } = [];

    private static (Finish, LampGroup) LookOf(LampKind kind) => kind switch
    {
        LampKind.Head or LampKind.Work => (Paints.HeadLamp, LampGroup.Main),
        LampKind.Tail => (Paints.TailLamp, LampGroup.Main),
        LampKind.Brake => (Paints.TailLamp, LampGroup.Brake),
        LampKind.Backup => (Paints.HeadLamp, LampGroup.Backup),
        LampKind.IndicatorLeft => (Paints.IndicatorLamp, LampGroup.IndicatorLeft),
        LampKind.IndicatorRight => (Paints.IndicatorLamp, LampGroup.IndicatorRight),
        LampKind.IndicatorLeftRed => (Paints.TailLamp, LampGroup.IndicatorLeft),
        LampKind.IndicatorRightRed => (Paints.TailLamp, LampGroup.IndicatorRight),
        LampKind.Crane => (Paints.HeadLamp, LampGroup.Special),
        _ => (Paints.BeaconLamp, LampGroup.Beacon),
    };

    /// <summary>Builds glass that lights up with its group, and notes the lamp's place. It shines along the frame's x axis.</summary>
    public Form Lit(LampKind kind, Point at, Action<Form> glass)
    {
        var (look, group) = LookOf(kind);
        int first = Vertices.Count;
        glass(Use(look));
        foreach (ref Vertex vertex in AllVertices[first..]) vertex.Surface.Wear = (byte)group;
        Lamps.Add(new(kind, Vector3.Transform(V(at), frame), Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitX, frame))));
        return this;
    }

    /// <summary>A flat oblong lens at the middle of its back, shining along x unless turned.</summary>
    public Form Lens(LampKind kind, Point at, double width, double height, double yaw = 0, double pitch = 0,
        double depth = 0.018) => At(at, () =>
        {
            double w = width / 2, h = height / 2;
            Lit(kind, (depth, 0, 0), s => s.Front(0, depth, 0.006, (-w, -h), (w, -h), (w, h), (-w, h)));
        }, yaw, pitch);

    /// <summary>A round lens.</summary>
    public Form RoundLens(LampKind kind, Point at, double radius, double yaw = 0, double pitch = 0, double depth = 0.02) =>
        At(at, () => Lit(kind, (depth, 0, 0), s => s.Cylinder((0, 0, 0), (depth, 0, 0), radius, 18, 0.008)), yaw, pitch);

    /// <summary>A work lamp in its housing on a short stalk.</summary>
    public Form WorkLamp(Point at, double size = 0.13, double yaw = 0, double pitch = 0, LampKind kind = LampKind.Work) => At(at, () =>
    {
        double h = size / 2;
        Use(Paints.Plastic).Front(-size * 0.55, 0, 0.012, (-h, -h * 0.8), (h, -h * 0.8), (h, h * 0.8), (-h, h * 0.8))
            .Cylinder((-size * 0.3, -h * 1.5, 0), (-size * 0.3, -h * 0.6, 0), 0.012, 6, 0);
        Lens(kind, (0, 0, 0), size * 0.84, size * 0.64, depth: 0.006);
    }, yaw, pitch);

    /// <summary>A rotating beacon on its foot.</summary>
    public Form Beacon(Point foot)
    {
        Use(Paints.Plastic).Cylinder(foot, (foot.X, foot.Y + 0.045, foot.Z), 0.062, 16, 0.01);
        return Lit(LampKind.Beacon, (foot.X, foot.Y + 0.12, foot.Z),
            s => s.Cylinder((foot.X, foot.Y + 0.04, foot.Z), (foot.X, foot.Y + 0.18, foot.Z), 0.052, 16, 0.02));
    }
}
