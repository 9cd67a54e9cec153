using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Digs with an excavator by the keyboard.</summary>
public class ExcavatorDriver : Driver
{
    /// <summary>Degrees between boom and stick when the arm is stretched.</summary>
    private const float LeastBend = 41;

    private readonly KrMovementComponent house, boom, stick, bucket;

    public ExcavatorDriver(KrMachine machine, Action step) : base(machine, step)
    {
        house = machine.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name is "House" or "Kingpost");
        boom = Part("Boom");
        stick = Part("Stick");
        bucket = machine.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name is "Bucket" or "Coupler");
    }

    /// <summary>
    /// Brings the bucket's pin so many metres before the middle and above the ground, with the teeth at an angle above level.
    /// </summary>
    public void Reach(float forward, float height, float teeth, float seconds = 12)
    {
        Vector3 shoulder = boom.Transform.Position, ahead = house.Transform.Forward;
        float leaning = Degrees(MathF.Asin(ahead.Y)); // on uneven ground: three degrees lift a far bucket by half a metre
        float first = Vector3.Distance(shoulder, stick.Transform.Position);
        float second = Vector3.Distance(stick.Transform.Position, bucket.Transform.Position);
        float x = forward - Vector3.Dot(shoulder - house.Transform.Position, Vector3.Normalize(ahead with { Y = 0 }));
        float y = height - (shoulder.Y - Machine.MainTransform!.Position.Y);
        // What lies farther away than the arm can reach is approached at the same height.
        float longest = LengthOfArm;
        y = Math.Clamp(y, -longest + 0.01f, longest - 0.01f);
        x = MathF.Min(x, MathF.Sqrt(longest * longest - y * y));
        float way = MathF.Sqrt(x * x + y * y);
        float lift = Degrees(MathF.Atan2(y, x)) + AngleBetween(first, way, second), bend = AngleBetween(first, second, way) - 180;
        lift -= leaning;
        teeth -= leaning;
        Move(seconds,
            new(KeyCode.UpArrow, KeyCode.DownArrow, () => lift - Elevation(boom)),
            new(KeyCode.W, KeyCode.S, () => bend - Elevation(stick)),
            new(KeyCode.RightArrow, KeyCode.LeftArrow, () => Wrapped(teeth - Elevation(boom) - Elevation(stick) - Elevation(bucket))));
    }

    /// <summary>Lifts the arm and brings it to its rest, out of which a backhoe doesn't drive.</summary>
    public void Fold(float seconds = 12)
    {
        const float Percent = 100;
        Move(seconds, new(KeyCode.UpArrow, KeyCode.DownArrow, () => Missing(boom)), new(KeyCode.W, KeyCode.S, () => Missing(stick)));
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Missing(house)));
        Rest(0.5f);
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Missing(house)));

        static float Missing(KrMovementComponent part) => (part.initialState - part.state) * Percent;
    }

    /// <summary>From its shoulder to the bucket's pin. It is never quite straight.</summary>
    private float LengthOfArm
    {
        get
        {
            float first = Vector3.Distance(boom.Transform.Position, stick.Transform.Position);
            float second = Vector3.Distance(stick.Transform.Position, bucket.Transform.Position);
            return MathF.Sqrt(first * first + second * second + 2 * first * second * MathF.Cos(float.DegreesToRadians(LeastBend)));
        }
    }

    /// <summary>Metres from the axis round which the arm turns to its farthest place on the ground.</summary>
    protected float Farthest => house.Transform.ToLocalPoint(boom.Transform.Position).Z + LengthOfArm;

    /// <summary>Turns the house so many degrees to the right of the tracks.</summary>
    public void Swing(float degrees, float seconds = 10) =>
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(degrees - Turn.ToEuler(house.Transform.LocalRotation).Y)));

    /// <summary>Turns the arm until it rests pointing to a place in the world: the house swings on when its lever is let go.</summary>
    public void Face(Vector3 place, float seconds = 12)
    {
        const int MostCorrections = 4;
        var swing = new Control(KeyCode.D, KeyCode.A, () => Wrapped(
            Heading(place - house.Transform.Position) - Heading(bucket.Transform.Position - house.Transform.Position)));
        for (int i = 0; i < MostCorrections; i++)
        {
            Move(seconds, swing);
            Rest(0.5f);
            if (MathF.Abs(swing.Missing()) <= Tolerance) return;
        }
    }

    /// <summary>Metres from the axis round which the arm turns.</summary>
    protected float DistanceTo(Vector3 place) => Flat(place - house.Transform.Position).Length();

    private static Vector2 Flat(Vector3 way) => new(way.X, way.Z);

    private static float Heading(Vector3 way) => Degrees(MathF.Atan2(way.X, way.Z));

    /// <summary>The angle between two sides of a triangle, opposite the third.</summary>
    private static float AngleBetween(float a, float b, float opposite) =>
        Degrees(MathF.Acos(Math.Clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1, 1)));
}
