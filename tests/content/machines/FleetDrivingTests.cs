using System.Numerics;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class FleetDrivingTests : FleetFixture
{
    [Theory, MemberData(nameof(Vehicles))]
    public void A_machine_stands_level_drives_turns_and_stops(KrMachine.MachineID id)
    {
        Pedals(0, 0);
        KrMachine machine = Drive(id);
        Body body = machine.machineController!.Get<Body>()!;
        Seconds(2);
        Assert.InRange(body.Position.Y - Ground, -0.015f, 0.04f);
        Assert.True(body.Transform.Up.Y > 0.9998f, $"it leans: {body.Transform.Up}");

        Pedals(1, 0);
        Seconds(3);
        float expected = AllMachines.Definitions.Single(definition => definition.Id == id).SpeedAfterThreeSeconds;
        Assert.True(machine.CurrentSpeed > expected, $"{machine.CurrentSpeed} km/h");
        Pedals(0.3f, 1);
        float turned = 0;
        for (int i = 0; i < 12; i++)                                     // a forklift turns right round in this time
        {
            float heading = body.Transform.Euler.Y;
            Seconds(0.25f);
            turned += Kr.Engine.Turn.Difference(heading, body.Transform.Euler.Y);
        }
        Assert.True(turned > 5, $"it turns by {turned} degrees to the right");
        Pedals(0, 0);
        if (machine.machineInput) Push("ThrottleAxis", -1);
        for (int i = 0; i < 200 && machine.CurrentSpeed > 0.5f; i++) Seconds(Clock.Step);
        Pedals(0, 0);
        Seconds(4);                                                      // it rocks on its springs, its hinge straightens
        Vector3 stood = body.Position;
        Seconds(5);
        Assert.True(Vector3.Distance(stood, body.Position) < 0.002f, "it creeps");
        Assert.Empty(Errors);
    }

    /// <summary>A newcomer holds the wheel fully over, and then fully to the other side, at the speed of a town's streets.</summary>
    [Theory, MemberData(nameof(Vehicles))]
    public void A_machine_stays_on_its_wheels_however_it_is_steered(KrMachine.MachineID id)
    {
        const float InTowns = 40;
        Pedals(0, 0);
        KrMachine machine = Drive(id);
        if (machine.driveType == KrMachineDriveType.Track) return;
        Transform body = machine.machineController!.Transform;
        Pedals(1, 0);
        for (int i = 0; i < 100 && machine.CurrentSpeed < InTowns; i++) Seconds(0.1f);
        float speed = machine.CurrentSpeed, upright = 1;
        foreach (float steer in (ReadOnlySpan<float>)[1, -1, 1])
        {
            Pedals(0.3f, steer);
            for (int i = 0; i < 25; i++)
            {
                Seconds(0.1f);
                upright = MathF.Min(upright, body.Up.Y);
            }
        }
        Assert.True(upright > 0.97f, $"at {speed:0} km/h it leans by {float.RadiansToDegrees(MathF.Acos(upright)):0} degrees");
    }

    /// <summary>On the spot, and while the machine drives on.</summary>
    [Theory, MemberData(nameof(Vehicles))]
    public void Tracks_stop_turning_when_the_lever_is_let_go(KrMachine.MachineID id)
    {
        const float AtMost = 0.25f; // seconds at the speed with which it turned
        Pedals(0, 0);
        KrMachine machine = Drive(id);
        if (machine.driveType != KrMachineDriveType.Track) return;
        Body body = machine.machineController!.Get<Body>()!;
        foreach (float throttle in (ReadOnlySpan<float>)[0, 1])
        {
            Push("TrackLeft", 1);
            Push("TrackRight", throttle - 1);
            Seconds(3);
            float from = body.Transform.Euler.Y, rate = float.RadiansToDegrees(body.AngularVelocity.Y);
            Push("TrackLeft", throttle);
            Push("TrackRight", throttle);
            Seconds(2);
            Assert.InRange(Kr.Engine.Turn.Difference(from, body.Transform.Euler.Y), 0, rate * AtMost);
        }
    }

    private static void Pedals(float throttle, float steer)
    {
        Push("ThrottleAxis", throttle);
        Push("SteerAxis", steer);
        Push("TrackLeft", throttle);
        Push("TrackRight", throttle * (1 - steer));
    }

    public static TheoryData<KrMachine.MachineID> Trailers => Those(static machine => machine.Type == KrMachineType.Trailer);

    [Theory, MemberData(nameof(Trailers))]
    public void A_tractor_takes_a_trailer_and_leaves_it(KrMachine.MachineID id)
    {
        Pedals(0, 0);
        KrMachine tractor = Drive(KrMachine.MachineID.DROVIK_VX_Tractor);
        KrMachine trailer = Park(id, new(5, 0, 0.7f));
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        Seconds(0.2f);
        plate.ToggleMachineConnection();
        Assert.True(plate.IsConnected);
        Seconds(2);
        Body body = trailer.machineController!.Get<Body>()!;
        Assert.InRange(body.Position.Y - Ground, -0.02f, 0.05f);
        Assert.All(tractor.machineController!.wheelState, static wheel => Assert.True(wheel.wheelCol.Load > 5));

        Pedals(1, 0);
        Seconds(2.5f);
        Assert.True(tractor.CurrentSpeed > 15);
        Assert.Equal(tractor.CurrentSpeed, trailer.CurrentSpeed, 0.5f);
        Pedals(-1, 0);
        Seconds(1.2f);
        Pedals(0, 0);
        KrMovementComponent? bed = PartsWithSticks(trailer).FirstOrDefault();
        if (bed) RaiseBed(bed);
        else Seconds(5);                                                 // until the train stands
        Assert.True(trailer.MainTransform!.Up.Y > 0.999f);

        plate.ToggleMachineConnection();
        if (trailer.hasStabilizer) Seconds(6);                           // it sets its legs out first
        Assert.False(plate.IsConnected);
        Assert.False(trailer.IsActive);
        Assert.Empty(Errors);
    }

    private static void RaiseBed(KrMovementComponent bed)
    {
        float before = bed.state;
        Push(bed.inputAxis, bed.flipInput ? -1 : 1);
        Seconds(8);
        Push(bed.inputAxis, 0);
        Assert.True(bed.state > before + 0.8f || bed.state > 0.95f, $"the bed went from {before} to {bed.state}");
    }
}
