/*
 * Couples a tractor and a trailer, drives them, stores and restores their link, and lets a dumper
 * follow the tractor. xUnit creates the class anew for each test, so the constructor gives each
 * one a fresh, uncoupled pair with the tractor activated. The active coupling on the tractor and
 * the passive one on the trailer each hold their side of the link, and the tests check that both
 * sides agree. Two ways of joining are used: the toggle, which needs a coupling detected within
 * reach, and a direct ConnectCoupling.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

public sealed class DrivingTowTests : DrivingFixture
{
    private readonly KrVehicle tractor;
    private readonly KrTrailer trailer;
    private readonly KrMachineCouplingActive plate;
    private readonly KrMachineCouplingPassive kingpin;

    public DrivingTowTests()
    {
        // The tractor's coupling is 3.855 m behind its origin, at z = 26.145. With the trailer at
        // 25.745 that leaves the gap of 0.4 m.
        Ground(-2, 12);
        tractor = Tractor(new(3, 0, 30));
        trailer = Semitrailer(new(3, 0, 25.745f));                       // 0.4 m behind the plate
        plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        kingpin = trailer.GetInChildren<KrMachineCouplingPassive>()!;
        Drive(tractor);
    }

    [Fact]
    public void A_trailer_within_reach_is_taken_in_tow_and_let_go()
    {
        // Reach is detected while frames run, so the coupling is not triggered before some have
        // passed.
        Frames(5);
        Assert.True(plate.IsTriggered && kingpin.TriggeredCoupling == plate);
        Vector3 stood = tractor.GetPosition(), trailerStood = trailer.GetPosition();
        plate.ToggleMachineConnection();
        Assert.Equal(-0.4f, tractor.GetPosition().Z - stood.Z, 0.02f);   // the tractor comes, the trailer stays
        Assert.Equal(trailerStood, trailer.GetPosition());
        Assert.True(trailer.IsActive && tractor.HasConnectedPassiveCoupling && trailer.HasConnectedActiveCoupling);
        // Joining a pair that is already joined is refused.
        Assert.False(kingpin.ConnectCoupling(plate));
        Frames(100);
        // One joint must hold the pair; a second one would be left behind when they are let go.
        Assert.Single(trailer.Object.GetAllInChildren<ConfigurableJoint>());
        Assert.True(Vector3.Distance(plate.Transform.Position, kingpin.Transform.Position) < 0.002f);

        // The same call now lets go, since the coupling is connected.
        plate.ToggleMachineConnection();
        Assert.False(trailer.IsActive || plate.IsConnected || kingpin.IsConnected || tractor.HasConnectedPassiveCoupling);
        for (int i = 0; i < 200; i++)
        {
            Pedals(tractor, 1, 0);
            Frames(1);
        }
        Assert.True(tractor.GetPosition().Z > stood.Z + 10);
        Assert.Equal(trailerStood.Z, trailer.GetPosition().Z, 0.02f);
        // After driving off, the trailer is out of reach and must no longer be offered for
        // coupling.
        Assert.False(plate.IsTriggered);
    }

    [Fact]
    public void A_second_trailer_finds_no_place()
    {
        Assert.True(kingpin.ConnectCoupling(plate));
        KrVehicle other = Tractor(new(-10, 0, 30));
        KrMachineCouplingActive free = other.GetInChildren<KrMachineCouplingActive>()!;
        Assert.False(kingpin.ConnectCoupling(free));
        // A coupling that is taken must not even be accepted as a candidate, so the driver of the
        // second tractor isn't offered it.
        free.SetTriggeredCoupling(kingpin);
        Assert.False(free.IsTriggered);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_saved_pair_is_joined_again_whichever_machine_comes_first(bool isTractorFirst)
    {
        // The couplings are stored by ID, so the manager has to know both machines for the partner
        // to be found again.
        KrMachineManager.Instance.GetMachineData(tractor.data.machineID).machineInstance = tractor;
        KrMachineManager.Instance.GetMachineData(trailer.data.machineID).machineInstance = trailer;
        kingpin.ConnectCoupling(plate);
        plate.OnStore();
        kingpin.OnStore();
        Assert.Equal(102u, ((KrMachineCouplingPersistence)plate.componentData!).connectedCouplingComponentID);
        // The link is cut after storing, otherwise restoring would have nothing to do.
        Assert.True(plate.DisconnectCoupling(skipChecks: true));
        // Both ends are restored, each with a record of the same link. Whichever comes first, the
        // result must be one connection and one joint, not two.
        foreach (KrMachineCoupling end in isTractorFirst ? new KrMachineCoupling[] { plate, kingpin } : [kingpin, plate]) end.OnRestore();
        Frames(2);
        Assert.True(plate.IsConnected && kingpin.IsConnected);
        Assert.Single(trailer.Object.GetAllInChildren<ConfigurableJoint>());
    }

    [Fact]
    public void A_trailer_brakes_and_steers_with_its_tractor()
    {
        KrRemoteMachineInput remote = trailer.GetInChildren<KrRemoteMachineInput>()!;
        remote.brakeInputFactor = 0.5f;
        remote.enableAutoSteer = true;
        kingpin.ConnectCoupling(plate);
        KrVehicleData data = trailer.machineController!.data;
        Pedals(tractor, 0, 1);
        Frames(2);
        // A full pedal counts 10000 in this channel, and the factor of 0.5 makes it 5000.
        Assert.Equal(5000, data[KrInputChannel.Brake]);
        for (int i = 0; i < 500; i++)
        {
            // Straight for about 150 steps to gain speed, then full steering to the right until
            // the end.
            Pedals(tractor, 1, 0, i > 150 ? 1 : 0);
            Frames(1);
        }
        Assert.True(data[KrInputChannel.Steer] < -2000);                 // its wheels turn the other way
        // The tractor brakes to a halt with its wheel still turned. The trailer's steering must
        // then stay exactly as it is, rather than drift or straighten while standing.
        Pedals(tractor, 0, 1, 1);
        Frames(300);
        int kept = data[KrInputChannel.Steer];
        Frames(50);
        Assert.Equal(kept, data[KrInputChannel.Steer]);
    }

    [Fact]
    public void A_machine_follows_its_leader_and_stops_behind_it()
    {
        // The trailer isn't needed here, so the tractor leads alone.
        trailer.Object.Destroy();
        KrVehicle dumper = Dumper(new(-10, 0, -20));
        KrMachineAutoPilot pilot = dumper.AutoPilot!;
        dumper.ActivateAutoPilot(tractor.AutoPilotTarget!);
        for (int i = 0; i < 1500; i++)
        {
            float speed = SpeedOf(tractor);
            // For 900 steps the leader holds about 30 km/h by releasing the throttle above it,
            // then it brakes for 600 steps. The 500 steps after the loop let the follower close up
            // and stop.
            Pedals(tractor, i < 900 && speed < 30 ? 1 : 0, i < 900 ? 0 : 1);
            Frames(1);
        }
        Frames(500);
        float distance = KrUtil.Distance2d(tractor.GetPosition(), dumper.GetPosition());
        Assert.InRange(distance, 10, 21);
        Assert.Equal(0, SpeedOf(dumper), 0.1f);
        // The pilot must be holding the brake by decision; a dumper that had merely run out of
        // speed would pass the check above.
        Assert.Equal((0, 1), (pilot.Decision.Throttle, pilot.Decision.Brake));

        // The leader still stands, so the dumper moves because it was asked to come closer and not
        // because the gap has grown.
        new SceneObject("menu").Add<KrMachineContextMenu>(menu => menu.machine = dumper).ContextMenuItemRealignAutoPilot();
        Frames(100);
        Assert.True(SpeedOf(dumper) > 1, "asked to come nearer, it sets off again");
        dumper.DeactivateAutoPilot();
        Assert.False(dumper.IsActive);
    }
}
