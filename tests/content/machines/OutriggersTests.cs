/*
 * Tries the stabiliser legs of a crane and a truck where standing is hard: over uneven or missing
 * ground, beside another machine, on a slope, and when the player leaves while they move. Each
 * test sets up ground or obstacle first, toggles the machine with CycleThroughMachineStates, lets
 * time run with Seconds, and then reads the legs, the machine's state and the collected errors.
 * The waits have to outlast a whole movement of the legs, except where a test wants to catch them
 * halfway and checks StabilizersMoving to prove it did.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class OutriggersTests : FleetFixture
{
    /// <summary>
    /// A slab is laid for such a leg too, only five metres down. The value is looked up by exact
    /// comparison, so no depth that a leg should reach may be 5.
    /// </summary>
    private const float NoGround = 5;

    private static readonly Vector3 place = new(-200, Ground, 0); // beside the level ground

    /// <summary>Below each leg of a mobile crane, one place after the other: metres to the ground, and its slope in degrees.</summary>
    private static readonly (float[] Depth, float Slope)[] places =
    [
        ([0, 0, 0.25f, 0], 0), ([0, 0.09f, 0.01f, NoGround], 0), ([0, 0, 0, 0], 20), ([0, 0, NoGround, 0], 0), ([0, 0.06f, 0, 0], -20),
    ];

    [Fact]
    public void A_crane_can_be_left_and_driven_on_wherever_it_has_tried_to_stand()
    {
        KrMachine crane = Park(KrMachine.MachineID.BR_M60_MobileCrane, place);
        // The order of this array ties each leg to its ground: leg i stands over depth[i]. A place
        // with fewer depths than the crane has legs would throw.
        KrMovementComponent[] legs = [.. crane.machineComponents.OfType<KrMovementComponent>().Where(static part => part.isStabilizer)];
        // This strip carries the crane itself with its top at Ground, so the ground under the feet
        // can lie lower than that under the wheels.
        Slab(place, new(3.3f, 1, 14), 0);
        TakeSeat(crane);
        foreach (var (depth, slope) in places)
        {
            // A depth of 0.25 puts the slab's middle at Ground - 0.75, as Slab takes off half of
            // its height of 1.
            SceneObject[] ground = [.. legs.Select((leg, i) =>
                Slab(crane.MainTransform!.ToWorldPoint(leg.stabilizerPosition) with { Y = Ground - depth[i] }, new(1.4f, 1, 1.4f), slope))];
            string name = $"over {string.Join(", ", depth)} at {slope} degrees";
            crane.CycleThroughMachineStates();
            Seconds(30);
            Assert.Equal(!depth.Contains(NoGround), crane.isStabilized);
            Assert.True(crane.CanExitMachine(), $"{name}: {crane.ErrorMessageMachineSwitch}");
            // A crane that found no footing must have gone back to Drive by itself; toggling it
            // here would send its legs out once more.
            if (crane.isStabilized) crane.CycleThroughMachineStates();
            Seconds(20);
            Assert.Equal(KrMachineState.Drive, crane.currentMachineState);
            Assert.True(crane.CanExitMachine() && Array.TrueForAll(legs, static leg => leg.state < 0.02f), $"{name}: a leg stays out");
            // The next place lays its slabs under the same feet, and these would hide any deeper
            // ones.
            foreach (SceneObject slab in ground) slab.Destroy();
        }
        Assert.Empty(Errors);
    }

    /// <summary>"The legs are moving" stayed for ever, as one pushed against a digger beside the crane, or stood on its track.</summary>
    /// <param name="heading">Of the digger, in degrees from the crane's.</param>
    /// <param name="beside">Metres from where the crane's rear left foot would stand to the digger's middle.</param>
    /// <param name="ahead">Likewise, forward.</param>
    [Theory, InlineData(0, 0.8f, 0), InlineData(225, 2.2f, 2.5f), InlineData(250, 2.8f, 1), InlineData(290, 2.8f, 1)]
    public void Legs_that_another_machine_bars_come_in_again(float heading, float beside, float ahead)
    {
        KrMachine crane = Drive(KrMachine.MachineID.BR_M60_MobileCrane);
        KrMovementComponent[] legs = [.. crane.machineComponents.OfType<KrMovementComponent>().Where(static part => part.isStabilizer)];
        // With X to the right and Z ahead, the rear left foot has the smallest sum: of feet at
        // (±3, ±4) it gives -7, the others -1, 1 and 7.
        KrMovementComponent rearLeft = legs.MinBy(static leg => leg.stabilizerPosition.X + leg.stabilizerPosition.Z)!;
        Vector3 foot = crane.MainTransform!.ToWorldPoint(rearLeft.stabilizerPosition) with { Y = Ground };
        // The offset is along the world's axes, so it only means beside and ahead while the crane
        // faces along Z.
        Vector3 spot = foot + new Vector3(-beside, 0, ahead);
        KrMachine digger = Park(KrMachine.MachineID.Ostrin_E49_Excavator, spot);
        digger.SetObject(spot, Turn.Euler(0, heading, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        crane.CycleThroughMachineStates();
        Seconds(3);
        // Without this check the test would also pass if the legs had never set out.
        Assert.True(crane.StabilizersMoving);
        Seconds(30);
        Assert.All(legs, static leg => Assert.Equal((true, false), (leg.state < 0.02f, leg.StabilizerChainIsAutoMoving)));
        Assert.Equal(KrMachineState.Drive, crane.currentMachineState);
        Assert.Empty(Errors);
    }

    /// <summary>"The legs are moving" stayed while a truck leant on a heap of earth.</summary>
    /// <param name="roll">Degrees by which it leans.</param>
    [Theory, InlineData(12, 0), InlineData(20, 0), InlineData(-20, 0), InlineData(15, 15), InlineData(-15, -15), InlineData(0, 20)]
    public void Legs_of_a_truck_that_leans_stand_or_come_in_again(float roll, float pitch)
    {
        SceneObject slope = Slab(place, new(5, 1, 12), 0);
        // Slab tilts about one axis only, so the pose is set anew with the pitch, and its middle a
        // metre above the ground. The truck is set down above it with the same tilt and gets two
        // seconds to settle.
        slope.Transform.SetPose(place with { Y = Ground + 1 }, Turn.Euler(pitch, 0, roll));
        KrMachine truck = Park(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, place with { Y = Ground + 3 });
        truck.SetObject(place with { Y = Ground + 3 }, Turn.Euler(pitch, 0, roll), SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(2);
        TakeSeat(truck);
        truck.CycleThroughMachineStates();
        Seconds(40);
        Assert.False(truck.StabilizersMoving, $"up {truck.MainTransform!.Up}, at {truck.GetPosition()}, {truck.currentMachineState}");
        // Both ends are allowed, standing or legs in, but the state has to agree with the legs.
        Assert.Equal(truck.isStabilized, truck.currentMachineState != KrMachineState.Drive);
        Assert.Empty(Errors);
    }

    /// <summary>In a menu the game stands still, and so would the legs.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_crane_whose_legs_move_can_be_left_for_another_machine(bool goesOut)
    {
        KrMachine other = Park(KrMachine.MachineID.Ostrin_W50_WheelLoader, new(20, 0, 20));
        KrMachine crane = Drive(KrMachine.MachineID.BR_M60_MobileCrane);
        KrMovementComponent[] legs = [.. crane.machineComponents.OfType<KrMovementComponent>().Where(static part => part.isStabilizer)];
        float parked = crane.GetPosition().Y;
        crane.CycleThroughMachineStates();
        if (!goesOut)
        {
            Seconds(30);
            Assert.True(crane.isStabilized);
            crane.CycleThroughMachineStates();
        }
        Seconds(goesOut ? 1.5f : 0.3f);
        Assert.True(crane.StabilizersMoving);
        Assert.True(KrMachineManager.Instance.SwitchMachine(other, skipExitCheck: false, skipLoadingscreen: true, null));
        // No time has passed since the switch, so the legs must be put in at once, and exactly to
        // 0.
        Assert.All(legs, static leg => Assert.Equal((0, false), (leg.state, leg.StabilizerChainIsAutoMoving)));
        Seconds(1);
        Assert.InRange(crane.GetPosition().Y - parked, -0.03f, 0.1f); // no higher than its springs push it

        TakeSeat(crane);
        Seconds(2);
        Assert.Equal(parked, crane.GetPosition().Y, 0.03f);
        Assert.Equal(KrMachineState.Drive, crane.currentMachineState);
        crane.CycleThroughMachineStates();
        Seconds(30);
        Assert.True(crane.isStabilized, "it stands no more");
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Takes the middle of the upper face, though the slab turns about its own middle. At 20
    /// degrees a slab 1 m high has that point 0.17 m aside and 0.03 m lower than asked.
    /// </summary>
    private static SceneObject Slab(Vector3 top, Vector3 size, float slope)
    {
        var slab = new SceneObject("slab");
        slab.Transform.SetPose(top - new Vector3(0, size.Y / 2, 0), Turn.Euler(0, 0, slope));
        slab.Add<BoxCollider>(box => box.Size = size);
        return slab;
    }
}
