using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Lifts with the crane behind a truck's cab: its boom stays high, and the knuckle and the beams bring the hook out.</summary>
public sealed class TruckCraneDriver(KrMachine machine, Action step) : CraneDriver(machine, step, "Column")
{
    /// <summary>Degrees of the boom. The arm lies level from there, high above everything round the truck.</summary>
    private const float RaisedBoom = 78;

    /// <summary>Near the truck the arm points up, so that high pieces clear the bed's sides; and metres within which it does.</summary>
    private const float HighArm = -50;
    private const float Beside = 4.2f;

    private const float Fine = 40;

    /// <summary>Degrees by which the arm rises outwards, for high loads and high places. Its hook reaches less far then.</summary>
    public float Slope { get; init; }

    private float LowestArm => Slope - RaisedBoom;

    public void Unfold()
    {
        Move(20, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => RaisedBoom - Elevation(Part("CraneBoom"))));
        Move(25, new Control(KeyCode.W, KeyCode.S, () => LowestArm - Elevation(Part("CraneArm"))));
    }

    /// <summary>The beams bring the hook out. Nearer than they can it comes when the arm rises.</summary>
    protected override void Reach(float metres, float seconds)
    {
        Transform tip = Machine.GetInChildren<KrHookMovementComponent>()!.ropeStart!;
        KrMovementComponent arm = Part("CraneArm");
        KrMovementComponent beams = Part("CraneExtension1");
        float lowest = metres < Beside ? MathF.Max(HighArm, LowestArm) : LowestArm;
        if (Elevation(arm) < lowest - Tolerance) Move(seconds, new Control(KeyCode.W, KeyCode.S, () => lowest - Elevation(arm)));
        float Missing() => metres - new Vector2(tip.Position.X - Middle.Position.X, tip.Position.Z - Middle.Position.Z).Length();
        var lower = new Control(KeyCode.W, KeyCode.S, () => Missing() > 0 && Elevation(arm) <= lowest ? 0 : -Missing() * Fine);
        var slide = new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => Missing() < 0 && beams.state < 0.005f ? 0 : Missing() * Fine);
        if (Missing() > 0) Move(seconds, lower);
        Move(seconds, slide);
        if (Missing() < 0) Move(seconds, lower);
    }
}
