using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Lifts with the crane behind a truck's cab: its boom stays high, and the knuckle and the beams bring the hook out.</summary>
public sealed class TruckCraneDriver(KrMachine machine, Action step) : CraneDriver(machine, step, "Column")
{
    private const float RaisedBoom = 62;
    private const float Fine = 40;

    /// <summary>Unfolds the crane above everything that stands round the truck.</summary>
    public void Unfold()
    {
        Move(20, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => RaisedBoom - Elevation(Part("CraneBoom"))));
        Move(20, new Control(KeyCode.W, KeyCode.S, () => -75 - Elevation(Part("CraneArm"))));
    }

    protected override void Reach(float metres, float seconds)
    {
        Transform tip = Machine.GetInChildren<KrHookMovementComponent>()!.ropeStart!;
        KrMovementComponent arm = Part("CraneArm");
        float Missing() => metres - new Vector2(tip.Position.X - Middle.Position.X, tip.Position.Z - Middle.Position.Z).Length();
        // First the knuckle as far as it helps, then the beams.
        if (Missing() > 0.1f) Move(seconds, new Control(KeyCode.W, KeyCode.S, () => Elevation(arm) > -58 ? 0 : Missing() * Fine));
        else if (Missing() < -0.1f) Move(seconds, new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => Part("CraneExtension1").state < 0.01f ? 0 : Missing() * Fine));
        if (Missing() > 0.02f) Move(seconds, new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => Missing() * Fine));
        else Move(seconds, new Control(KeyCode.W, KeyCode.S, () => Missing() * Fine));
    }
}
