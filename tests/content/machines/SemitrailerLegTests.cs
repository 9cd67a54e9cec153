/*
 * Couples a semitrailer to a driven tractor, sets the tractor anew on its own spot 0.2 seconds
 * later, before the trailer's legs are in, and checks that the two are still coupled and the
 * trailer stands on its legs no more.
 */
using Kr;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class SemitrailerLegTests : FleetFixture
{
    [Fact]
    public void A_train_is_brought_elsewhere_as_one_while_its_trailer_still_takes_its_legs_in()
    {
        KrMachine tractor = Drive(KrMachine.MachineID.DROVIK_VX_Tractor);
        KrMachine trailer = Park(KrMachine.MachineID.KR_SemiTrailer_Flatbed, new(5, 0, 0.7f));
        Seconds(1);
        Assert.True(trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(tractor.GetInChildren<KrMachineCouplingActive>()));
        Seconds(0.2f);
        tractor.SetObject(tractor.GetPosition(), tractor.GetRotation(), SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        Seconds(1);
        Assert.Equal(trailer, tractor.ConnectedPassiveMachine);
        Assert.False(trailer.isStabilized);
    }
}
