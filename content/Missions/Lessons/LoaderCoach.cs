using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
/// <param name="heap">Its middle on the site.</param>
/// <param name="truck">Takes one bucket after the other. Without one, only the first is filled.</param>
internal sealed class LoaderCoach(Vector2 heap, MachineID truck = MachineID.Undefined) : HintGuide
{
    /// <summary>Shares of a bucket: worth driving away with, and as good as empty.</summary>
    private const float LOADED = 0.5f, EMPTY = 0.08f;

    /// <summary>Metres over the ground at which the bucket is carried at most, and from the heap's middle at which it begins.</summary>
    private const float LOW = 0.45f, AT_HEAP = 9;

    /// <summary>How far the bucket's mouth looks up or down, at most, when it lies flat, and at least when its load is safe.</summary>
    private const float FLAT = 0.22f, CURLED = 0.4f;

    /// <summary>Metres over a truck's bed.</summary>
    private const float CLEAR_OF_BED = 0.35f;

    private readonly Func<KrMissionCondition, bool> isFar = When.PlayerFar(heap, AT_HEAP);

    public static Act Loading(Vector2 heap) => Coaches.Coach(() => new LoaderCoach(heap));

    public static Act Trucking(Vector2 heap, MachineID truck) => Coaches.Coach(() => new LoaderCoach(heap, truck));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        KrDiggingComponent? bucket = FindBucket();
        if (!bucket) return KrText.Loader_seat;
        return (truck == MachineID.Undefined ? null : BringToTruck(bucket)) ?? Fill(task, bucket);
    }

    /// <returns>Null while the bucket has to be filled.</returns>
    private Word? BringToTruck(KrDiggingComponent bucket)
    {
        KrMachine? taker = KrMachineManager.Instance.GetMachine(truck);
        KrBulkCargoComponent? bed = taker ? taker.GetInChildren<KrBulkCargoComponent>() : null;
        bool isHigh = bed && LowestOf(bucket) > bed.Transform.ToWorldPoint(bed.maxBounds).Y + CLEAR_OF_BED;
        if (bed && When.IsOver(bed, bucket.Transform.ToWorldPoint(bucket.indicatorRayOffset)))
        {
            if (isHigh && bucket.FillState > EMPTY) return KrText.Loader_tip;
            return SlopeOf(bucket) < -FLAT ? KrText.Loader_flat : KrText.Loader_backOff; // a tipped bucket hooks onto the truck's side
        }
        if (bucket.FillState <= LOADED) return null;
        if (SlopeOf(bucket) < CURLED) return KrText.Loader_curl;
        bool isNear = taker && KrUtil.Distance2d(taker.GetPosition(), When.Player) < AT_HEAP;
        return isNear && !isHigh ? KrText.Loader_raise : KrText.Loader_toTruck;
    }

    private Word Fill(KrMissionCondition task, KrDiggingComponent bucket)
    {
        if (bucket.FillState < LOADED && HeightOf(bucket) > LOW) return KrText.Loader_lower;
        if (bucket.FillState < EMPTY && MathF.Abs(SlopeOf(bucket)) > FLAT) return KrText.Loader_flat;
        if (isFar(task)) return Word.To(When.OnSite(task, heap), KrText.Loader_toHeap);
        return bucket.FillState < LOADED / 2 ? KrText.Loader_drive : KrText.Loader_curl;
    }

    private static KrDiggingComponent? FindBucket() => KrMachineManager.CurrentMachine is var machine && machine
        ? machine.machineComponents.OfType<KrDiggingComponent>().FirstOrDefault(static bucket => bucket.isFrontLoader) : null;

    /// <summary>1 looks straight up.</summary>
    private static float SlopeOf(KrDiggingComponent bucket) => bucket.movementComponent!.Transform.Forward.Y;

    private static float LowestOf(KrDiggingComponent bucket) =>
        bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y);

    private static float HeightOf(KrDiggingComponent bucket) =>
        LowestOf(bucket) - Kr.Scene.Terrain.KrTerrainManager.GetTerrainHeightAtPosition(bucket.Transform.Position);
}
