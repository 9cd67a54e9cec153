using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
/// <param name="heap">Its middle on the site.</param>
/// <param name="place">Where the bucket is emptied, if not onto a truck.</param>
internal sealed class LoaderCoach(Vector2 heap, Vector2 place = default, MachineID truck = MachineID.Undefined) : HintGuide
{
    /// <summary>
    /// Metres from the middle of a truck's bed: there the bucket is raised, who comes aslant has to back up, and there is room to line up.
    /// </summary>
    private const float AT_TRUCK = 11, TOO_NEAR = 7, LINES_UP = 13;

    /// <summary>Metres from a small loader's place to its nose. For a longer one, the truck counts as nearer.</summary>
    private const float USUAL = 3.5f;

    /// <summary>Metres for which it is led ahead along the line on which it comes square to the truck's side.</summary>
    private const float LEAD = 7;

    /// <summary>Metres from that line, and cosines of the angle to it.</summary>
    private const float ON_LINE = 1.5f, SQUARE = 0.95f, FACING = 0.4f;

    private readonly PlayersLoader loader = new();
    private readonly Latch isSquare = new(), isTooNear = new(), isLeaving = new();

    public static Act Shifting(Vector2 heap, Vector2 place) => Coaches.Coach(() => new LoaderCoach(heap, place));

    public static Act Trucking(Vector2 heap, MachineID truck) => Coaches.Coach(() => new LoaderCoach(heap, truck: truck));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!loader.Find()) return KrText.Loader_seat;
        KrMachine? taker = truck == MachineID.Undefined ? null : KrMachineManager.Instance.GetMachine(truck);
        KrBulkCargoComponent? bed = taker ? taker.GetInChildren<KrBulkCargoComponent>() : null;
        if (bed && When.IsOver(bed, loader.Bucket.Transform.ToWorldPoint(loader.Bucket.indicatorRayOffset)))
            return TipInto(bed);
        if (bed && loader.IsEmpty && IsToLeave(bed)) return KrText.Loader_backOff;
        if (loader.Free(task) is { } free) return free;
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
        Word way = isInHeap ? loader.PointUp() ?? KrText.Loader_drive : loader.GoTo(When.OnSite(task, heap), KrText.Loader_toHeap);
        if (way.Text == KrText.Hint_backUp || loader.LayDown() is not { } ready) return way;
        return isInHeap ? KrText.Loader_backOut : ready;
    }

    /// <summary>Metres from the middle of the bed, across and along it, and the cosine with which it looks there.</summary>
    private (float Out, float Along, float Facing, Vector3 Side) Beside(KrBulkCargoComponent bed)
    {
        Vector3 place = bed.Transform.ToLocalPoint(When.Player) - (bed.minBounds + bed.maxBounds) / 2;
        Vector3 side = MathF.Sign(place.X) * bed.Transform.Right;
        return (MathF.Abs(place.X) - MathF.Max(0, loader.Length - USUAL), MathF.Abs(place.Z), -Vector3.Dot(loader.Ahead, side), side);
    }

    /// <summary>Comes square at the truck's side, with the bucket up: turning with it up, a small loader falls over.</summary>
    private Word BringTo(KrBulkCargoComponent bed)
    {
        (float far, float along, float facing, Vector3 side) = Beside(bed);
        bool isLinedUp = isSquare.Holds(
            far < AT_TRUCK && along < ON_LINE && facing > SQUARE, far < LINES_UP && along < 2 * ON_LINE && facing > SQUARE - 0.1f);
        if (isLinedUp && loader.IsUp) return loader.GoTo(bed.Middle, KrText.Loader_toTruck);
        if (isTooNear.Holds(far < TOO_NEAR && facing > FACING, far < LINES_UP && facing > FACING)) return KrText.Hint_backUp;
        if (isLinedUp) return KrText.Loader_raise;
        bool comesSquare = along < MathF.Min(LEAD, far - TOO_NEAR + 2 * ON_LINE);
        float ahead = comesSquare ? MathF.Max(far - LEAD, 0) : LINES_UP;
        return loader.GoTo(bed.Middle + ahead * side, KrText.Loader_toTruck);
    }

    /// <summary>A tipped bucket would hook onto the truck's side.</summary>
    private Word TipInto(KrBulkCargoComponent bed)
    {
        if (!loader.IsEmpty) return loader.IsUp ? KrText.Loader_tip : KrText.Loader_raise;
        return loader.IsTipped ? PlayersLoader.TurnUp : KrText.Loader_backOff;
    }

    /// <summary>It needs room to turn before the truck.</summary>
    private bool IsToLeave(KrBulkCargoComponent bed)
    {
        (float far, float along, float facing, _) = Beside(bed);
        bool faces = along < LEAD && facing > FACING;
        return isLeaving.Holds(faces && far < TOO_NEAR, faces && far < LINES_UP - 2);
    }
}
