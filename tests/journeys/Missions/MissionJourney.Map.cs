using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// The map, as missions ask for it.
public abstract partial class MissionJourney
{
    private static KrUIMapController Map => KrUIMapController.Instance;

    /// <summary>Opens the map by its key, and lets it show the way to a location.</summary>
    protected void ShowTheWayTo(string location)
    {
        OpenMap();
        OpenMenuOnMap(thing => thing is KrLocation place && place.uid == location, location);
        See("map");
        ChooseOnMap(KrText.startNavigation);
        Pass(0.5f);
        KrLocation? target = KrUIHUDController.Instance!.minimap!.TargetLocation;
        Check(target?.uid == location, $"the way to {location} is shown");
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.GameRunning, "the map is closed", LoadingTime);
        Pass(1);
    }

    /// <summary>Has the machine brought to the mission's site: the way of one that is too slow for the road.</summary>
    protected void SendToSite()
    {
        string site = Mission!.metaData.missionID;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        SwitchTo(KrMachineState.Drive);
        OpenMap();
        OpenMenuOnMap(thing => thing is KrMissionMetaData mission && mission.missionID == site, site);
        ChooseOnMap(KrText.jumpToLocation);
        Until(() => KrAdministration.GameRunning && !KrAdministration.GameLoading && IsNearSite(machine), "the machine is at the site", 60);
        Pass(1);
    }

    private static bool IsNearSite(KrMachine machine)
    {
        const float Near = 100;
        return Vector3.Distance(machine.GetPosition(), OnSite(0, 0)) < Near;
    }

    private void OpenMap()
    {
        const float LongPress = 0.8f;
        Hold(KeyCode.M, LongPress);
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0 && !KrAdministration.GameLoading, "the map is open", 8);
        Pass(1.5f);
    }

    private void ChooseOnMap(KrText choice)
    {
        KrUIMapContextMenuItem? entry = Map.ContextMenuEntries.FirstOrDefault(entry => entry.Label.Content.StartsWith(choice.Translate()));
        Check(entry, $"the map offers {choice}");
        Click(Middle(entry!));
    }

    /// <summary>Where a place lies beyond the map's edge, the first click on its icon leads there.</summary>
    private void OpenMenuOnMap(Predicate<object?> isMeant, string name)
    {
        for (int click = 0; click < 3 && !Map.IsContextMenuOpen; click++)
        {
            KrUIMapItem? icon = Map.MapItems.FirstOrDefault(item => isMeant(item.Holder.LinkedObject));
            Check(icon, $"{name} is on the map");
            Click(icon!.Place.ToScreen(Vector2.Zero));
            Pass(2.5f);
        }
        Check(Map.IsContextMenuOpen, $"the menu of {name} is open");
    }
}
