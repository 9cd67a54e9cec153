/*
 * Couples a parked heavy trailer to a tractor, pulls it through a bend to the right and checks
 * that its wheels steer along.
 */
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class HeavyTrailerTests : FleetFixture
{
    [Fact]
    public void Its_axles_steer_so_that_no_wheel_is_dragged_round_a_bend()
    {
        KrMachine tractor = Drive(KrMachine.MachineID.DROVIK_VX_Tractor);
        KrMachine trailer = Park(KrMachine.MachineID.KR_SemiTrailer_HeavyDuty, new(5, 0, 0.7f));
        Seconds(0.2f);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Seconds(2);
        Push("ThrottleAxis", 0.35f);
        Push("SteerAxis", 0.6f);
        Seconds(9);
        Wheel[] wheels = [.. trailer.machineController!.wheelState.Select(static wheel => wheel.wheelCol)];
        Assert.True(wheels[^1].SteerAngle < -4, $"in a bend to the right the last wheels look {wheels[^1].SteerAngle}° to the right");
        // Sideways speed has to stay below 12 % of forward speed, 0.36 at 3 m/s. A wheel that
        // stands or rolls backwards fails too, so the trailer must really be moving.
        Assert.All(wheels, static wheel => Assert.True(MathF.Abs(wheel.GroundVelocity.X) < 0.12f * wheel.GroundVelocity.Y,
            $"{wheel.Name} is dragged: {wheel.GroundVelocity}"));
        Assert.Empty(Errors);
    }
}
