using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// A mobile crane lifts a pallet, turns as fast as it can and stops. Neither its ropes nor the slings grow longer by it, and the load hangs
/// still soon after.
/// </summary>
public sealed class SwingsOutInTime : CargoJourney
{
    /// <summary>Share by which ropes may seem longer while the load lags behind.</summary>
    private const float LeastStretch = 0.12f;

    /// <summary>Seconds after which the load hangs still, and metres that count as still.</summary>
    private const float Patience = 5, Still = 0.3f;

    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject bricks = Place("Pallet_Bricks_01", On(14, -14));
        KrMachine crane = Take(KrMachine.MachineID.BR_M60_MobileCrane, On(4, -14), 90);
        Tap(KeyCode.Tab);
        Until(() => crane.currentMachineState == KrMachineState.Function1 && crane.isStabilized, "the crane stands on its legs", 40);
        var driver = new MobileCraneDriver(crane, Step);
        driver.Unfold();
        Check(driver.TakeUp(bricks), "the hook takes the load");
        driver.Hoist(On(0, 0).Y + 5);
        Pass(3);
        Picture("lifted");

        KrHookMovementComponent winch = crane.GetInChildren<KrHookMovementComponent>()!;
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        float Rope() => Vector3.Distance(winch.ropeStart!.Position, hook.Transform.Position);
        // A load that tilts has longer slings on one side and shorter ones on the other.
        float Sling() => bricks.connectionPoints.Average(end =>
            Vector3.Distance(hook.Transform.ToWorldPoint(hook.jointAnchorOffset), bricks.Transform.ToWorldPoint(end)));
        float rope = Rope(), sling = Sling(), longestRope = 0, longestSling = 0, widest = 0;
        void Measure()
        {
            Step();
            longestRope = MathF.Max(longestRope, Rope() / rope - 1);
            longestSling = MathF.Max(longestSling, Sling() / sling - 1);
            widest = MathF.Max(widest, Apart(bricks.Transform.Position, winch.Transform.Position));
        }
        Press(KeyCode.D);
        for (int i = 0; i < 6 / FrameLength; i++) Measure();
        Picture("turning");
        Release(KeyCode.D);
        float swung = 0;
        float time = 0;
        for (; time < 20; time += FrameLength)
        {
            Measure();
            if (Apart(bricks.Transform.Position, winch.Transform.Position) > Still) swung = time;
        }
        string measured = $"ropes of {rope} m stretch by {longestRope:P0}, slings of {sling} m by {longestSling:P0}; "
            + $"the load lags {widest} m behind and hangs still after {swung} s";
        Log.Info(measured);
        Check(longestRope < LeastStretch && longestSling < LeastStretch && swung < Patience, measured);
    }
}
