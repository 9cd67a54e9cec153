using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
internal static class LoaderCoach
{
    /// <summary>Shares of a bucket: worth driving away with, and as good as empty.</summary>
    private const float LOADED = 0.5f, EMPTY = 0.08f;

    /// <summary>Metres over the ground at which the bucket is carried at most, and from the heap's middle at which it begins.</summary>
    private const float LOW = 0.45f, AT_HEAP = 9;

    /// <summary>How far the bucket's mouth looks up or down, at most, when it lies flat, and at least when its load is safe.</summary>
    private const float FLAT = 0.22f, CURLED = 0.4f;

    /// <summary>Metres over a truck's bed.</summary>
    private const float CLEAR_OF_BED = 0.35f;

    private const InputElement Right = InputElement.Thumbstick_Right;

    /// <summary>Fills the bucket.</summary>
    /// <param name="heap">Its middle on the site.</param>
    public static Act Loading(Vector2 heap) => Coaches.Coach([Seat, .. AtTheHeap(heap)]);

    /// <summary>Takes one bucket after the other to a truck.</summary>
    public static Act Trucking(Vector2 heap, KrMachine.MachineID truck)
    {
        Situation isOver = _ => Bucket is var bucket && bucket && BedOf(truck) is var bed && bed && When.IsOver(bed, MouthOf(bucket));
        Situation isHigh = _ => Bucket is var bucket && bucket && BedOf(truck) is var bed && bed
            && LowestOf(bucket) > bed.Transform.ToWorldPoint(bed.maxBounds).Y + CLEAR_OF_BED;
        Situation hasLoad = Holds(LOADED);
        return Coaches.Coach([
            Seat,
            new(KrText.Loader_tip, When.All(isOver, isHigh, Holds(EMPTY))) { Control = Right },
            // A tipped bucket hooks onto the truck's side.
            new(KrText.Loader_flat, When.All(isOver, static _ => Slope < -FLAT)) { Control = Right },
            new(KrText.Loader_backOff, isOver),
            new(KrText.Loader_curl, When.All(hasLoad, static _ => Slope < CURLED)) { Control = Right },
            new(KrText.Loader_raise, When.All(hasLoad, When.Not(isHigh), IsNear(truck))) { Control = Right },
            new(KrText.Loader_toTruck, hasLoad),
            .. AtTheHeap(heap)]);
    }

    private static KrMissionHint Seat => new(KrText.Loader_seat, static _ => !Bucket);

    private static KrMissionHint[] AtTheHeap(Vector2 heap) =>
    [
        new(KrText.Loader_lower, With(static bucket => bucket.FillState < LOADED && HeightOf(bucket) > LOW)) { Control = Right },
        new(KrText.Loader_flat, With(static bucket => bucket.FillState < EMPTY && MathF.Abs(Slope) > FLAT)) { Control = Right },
        new(KrText.Loader_toHeap, When.PlayerFar(heap, AT_HEAP)) { Goal = task => When.OnSite(task, heap) },
        new(KrText.Loader_drive, With(static bucket => bucket.FillState < LOADED / 2)),
        new(KrText.Loader_curl, static _ => true) { Control = Right },
    ];

    private static KrDiggingComponent? Bucket => KrMachineManager.CurrentMachine is var machine && machine
        ? machine.machineComponents.OfType<KrDiggingComponent>().FirstOrDefault(static bucket => bucket.isFrontLoader) : null;

    /// <summary>1 looks straight up.</summary>
    private static float Slope => Bucket!.movementComponent!.Transform.Forward.Y;

    private static Situation With(Func<KrDiggingComponent, bool> isSo) => _ => Bucket is var bucket && bucket && isSo(bucket);

    private static Situation Holds(float share) => With(bucket => bucket.FillState > share);

    private static Situation IsNear(KrMachine.MachineID truck) => _ => KrMachineManager.Instance.GetMachine(truck) is var found && found
        && KrUtil.Distance2d(found.GetPosition(), KrMachineManager.CurrentMachine!.GetPosition()) < AT_HEAP;

    private static KrBulkCargoComponent? BedOf(KrMachine.MachineID truck) =>
        KrMachineManager.Instance.GetMachine(truck) is var found && found ? found.GetInChildren<KrBulkCargoComponent>() : null;

    private static Vector3 MouthOf(KrDiggingComponent bucket) => bucket.Transform.ToWorldPoint(bucket.indicatorRayOffset);

    private static float LowestOf(KrDiggingComponent bucket) =>
        bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y);

    private static float HeightOf(KrDiggingComponent bucket) =>
        LowestOf(bucket) - Kr.Scene.Terrain.KrTerrainManager.GetTerrainHeightAtPosition(bucket.Transform.Position);
}
