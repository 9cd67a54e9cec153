/*
 * Gives location tests a running game with three stages, a driven excavator and a record of what
 * the game tells about places. The constructor sets the stage bounds, starts the game and only
 * then subscribes to the events. Derived tests register places with Place, drive with Move and
 * read Events as short sentences. Dispose takes the handlers off again.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A company in three stages that lie side by side from west to east, each 1000 m wide. Its excavator is driven.</summary>
public abstract class LocationFixture : FleetFixture
{
    /// <summary>Who came to which location and who left it, and what else the game told of places.</summary>
    protected readonly List<string> Events = [];

    protected LocationFixture()
    {
        // The bounds come first because Place asks them for the stage of a new location. West
        // edges of 0, 1000 and 2000 make x = 1200 a point in the second stage.
        Locations.evoBounds = [Region(KrEVOStage.EVO1, 0), Region(KrEVOStage.EVO2, 1000), Region(KrEVOStage.EVO3, 2000)];
        Own(Digger);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        Frames(2);
        // The handlers are added after the first frames, so what the start itself sets off is not
        // in Events.
        KrEvents.MachineLocationToggle += OnMachine;
        KrEvents.CargoLocationToggle += OnCargo;
        KrEvents.LocationDiscovered += OnDiscovered;
        KrEvents.EvoStageTriggered += OnStage;
        KrEvents.EvoStageUnlocked += OnUnlocked;
    }

    protected static KrLocationManager Locations => KrLocationManager.Instance;

    /// <summary>
    /// Looked up at each use, so it means another machine after a switch. Keep the value in a
    /// variable to go on with the former one.
    /// </summary>
    protected static KrMachine Driven => KrMachineManager.CurrentMachine!;

    public override void Dispose()
    {
        // The events are static and outlive the test. A handler left on them would keep this
        // fixture alive and go on writing to its list.
        KrEvents.MachineLocationToggle -= OnMachine;
        KrEvents.CargoLocationToggle -= OnCargo;
        KrEvents.LocationDiscovered -= OnDiscovered;
        KrEvents.EvoStageTriggered -= OnStage;
        KrEvents.EvoStageUnlocked -= OnUnlocked;
        base.Dispose();
    }

    private void OnMachine(KrMachineLocationToggleArgs args) => Events.Add($"{(args.value ? "in" : "out of")} {args.location.uid}");

    private void OnCargo(KrCargoLocationToggleArgs args) =>
        Events.Add($"{args.cargoRef.data.cargoUID} {(args.value ? "in" : "out of")} {args.location.uid}");

    private void OnDiscovered(KrLocationDiscoveredArgs args) => Events.Add($"found {args.locationUID}");

    private void OnStage(KrEvoTriggerArgs args) => Events.Add($"{(args.isEnter ? "in" : "out of")} {args.evoStage}");

    private void OnUnlocked(KrEvoStageUnlockedArgs args) => Events.Add($"unlocked {args.unlockedEvoStage}");

    private static KrEvoBounds Region(KrEVOStage stage, float west) =>
        new() { stage = stage, bounds = Square(new(west + 500, 0, 500), 1000) };

    /// <summary>An oblong round a place, along the axes.</summary>
    protected static Vector3[] Square(Vector3 middle, float width)
    {
        // The corners follow one another round the edge, from south-west by north-west and
        // north-east to south-east, at the height of the middle.
        float half = width / 2;
        return [middle + new Vector3(-half, 0, -half), middle + new Vector3(-half, 0, half), middle + new Vector3(half, 0, half),
            middle + new Vector3(half, 0, -half)];
    }

    /// <summary>
    /// With the default width of 20 the corners lie about 14 m from the centre, well within the
    /// checkRadius of 40. If the uid is taken, the location that already has it comes back and the
    /// new one is dropped.
    /// </summary>
    protected static KrLocation Place(string uid, KrLocationType type, Vector3 middle, float width = 20) =>
        KrLocationManager.RegisterLocation(new KrLocation
        {
            uid = uid,
            type = type,
            center = middle,
            bounds = Square(middle, width),
            checkRadius = 2 * width,
            evoStage = Locations.GetStageOfPoint(middle),
        })!;

    /// <summary>
    /// Sets the machine down at height 10, the height the tests give their places, without driving
    /// the way between. Two frames then let the game notice what was entered or left.
    /// </summary>
    protected static void Move(float x, float z)
    {
        Driven.SetObject(new(x, 10, z), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Frames(2);
    }
}
