using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
/// <param name="heap">Its middle on the site.</param>
/// <param name="place">Where the bucket is emptied, if not onto a truck.</param>
internal sealed class LoaderCoach(Vector2 heap, Vector2 place = default, MachineID truck = MachineID.Undefined) : HintGuide
{
    /// <summary>Metres over a truck's bed, and from its middle at which the bucket is raised.</summary>
    private const float CLEAR_OF_BED = 0.35f, AT_TRUCK = 9;

    /// <summary>Metres from the middle of the bed, along the truck, from where a loader comes straight at it.</summary>
    private const float ABEAM = 1.5f;

    private readonly PlayersLoader loader = new();
    private readonly Latch isBeside = new();

    public static Act Shifting(Vector2 heap, Vector2 place) => Coaches.Coach(() => new LoaderCoach(heap, place));

    public static Act Trucking(Vector2 heap, MachineID truck) => Coaches.Coach(() => new LoaderCoach(heap, truck: truck));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!loader.Find()) return KrText.Loader_seat;
        if (loader.Free(task) is { } free) return free;
        KrMachine? taker = KrMachineManager.Instance.GetMachine(truck);
        KrBulkCargoComponent? bed = taker ? taker.GetInChildren<KrBulkCargoComponent>() : null;
        if (bed && When.IsOver(bed, loader.Bucket.Transform.ToWorldPoint(loader.Bucket.indicatorRayOffset)))
            return TipInto(bed);
        if (task is KrConditionMachineFill { fillDirection: FillDirection.Empty }) return loader.TipOut();
        if (!loader.IsLoaded) return Fill(task);
        if (loader.Curl() is { } curl) return curl;
        if (loader.IsInHeap(task.Transform.Position.Y)) return KrText.Loader_backOut;
        return bed ? BringTo(bed) : loader.GoTo(When.OnSite(task, place), KrText.HeapToHeap_carry);
    }

    /// <summary>In the heap the bucket can't be laid flat, and on the ground it would hold a loader that has to back up.</summary>
    private Word Fill(KrMissionCondition task)
    {
        bool isInHeap = loader.IsInHeap(task.Transform.Position.Y);
        Word way = isInHeap ? KrText.Loader_drive : loader.GoTo(When.OnSite(task, heap), KrText.Loader_toHeap);
        if (way.Text == KrText.Hint_backUp || loader.LayDown() is not { } ready) return way;
        return isInHeap ? KrText.Loader_backOut : ready;
    }

    /// <summary>Comes at the truck from its side.</summary>
    private Word BringTo(KrBulkCargoComponent bed)
    {
        Vector3 beside = bed.Transform.ToLocalPoint(When.Player) - (bed.minBounds + bed.maxBounds) / 2;
        bool isAbeam = isBeside.Holds(MathF.Abs(beside.Z) < ABEAM, MathF.Abs(beside.Z) < 2 * ABEAM);
        if (!isAbeam) return loader.GoTo(bed.Middle + AT_TRUCK * MathF.Sign(beside.X) * bed.Transform.Right, KrText.Loader_toTruck);
        bool isNear = KrUtil.Distance2d(bed.Middle, When.Player) < AT_TRUCK;
        return isNear && !IsHigh(bed) ? KrText.Loader_raise : loader.GoTo(bed.Middle, KrText.Loader_toTruck);
    }

    private Word TipInto(KrBulkCargoComponent bed) =>
        loader.IsEmpty ? KrText.Loader_backOff : IsHigh(bed) ? KrText.Loader_tip : KrText.Loader_raise;

    private bool IsHigh(KrBulkCargoComponent bed) => loader.Lowest > bed.Transform.ToWorldPoint(bed.maxBounds).Y + CLEAR_OF_BED;
}
