/*
 * Gives map journeys their common start and their lookups. A journey first calls
 * TakeTheSeatOfAnOldCompany, which founds the company, loads the scene and places two machines,
 * and opens the map itself. AwaitIcons must then pass before IconOf or EntryOf search what the map
 * shows. Each lookup fails the journey when nothing matches, so callers get a result they need not
 * test.
 */
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A company that has done its first missions, with two machines in the gravel pit, looks at the map of the real country.
/// </summary>
public abstract class MapJourney : Journey
{
    protected static KrUIMapController Map => KrUIMapController.Instance;

    protected static KrCameraManager View => KrCameraManager.Instance;

    protected static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override bool IsInOpenWorld => true;

    /// <summary>Other missions are on offer now, and no lesson is in the way.</summary>
    protected void TakeTheSeatOfAnOldCompany()
    {
        // The company has to exist before the scene is loaded for it.
        FoundCompany(6, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        Pass(2);
        // Places of the first stage are discovered without a notice, which would otherwise lie in
        // the way.
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values)
            if (place.evoStage == KrEVOStage.EVO1) place.Discover(showNotification: false);
        Parcel pit = Layout.Shared["GravelPlantEVO1"];
        // The machines start 0.1 m above the pit's level and not in the ground.
        Spawn(KrMachine.MachineID.Ostrin_W50_WheelLoader, pit.Stands[0].At(pit.Level + 0.1f));
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, pit.Stands[1].At(pit.Level + 0.1f));
        DismissWindows();
    }

    protected void AwaitIcons()
    {
        // Icons alone are not enough: the map must be active and loading over.
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0 && !KrAdministration.GameLoading, "the map shows icons", 8);
        Pass(1.5f);
    }

    protected static KrUIMapItem IconOf(Predicate<KrUIMapItemHolder> isWanted)
    {
        KrUIMapItem? icon = Map.MapItems.FirstOrDefault(item => isWanted(item.Holder));
        Check(icon, "the icon is on the map");
        return icon!;
    }

    protected static KrUIMapItem IconOf(KrLocationType type) =>
        IconOf(holder => holder.LinkedObject is KrLocation place && place.type == type);

    protected static KrUIMapContextMenuItem EntryOf(KrText entry)
    {
        // Compares the translated text, and only the start of the label, so an entry may carry
        // more words after it.
        KrUIMapContextMenuItem? found = Map.ContextMenuEntries.FirstOrDefault(item => item.Label.Content.StartsWith(entry.Translate()));
        Check(found, $"the menu has {entry}, not only {string.Join(", ", Map.ContextMenuEntries.Select(item => item.Label.Content))}");
        return found!;
    }

    protected static void CheckIsAt(KrLocationType type)
    {
        KrLocation place = KrLocationManager.Instance.staticLocations.Values.First(location => location.type == type);
        // Only the distance on the plane counts, so a difference in height does not matter.
        float missed = KrUtil.Distance2d(KrMachineManager.CurrentMachine!.GetPosition(), place.center);
        Check(missed < 150, $"the machine is at {place.uid}, {missed} m from its middle");
    }
}
