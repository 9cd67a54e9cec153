/*
 * Checks the states of a machine: which ones the button goes through, what refuses a change, who
 * hears of it and how speed depends on it. The parts decide which states exist, and a part such as
 * the Leg can also veto a change. Changes go through SetMachineState, SetNextMachineState or
 * CycleThroughMachineStates; a refusal leaves its reason in an error text on the machine. Tests
 * that change a body's velocity run a frame before reading the result.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class MachinesStateTests : MachinesFixture
{
    /// <summary>
    /// Posted once for each refused SetNextMachineState, whatever the reason; asking CanExitMachine
    /// or CanEnterMachine adds none.
    /// </summary>
    private const int RefusalMessage = -2;

    /// <summary>
    /// The machine starts in Drive, so a round ends there: with parts for Drive, Function1 and
    /// Function2, three presses give Function1, Function2, Drive. Parts for Active or Always add no
    /// stop, and the machine stays in Drive.
    /// </summary>
    [Theory]
    [InlineData(new[] { KrMachineState.Drive, KrMachineState.Function1 }, new[] { KrMachineState.Function1, KrMachineState.Drive })]
    [InlineData(new[] { KrMachineState.Drive, KrMachineState.Function2 }, new[] { KrMachineState.Function2, KrMachineState.Drive })]
    [InlineData(new[] { KrMachineState.Drive, KrMachineState.Function1, KrMachineState.Function2 },
        new[] { KrMachineState.Function1, KrMachineState.Function2, KrMachineState.Drive })]
    [InlineData(new[] { KrMachineState.Drive, KrMachineState.Active }, new[] { KrMachineState.Drive, KrMachineState.Drive })]
    [InlineData(new[] { KrMachineState.Always }, new[] { KrMachineState.Drive, KrMachineState.Drive })]
    public void The_state_button_goes_round_the_states_that_the_parts_offer(KrMachineState[] parts, KrMachineState[] expected)
    {
        KrVehicle machine = Build<KrVehicle>(KrMachine.MachineID.KR_SUV, KrMachineDriveType.Wheel, (_, chassis) =>
        {
            foreach (KrMachineState state in parts) Add<Part>(chassis, "part", state);
        });
        Drive(machine);
        // Select is lazy: the button is pressed as the comparison asks for an element, so the
        // sequence must not be enumerated a second time.
        Assert.Equal(expected, expected.Select(_ =>
        {
            machine.CycleThroughMachineStates();
            return machine.currentMachineState;
        }));
        Assert.Equal(expected[0] != KrMachineState.Drive, machine.HasMultipleStates());
        Assert.Empty(Messages);
    }

    [Fact]
    public void A_refused_change_tells_why_and_changes_nothing()
    {
        KrVehicle machine = Excavator((_, chassis) => Add<Leg>(chassis, "leg", KrMachineState.Active));
        Leg leg = machine.GetInChildren<Leg>()!;
        Drive(machine);

        // The obstacles are met one at a time, each cleared before the next is tried, so that an
        // error text can be traced to a single cause: the leg, then the stabilizer, then the
        // speed.
        leg.Refuses = true;
        Assert.False(machine.SetNextMachineState());
        Assert.EndsWith("lift the leg", machine.ErrorMessageFunctionSwitch);
        Assert.False(machine.CanExitMachine() || machine.CanEnterMachine());
        Assert.Equal("the leg moves", machine.ErrorMessageMachineSwitch);

        leg.Refuses = false;
        machine.hasStabilizer = true;
        Assert.False(machine.SetNextMachineState());
        Assert.Equal("Stabilizer not extended", machine.ErrorMessageFunctionSwitch);

        machine.isStabilized = true;
        // 0.8 m/s is 2.9 km/h, already too fast for a change. The frame that follows lets the
        // machine take note of the new velocity.
        machine.machineController!.Get<Body>()!.Velocity = machine.MainTransform!.Forward * 0.8f;
        Frames(1);
        Assert.False(machine.SetNextMachineState());
        Assert.Equal("Too fast, to switch the machine state", machine.ErrorMessageFunctionSwitch);
        Assert.Equal(KrMachineState.Drive, machine.currentMachineState);
        Assert.Equal([RefusalMessage, RefusalMessage, RefusalMessage], Messages);

        machine.machineController.Get<Body>()!.Velocity = default;
        Frames(1);
        Assert.True(machine.SetNextMachineState());
    }

    [Fact]
    public void Only_the_players_machine_tells_the_game_of_its_state()
    {
        KrVehicle mine = Excavator(), other = Truck();
        var told = new List<string>();
        void OnSwitched(KrMachineModeSwitchedArgs args) =>
            told.Add($"{args.machine.data.machineID} {args.previousState} > {args.newState}");
        // The event is static and outlives the test, so the handler is removed in finally even if
        // an assertion fails.
        KrEvents.MachineModeSwitched += OnSwitched;
        try
        {
            Drive(mine);
            // The truck becomes active without being driven and mustn't appear in the list.
            // Setting Drive again is refused, and the reset to the default state changes nothing,
            // so neither is told.
            other.ActivateMachine();
            Assert.False(mine.SetMachineState(KrMachineState.Drive));
            mine.ResetToDefaultState();
            mine.DeactivateMachine();
        }
        finally { KrEvents.MachineModeSwitched -= OnSwitched; }
        Assert.Equal(["Ostrin_E49_Excavator Off > Drive", "Ostrin_E49_Excavator Drive > Off"], told);
    }

    [Fact]
    public void Speeds_are_known_only_while_driving()
    {
        KrVehicle machine = Excavator();
        Drive(machine);
        Body body = machine.machineController!.Get<Body>()!;
        // Takes km/h and sets m/s: -25 becomes 6.9 m/s backwards. Without the frame the machine
        // would still show its former speed.
        void Roll(float kmh)
        {
            body.Velocity = machine.MainTransform!.Forward * kmh / 3.6f;
            Frames(1);
        }

        Roll(-25);
        Assert.Equal(-25, machine.CurrentSpeed, 0.1f);
        // A limit turns on the smooth brake, and 0 means no limit and releases it again.
        machine.SpeedLimit = 20;
        Assert.True(machine.SpeedLimitActive && machine.machineController.smoothBrake);
        machine.SpeedLimit = 0;
        Assert.False(machine.SpeedLimitActive || machine.machineController.smoothBrake);
        KrGameSettings.DataInstance.speedModel = KrGameSettings.KrSpeedModel.Mph;
        // The sign is dropped for display: -25 km/h shows as about 15.5 mph.
        Assert.Equal(25 * 0.621371f, machine.CurrentDisplaySpeed, 0.1f);

        machine.SetMachineState(KrMachineState.Function1);
        // The body really moves at 25 km/h, yet outside Drive the speed reads exactly 0.
        Roll(25);
        Assert.Equal(0, machine.CurrentSpeed);
        Assert.False(machine.IsDriving);
    }
}
