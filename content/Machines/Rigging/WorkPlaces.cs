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
    public static Vector3? Bed(Vector3 near) => Bed(near, reach: 11);

    private static Vector3? Bed(Vector3 near, float reach)
    {
        const float Stands = 1; // km/h
        IEnumerable<Vector3> beds = KrMachineManager.Instance.ActiveMachineData
            .Where(static data => data.IsInstantiated && data != KrMachineManager.CurrentMachineData)
            .Select(static data => data.machineInstance!).Where(static machine => machine.AbsCurrentSpeed < Stands)
            .SelectMany(static machine => machine.fillStateProvider.OfType<KrBulkCargoComponent>())
            .Where(static bed => bed.canLoadMaterials.AsSpan().Contains(GroundType.SOIL_CARGO)) // a paver's hopper takes none
            .Select(static bed => bed.Middle);
        return NearestWithin(reach, beds, near);
    }

    /// <summary>
    /// The player moves a loader's bucket, or has a heap or a truck close before it. Whoever only lifts a load for the way looks for where
    /// to bring it.
    /// </summary>
    public static bool IsShovelAtWork()
    {
        const float BeforeTruck = 6, Fast = 14, Load = 0.2f; // metres, km/h, and of a full bucket
        KrMachine machine = KrMachineManager.CurrentMachine!;
        KrDiggingComponent? shovel = Array.Find(machine.diggingComponents, static part => part.isFrontLoader);
        if (!shovel || machine.AbsCurrentSpeed > Fast) return false; // it carries forks, or is on its way
        bool isMoved = shovel.movementComponent!.IsPushed
            || shovel.flattenComponent!.movementComponent!.IsPushed && shovel.FillState < Load;
        return isMoved || IsBeforeHeap(shovel) || Bed(shovel.Transform.Position, BeforeTruck) is not null;
    }

    /// <summary>On a slope, the ground ahead is no higher than the machine's own.</summary>
    private static bool IsBeforeHeap(KrDiggingComponent shovel)
    {
        const float Before = 4, Step = 0.5f, Heap = 0.4f; // metres
        Transform main = shovel.machine.MainTransform!;
        Vector3 ahead = Vector3.Cross(shovel.movementComponent!.Transform.Right, Vector3.UnitY);
        for (float far = 0; far <= Before; far += Step)
        {
            Vector3 place = shovel.Transform.Position + far * ahead;
            if (main.ToLocalPoint(place with { Y = KrTerrainManager.GetTerrainHeightAtPosition(place) }).Y > Heap) return true;
        }
        return false;
    }

    private static Vector3? NearestWithin(float reach, IEnumerable<Vector3> places, Vector3 near) =>
        Nearest(places, near) is { } place && Vector3.Distance(place, near) < reach ? place : null;

    public static Vector3? Nearest(IEnumerable<Vector3> places, Vector3 near) =>
        places.Select(static place => (Vector3?)place).MinBy(place => Vector3.DistanceSquared(place!.Value, near));
}
