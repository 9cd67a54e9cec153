/*
 * Resets the machines found at one location to their default state. InitAction settles that
 * location, either looked up by its ID or built from the corner points, and has the location
 * manager check it. DoAction then resets what the location lists, and EndAction lets go of it. The
 * location field links the three, so DoAction does nothing before InitAction or after EndAction.
 */
using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Brings back to rest every machine that stands on a location or inside an area.</summary>
public sealed class KrActionResetMachine : KrMissionAction
{
    public KrMissionAreaType areaType = KrMissionAreaType.Location;

    /// <summary>The corners of the area, in this object's space or in the world.</summary>
    public List<Vector3> markerPoints = [];
    [Unused] public bool useWorldPosition;
    public string locationID = "mission";

    private KrLocation? location;

    public override void InitAction()
    {
        if (areaType == KrMissionAreaType.Location) location = KrMissionHelper.GetLocation(locationID, Mission);
        if (areaType == KrMissionAreaType.Area)
            location = KrMissionHelper.GetLocation(markerPoints, useWorldPosition ? null : Transform, enterOnCompleteOverlap: false,
                KrLocationType.Custom, KrLocation.CheckForTypes.Machines);
        if (location is { } place) KrLocationManager.Instance.CheckLocation(place);
    }

    public override IEnumerator DoAction()
    {
        if (location is not { } place) yield break;
        // Walks a copy, so a reset may change the location's list without breaking the loop.
        foreach (KrMachine.MachineData machine in place.Machines.ToArray())
            if (machine.IsInstantiated) machine.machineInstance!.ResetToDefaultState();
    }

    public override void EndAction()
    {
        // A location looked up by its ID stays registered; one built from corners is taken out. A
        // second call finds null and does nothing.
        if (areaType == KrMissionAreaType.Area && location is { } place) KrLocationManager.UnregisterLocation(place.uid);
        location = null;
    }

    public override void OnConditionEnd(KrMissionOperation operation) => EndAction();
}
