using System.Collections;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Knows all locations and who stands on them, finds places for machines and cargo, and hides the medals.</summary>
public partial class KrLocationManager : KrManager<KrLocationManager>
{
    private const string FirstHomebase = "HomebaseEVO1";

    /// <summary>Locations to which moving a machine costs nothing.</summary>
    public string[] freeJumpLocation = [];

    /// <summary>The locations of the map. Content places them.</summary>
    public KrLocation[] initLocations = [];

    /// <summary>Those of the map, and those that the game makes while it runs.</summary>
    public readonly Dictionary<string, KrLocation> staticLocations = new(new StringIndexKeyComparer()),
        customLocations = new(new StringIndexKeyComparer());

    private readonly Dictionary<string, KrLocationContextMenu> locationContextMenus = new(new StringIndexKeyComparer());

    public readonly KrSpeedTraps speedTrapsController = new();

    private KrGravelPlantArea[] gravelPlantAreas = [];
    private string lastHomebase = FirstHomebase;

    /// <summary>The one that a machine has entered last.</summary>
    public KrLocation? CurrentLocation { get; private set; }

    /// <summary>The yard that the player has been at last. Machines and goods come out of store there.</summary>
    public string LastHomebase => lastHomebase;

    public override IEnumerator Init()
    {
        foreach (KrLocation location in initLocations)
        {
            location.Reset();
            RegisterLocation(location);
        }
        foreach (KrLocationContextMenu menu in Object.GetAllInChildren<KrLocationContextMenu>()) AddMenu(menu);
        gravelPlantAreas = [.. Object.GetAllInChildren<KrGravelPlantArea>(includeInactive: true)];
        foreach (KrGravelPlantArea area in gravelPlantAreas) area.Init();
        SetupGlobalJumpPoints();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        if (!KrEvents.GameStarted.IsSubscribed(OnGameStarted)) KrEvents.GameStarted += OnGameStarted;
        if (!KrEvents.MachineLocationToggle.IsSubscribed(OnMachineToggle)) KrEvents.MachineLocationToggle += OnMachineToggle;
        leaveAreaCheckActive = false;
        speedTrapsController.Init();
        medals.Prepare();
        yield return null;
    }

    /// <summary>Nothing of one company may reach the next.</summary>
    public override IEnumerator Stop()
    {
        KrEvents.GameStarted -= OnGameStarted;
        KrEvents.MachineLocationToggle -= OnMachineToggle;
        UnregisterFromUpdateEvent(OnUpdate);
        LeaveAllStages();
        foreach (KrLocation location in initLocations) location.Reset();
        foreach (KrGravelPlantArea area in gravelPlantAreas) area.Reset();
        speedTrapsController.Stop();
        customLocations.Clear();
        CurrentLocation = null;
        lastHomebase = FirstHomebase;
        CloseBorders();
        medals.TakeBack();
        medals.Forget();
        yield return null;
    }

    private void AddMenu(KrLocationContextMenu menu)
    {
        if (locationContextMenus.TryAdd(menu.locationUID, menu)) menu.Init();
        else Log.Error($"There is more than one menu for the location {menu.locationUID}.", menu.Object);
    }

    private void OnGameStarted(KrGameStartedArgs args)
    {
        if (!args.gameStarted)
        {
            UnregisterFromUpdateEvent(OnUpdate);
            return;
        }
        FindHomeOfRegion();
        RegisterForUpdateEvent(OnUpdate);
    }

    /// <summary>A company that is played on is at home where it was left, although its machines may stand in several yards.</summary>
    private void FindHomeOfRegion()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        KrEVOStage region = machine ? GetStageOfPoint(machine.GetPosition()) : KrEVOStage.None;
        lastHomebase = GetLocation(GetHomebaseID(region)) is { Discovered: true } home ? home.uid : FirstHomebase;
    }

    private static void OnMachineToggle(KrMachineLocationToggleArgs args) =>
        Log.Info($"{args.machineData.machineID}{(args.value ? " enter" : " exit")} Location {args.location.uid}");
}
