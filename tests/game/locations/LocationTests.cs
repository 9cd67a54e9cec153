/*
 * Checks how locations are found, entered, left, removed, saved and restored, and how they choose
 * free spots for machines and cargo. Most tests place a location, set the machine down at chosen
 * coordinates and compare the recorded events or the location's own state. Others give a mission's
 * trigger condition a goal and ask CheckCondition, which returns 1 when it is met and 0 before.
 * Distances are chosen close to an edge, so a change of a place's width or centre also changes
 * what a test proves.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Game.Tests;

public sealed class LocationTests : LocationFixture
{
    [Fact]
    public void A_machine_finds_a_place_once_and_only_where_the_road_is_open()
    {
        Place("Bank", KrLocationType.Bank, new(200, 10, 200));
        KrLocation port = Place("Port", KrLocationType.BuildingMerchant, new(1200, 10, 200));

        Move(200, 200);
        Move(300, 300);
        Move(200, 200);
        // The find is told before the entry, and the second visit brings an entry only. Events of
        // other places are filtered out.
        Assert.Equal(["found Bank", "in Bank", "out of Bank", "in Bank"], Events.Where(static told => told.Contains("Bank")));

        Move(1200, 200);
        Assert.False(port.Discovered);
        // The port lies at x = 1200, in the second stage, and stays unknown while that barrier is
        // closed. The machine leaves before the barrier opens, so that the next move is a fresh
        // arrival.
        Move(200, 300);
        Profile.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO2;
        Move(1200, 200);
        Assert.True(port.Discovered);
    }

    [Fact]
    public void Where_all_of_a_machine_must_be_inside_it_keeps_its_state_halfway()
    {
        KrLocation pad = Place("Pad", KrLocationType.Custom, new(300, 10, 300));
        pad.checkForCompleteOverlap = true;

        // The pad reaches from 290 to 310, so at 290 the machine stands across its edge. Coming
        // from outside it still counts as out, coming from inside it still counts as in; only at
        // 285 has it left.
        Move(290, 300);
        Assert.Empty(pad.Machines);
        Move(300, 300);
        Assert.Single(pad.Machines);
        Move(290, 300);
        Assert.Single(pad.Machines);
        Move(285, 300);
        Assert.Empty(pad.Machines);
    }

    [Fact]
    public void A_location_that_goes_leaves_no_trace_and_a_taken_name_stays_with_its_owner()
    {
        var crate = new KrCargoManager.CargoRef(new KrCargoPersistence { cargoUID = "crate", currentPosition = new(300, 10, 300) });
        KrLocation pad = Place("Pad", KrLocationType.Custom, new(300, 10, 300));
        // The crate is known to no manager here, so its position is checked by hand. It comes
        // before the machine, which gives the order of the events below.
        Locations.CheckLocations(crate);
        Move(300, 300);
        // A second place with the same uid is not registered, and the call returns the first.
        Assert.Same(pad, Place("Pad", KrLocationType.Custom, new(900, 10, 900)));

        KrLocationManager.UnregisterLocation("Pad");

        // Removing the pad sends out the machine and then the crate, each with its own event. No
        // "found" is told for a place of type Custom.
        Assert.Equal(["crate in Pad", "in Pad", "out of Pad", "crate out of Pad"], Events.Where(static told => told.Contains("Pad")));
        Assert.False(crate.IsOnLocation() || Entry(Digger).IsOnLocation("Pad") || Locations.LocationExists("Pad"));
        Assert.Null(Locations.CurrentLocation);
        // The home base stays, even when it is asked to go.
        KrLocationManager.UnregisterLocation(Home);
        Assert.True(Locations.LocationExists(Home));
    }

    /// <summary>
    /// The pad lies at height 10. With the check on, the inside reaches from 0.4 m below that to 10
    /// m above it, both ends included; without it even 20.1 counts as inside.
    /// </summary>
    [Theory]
    [InlineData(9.6f, true)]
    [InlineData(9.59f, false)]
    [InlineData(20, true)]
    [InlineData(20.1f, false)]
    public void Height_counts_only_where_it_is_asked_for(float height, bool isInside)
    {
        KrLocation pad = Place("Pad", KrLocationType.Custom, new(300, 10, 300));
        Assert.True(pad.ContainsPosition(new(300, height, 300)));
        pad.checkForHeight = true;
        Assert.Equal(isInside, pad.ContainsPosition(new(300, height, 300)));
    }

    [Fact]
    public void Cargo_lies_in_rows_and_is_put_down_where_nothing_stands()
    {
        KrLocation yard = Place("Yard", KrLocationType.BuildingMerchant, new(301.5f, 10, 301.5f), width: 3);
        yard.SampleCargoSpawnPoints();
        // The yard reaches from 300 to 303. Point 1 is still on the west edge but 1.3 m along z,
        // so the points run along z first, three to a row.
        Assert.Equal(9, yard.cargoSpawnPoints.Length);
        Assert.Equal(300, yard.cargoSpawnPoints[1].position.X, 0.01f);
        Assert.Equal(301.3f, yard.cargoSpawnPoints[1].position.Z, 0.01f);

        new SceneObject("cargo").Add<KrCargoManager>();
        Frames(30);
        new SceneObject("crate") { Layer = (int)KrLayer.CargoObject }.Add<BoxCollider>().Transform.Position = new(300, 10.5f, 300);
        // The crate stands on the corner at 300, 300, so the next point in the row is given. A
        // location without points returns a null point instead of throwing.
        KrLocation.CargoSpawnPoint free = yard.GetCargoSpawnPoint(Vector3.One, new(0, 0.5f, 0));
        Assert.Equal(yard.cargoSpawnPoints[1].position, free.position);
        Assert.True(new KrLocation().GetCargoSpawnPoint(Vector3.One, Vector3.Zero).IsNull());
    }

    [Fact]
    public void Machines_and_cargo_are_put_only_where_the_company_may_go()
    {
        new SceneObject("cargo").Add<KrCargoManager>(static m => m.cargoData = [new() { id = "crate", colliderSize = Vector3.One }]);
        Frames(30);
        Locations.jumpPoints = [new(new(1010, 10, 500), Quaternion.Identity), new(new(800, 10, 500), Quaternion.Identity)];
        // The wanted spot at 1010 is itself a jump point, but it lies in the second stage, which
        // is locked. The one at 800 is taken, for machines and for cargo alike, until the stage is
        // unlocked.
        Assert.Equal(800, Locations.GetFreeGlobalJumpPoint(Driven, new(1010, 10, 500), false).position.X);
        Frames(1);
        Assert.Equal(800, Locations.GetFreeGlobalJumpPoint("crate", new(1010, 10, 500)).position.X);
        Frames(1);
        Profile.PlayerUnlockedEVOStage = KrEVOStage.EVO2;
        Assert.Equal(1010, Locations.GetFreeGlobalJumpPoint(Driven, new(1010, 10, 500), false).position.X);
    }

    /// <summary>It was set down fifty metres from its hole, and crawled for a minute.</summary>
    [Theory, InlineData(KrMachineDriveType.Track, 310), InlineData(KrMachineDriveType.Wheel, 270)]
    public void What_crawls_is_put_where_the_street_is_nearest_to_its_work(KrMachineDriveType drive, float expected)
    {
        KrLocation site = Place("Site", KrLocationType.MissionLocation, new(300, 10, 300), width: 100);
        // The work is hinted at x = 312, so a tracked machine gets the point at 310, only 2 m
        // aside. A wheeled one gets the first in the list, 270, although it is 42 m aside.
        site.jumpPoints = [.. new[] { 270, 290, 310, 330 }.Select(static x => new KrPoint(new(x, 10, 280), Quaternion.Identity))];
        site.HintedAt = new(312, 10, 300);
        Driven.driveType = drive;
        Assert.Equal(expected, site.GetFreeJumpPoint(Driven, includeGlobalPoints: false, includeCoupledMachine: false).position.X);
    }

    [Fact]
    public void The_first_company_knows_the_first_dealer_as_every_other_does()
    {
        var dealer = new KrLocation { uid = "Dealer", type = KrLocationType.VehicleTrader, evoStage = KrEVOStage.EVO1 };
        Locations.initLocations = [dealer];
        // One MoveNext runs the routine to its first yield, and the dealer must be known by then.
        Locations.Init().MoveNext(); // the program starts
        Assert.True(dealer.Discovered);
    }

    [Fact]
    public void Who_rolls_into_the_place_of_a_task_before_it_begins_has_only_to_stop()
    {
        KrConditionMachineTrigger task = new SceneObject("task").Add<KrConditionMachineTrigger>(static task =>
        {
            task.areaType = KrMissionAreaType.Area;
            task.useWorldPosition = true;
            // The area reaches from 400 to 600 on both axes, and the machine is in it from the
            // start without a Move.
            task.markerPoints = [.. Square(new(500, 10, 500), 200)];
            task.showMarkers = false;
            task.setLastTriggeredMachine = false;
            task.checkMachineIsStanding = true;
        });
        Body body = Driven.GetInChildren<Body>()!;
        // The frame after setting the speed lets the game see it before the task begins. At 3 m/s
        // the task is not met; once the machine stands, it is, without leaving and coming in
        // again.
        body.Velocity = new(0, 0, 3);
        Frames(1);
        Assert.False(task.InitCondition(null));
        Assert.Equal(0, task.CheckCondition());
        body.Velocity = default;
        Frames(1);
        Assert.Equal(1, task.CheckCondition());
    }

    [Fact]
    public void Who_gets_into_a_machine_that_stands_at_the_goal_has_arrived()
    {
        Place("Shop", KrLocationType.VehicleTrader, new(300, 10, 300));
        // Kept before the switch, since Driven means the loader afterwards. This machine stays
        // behind in the shop while the loader is taken to 900, 900.
        KrMachine bought = Driven;
        Move(300, 300);
        Own(Loader);
        Fleet.SwitchMachineInstant(Entry(Loader).machineInstance!);
        Move(900, 900);
        KrConditionMachineTrigger task = new SceneObject("task").Add<KrConditionMachineTrigger>(static task =>
        {
            task.locationID = "Shop";
            task.setLastTriggeredMachine = false;
        });
        Assert.False(task.InitCondition(null));
        Assert.Equal(0, task.CheckCondition());

        Fleet.SwitchMachineInstant(bought);

        // No frame is run after the switch, so the condition has to look at where the new machine
        // stands and cannot wait for an entry event.
        Assert.Equal(1, task.CheckCondition());
    }

    /// <summary>He went in from the map, and was still told to drive there.</summary>
    [Fact]
    public void Who_has_bought_the_machine_from_afar_need_not_drive_to_the_dealer()
    {
        Place("Shop", KrLocationType.VehicleTrader, new(300, 10, 300));
        Move(900, 900);
        KrConditionMachineTrigger task = new SceneObject("task").Add<KrConditionMachineTrigger>(static task =>
        {
            task.locationID = "Shop";
            task.machineToGet = Loader;
        });
        Assert.False(task.InitCondition(null));
        Assert.Equal(0, task.CheckCondition());
        // The machine being driven stays at 900, 900. Owning the loader is enough to meet the
        // task.
        Entry(Loader).machineExistence = KrMachineExistence.Purchased;
        Assert.Equal(1, task.CheckCondition());
    }

    [Fact]
    public void Discoveries_are_saved_and_the_next_company_starts_without_them()
    {
        Place("Bank", KrLocationType.Bank, new(200, 10, 200));
        Place("School", KrLocationType.TutorialArea, new(400, 10, 200));
        Locations.collectibles = [new(new(1, 2, 3)) { discovered = true }, new(new(4, 5, 6))];
        Move(200, 200);
        var file = new KrProfileFile();
        ((IKrSavedSection)Locations).OnSave(file);
        // Writing and reading makes new objects. The restart below clears the flags of the live
        // locations, and the saved ones must not change with them.
        List<KrLocation> saved = SaveFiles.Read<List<KrLocation>>(
            KrBuiltinTypeSerializer.Write(Locations.staticLocations.Values.ToList()), "2.8");
        // The first is the place that was there before this test, the second the bank just
        // visited, the third the school nobody has been to.
        Assert.Equal([true, true, false], saved.Select(static location => location.Discovered));

        Locations.initLocations = [.. Locations.staticLocations.Values];
        Locations.StartRoutine(Locations.Stop());
        Assert.All(Locations.staticLocations.Values, static location => Assert.False(location.Discovered));
        Assert.Equal([false, false], Locations.GetCollectibleData());

        // The school was saved as unknown, yet after restoring it is expected to be discovered
        // like the others.
        Locations.RestoreLocations(saved);
        Assert.All(Locations.staticLocations.Values, static location => Assert.True(location.Discovered));
        // One flag for two collectibles does not fit, so the list is ignored as a whole. With the
        // right length it is taken over in order.
        Locations.RestoreCollectibles([true]);
        Assert.Equal([false, false], Locations.GetCollectibleData());
        Locations.RestoreCollectibles([true, false]);
        Assert.Equal([true, false], Locations.GetCollectibleData());
    }
}
