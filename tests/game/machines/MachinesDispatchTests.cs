/*
 * Checks how a machine calls its parts in each frame and how it counts the way that it has driven.
 * The tests build an excavator with extra parts, take it over with Drive, and read from TellFrame
 * which parts were called and in what order. The distance tests use Move instead, which sets
 * position and speed separately, so that a way can be offered that does not fit the speed.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

public sealed class MachinesDispatchTests : MachinesFixture
{
    [Fact]
    public void Parts_work_in_their_order_in_the_states_that_they_name()
    {
        KrVehicle machine = Excavator((_, chassis) =>
        {
            // The order of 50 puts the heater behind the boom, which has 30. As a SpecialPart it
            // only inherits its overrides, and must be called all the same.
            Add<SpecialPart>(chassis, "heater", KrMachineState.Active, part => part.componentOrder = 50);
            // Neither the plug nor the leg may show up below: the plug is kept out by its coupling
            // state, and the leg notes nothing.
            Add<Part>(chassis, "plug", KrMachineState.Active, part => part.couplingState = KrCouplingState.Passive);
            Add<Leg>(chassis, "leg", KrMachineState.Active);
        });
        Drive(machine);
        // The physics steps of the parts come first, then their updates. The boom is silent
        // because it names Function1 and the machine is in Drive.
        Assert.Equal(["levers step", "heater step", "levers", "heater"], TellFrame());

        machine.SetMachineState(KrMachineState.Function1);
        Assert.Equal(["boom step", "heater step", "boom", "heater"], TellFrame());

        KrAdministration.CurrentState = KrAdministration.State.Paused;
        Assert.Empty(TellFrame());
        KrAdministration.CurrentState = KrAdministration.State.None;

        machine.DeactivateMachine();
        Assert.Empty(TellFrame());
    }

    [Fact]
    public void A_failing_part_is_logged_once_and_the_others_still_work()
    {
        KrVehicle machine = Excavator((_, chassis) => Add<Part>(chassis, "heater", KrMachineState.Drive));
        Drive(machine);
        // The levers are the first Part that Excavator adds, hence index 0.
        Part levers = machine.Object.GetAllInChildren<Part>()[0];
        levers.Failure = new InvalidOperationException("stuck");

        // With the frame in TellFrame the levers fail six times, but one error is logged. A Part
        // notes its name before it throws, so "levers" still appears in the list.
        Frames(5);
        Assert.Equal(["levers step", "heater step", "levers", "heater"], TellFrame());
        Assert.Contains("stuck", Assert.Single(Logged.Errors));

        // One frame without failure makes the next failure count as new. The two failing frames
        // after it add a single entry, which makes two in all.
        levers.Failure = null;
        Frames(1);
        levers.Failure = new InvalidOperationException("stuck again");
        Frames(2);
        Assert.Equal(2, Logged.Errors.Count());

        levers.Enabled = false;
        Assert.Equal(["heater step", "heater"], TellFrame());
    }

    [Fact]
    public void Calling_the_parts_makes_no_garbage()
    {
        KrVehicle machine = Excavator((_, chassis) => Add<Idler>(chassis, "idler", KrMachineState.Active));
        // The levers build strings for their notes, which would be counted as garbage. The boom
        // needs no such care, since it is not called in Drive.
        machine.Object.GetAllInChildren<Part>()[0].Enabled = false;
        Drive(machine);
        void Turn()
        {
            machine.OnFixedUpdate();
            machine.OnUpdate();
            machine.OnLateUpdate();
        }

        void TurnOften()
        {
            for (int i = 0; i < 1000; i++) Turn();
        }

        // A first round lets everything that is allocated only once come into being, so that the
        // measured round shows what each call costs.
        TurnOften();
        Assert.Equal(0, Garbage.Of(TurnOften));
    }

    private sealed class Idler : KrMachineComponent
    {
        /// <summary>
        /// All three calls are overridden, so that the machine has a part to call in each phase of
        /// Turn.
        /// </summary>
        public override void UpdateComponent() { }

        public override void FixedUpdateComponent() { }

        public override void LateUpdateComponent() { }
    }

    [Fact]
    public void A_block_of_the_outriggers_lasts_one_physics_step()
    {
        KrVehicle machine = Excavator();
        Drive(machine);
        // The machine clears the block itself, so whoever wants it to last must set it again for
        // each step.
        machine.StabilizersBlocked = true;
        Frames(1);
        Assert.False(machine.StabilizersBlocked);
    }

    [Theory]
    [InlineData(5, KrMachineExistence.Purchased, 2, 2, 0)]
    [InlineData(-5, KrMachineExistence.Purchased, 2, 2, 2)]
    [InlineData(-5, KrMachineExistence.Rented, 2, 0, 0)]
    [InlineData(0.5f, KrMachineExistence.Purchased, 0, 0, 0)]
    public void Driven_ways_count_by_direction_and_owner(float kmh, KrMachineExistence existence, float covered, float overall,
        float reverse)
    {
        KrVehicle machine = Excavator();
        machine.data.machineExistence = existence;
        // Fresh numbers, so that the count starts at 0.
        machine.stats = new KrProfile.MachineStatsData(machine.data.machineID);
        Drive(machine);
        // Four moves of 0.5 m make 2 m. At 0.5 km/h the machine counts as standing and nothing is
        // added. A rented machine adds to its own distance, but not to the player's achievements.
        for (int i = 0; i < 4; i++) Move(machine, kmh, 0.5f);

        Assert.Equal(covered, machine.stats.coveredDistance, 0.01f);
        Assert.Equal(overall, Achieved.GetValueOrDefault(KrAchievements.OverallDistance), 0.01f);
        Assert.Equal(overall, Achieved.GetValueOrDefault(KrAchievements.TrackDriveDistance), 0.01f);
        Assert.Equal(reverse, Achieved.GetValueOrDefault(KrAchievements.OverallDistanceReverse), 0.01f);
        // This achievement counts in thousandths of the others: 2 m backwards give 0.002.
        Assert.Equal(reverse / 1000, Achieved.GetValueOrDefault(KrAchievements.TrackDriveDistanceReverse), 0.0001f);
    }

    [Fact]
    public void A_machine_that_was_placed_has_not_driven_there()
    {
        KrVehicle machine = Excavator();
        machine.stats = new KrProfile.MachineStatsData(machine.data.machineID);
        Drive(machine);
        // At 5 km/h no frame covers 40 m, so the jump is taken for a placement and left out of the
        // count.
        Move(machine, kmh: 5, metres: 40);
        Assert.Equal(0, machine.stats.coveredDistance);
    }

    /// <summary>One frame at a speed, over a way that need not match it.</summary>
    private static void Move(KrMachine machine, float kmh, float metres)
    {
        Body body = machine.machineController!.Get<Body>()!;
        Vector3 ahead = machine.MainTransform!.Forward;
        machine.MainTransform.Position += ahead * MathF.Sign(kmh) * metres;
        // From km/h to m/s: -5 becomes -1.39 m/s along the machine's front, which is a drive
        // backwards. The position above follows the same sign.
        body.Velocity = ahead * kmh / 3.6f;
        Frames(1);
    }
}
