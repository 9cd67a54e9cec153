/*
 * Checks how a fleet comes back: from a saved profile, from records handed straight to the machine
 * handler, or from the default list for a new company. Loading runs in routines, so the helpers
 * start one and then let frames pass before a test looks at the result. Tests that save do so
 * before Restart, which empties the fleet, and then call Start or Restore. Damaged or missing data
 * may change where a machine ends up, but must not cost the others their place.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

public sealed class FleetRestoreTests : FleetFixture
{
    /// <summary>
    /// Stop has to be done before the initial values are set. The check in between proves that
    /// nothing is owned or spawned any more, so what a test finds later can only come from loading.
    /// </summary>
    private static void Restart()
    {
        Routine restart = Fleet.StartRoutine(Fleet.Stop());
        Frames(5);
        Assert.True(restart.IsDone);
        Assert.DoesNotContain(Fleet.AllMachineData, entry => entry.machineExistence != KrMachineExistence.None || entry.machineInstance);
        Fleet.StartRoutine(Fleet.SetInitialValues());
        Frames(2);
    }

    /// <summary>
    /// Fails here if the routine needs more than 20 frames, and not later with a puzzling result.
    /// </summary>
    private static void Start()
    {
        Routine start = Fleet.StartRoutine(Fleet.SpawnStartMachines());
        Frames(20);
        Assert.True(start.IsDone);
    }

    /// <summary>
    /// Goes past the saved profile, so a test can pass records that no normal save would hold.
    /// </summary>
    private static void Restore(params KrMachinePersistence[] records)
    {
        Fleet.StartRoutine(Fleet.machineHandler.DelayedSpawnFromMachineData([.. records]));
        Frames(20);
    }

    [Fact]
    public void A_saved_fleet_stands_where_it_stood()
    {
        Own(Digger, Loader, Truck);
        Fleet.UnloadMachine(Truck, MachineUnloadMode.Store, out _, UnloadTime.Instant);
        Entry(Truck).machineCondition = 0.3f;
        // With IgnoreCenterOffset the position is the one that GetPosition returns, so the two can
        // be compared after loading.
        Fleet.GetMachine(Loader)!
            .SetObject(new(700, 12, 650), Turn.Euler(0, 90, 0), SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        // The loader isn't the first in the list, so finding it driven after loading shows that
        // the choice itself was saved.
        Fleet.SwitchMachineInstant(Fleet.GetMachine(Loader)!);
        Assert.True(KrSerializableObjectManager.SerializeProfile());

        Restart();
        Start();

        Assert.Equal([Digger, Loader], Fleet.ActiveMachineData.Select(entry => entry.machineID));
        Assert.True(Vector3.Distance(new(700, 12, 650), Fleet.GetMachine(Loader)!.GetPosition()) < 0.01f);
        Assert.Equal(Loader, KrMachineManager.CurrentMachineID);
        Assert.Equal((KrMachineExistence.Stored, 0.3f), (Entry(Truck).machineExistence, Entry(Truck).machineCondition));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_trailer_that_comes_loose_on_loading_is_named(bool isTruckSold)
    {
        Own(Truck, Trailer, Digger);
        KrMachineCouplingActive hitch = Fleet.GetMachine(Truck)!.GetInChildren<KrMachineCouplingActive>()!;
        Assert.True(Fleet.GetMachine(Trailer)!.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(hitch));
        // The records are read from persistenceData after OnStore has run on each machine, and
        // before Restart clears the fleet.
        foreach (MachineData machine in Fleet.ActiveMachineData) machine.OnStore();
        List<KrMachinePersistence> records = [.. Fleet.ActiveMachineData.Select(static machine => machine.persistenceData)];
        // The trailer's record still names the truck, which now has none of its own. The coupling
        // can't be made again, and exactly one line must say so.
        if (isTruckSold) records.RemoveAll(static record => record.machineID == Truck);
        Restart();

        Restore([.. records]);

        Assert.Equal(!isTruckSold, Fleet.GetMachine(Trailer)!.HasConnectedActiveCoupling);
        string[] expected = isTruckSold ? [$"{Trailer} was saved coupled to {Truck}, but now its coupling holds nothing."] : [];
        Assert.Equal(expected, Logged.Where(static text => text.Contains("coupled to")));
    }

    [Fact]
    public void A_new_company_gets_its_start_machines()
    {
        // One entry for each way of placing a machine, and one without a template. The trailer
        // comes first, so that driving the digger shows that the list's order alone doesn't
        // decide.
        Fleet.defaultMachineData =
        [
            new() { machineID = Trailer, posType = KrMachineManager.PositionType.WorldPositionRotation, pos = new(600, 10,
                600), rot = new(0, 90, 0) },
            new() { machineID = Digger, posType = KrMachineManager.PositionType.Location, locationID = Home },
            new() { machineID = Truck, posType = KrMachineManager.PositionType.Storage },
            new() { machineID = Unmade, posType = KrMachineManager.PositionType.Location, locationID = Home },
        ];

        Start();

        Assert.Equal(Digger, KrMachineManager.CurrentMachineID);
        Assert.True(Entry(Digger).IsOnLocation(Home));
        // the middle of its footprint is at 600
        Assert.True(Vector3.Distance(new(599.5f, 10, 600), Fleet.GetMachine(Trailer)!.GetPosition()) < 0.01f);
        // Only the truck is in store. A start machine without a template is left out, while a
        // saved one is kept in store.
        Assert.Equal([Entry(Truck)], Fleet.StoredMachineData);
        // Start machines are free: the money is what the player began with.
        Assert.Equal(500_000, Profile.PlayerMoney);
    }

    [Fact]
    public void Damaged_records_cost_no_other_machine()
    {
        // In order: a machine that isn't in the catalogue, a loader with a broken position and
        // rotation, a second record for the same loader, one without a template, and two good
        // ones. The good ones stand last, so they are lost if an earlier record stops the loop.
        Restore(
            new() { machineID = MachineID.TREVA_Z20_Dozer, existence = KrMachineExistence.Purchased, isActive = true },
            new() { machineID = Loader, existence = KrMachineExistence.Purchased, mainPosition = new(float.NaN, 0,
                0), mainRotation = default },
            new() { machineID = Loader, existence = KrMachineExistence.Purchased, mainPosition = new(600, 10, 600) },
            new() { machineID = Unmade, existence = KrMachineExistence.Purchased, machineCondition = 0.4f },
            new() { machineID = Digger, existence = KrMachineExistence.Rented, mainPosition = new(650, 10, 650) },
            new() { machineID = Trailer, existence = KrMachineExistence.Purchased, mainPosition = new(700, 10, 650) });

        Assert.Equal([Loader, Digger, Trailer], Fleet.ActiveMachineData.Select(entry => entry.machineID));
        // The first loader record counts although it is damaged. Had the second one been used, the
        // loader would stand at 600.
        Assert.True(Entry(Loader).IsOnLocation(Home)); // it had no place, so it went home
        // It can't be spawned, so it goes to the store and keeps its condition.
        Assert.Equal((KrMachineExistence.Stored, 0.4f), (Entry(Unmade).machineExistence, Entry(Unmade).machineCondition));
        Assert.Equal(Digger, KrMachineManager.CurrentMachineID); // the last that can be driven
    }

    [Fact]
    public void A_company_with_everything_in_store_still_has_a_machine_to_drive()
    {
        Own(Digger);
        // Written straight into the data, because UnloadMachine refuses to store the last machine.
        Entry(Digger).machineExistence = KrMachineExistence.Stored;
        Assert.True(KrSerializableObjectManager.SerializeProfile());

        Restart();
        Start();

        Assert.Equal(Digger, KrMachineManager.CurrentMachineID);
        // Loading took the digger out of the store, so it counts as purchased and out again.
        Assert.Equal(KrMachineExistence.Purchased, Entry(Digger).machineExistence);
        Assert.Empty(Fleet.StoredMachineData);
    }
}
