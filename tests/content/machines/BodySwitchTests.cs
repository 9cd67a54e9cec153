/*
 * Tests a truck whose body changes between a tipping bed and a flatbed, and what happens when that
 * change meets another action. One test resets the truck in the middle of the change, the other
 * asks for the crane while the bed is still up. Both drive the bed through its input axis and read
 * its state, where a higher value means further raised.
 */
using System.Numerics;
using Kr;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>Trucks whose tipping body turns into a flatbed.</summary>
public sealed class BodySwitchTests : FleetFixture
{
    [Fact]
    public void A_truck_that_is_reset_while_its_body_changes_tips_again()
    {
        KrMachine truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        KrSwitcherComponent body = truck.GetInChildren<KrSwitcherComponent>()!;
        KrMovementComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!.dumperMovementComponent!;
        // The first change runs to its end and makes a flatbed. The second, back to the tipping
        // bed, is cut off by the reset after 0.2 seconds.
        body.SwitchComponents(instant: false);
        Seconds(3);
        Assert.True(body.IsCargoState && !body.IsAnimating);
        body.SwitchComponents(instant: false);
        Seconds(0.2f);
        Assert.True(body.IsAnimating);
        truck.SetObject(truck.GetPosition(), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.ResetDrive);
        Seconds(0.5f);
        // The bed must obey its lever again, which it would not if the reset left the change half
        // done.
        Push(bed.inputAxis, 1);
        Seconds(4);
        Push(bed.inputAxis, 0);
        Assert.True(bed.state > 0.3f, $"the bed rises, not only to {bed.state}");
        Assert.Empty(Errors);
    }

    /// <summary>A bed that stands up can't carry what the crane lifts.</summary>
    [Fact]
    public void Who_pulls_the_cranes_lever_too_early_does_not_raise_the_bed()
    {
        KrMachine truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        KrMovementComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!.dumperMovementComponent!;
        Push(bed.inputAxis, 1);
        Seconds(2);
        float raised = bed.state;
        Assert.True(raised > 0.1f, $"the bed rises, not only to {raised}");
        truck.CycleThroughMachineStates();
        Seconds(2);
        Assert.True(truck.StabilizersMoving);
        // The stabilizers are moving by now, but the bed has to stay where the driver left it,
        // within 0.03.
        Assert.Equal(raised, bed.state, 0.03f);
        Push(bed.inputAxis, -1);
        Seconds(3);
        Assert.True(bed.state < 0.05f, $"it can still be lowered, not only to {bed.state}");
        Push(bed.inputAxis, 0);
        // With the bed down, the change to the flatbed must finish without another request for the
        // crane.
        Seconds(10);
        Assert.True(truck.GetInChildren<KrSwitcherComponent>()!.IsCargoState, "the truck doesn't become a flatbed");
        Assert.Empty(Errors);
    }
}
