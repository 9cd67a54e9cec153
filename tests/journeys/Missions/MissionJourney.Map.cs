using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

// The map, as missions ask for it.
public abstract partial class MissionJourney
{
    private static KrUIMapController Map => KrUIMapController.Instance;

    /// <summary>Opens the map by its key, and lets it show the way to a location.</summary>
    protected void ShowTheWayTo(string location)
    {
        const float LongPress = 0.8f;
        Hold(KeyCode.M, LongPress);
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0 && !KrAdministration.GameLoading, "the map is open", 8);
        Pass(1.5f);
        OpenMenuOnMap(location);
        See("map");
        KrUIMapContextMenuItem? way = Map.ContextMenuEntries
            .FirstOrDefault(static entry => entry.Label.Content.StartsWith(KrText.startNavigation.Translate()));
        Check(way, $"the map offers the way to {location}");
        Click(Middle(way!));
        Pass(0.5f);
        KrLocation? target = KrUIHUDController.Instance!.minimap!.TargetLocation;
        Check(target?.uid == location, $"the way to {location} is shown");
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.GameRunning, "the map is closed", LoadingTime);
        Pass(1);
    }

    /// <summary>Where a place lies beyond the map's edge, the first click on its icon leads there.</summary>
    private void OpenMenuOnMap(string location)
    {
        for (int click = 0; click < 3 && !Map.IsContextMenuOpen; click++)
        {
            KrUIMapItem? icon = Map.MapItems.FirstOrDefault(item => item.Holder.LinkedObject is KrLocation place && place.uid == location);
            Check(icon, $"{location} is on the map");
            Click(icon!.Place.ToScreen(Vector2.Zero));
            Pass(2.5f);
        }
        Check(Map.IsContextMenuOpen, $"the menu of {location} is open");
    }
}
