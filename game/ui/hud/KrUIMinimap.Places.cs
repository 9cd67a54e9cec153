using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

// The markers, and the place to which the player is led.
public partial class KrUIMinimap
{
    private readonly Stack<KrUIMinimapItem> itemPool = new();
    private readonly Dictionary<KrLocation, KrUIMinimapItem> activeItems = [];
    private bool isConstructionSiteActive;

    /// <summary>Leads to a point. One to a location ends as soon as a machine has come there or left it.</summary>
    private sealed record Way(Vector3 Goal, KrLocation? Place, bool IsOwn);

    /// <summary>The marked way, and the mission's way that goes on when the player's own one ends.</summary>
    private Way? markedWay, waitingWay;

    /// <summary>Where a hint leads as long as no way is marked.</summary>
    private Vector3? hintGoal;

    /// <summary>Where the last hint led. Another one that leads there as well begins no new way.</summary>
    private Vector3? lastHintGoal;

    /// <summary>That nobody drives is logged once, not in each frame.</summary>
    private bool isMachineMissed;

    public bool IsNavigationActive => markedWay is not null;

    /// <summary>The player has set the way himself. A mission tells by itself what comes next.</summary>
    private bool IsOnOwnWay => markedWay is { IsOwn: true };

    /// <summary>The player follows a way that is marked, or the way of a hint.</summary>
    public bool LeadsPlayer => IsNavigationActive || hintGoal is not null;

    public Vector3 Goal => activeTarget.targetPosition;

    /// <summary>The location to which the player is led, if it is one.</summary>
    public KrLocation? TargetLocation
    {
        get;
        private set
        {
            if (field is not null) field.IsActiveWaypoint = false;
            field = value;
            if (value is not null) value.IsActiveWaypoint = true;
        }
    }

    /// <summary>The location to which a hint leads, if it is one.</summary>
    private KrLocation? HintedLocation
    {
        set
        {
            if (field is not null) field.HintedAt = null;
            field = value;
            if (value is not null) value.HintedAt = hintGoal;
        }
    }

    public bool IsTargetLocationSet => TargetLocation is not null;

    public void SetupLocations()
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !KrLocationManager.Instance)
        {
            if (!isMachineMissed) Log.Info("[Minimap]: Machine is null!");
            isMachineMissed = true;
            return; // tried again in the next frame
        }
        isMachineMissed = false;
        frameCount = 0;
        Vector3 place = machine.GetPosition();
        bool hasChanged = false;
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values)
        {
            if (!location.VisibleOnMap) continue;
            bool isNear = KrUtil.InRadius(location.center, place, maxRadius);
            if (isNear == activeItems.ContainsKey(location)) continue;
            hasChanged = true;
            if (isNear) AddMarker(location);
            else RemoveMarker(location);
        }
        machines.MarkChanged();
        if (hasChanged) Refresh();
    }

    private void AddMarker(KrLocation location)
    {
        KrUIMinimapItem item = itemPool.TryPop(out KrUIMinimapItem? idle) ? idle : KrUIMinimapItem.Build(itemRoot.Object);
        item.SetLocation(location);
        item.SetActive(true);
        activeItems[location] = item;
    }

    private void RemoveMarker(KrLocation location)
    {
        activeItems.Remove(location, out KrUIMinimapItem? item);
        item!.SetActive(false);
        itemPool.Push(item);
    }

    [Unused]
    public void ClearLocations()
    {
        foreach (KrLocation location in activeItems.Keys.ToArray()) RemoveMarker(location);
    }

    public void SetupConstructionSite()
    {
        KrConstructionSite? ground = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission!.site : null;
        KrLocation? site = ground ? ground.location : null;
        if (ground && site is null && !KrAdministration.GameRestarting) // otherwise the world is being cleared away
            Log.Error($"The current active mission {KrMissionManager.CurrentMission!.Object.Name} has a site, but no location!");
        isConstructionSiteActive = site is { IsHidden: false };
        if (isConstructionSiteActive) activeConstructionSite.targetPosition = site!.center;
        activeConstructionSite.SetActive(isConstructionSiteActive);
        Refresh();
    }

    /// <param name="isOwnWay">The player has set it himself: he is told when he is there. The mission's way then goes on.</param>
    public void ActivateNavigation(KrLocation targetLocation, bool isOwnWay = false)
    {
        Begin(new(targetLocation.center, targetLocation, isOwnWay));
        KrEvents.NavigationStarted.Fire(null, new KrNavigationArgs(targetLocation));
    }

    public void ActivateNavigation(Vector3 targetPosition, bool isOwnWay = false) => Begin(new(targetPosition, null, isOwnWay));

    private void Begin(Way way)
    {
        if (!way.IsOwn) waitingWay = null;
        else if (!IsOnOwnWay) waitingWay = markedWay;
        Mark(way);
        BeginWay();
    }

    private void Mark(Way? way)
    {
        KrEvents.MachineLocationToggle -= OnMachineEnterLocationNavTarget;
        markedWay = way;
        TargetLocation = way?.Place;
        if (TargetLocation is not null) KrEvents.MachineLocationToggle += OnMachineEnterLocationNavTarget;
    }

    /// <summary>Leads to where a hint sends the player. A way that he has set himself comes first.</summary>
    public void LeadTo(Vector3 goal)
    {
        waitingWay = null;
        if (!IsOnOwnWay) DeactivateNavigation();
        hintGoal = goal;
        HintedLocation = KrLocationManager.Instance.staticLocations.Values.FirstOrDefault(place => place.ContainsPosition(goal));
        if (goal == lastHintGoal) ShowGoal();
        else if (!IsNavigationActive) BeginWay();
        lastHintGoal = goal;
    }

    public void EndLead()
    {
        hintGoal = null;
        HintedLocation = null;
        ShowGoal();
    }

    private void BeginWay()
    {
        if (!IsShown) ToggleMinimap();
        ShowGoal();
        Sound.KrSoundManager.PlayUISound(KrUISoundId.WAYPOINT);
    }

    private void ShowGoal()
    {
        activeTarget.SetActive(LeadsPlayer);
        activeTarget.targetPosition = markedWay?.Goal ?? hintGoal ?? default;
        Refresh();
    }

    /// <summary>Ends the marked way. After one of the player's own, the mission's goes on.</summary>
    public void DeactivateNavigation()
    {
        if (!IsNavigationActive) return;
        Mark(waitingWay);
        waitingWay = null;
        ShowGoal();
    }

    /// <summary>Ends the way to a bare point, which nobody can enter.</summary>
    public void DeactivateNavigation(Vector3 target) => End(way => way.Goal == target);

    public void DeactivateNavigation(KrLocation targetLocation) => End(way => way.Place == targetLocation);

    private void End(Predicate<Way> isMeant)
    {
        if (waitingWay is not null && isMeant(waitingWay)) waitingWay = null;
        if (markedWay is not null && isMeant(markedWay)) DeactivateNavigation();
    }

    /// <summary>The game is left, and no way waits for the next one.</summary>
    public void StopNavigation()
    {
        waitingWay = null;
        DeactivateNavigation();
    }

    /// <summary>Whether the marked way ends at a location, or at a point on it.</summary>
    public bool IsMarked(KrLocation location) => TargetLocation is not null ? TargetLocation == location
        : markedWay is not null && KrMath.PointInPolygon(location.bounds, markedWay.Goal);

    private void OnMachineEnterLocationNavTarget(KrMachineLocationToggleArgs args)
    {
        bool isTarget = args.location == TargetLocation, tellsArrival = IsOnOwnWay;
        DeactivateNavigation(args.location); // also the one that waits
        if (!isTarget) return;
        if (hintGoal is { } goal && args.location.ContainsPosition(goal)) return; // a hint leads him on to the very spot
        if (!tellsArrival || !args.value || args.machineData != KrMachineManager.CurrentMachineData) return;
        KrUIWindowController.ShowMessageWindow(KrText.navigationArrived, 3);
    }
}
