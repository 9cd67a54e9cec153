namespace Kr.Content.Modelling;

/// <summary>
/// Where a part is so many seconds after a film has begun, and how it is turned, as seen from where it was drawn. Null while it isn't
/// there.
/// </summary>
public delegate (Vector3 Place, Quaternion Turn)? Motion(double seconds);

/// <summary>A part that goes on a way of its own, with the people on it.</summary>
/// <param name="Frame">Where it was drawn.</param>
/// <param name="Stride">Seconds from one pose of its people to the other and back; 0 leaves it to them.</param>
public sealed record MovingPart(Form Form, Matrix4x4 Frame, Motion Motion, float Stride);

/// <summary>What moves is kept apart from what stands still.</summary>
public sealed partial class Form
{
    public List<MovingPart> MovingParts { get; } = [];

    /// <summary>
    /// Builds a part that moves, at the present frame. See <see cref="Motions"/>. What burns on it glows, but lights nothing: a lamp that
    /// does belongs to what stands still.
    /// </summary>
    public Form Moving(Motion motion, Action<Form> build, double stride = 0)
    {
        var part = new Form(Coarse);
        build(part);
        MovingParts.Add(new(part, frame, motion, (float)stride));
        return this;
    }

    /// <summary>
    /// Builds what stands there for good, except for a moment of the film. Where it was drawn it is solid, lights what is below its lamps,
    /// and keeps others from being put into it; whoever is on it meets no twin near by.
    /// </summary>
    public Form GivesWay(Motion motion, Action<Form> build)
    {
        Matrix4x4.Invert(frame, out Matrix4x4 back);
        int known = Things.Count;
        Form part = null!;
        Moving(motion, moving =>
        {
            part = moving;
            part.Things.AddRange(Things.Select(thing => thing with { Room = Placed(thing.Room, back) }));
            build(part);
        });
        Things.AddRange(part.Things.Skip(known).Select(thing => thing with { Room = Placed(thing.Room, frame) }));
        part.Things.RemoveRange(0, known); // what is left is on it
        Solids.AddRange(part.Solids.Select(solid => Placed(solid, frame)));
        Lamps.AddRange(part.Lamps.Select(lamp => lamp with
        {
            At = Vector3.Transform(lamp.At, frame), Towards = Vector3.TransformNormal(lamp.Towards, frame),
        }));
        return this;
    }

    private static SolidBox Placed(SolidBox box, Matrix4x4 at) => box with
    {
        Middle = Vector3.Transform(box.Middle, at), Along = Vector3.Normalize(Vector3.TransformNormal(box.Along, at)),
    };
}
