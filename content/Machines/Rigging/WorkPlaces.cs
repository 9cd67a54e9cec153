using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Machines;

/// <summary>Where the running job waits for a machine, which begins its work with a look there.</summary>
internal static class WorkPlaces
{
    /// <summary>The open tasks of a kind.</summary>
    public static IEnumerable<T> Tasks<T>() where T : KrMissionCondition =>
        KrMissionManager.CurrentMission is { } mission && mission.ActiveSubmission is { } step
            ? step.ActiveConditions.OfType<T>() : [];

    /// <summary>The middle of the nearest ground that is marked for digging, if an arm comes there.</summary>
    public static Vector3? MarkedGround(Vector3 near)
    {
        const float Reach = 14;
        IEnumerable<Vector3> areas = Tasks<KrConditionDigging>().Where(static task => task.markerPoints.Count > 0)
            .Select(static task => task.Transform.ToWorldPoint(Bounds.Of([.. task.markerPoints]).Center));
        return NearestWithin(Reach, areas, near);
    }

    /// <summary>The middle of the nearest bed for earth on another machine, if that stands where an arm comes.</summary>
    public static Vector3? Bed(Vector3 near)
    {
        const float Reach = 11, Stands = 1; // metres and km/h
        IEnumerable<Vector3> beds = KrMachineManager.Instance.ActiveMachineData
            .Where(static data => data.IsInstantiated && data != KrMachineManager.CurrentMachineData)
            .Select(static data => data.machineInstance!).Where(static machine => machine.AbsCurrentSpeed < Stands)
            .SelectMany(static machine => machine.fillStateProvider.OfType<KrBulkCargoComponent>())
            .Where(static bed => bed.canLoadMaterials.AsSpan().Contains(GroundType.SOIL_CARGO)) // a paver's hopper takes none
            .Select(static bed => bed.Middle);
        return NearestWithin(Reach, beds, near);
    }

    private static Vector3? NearestWithin(float reach, IEnumerable<Vector3> places, Vector3 near) =>
        Nearest(places, near) is { } place && Vector3.Distance(place, near) < reach ? place : null;

    public static Vector3? Nearest(IEnumerable<Vector3> places, Vector3 near) =>
        places.Select(static place => (Vector3?)place).MinBy(place => Vector3.DistanceSquared(place!.Value, near));
}
