/*
 * Checks where a machine ends up when it is placed directly, sent to a location, reset by the
 * player, called back after a loan or activated over terrain. Tests build machines with helpers of
 * the fixture, move them and compare the position of the main body with a worked-out point. Many
 * of those points carry the 0.5 m or 2.5 m between the main body and the middle or the rear end of
 * the footprint. Jump points sit on the shared KrLocationManager and have to be set before the
 * move that looks for them. Refusals and warnings are read from Messages, which adds up over a
 * test.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Game.Tests;

public sealed class MachinesPlacementTests : MachinesFixture
{
    private static readonly Vector3 place = new(80, 10, 60);

    /// <summary>
    /// GetPosition gives the main body, not the middle of the footprint, so an expected point has
    /// to include the offset of the placing: a machine centred on z = 60 with heading 0 stands at
    /// 59.5. One centimetre of error is allowed.
    /// </summary>
    private static void AssertAt(Vector3 expected, KrMachine machine) =>
        Assert.True(Vector3.Distance(expected, machine.GetPosition()) < 0.01f, $"{machine.GetPosition()}, not {expected}");

    // The footprint reaches from 2.5 m behind the main body to 3.5 m ahead of it.
    [Theory]
    [InlineData(SetObjectParams.None, -0.5f)]
    [InlineData(SetObjectParams.IgnoreCenterOffset, 0)]
    [InlineData(SetObjectParams.ClearReset | SetObjectParams.BackToTheWallInsteadOfCenterOffset, 2.5f)]
    public void A_place_is_that_of_the_middle_or_of_the_rear_end_or_of_the_main_body(SetObjectParams how, float ahead)
    {
        KrVehicle machine = Excavator();
        machine.SetObject(place, Turn.Euler(0, 90, 0), how, ResetObjectType.SetPosition);
        // Turned by 90 degrees, the machine looks along +X. Its middle lies (3.5 - 2.5) / 2 = 0.5
        // m ahead of the main body, so a centred machine has its main body at 80 - 0.5 = 79.5.
        // With the rear end at the place it is at 80 + 2.5 = 82.5.
        AssertAt(place + new Vector3(ahead, 0, 0), machine);
        Assert.True(Vector3.Distance(Vector3.UnitX, machine.MainTransform!.Forward) < 0.001f);
    }

    /// <summary>
    /// The boom rests 2 m above the main body, and the test lifts it by another 2 m. Without Reset
    /// the placing carries the boom along as it is and keeps Function1; with Reset it drops back to
    /// 2 m and the state to Drive.
    /// </summary>
    [Theory]
    [InlineData(SetObjectParams.None, KrMachineState.Function1, 4)]
    [InlineData(SetObjectParams.Reset, KrMachineState.Drive, 2)]
    public void A_raised_boom_stays_raised_unless_the_machine_is_reset(SetObjectParams how, KrMachineState state, float height)
    {
        KrVehicle machine = Excavator();
        Drive(machine);
        machine.SetMachineState(KrMachineState.Function1);
        Transform boom = machine.Object.GetAllInChildren<Part>().Single(part => part.Name == "boom").Transform;
        boom.Position += new Vector3(0, 2, 0);

        machine.SetObject(place, Turn.Euler(0, 90, 0), how, ResetObjectType.SetPosition);
        Assert.True(Vector3.Distance(new Vector3(0, height, 1), machine.MainTransform!.ToLocalPoint(boom.Position)) < 0.01f);
        Assert.Equal(state, machine.currentMachineState);
        // Measured again after three frames, since a step of the machine could still move the boom
        // after SetObject has returned.
        Frames(3);
        Assert.True(Vector3.Distance(new Vector3(0, height, 1), machine.MainTransform.ToLocalPoint(boom.Position)) < 0.01f);
    }

    [Fact]
    public void A_taken_place_is_refused_or_replaced_by_the_nearest_free_one()
    {
        KrVehicle machine = Excavator(), other = Truck();
        other.SetObject(place, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        // The three points tell the rules of the search apart: 500 is free but far, 81 is nearest
        // but overlaps the truck at 80, and 90 is the nearest free one.
        KrLocationManager.Instance.jumpPoints =
            [new(new(500, 10, 60), Quaternion.Identity), new(new(81, 10, 60), Quaternion.Identity),
                new(new(90, 10, 60), Quaternion.Identity)];
        Vector3 before = machine.GetPosition();

        // Without the global points there is no second choice: the call returns false, leaves the
        // machine where it was and posts message 1.
        Assert.False(machine.SetToPosition(place, Quaternion.Identity, includeGlobalPoints: false, SetObjectParams.Reset));
        AssertAt(before, machine);
        Assert.Equal([1], Messages);

        // The same wish now falls back on the point at 90, where the machine is centred, hence z =
        // 60 - 0.5.
        Assert.True(machine.SetToPosition(place, Quaternion.Identity, includeGlobalPoints: true, SetObjectParams.Reset));
        AssertAt(new(90, 10, 59.5f), machine);
        Frames(1);
        // The wanted place overlaps the machine itself, which stands about a metre away, so its
        // own body mustn't count as an obstacle.
        Assert.True(machine.SetToPosition(new(90, 10, 61), Quaternion.Identity, includeGlobalPoints: false, SetObjectParams.Reset));

        // Transport mode refuses the move with message 0 although a free point exists. As the list
        // holds just 1 and 0, the two successful moves have posted nothing.
        machine.IsInTransportMode = true;
        Assert.False(machine.SetToNextGlobalJumpPoint(place, SetObjectParams.Reset));
        Assert.Equal([1, 0], Messages);
    }

    [Fact]
    public void The_players_reset_puts_back_the_working_parts_or_the_whole_machine()
    {
        KrVehicle machine = Excavator();
        KrLocationManager.Instance.jumpPoints = [new(place, Quaternion.Identity)];
        Vector3 before = machine.GetPosition();
        // Not driven yet, the machine is in state Off, and the reset leaves it in place although a
        // jump point is ready.
        machine.ResetObject();
        AssertAt(before, machine);

        Drive(machine);
        machine.SetMachineState(KrMachineState.Function1);
        // In a working state the reset keeps both the position and the state.
        machine.ResetObject();
        AssertAt(before, machine);
        Assert.Equal(KrMachineState.Function1, machine.currentMachineState);

        machine.SetMachineState(KrMachineState.Drive);
        // In Drive the same call moves the whole machine and centres it on the jump point: 60 -
        // 0.5 = 59.5.
        machine.ResetObject();
        AssertAt(place - new Vector3(0, 0, 0.5f), machine);
        Frames(3); // the reserved place does not push the machine out
        AssertAt(place - new Vector3(0, 0, 0.5f), machine);

        // With no jump point left, the machine goes to the yard, with its rear end at z = 300 and
        // so its main body at 302.5.
        KrLocationManager.Instance.jumpPoints = [];
        machine.ResetObject();
        AssertAt(new(300, 10, 302.5f), machine);

        KrLocationManager.Instance.jumpPoints = [new(place, Quaternion.Identity)];
        machine.SetMachineState(KrMachineState.Function1);
        // A lean of 85 degrees outweighs the working state: even in Function1 the machine is moved
        // as a whole, set upright and put into Drive. Up.Y is compared exactly, so no trace of the
        // lean may remain.
        machine.SetObject(before + Vector3.UnitY, Turn.Euler(0, 0, 85), SetObjectParams.None, ResetObjectType.SetPosition);
        machine.ResetObject(); // it fell over at work
        AssertAt(place - new Vector3(0, 0, 0.5f), machine);
        Assert.Equal((1, KrMachineState.Drive), (machine.MainTransform!.Up.Y, machine.currentMachineState));
    }

    /// <summary>
    /// The nearer point, 1 m away, faces 180 degrees, and the one 10 m away faces 0. A machine
    /// heading 0 has to pass over the nearer point. Centring shifts it along z at both headings, so
    /// its X is that of the chosen point.
    /// </summary>
    [Theory]
    [InlineData(0, 90)]
    [InlineData(180, 81)]
    public void The_players_reset_puts_a_machine_into_the_lane_in_which_it_was_going(float heading, float x)
    {
        KrVehicle machine = Excavator();
        Drive(machine);
        // The machine lies on its side here, and its heading must still be found from that pose.
        machine.SetObject(place, Turn.Euler(0, heading, 85), SetObjectParams.None, ResetObjectType.SetPosition);
        KrLocationManager.Instance.jumpPoints =
            [new(new(81, 10, 60), Turn.Euler(0, 180, 0)), new(new(90, 10, 60), Quaternion.Identity)];
        machine.ResetObject();
        Assert.Equal(x, machine.GetPosition().X, 0.01f);
        Assert.True(Turn.Difference(heading, machine.MainTransform!.Euler.Y) < 1);
    }

    [Fact]
    public void The_players_reset_takes_the_nearest_place_of_the_location()
    {
        KrVehicle machine = Excavator();
        Drive(machine);
        // With the yard in the machine's list, the reset chooses among the yard's places: from x =
        // 313 the one at 310 is nearer than the one at 300.
        machine.data.locationUIDs.Add(Yard.uid);
        machine.SetObject(new(313, 10, 290), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        machine.ResetObject();
        AssertAt(new(310, 10, 302.5f), machine);
    }

    [Fact]
    public void A_far_location_is_reached_behind_the_loading_screen()
    {
        KrVehicle machine = Excavator();
        // True means that the move was accepted, not that it is done, so the position is checked
        // after the loading screen.
        Assert.True(machine.SetToLocation(Yard, includeGlobalPoints: false, calcDeliveryCost: false, SetObjectParams.ClearReset,
            instant: false));
        AwaitLoadingScreen();
        AssertAt(new(300, 10, 302.5f), machine);

        // The truck occupies the place at 310. The machine is already at the yard, so its position
        // is checked without waiting, and its own body mustn't make the place at 300 count as
        // taken.
        Truck().SetObject(new(310, 10, 300), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Assert.True(machine.SetToLocation(Yard, includeGlobalPoints: false, calcDeliveryCost: false, SetObjectParams.ClearReset,
            instant: false));
        AssertAt(new(300, 10, 302.5f), machine);
        // Global points don't stand in for a missing location: null is refused even when they are
        // allowed.
        Assert.False(machine.SetToLocation(null, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ClearReset,
            instant: false));
    }

    /// <summary>What is solid at the far end of a large site isn't there yet, and a machine might go on into it.</summary>
    [Theory, InlineData(140, true), InlineData(160, false)]
    public void A_site_is_reached_at_once_only_if_all_of_it_is_near(float toFarEnd, bool isAtOnce)
    {
        KrVehicle machine = Excavator();
        machine.SetObject(new(300, 10, 270), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Yard.type = KrLocationType.MissionLocation;
        // The near edge, at z = 290, is 20 m away in both cases, while the far edge lies at 410 or
        // 430. The near edge couldn't tell the cases apart, so the far one has to decide, with the
        // limit between 140 and 160 m.
        Yard.bounds = [new(295, 10, 290), new(305, 10, 290), new(305, 10, 270 + toFarEnd), new(295, 10, 270 + toFarEnd)];
        Assert.True(machine.SetToLocation(Yard, includeGlobalPoints: false, calcDeliveryCost: false, SetObjectParams.ClearReset,
            instant: false));
        // Checked before a frame has run. The machine starts near z = 270 and is bound for 302.5,
        // so a position beyond 290 means that it has already been moved.
        Assert.Equal(isAtOnce, machine.GetPosition().Z > 290);
        if (!isAtOnce) AwaitLoadingScreen();
        AssertAt(new(300, 10, 302.5f), machine);
    }

    /// <summary>
    /// Leaving the yard starts a countdown that posts message 47 once a second, beginning at once.
    /// A machine back after 2.5 s has caused those at 0, 1 and 2 s, three in all; one that stays
    /// away causes ten and is then put into the yard.
    /// </summary>
    [Theory]
    [InlineData(2.5f, true)]
    [InlineData(9.5f, false)]
    public void A_lent_machine_has_10_seconds_to_come_back(float secondsAway, bool stays)
    {
        KrVehicle machine = Excavator();
        machine.data.machineExistence = KrMachineExistence.PermanentRent;
        machine.data.machineInstance = machine;
        Drive(machine);
        Vector3 outside = machine.GetPosition();
        KrEvents.MachineLocationToggle.Fire(Yard, new KrMachineLocationToggleArgs(machine.data, Yard, false));
        GameLoop.Run(secondsAway, Clock.Step);
        AssertAt(outside, machine);
        // Being listed in the yard's Machines is what counts as coming back; the machine itself
        // still stands outside.
        if (stays) Yard.Machines.Add(machine.data);
        GameLoop.Run(2, Clock.Step);
        AssertAt(stays ? outside : new(300, 10, 302.5f), machine);
        Assert.Equal(stays ? 3 : 10, Messages.Count(id => id == 47));
    }

    [Fact]
    public void A_lent_car_goes_anywhere()
    {
        // An excavator whose class is set to Civil serves as the car. Its leaving starts no
        // countdown, so not a single message may come.
        KrVehicle car = Excavator();
        car.data.machineExistence = KrMachineExistence.PermanentRent;
        car.data.machineClass = KrMachine.MachineClass.Civil;
        Drive(car);
        KrEvents.MachineLocationToggle.Fire(Yard, new KrMachineLocationToggleArgs(car.data, Yard, false));
        Frames(10);
        Assert.Empty(Messages);
    }

    [Fact]
    public void The_line_for_a_menu_stays_as_long_as_the_driver_is_at_the_place()
    {
        new SceneObject("UI").Add<KrUIManager>();
        Frames(30);
        KrVehicle driven = Truck(), parked = Excavator();
        KrTrailer towed = Trailer();
        Drive(driven);
        towed.ActivateMachine();
        // The line is shown first, then the machines leave in turn. Neither the parked nor the
        // towed one may take it away, though the towed one is active; it goes when the driven one
        // leaves.
        KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.LocationMenu, KrText.Homebase, KrMenuControllerButtons.A);

        parked.DeactivateMachine(); // as whatever is bought, rented or lent
        Leave(towed);
        Assert.True(KrUIHUDController.ItemActive(KrUIHUDHelpController.HelpType.LocationMenu));
        Leave(driven);
        Assert.False(KrUIHUDController.ItemActive(KrUIHUDHelpController.HelpType.LocationMenu));

        void Leave(KrMachine machine) =>
            KrEvents.MachineLocationToggle.Fire(Yard, new KrMachineLocationToggleArgs(machine.data, Yard, false));
    }

    [Theory]
    [InlineData(0, 9.97f)]
    [InlineData(90, 10.5f)]
    public void The_ground_below_a_machine_is_lowered_to_its_wheels_unless_it_lies_on_its_side(float lean, float below)
    {
        KrTerrainManager ground = new SceneObject("ground").Add<KrTerrainManager>();
        Frames(10);
        // The ground is laid 0.5 m above the place, so an upright machine has to press it down:
        // 9.97 is 3 cm below the main body at 10. Under a machine lying at 90 degrees it stays at
        // 10.5.
        ground.LoadTerrain(3, 2, orientation: 0, planar: true, GroundType.SOIL, baseHeight: 10.5f, fromBackup: false);
        KrVehicle machine = Excavator();
        machine.SetObject(place, Turn.Euler(0, 0, lean), SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);

        machine.ActivateMachine();
        Assert.Equal(below, KrTerrainManager.GetTerrainHeightAtPosition(place), 0.005f);
        // The lowered patch reaches beyond the rear end, 2.9 m back against 2.5 m, but not as far
        // as 1.8 m to the side.
        Assert.Equal(below, KrTerrainManager.GetTerrainHeightAtPosition(place + new Vector3(1.2f, 0, -2.9f)), 0.005f);
        Assert.Equal(10.5f, KrTerrainManager.GetTerrainHeightAtPosition(place + new Vector3(1.8f, 0, 0)), 0.005f);
        ground.UnLoadTerrain(3, 2, save: false);
    }

    [Fact]
    public void A_machine_that_leaves_the_world_tells_its_parts_first()
    {
        KrVehicle machine = Excavator();
        SceneObject root = machine.Object;
        Drive(machine);
        machine.SelfDestruct();
        // A frame lets the destruction take effect. The variable still holds its reference, so the
        // comparison below relies on the engine treating a destroyed object as equal to null.
        Frames(1);
        Assert.True(root == null);
        Assert.Empty(TellFrame());
        Assert.Empty(Logged.Errors);
    }
}
