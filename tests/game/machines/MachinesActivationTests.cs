/*
 * Checks what switching a machine on, off, onto a deck or into map view does to its state, bodies,
 * engine, layers and followers. The tests build small machines with the inherited helpers, change
 * them through the public methods, and compare the result with what the fixture has recorded in
 * Told, Messages and Logged. Activation restores the last working state and deactivation sets Off,
 * so many checks depend on the order of these calls.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class MachinesActivationTests : MachinesFixture
{
    /// <summary>
    /// Takes the second body found in the machine. A body added before the boom in the hierarchy
    /// would shift this index.
    /// </summary>
    private static Body BoomOf(KrMachine machine) => machine.Object.GetAllInChildren<Body>()[1];

    private static Body ChassisOf(KrMachine machine) => machine.machineController!.Get<Body>()!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_activated_machine_moves_and_does_again_what_it_did_last(bool standsOnItsLegs)
    {
        KrVehicle machine = Excavator();
        // A machine on its legs must keep its chassis fixed when it is activated, while its boom
        // still moves.
        machine.isStabilized = standsOnItsLegs;
        Drive(machine);
        Assert.Equal(KrMachineState.Drive, machine.currentMachineState);
        Assert.Equal(standsOnItsLegs, ChassisOf(machine).IsKinematic);
        Assert.False(BoomOf(machine).IsKinematic);

        machine.SetMachineState(KrMachineState.Function1);
        // Activating a machine that is already active must not throw it back to Drive.
        machine.ActivateMachine();
        Assert.Equal(KrMachineState.Function1, machine.currentMachineState);
        machine.DeactivateMachine();
        Assert.Equal(KrMachineState.Off, machine.currentMachineState);
        Assert.True(ChassisOf(machine).IsKinematic && BoomOf(machine).IsKinematic);

        machine.ActivateMachine();
        // It returns to Function1, its state before Off, and not to the Drive it first started
        // with.
        Assert.Equal(KrMachineState.Function1, machine.currentMachineState);
        Assert.Empty(Logged.Errors);
    }

    [Fact]
    public void The_engine_runs_when_its_start_has_been_heard()
    {
        KrVehicle machine = Excavator((_, chassis) => Add<SlowStart>(chassis, "sound", KrMachineState.Always));
        var sound = (SlowStart)machine.engineAudio!;
        Drive(machine);
        // The machine is active, but its engine counts as started when the sound reports that the
        // start has been heard, which is noticed in the next frame.
        Assert.False(machine.IsStarted);
        sound.IsHeard = true;
        Frames(1);
        Assert.True(machine.IsStarted);

        machine.DeactivateMachine();
        sound.IsHeard = false;
        // Leaves the machine while the start is still sounding. When the sound is heard later, the
        // pending start must not run the engine of a machine that is off.
        machine.ActivateMachine();
        machine.DeactivateMachine();
        sound.IsHeard = true;
        Frames(2);
        Assert.False(machine.IsStarted);

        // Without an engine sound there is nothing to wait for: the engine runs as soon as the
        // call returns, with no frame in between.
        KrVehicle silent = Truck();
        silent.ActivateMachine();
        Assert.True(silent.IsStarted);
    }

    [Fact]
    public void Only_colliders_of_the_context_menu_change_their_layer()
    {
        // Adds a collider on the layer M_Body beside the one the machine already has on
        // M_CompIgnore. The first must keep its layer through both changes, the second switches to
        // its active layer and back.
        KrVehicle machine = Excavator((_, chassis) =>
            new SceneObject("hull", chassis) { Layer = (int)KrLayer.M_Body }.Add<BoxCollider>());
        int[] Layers() => [.. machine.contextColliders.Select(collider => collider.Object.Layer)];

        Drive(machine);
        Assert.Equal([(int)KrLayer.M_CompIgnore_Active, (int)KrLayer.M_Body], Layers());
        machine.DeactivateMachine();
        Assert.Equal([(int)KrLayer.M_CompIgnore, (int)KrLayer.M_Body], Layers());
    }

    [Fact]
    public void A_machine_on_a_deck_is_off_until_it_is_unloaded()
    {
        KrVehicle machine = Excavator();
        var deck = new SceneObject("deck");
        Drive(machine);
        // Drops what activation has recorded, so that the list below holds the steps of loading
        // alone.
        Told.Clear();

        machine.ActivateTransportMode(deck.Transform);
        // The order counts: the components are told that they are loaded before their state goes
        // from Drive to Off.
        Assert.Equal(["levers loaded", "boom loaded", "levers Drive > Off", "boom Drive > Off"], Told);
        Assert.True(machine.Transform.IsChildOf(deck.Transform) && ChassisOf(machine).IsKinematic && !machine.IsStarted);
        // Activating is refused while the machine is on the deck. Otherwise its body would be
        // freed while it is a child of the deck.
        machine.ActivateMachine();
        Assert.Equal(KrMachineState.Off, machine.currentMachineState);
        Assert.True(ChassisOf(machine).IsKinematic && !machine.IsStarted);

        machine.DeactivateTransportMode();
        // Unloading alone brings back the state from before loading and starts the engine, with no
        // further call to activate.
        Assert.Equal(KrMachineState.Drive, machine.currentMachineState);
        Assert.True(!ChassisOf(machine).IsKinematic && machine.IsStarted && !machine.IsInTransportMode);
    }

    [Fact]
    public void The_map_hides_just_what_was_visible()
    {
        KrVehicle machine = Excavator((_, chassis) =>
        {
            chassis.Add<MeshRenderer>();
            // This renderer is off from the start. Leaving the map must not switch it on, so the
            // machine has to restore what it hid rather than enable everything.
            new SceneObject("spare", chassis).Add<MeshRenderer>(renderer => renderer.Enabled = false);
        });
        bool[] Visible() => [.. machine.Object.GetAllInChildren<MeshRenderer>().Select(renderer => renderer.Enabled)];

        machine.SetMapModeActive(true);
        Assert.Equal([false, false], Visible());
        machine.SetMapModeActive(false);
        Assert.Equal([true, false], Visible());
    }

    [Fact]
    public void The_driver_of_a_lent_machine_is_reminded_at_once_and_every_15_seconds()
    {
        KrVehicle machine = Excavator((machine, _) => machine.driveOnlyOnLocations = true);
        Drive(machine);
        // The first reminder comes with activation, before any time has passed.
        Assert.Equal([-78], Messages);
        // 14 s bring no second reminder, and 2 s more take the clock past 15. After the machine is
        // left, another 16 s must add nothing, so the timer has to stop with it.
        GameLoop.Run(14, Clock.Step);
        Assert.Equal([-78], Messages);
        GameLoop.Run(2, Clock.Step);
        Assert.Equal([-78, -78], Messages);
        machine.DeactivateMachine();
        GameLoop.Run(16, Clock.Step);
        Assert.Equal([-78, -78], Messages);
    }

    [Fact]
    public void All_that_follow_a_machine_stop_when_it_is_left()
    {
        KrVehicle leader = Excavator();
        KrVehicle[] followers = [Follower(), Follower()];
        Drive(leader);

        // Following also activates the followers: Drive is called for the leader alone, yet both
        // must be active afterwards.
        foreach (KrVehicle follower in followers) follower.ActivateAutoPilot(leader.AutoPilotTarget!);
        Assert.True(leader.HasConnectedAutoPilot);
        Assert.All(followers, static follower => Assert.True(follower.IsActive && follower.IsInAutoPilotMode));
        Assert.All(followers, static follower => Assert.Equal(KrCouplingState.AutoPilot, follower.currentCouplingState));

        // Two followers are used because leaving the machine must release all of them and not just
        // the first or the last to join.
        leader.DeactivateMachine();
        Assert.False(leader.HasConnectedAutoPilot);
        Assert.All(followers, static follower => Assert.False(follower.IsActive || follower.IsInAutoPilotMode));
        Assert.All(followers, static follower => Assert.Equal(KrCouplingState.Solo, follower.currentCouplingState));
        Assert.All(followers, static follower => Assert.Equal(KrMachineState.Off, follower.currentMachineState));

        static KrVehicle Follower() => Truck((_, chassis) => Add<KrMachineAutoPilot>(chassis, "helper", KrMachineState.Drive));
    }
}
