using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class FleetTests : FleetFixture
{
    [Fact]
    public void A_crane_lifts_itself_off_its_wheels_and_sets_itself_down()
    {
        KrMachine crane = Drive(KrMachine.MachineID.BR_M60_MobileCrane);
        float parked = crane.GetPosition().Y;
        crane.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((true, KrMachineState.Function1), (crane.isStabilized, crane.currentMachineState));
        Assert.True(crane.GetPosition().Y > parked + 0.2f, $"from {parked} to {crane.GetPosition().Y}");
        Assert.True(Array.TrueForAll(crane.machineController!.wheelState, static wheel => !wheel.wheelCol.IsGrounded),
            "all wheels hang free");
        crane.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((false, KrMachineState.Drive), (crane.isStabilized, crane.currentMachineState));
        Assert.Equal(parked, crane.GetPosition().Y, 0.02f);
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_excavator_holds_two_tonnes_at_full_reach()
    {
        KrMachine excavator = Drive(KrMachine.MachineID.Ostrin_E49_Excavator);
        excavator.SetMachineState(KrMachineState.Function1);
        KrMovementComponent Part(string name) => excavator.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);
        Part("Stick").MoveToState(0.95f);
        Part("Bucket").MoveToState(0.6f);
        Seconds(4);
        Part("Boom").MoveToState(0.6f);
        Seconds(3);
        Body bucket = Part("Bucket").Get<Body>()!;
        var load = new SceneObject("load");
        load.Transform.Position = bucket.Transform.ToWorldPoint(new(0, 0, 1)) - new Vector3(0, 1.5f, 0);
        Body weight = load.Add<Body>(b =>
        {
            b.Mass = 2;
            b.Drag = 1;
        });
        load.Add<DistanceJoint>(rope =>
        {
            rope.ConnectedBody = bucket;
            rope.ConnectedAnchor = new(0, 0, 1);
            rope.MaxDistance = 1.5f;
        });
        Seconds(2);
        Vector3 before = bucket.Position;
        float reach = Vector3.Distance(before with { Y = 0 }, excavator.GetPosition() with { Y = 0 });
        Assert.True(reach > 9, $"it reaches {reach} m");
        Seconds(10);
        Assert.True(Vector3.Distance(before, bucket.Position) < 0.002f, $"it sank by {before - bucket.Position}");
        Assert.True(weight.Position.Y > Ground + 0.3f, "the load hangs free");
    }
}
