using Kr.Mission;

namespace Kr.Content.Machines;

/// <summary>Where the running job waits for a machine, which begins its work with a look there.</summary>
internal static class WorkPlaces
{
    /// <summary>The open tasks of a kind.</summary>
    public static IEnumerable<T> Tasks<T>() where T : KrMissionCondition =>
        KrMissionManager.CurrentMission is { } mission && mission && mission.ActiveSubmission is { } step && step
            ? step.ActiveConditions.OfType<T>() : [];

    public static Vector3? Nearest(IEnumerable<Vector3> places, Vector3 near) =>
        places.Select(static place => (Vector3?)place).MinBy(place => Vector3.DistanceSquared(place!.Value, near));
}
