using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What machines carry weighs on them.</summary>
public sealed class FleetLoadTests : FleetFixture
{
    public static TheoryData<KrMachine.MachineID> Dumpers =>
        Those(static machine => machine.Type == KrMachineType.Vehicle && machine.Class == KrMachine.MachineClass.Dumper);

    [Theory, MemberData(nameof(Dumpers))]
    public void A_full_truck_sinks_on_its_springs_and_drives_on(KrMachine.MachineID id)
    {
        KrMachine truck = Drive(id);
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Body carrier = bed.dumperMovementComponent!.Get<ConfigurableJoint>()!.ConnectedBody!;
        Seconds(2);
        float own = carrier.Mass, empty = bed.Transform.Position.Y;
        bed.FillState = 1;
        Seconds(4);
        Assert.Equal(own + bed.CurrentFillAmount * KrLoadWeight.OfLooseEarth, carrier.Mass, 0.2);
        Assert.InRange(empty - bed.Transform.Position.Y, 0.015f, 0.2f);
        Assert.True(truck.MainTransform!.Up.Y > 0.998f, $"it leans: {truck.MainTransform.Up}");

        Push("ThrottleAxis", 1);
        Seconds(6);
        Push("ThrottleAxis", 0);
        Assert.True(truck.CurrentSpeed > 10, $"{truck.CurrentSpeed} km/h with a full bed");
        bed.FillState = 0;
        Seconds(1);
        Assert.Equal(own, carrier.Mass, 0.01f);
        Assert.Empty(Errors);
    }
}
