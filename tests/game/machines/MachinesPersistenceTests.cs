/*
 * Checks what a machine writes into its record and what it takes back from it. Car builds a
 * machine with numbered lamps, Store makes a new record and lets the machine fill it, and
 * OnRestore hands a record to another car. Records of parts are matched by componentUID, while
 * state, condition, idle time and transport mode belong to the machine as a whole.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

public sealed class MachinesPersistenceTests : MachinesFixture
{
    private sealed class Lamp : KrMachineComponent
    {
        public int IsOn;
        public bool Fails;

        public override void OnStore()
        {
            if (Fails) throw new InvalidOperationException("no fuse");
            // The record is made anew from IsOn at each store, before the base class does its
            // share.
            componentData = new KrLightsPersitence { lightState = IsOn };
            base.OnStore();
        }

        public override void OnRestore()
        {
            base.OnRestore();
            // Only a record of the right type changes the lamp. Otherwise it keeps the value that
            // it was built with.
            if (componentData is KrLightsPersitence record) IsOn = record.lightState;
        }
    }

    private static KrVehicle Car(params (uint UID, int IsOn)[] lamps) =>
        Build<KrVehicle>(KrMachine.MachineID.KR_SUV, KrMachineDriveType.Wheel, (_, chassis) =>
        {
            // The seat and the tool give the car a part in each of the two states that the tests
            // switch between.
            Add<Part>(chassis, "seat", KrMachineState.Drive);
            Add<Part>(chassis, "tool", KrMachineState.Function1);
            foreach ((uint uid, int isOn) in lamps)
                Add<Lamp>(chassis, "lamp", KrMachineState.Always, lamp =>
                {
                    lamp.componentUID = uid;
                    lamp.IsOn = isOn;
                });
        });

    private static KrMachinePersistence Store(KrMachine machine)
    {
        // A new record each time, so that nothing from an earlier store can be mistaken for a
        // result of this one.
        machine.data.persistenceData = new KrMachinePersistence { machineID = machine.data.machineID };
        machine.OnStore();
        return machine.data.persistenceData;
    }

    [Fact]
    public void Parts_keep_what_they_had_under_their_numbers()
    {
        KrMachinePersistence record = Store(Car((7, 1), (0, 2), (9, 3), (KrMachine.MAX_MACHINECOMPONENT_UID, 4)));
        // Four lamps, two records: the numbers 0 and MAX_MACHINECOMPONENT_UID are not stored.
        Assert.Equal([7u, 9u], record.componentsData.Keys.Order());

        // In another order than they were stored, so 3, 0, 1 can come out only if the number
        // decides. Lamp 8 has no record and stays at 0, yet it too ends up with componentData.
        KrVehicle loaded = Car((9, 0), (8, 0), (7, 0));
        loaded.OnRestore(record);
        Lamp[] lamps = [.. loaded.Object.GetAllInChildren<Lamp>()];
        Assert.Equal([3, 0, 1], lamps.Select(lamp => lamp.IsOn));
        Assert.All(lamps, lamp => Assert.NotNull(lamp.componentData));

        // This car has no lamp 9. Its record is passed over with a message, and loading goes on.
        Car((7, 0)).OnRestore(record);
        Assert.Contains(Logged.Messages, entry => entry.Text == "No Component with UID 9 found. Machine: KR_SUV");
    }

    [Fact]
    public void A_part_that_cannot_be_stored_costs_no_other_its_record()
    {
        // Lamp 8 fails by itself, and the second lamp 7 is refused because its number is taken.
        // Lamp 9 comes after both and must still be stored.
        KrVehicle machine = Car((7, 1), (8, 1), (7, 1), (9, 1));
        machine.Object.GetAllInChildren<Lamp>()[1].Fails = true;
        Assert.Equal([7u, 9u], Store(machine).componentsData.Keys.Order());
        Assert.Equal(
            ["Error while serializing KR_SUV(no fuse)", "Error while serializing KR_SUV(Component with same UID already stored! Lamp(7))"],
            Logged.Errors);
    }

    [Theory]
    [InlineData(KrMachineState.Function1, KrMachineState.Function1)]
    [InlineData(KrMachineState.Undefined, KrMachineState.Drive)]
    [InlineData(KrMachineState.Off, KrMachineState.Drive)]
    public void A_loaded_machine_goes_on_with_what_it_did(KrMachineState stored, KrMachineState expected)
    {
        KrVehicle machine = Car();
        // A condition of 1.5 is cut to 1 on loading. Undefined and Off are no states to work in,
        // so the machine falls back to Drive.
        machine.OnRestore(
            new KrMachinePersistence { machineState = stored, machineCondition = 1.5f, idleTime = 5, isInTransportMode = true });
        Assert.Equal((1f, 5f, true), (machine.data.machineCondition, machine.data.IdleTime, machine.IsInTransportMode));
        // The record loaded the machine in transport mode, which is ended before it is activated.
        // The stored state shows only after that.
        machine.DeactivateTransportMode();
        machine.ActivateMachine();
        Assert.Equal(expected, machine.currentMachineState);
    }

    [Fact]
    public void Only_the_machine_that_the_player_drives_is_stored_as_active()
    {
        KrVehicle mine = Car(), helper = Truck((_, chassis) => Add<KrMachineAutoPilot>(chassis, "helper", KrMachineState.Drive));
        KrTrailer trailer = Trailer();
        Drive(mine);
        mine.SetMachineState(KrMachineState.Function1);
        // The helper drives by itself and the trailer is active too, but neither is the current
        // machine, so both are stored as not active.
        helper.ActivateAutoPilot(mine.AutoPilotTarget!);
        trailer.ActivateMachine();

        KrMachinePersistence record = Store(mine);
        Assert.True(record.isActive);
        Assert.Equal((mine.GetPosition(), KrMachineState.Function1), (record.mainPosition, record.machineState));
        Assert.False(Store(helper).isActive || Store(trailer).isActive);
        // A parked machine keeps its last state in the record, so that it can go on with it after
        // loading.
        mine.DeactivateMachine();
        Assert.Equal(KrMachineState.Function1, Store(mine).machineState);
    }
}
