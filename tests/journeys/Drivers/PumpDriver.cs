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
    /// Stands the first two arms nearly upright, and brings the others over a roof from above. All that
    /// happens beside the house, whose wall the last arm would meet on its way up.
    /// </summary>
    /// <param name="height">Metres over the pump's ground at which the last arm ends.</param>
    public void UnfoldOverARoof(Vector3 place, float height)
    {
        const float Beside = 90;
        Move(60, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => Upright - Elevation(Part("PumpArm1"))));
        Move(60, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) + Beside - Turret.Euler.Y)));
        Move(90, new Control(KeyCode.W, KeyCode.S, () => Straight - Elevation(Part("PumpArm2"))));
        (float third, float last) = ArmsOver(height - (Part("PumpArm3").Transform.Position.Y - Machine.GetPosition().Y));
        Move(90, new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => third - Upright - Elevation(Part("PumpArm3"))));
        Move(90, new Control(KeyCode.R, KeyCode.F, () => last - third - Elevation(Part("PumpArm4"))));
        reaches = last < 0 ? (KeyCode.R, KeyCode.F) : (KeyCode.DownArrow, KeyCode.UpArrow);
        isOverARoof = true;
    }

    /// <summary>How far from the turret the hose hangs then.</summary>
    public float ReachOverARoof(float height)
    {
        Vector3 joint = Part("PumpArm1").Transform.Position;
        float upright = ArmLength(1) + ArmLength(2), alongUp = float.DegreesToRadians(Upright);
        (float third, float last) = ArmsOver(height - (joint.Y - Machine.GetPosition().Y) - upright * MathF.Sin(alongUp));
        return upright * MathF.Cos(alongUp) + ArmLength(3) * MathF.Cos(float.DegreesToRadians(third))
            + LastArm * MathF.Cos(float.DegreesToRadians(last));
    }

    /// <summary>
    /// Degrees by which the last two arms rise, to end so many metres above the joint between them and the upright ones. Arms only bend
    /// downwards: over a low roof both lean, over a high one the last lies level.
    /// </summary>
    private (float Third, float Last) ArmsOver(float missing)
    {
        const float Leaning = -15;
        if (missing >= 0) return (Degrees(MathF.Asin(MathF.Min(missing / ArmLength(3), 0.99f))), 0);
        float rest = missing - ArmLength(3) * MathF.Sin(float.DegreesToRadians(Leaning));
        return (Leaning, Degrees(MathF.Asin(Math.Clamp(rest / LastArm, -0.99f, 0))));
    }

    private float LastArm => Vector3.Distance(Part("PumpArm4").Transform.Position, Hose.Position);

    private float ArmLength(int arm) =>
        Vector3.Distance(Part($"PumpArm{arm}").Transform.Position, Part($"PumpArm{arm + 1}").Transform.Position);

    private bool isOverARoof;

    /// <summary>The keys that bring the hose out and in, over a roof.</summary>
    private (KeyCode Out, KeyCode In) reaches;

    /// <summary>Brings the joint of the hose over a place. The second arm has to lie level.</summary>
    public void GoOver(Vector3 place, float seconds = 40)
    {
        if (isOverARoof)
        {
            // A degree leads far up there.
            Vector3 to = place - Turret.Position;
            float far = new Vector2(to.X, to.Z).Length();
            Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Hose.Position)) * 2),
                new Control(reaches.Out, reaches.In, () => (far - ReachNow) * Fine / 2));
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
