using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Unfolds the boom of a concrete pump by the keyboard and brings its hose over a place.</summary>
public sealed class PumpDriver(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Degrees of the first arm, and of the second from there: it lies level, high above the site.</summary>
    private const float RaisedArm = 70, LevelArm = -70;

    private const float Fine = 12;

    private Transform Hose { get; } = machine.GetInChildren<KrHingeLockComponent>()!.Transform;

    private Transform Turret => Part("Turret").Transform;

    public void Unfold()
    {
        Move(40, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => RaisedArm - Elevation(Part("PumpArm1"))));
        Move(40, new Control(KeyCode.W, KeyCode.S, () => LevelArm - Elevation(Part("PumpArm2"))),
            new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => -80 - Elevation(Part("PumpArm3"))));
    }

    /// <summary>Brings the joint of the hose over a place. The second arm has to lie level.</summary>
    public void GoOver(Vector3 place, float seconds = 40)
    {
        Vector3 way = place - Turret.Position;
        float wanted = new Vector2(way.X, way.Z).Length();
        Move(seconds, new Control(KeyCode.D, KeyCode.A, () => Wrapped(Heading(place) - Heading(Hose.Position)) * 2),
            new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => (wanted - Reach) * Fine));
    }

    private float Reach => new Vector2(Hose.Position.X - Turret.Position.X, Hose.Position.Z - Turret.Position.Z).Length();

    private float Heading(Vector3 place) => Degrees(MathF.Atan2(place.X - Turret.Position.X, place.Z - Turret.Position.Z));
}
