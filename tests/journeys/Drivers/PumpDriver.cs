using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Unfolds the boom of a concrete pump by the keyboard and brings its hose over a place.</summary>
public sealed class PumpDriver(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Degrees of the first arm, and of the second from there: it lies level, high above the site.</summary>
    private const float RaisedArm = 70, LevelArm = -70;

    /// <summary>The same for the tallest pump: it reaches over a roof with its first two arms nearly upright.</summary>
    private const float Upright = 85, Straight = -1;

    private const float Fine = 12;

    private Transform Hose { get; } = machine.GetInChildren<KrHingeLockComponent>()!.Transform;

    private Transform Turret => Part("Turret").Transform;

    /// <param name="place">Where it is wanted: the boom turns there while it is steep, for houses stand on the other side.</param>
    /// <param name="above">Degrees by which the second arm rises, for places on a floor.</param>
    public void Unfold(Vector3 place, float above = 0)
    {
        Move(40, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => RaisedArm - Elevation(Part("PumpArm1"))));
        TurnTo(place);
        Move(40, new Control(KeyCode.W, KeyCode.S, () => LevelArm + above - Elevation(Part("PumpArm2"))),
            new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => -80 - Elevation(Part("PumpArm3"))));
    }

    private void TurnTo(Vector3 place) =>
        Move(60, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Part("PumpArm2").Transform.Position))));

    /// <summary>
    /// Stands the first two arms nearly upright, leans the third up or down and lays the last one level, high over a roof. All that
    /// happens beside the house, whose wall the last arm would meet on its way up.
    /// </summary>
    /// <param name="height">Metres over the pump's ground at which the last arm lies.</param>
    public void UnfoldOverARoof(Vector3 place, float height)
    {
        const float Beside = 90;
        Move(60, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => Upright - Elevation(Part("PumpArm1"))));
        Move(60, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) + Beside - Turret.Euler.Y)));
        Move(90, new Control(KeyCode.W, KeyCode.S, () => Straight - Elevation(Part("PumpArm2"))));
        float missing = height - (Part("PumpArm3").Transform.Position.Y - Machine.GetPosition().Y);
        float lean = LeanOf(missing);
        Move(90, new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => lean - Upright - Elevation(Part("PumpArm3"))));
        Move(90, new Control(KeyCode.R, KeyCode.F, () => -lean - Elevation(Part("PumpArm4"))));
        isOverARoof = true;
    }

    /// <summary>How far from the turret the hose hangs then.</summary>
    public float ReachOverARoof(float height)
    {
        Vector3 joint = Part("PumpArm1").Transform.Position;
        float upright = ArmLength(1) + ArmLength(2), alongUp = float.DegreesToRadians(Upright);
        float lean = LeanOf(height - (joint.Y - Machine.GetPosition().Y) - upright * MathF.Sin(alongUp));
        return upright * MathF.Cos(alongUp) + ArmLength(3) * MathF.Cos(float.DegreesToRadians(lean))
            + Vector3.Distance(Part("PumpArm4").Transform.Position, Hose.Position);
    }

    /// <summary>Degrees by which the third arm rises, to end so many metres higher.</summary>
    private float LeanOf(float missing) => Degrees(MathF.Asin(Math.Clamp(missing / ArmLength(3), -0.95f, 0.99f)));

    private float ArmLength(int arm) => Vector3.Distance(Part($"PumpArm{arm}").Transform.Position, Part($"PumpArm{arm + 1}").Transform.Position);

    private bool isOverARoof;

    /// <summary>Brings the joint of the hose over a place. The second arm has to lie level.</summary>
    public void GoOver(Vector3 place, float seconds = 40)
    {
        if (isOverARoof)
        {
            // The whole boom leans: a degree leads far up there.
            Vector3 to = place - Turret.Position;
            float far = new Vector2(to.X, to.Z).Length();
            Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Hose.Position)) * 2),
                new Control(KeyCode.DownArrow, KeyCode.UpArrow, () => (far - ReachNow) * Fine / 2));
            return;
        }
        Vector3 way = place - Turret.Position;
        float wanted = new Vector2(way.X, way.Z).Length();
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Hose.Position)) * 2),
            new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => (wanted - ReachNow) * Fine));
    }

    private float ReachNow => new Vector2(Hose.Position.X - Turret.Position.X, Hose.Position.Z - Turret.Position.Z).Length();

    private float Heading(Vector3 place) => Degrees(MathF.Atan2(place.X - Turret.Position.X, place.Z - Turret.Position.Z));
}
