/*
 * Unfolds a boom, moves its machine with SetObject and checks that the boom lies as it did before.
 * Directions are taken in the truck's own frame, so the new place of the truck doesn't count.
 * Simulated seconds pass after each order because the parts need time to move.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>Machines that the game puts down elsewhere while they work, as at the end of a mission.</summary>
public sealed class MovedMachineTests : FleetFixture
{
    [Theory]
    [InlineData(KrMachine.MachineID.DROVIK_VS_41M_ConcretePump)]
    [InlineData(KrMachine.MachineID.BR_M60_MobileCrane)]
    public void A_boom_that_was_turned_lies_on_its_truck_again(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        KrMovementComponent boom = machine.GetInChildren<KrMovementComponentRules>()!.checkComponents[0].baseComponent;
        KrMovementComponent carrier = boom.ParentComponent!;
        Vector3 folded = AlongTruck();
        machine.CycleThroughMachineStates();
        Seconds(20);
        boom.MoveToState(0.6f);
        Seconds(14);
        carrier.MoveToState(0.4f);
        Seconds(20);
        // Makes sure the boom really left its rest, or the checks below would prove nothing; 0.5
        // between unit vectors is about 29 degrees.
        Assert.True(Vector3.Distance(folded, AlongTruck()) > 0.5f, $"it still points along {AlongTruck()}");

        machine.SetObject(new(60, Ground, 60), Quaternion.Identity, SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        // Looks at 0, 0.5, 1 and 1.5 s, so the boom must be folded at once and stay so.
        for (int i = 0; i < 4; i++)
        {
            Assert.True(Vector3.Distance(folded, AlongTruck()) < 0.05f, $"after {i * 0.5f} s it points along {AlongTruck()}, not {folded}");
            Seconds(0.5f);
        }
        Assert.Empty(Errors);

        Vector3 AlongTruck() => machine.MainTransform!.ToLocalDirection(boom.Transform.Forward);
    }
}
