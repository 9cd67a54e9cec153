/*
 * Checks a truck and a semitrailer as one train: waking and sleeping together, the autopilot,
 * placing, and letting go. The constructor runs before each test and leaves the two coupled, with
 * the truck driven as the active side and the trailer as the passive one. Calls then go to the
 * truck, and the tests look at what the trailer does. Gap and Ahead measure whether the halves fit
 * and where the ends of the train are.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class MachinesTowingTests : DrivingFixture
{
    private readonly KrVehicle truck;
    private readonly KrTrailer trailer;
    private readonly KrMachineCoupling hitch, kingpin;

    public MachinesTowingTests()
    {
        Ground(-2, 6);
        truck = Tractor(new(0, 0, 20));
        trailer = Semitrailer(new(0, 0, 16));
        // The coupling on the truck and the one on the trailer are separate objects. The hitch is
        // marked as a rear one before the kingpin connects to it.
        hitch = truck.GetInChildren<KrMachineCoupling>()!;
        kingpin = trailer.GetInChildren<KrMachineCoupling>()!;
        Drive(truck);
        hitch.couplingPosition = KrMachineCoupling.KrCouplingPosition.Rear;
        Assert.True(kingpin.ConnectCoupling(hitch));
    }

    /// <summary>
    /// Distance between the two halves of the coupling; near 0 while the train holds together.
    /// </summary>
    private float Gap => Vector3.Distance(hitch.Transform.Position, kingpin.Transform.Position);

    [Fact]
    public void A_towed_machine_follows_the_towing_ones_life()
    {
        Assert.Equal((KrCouplingState.Active, KrCouplingState.Passive), (truck.currentCouplingState, trailer.currentCouplingState));
        Assert.True(trailer.IsActive);
        var told = new List<string>();
        // The trailer's state is noted at the moment of the event, so the list shows whether it is
        // already or still awake then.
        void OnConnected(KrMachineConnectedArgs args) => told.Add($"{args.connectionState} {args.passiveMachine.IsActive}");
        KrEvents.MachineConnected += OnConnected;
        try
        {
            truck.DeactivateMachine();
            Assert.False(trailer.IsActive);
            truck.ActivateMachine();
            Assert.True(trailer.IsActive);

            kingpin.DisconnectCoupling(skipChecks: true);
            // The trailer is already free, so clearing the hitch a second time changes nothing and
            // leaves a single message in the log.
            trailer.SetConnectedActiveCoupling(hitch, connect: false);
        }
        finally { KrEvents.MachineConnected -= OnConnected; }
        // The first entry comes from waking the truck again, the second from uncoupling. The
        // trailer is still active when the parting is told and goes to sleep afterwards.
        Assert.Equal(["True True", "False True"], told);
        Assert.Equal((KrCouplingState.Solo, KrCouplingState.Solo), (truck.currentCouplingState, trailer.currentCouplingState));
        Assert.False(trailer.IsActive);
        Assert.Single(Logged.Messages, entry => entry.Text.StartsWith("Trying to clear wrong Connected Active Coupling"));
    }

    [Fact]
    public void An_autopilot_forgets_no_trailer()
    {
        KrVehicle leader = Excavator();
        truck.DeactivateMachine();
        truck.Object.Add<KrMachineAutoPilot>(part =>
        {
            part.machineState = KrMachineState.Drive;
            part.machine = truck;
        });
        // A part added to a finished machine has to be connected, and joins at the end of the
        // frame; hence the frame before the autopilot is used.
        truck.ConnectComponents([truck.Get<KrMachineAutoPilot>()!], null, Vector3.Zero, Quaternion.Identity);
        Frames(1);

        truck.ActivateAutoPilot(leader.AutoPilotTarget!);
        Assert.True(trailer.IsActive);
        truck.DeactivateAutoPilot();
        // The trailer falls asleep with the truck but stays coupled.
        Assert.False(trailer.IsActive);
        Assert.Equal(KrCouplingState.Active, truck.currentCouplingState);
    }

    [Fact]
    public void A_train_is_placed_with_its_middle_or_its_rear_end_and_stands_still()
    {
        Quaternion turn = Turn.Euler(0, 90, 0);
        var place = new Vector3(-10, Height, 60);
        KrBounds whole = truck.GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: false);
        Assert.True(whole.size.Z is > 9 and < 16, $"{whole.size}");

        truck.SetObject(place, turn, SetObjectParams.Reset, ResetObjectType.SetPosition);
        // The truck ends 3.5 m ahead of its main body and the trailer 4.5 m behind its own. At 90
        // degrees the train lies along X, so these two X values bound it: their mean is the place
        // and their difference the length of the whole.
        float front = Ahead(truck, 3.5f).X, rear = Ahead(trailer, -4.5f).X;
        Assert.Equal(place.X, (front + rear) / 2, 0.05f);
        Assert.Equal(whole.size.Z, front - rear, 0.05f);
        Assert.True(Gap < 0.01f, $"{Gap} m between the halves");

        truck.SetObject(place, turn, SetObjectParams.Reset | SetObjectParams.BackToTheWallInsteadOfCenterOffset,
            ResetObjectType.SetPosition);
        Assert.Equal(place.X, Ahead(trailer, -4.5f).X, 0.05f);
        Vector3 before = trailer.GetPosition();
        // A hundred frames of physics would show a train placed under strain: it would drift or
        // pull apart.
        Frames(100);
        Assert.True(Gap < 0.05f && Vector3.Distance(before, trailer.GetPosition()) < 0.3f, $"{Gap} m, {before} to {trailer.GetPosition()}");
    }

    private static Vector3 Ahead(KrMachine machine, float metres) => machine.MainTransform!.ToWorldPoint(new(0, 0, metres));

    /// <summary>
    /// ClearReset uncouples, and the trailer is inactive in both cases. Placed for SetPosition, the
    /// truck leaves it where it stood; for ResetHomebase the trailer goes to the yard, its rear end
    /// at z = 300 and its main body 4.5 m ahead.
    /// </summary>
    [Theory]
    [InlineData(ResetObjectType.SetPosition, false)]
    [InlineData(ResetObjectType.ResetHomebase, true)]
    public void A_machine_that_lets_go_leaves_its_trailer_behind_or_sends_it_home(ResetObjectType why, bool goesHome)
    {
        Vector3 before = trailer.GetPosition();
        truck.SetObject(new(30, Height, 100), Quaternion.Identity, SetObjectParams.ClearReset, why);
        Assert.False(truck.HasConnectedPassiveCoupling || trailer.HasConnectedActiveCoupling || trailer.IsActive);
        Vector3 expected = goesHome ? new(300, Height, 300 + 4.5f) : before;
        Assert.True(Vector3.Distance(expected, trailer.GetPosition()) < 0.1f, $"{trailer.GetPosition()}");
    }
}
