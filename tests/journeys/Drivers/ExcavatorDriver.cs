using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Hands that know how to dig: they press the keyboard's keys until the bucket is where it should be.</summary>
internal class ExcavatorDriver(KrMachine machine, Action step)
{
    private readonly KrMovementComponent house = Part(machine, "House"), boom = Part(machine, "Boom"), stick = Part(machine, "Stick"), bucket = Part(machine, "Bucket");

    private static KrMovementComponent Part(KrMachine machine, string name) => machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Brings the bucket's pin so many metres before the middle and above the ground, with the teeth at an angle above level.</summary>
    public void Reach(float forward, float height, float teeth, float seconds = 12)
    {
        Transform carrier = house.Transform;
        Vector3 foot = carrier.ToLocalPoint(boom.Transform.Position);
        float first = Vector3.Distance(boom.Transform.Position, stick.Transform.Position), second = Vector3.Distance(stick.Transform.Position, bucket.Transform.Position);
        float x = forward - foot.Z, y = height - (boom.Transform.Position.Y - machine.MainTransform!.Position.Y);
        float way = MathF.Min(MathF.Sqrt(x * x + y * y), first + second - 0.05f);
        float lift = Degrees(MathF.Atan2(y, x)) + Corner(first, way, second), bend = Corner(first, second, way) - 180;
        Move(seconds, (boom, KeyCode.UpArrow, KeyCode.DownArrow, () => lift - Angle(boom)), (stick, KeyCode.W, KeyCode.S, () => bend - Angle(stick)),
            (bucket, KeyCode.RightArrow, KeyCode.LeftArrow, () => Wrapped(teeth - Angle(boom) - Angle(stick) - Angle(bucket))));
    }

    /// <summary>Turns the house so many degrees to the right of the tracks.</summary>
    public void Swing(float degrees, float seconds = 10) =>
        Move(seconds, (house, KeyCode.D, KeyCode.A, () => Wrapped(degrees - Turn.ToEuler(house.Transform.LocalRotation).Y)));

    protected virtual void Move(float seconds, params (KrMovementComponent Part, KeyCode More, KeyCode Less, Func<float> Missing)[] ways)
    {
        double end = Clock.Now + seconds;
        for (bool isThere = false; !isThere && Clock.Now < end; step())
        {
            isThere = true;
            foreach (var (_, more, less, missing) in ways)
            {
                float left = missing();
                if (MathF.Abs(left) > 2) isThere = false;
                Set(more, left > 1);
                Set(less, left < -1);
            }
        }
        foreach (var (_, more, less, _) in ways)
        {
            Buttons.Release(more);
            Buttons.Release(less);
        }
    }

    private static void Set(KeyCode key, bool held)
    {
        if (held == Buttons.IsHeld(key)) return;
        if (held) Buttons.Press(key);
        else Buttons.Release(key);
    }

    /// <summary>Degrees above the forward axis of what carries the part.</summary>
    private static float Angle(KrMovementComponent part)
    {
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, part.Transform.LocalRotation);
        return Degrees(MathF.Atan2(ahead.Y, ahead.Z));
    }

    /// <summary>Of a triangle: the corner between two sides, opposite the third.</summary>
    private static float Corner(float a, float b, float opposite) => Degrees(MathF.Acos(Math.Clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1, 1)));

    private static float Degrees(float radians) => float.RadiansToDegrees(radians);

    private static float Wrapped(float degrees) => KrMovementComponent.WrapAngle(degrees);

    public override string ToString() => $"boom {Angle(boom):0} stick {Angle(stick):0} bucket {Angle(bucket):0} at {machine.MainTransform!.ToLocalPoint(bucket.Transform.Position):0.00}";
}
