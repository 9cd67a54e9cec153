using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
/// <param name="heap">Its middle on the site.</param>
/// <param name="place">Where the bucket is emptied, if not onto a truck.</param>
internal sealed class LoaderCoach(Vector2 heap, Vector2 place = default, MachineID truck = MachineID.Undefined) : HintGuide
{
    /// <summary>Metres from the middle of a truck's bed at which the bucket is raised, and from where a loader comes to it.</summary>
    private const float RAISES = 10, BEFORE = 16;

    /// <summary>Metres ahead on the line to the truck's side to which he steers.</summary>
    private const float LEAD = 5;

    /// <summary>Metres from a small loader's place to its nose. For a longer one, the truck counts as nearer.</summary>
    private const float USUAL = 3.5f;

    private readonly PlayersLoader loader = new();
    private readonly Latch isComing = new(), isLeaving = new();

    public static Act Shifting(Vector2 heap, Vector2 place) => Coaches.CoachLevers(() => new LoaderCoach(heap, place));

    public static Act Trucking(Vector2 heap, MachineID truck) => Coaches.CoachLevers(() => new LoaderCoach(heap, truck: truck));

    /// <summary>Its work goes round: he fills the bucket, carries it, tips it out, and comes back.</summary>
    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!loader.Look(task)) return KrText.Loader_seat;
        KrMachine? taker = truck == MachineID.Undefined ? null : KrMachineManager.Instance.GetMachine(truck);
        KrBulkCargoComponent? bed = taker ? taker.GetInChildren<KrBulkCargoComponent>() : null;
        if (bed && (loader.HasLoad || loader.IsUp) && IsOver(bed)) return TipInto(bed);
        if (loader.IsPressed) return KrText.Loader_room;
        if (task is KrConditionMachineFill { fillDirection: FillDirection.Empty }) return loader.TipOut();
        bool isToFill = !loader.HasLoad && task is KrConditionMachineFill;
        return isToFill ? Fill(task, bed) : Carry(task, bed);
    }

    private bool IsOver(KrBulkCargoComponent bed) =>
        When.IsOver(bed, loader.AtRest(loader.Bucket.Transform.ToWorldPoint(loader.Bucket.indicatorRayOffset)));

    private Word Fill(KrMissionCondition task, KrBulkCargoComponent? bed)
    {
        if (!loader.IsReady)
            return bed && IsToLeave(bed) ? KrText.Loader_backOff : loader.IsInHeap ? KrText.Loader_backOut : loader.LayDown();
        return loader.IsInHeap && !loader.IsHeld ? KrText.Loader_drive : loader.GoTo(When.OnSite(task, heap), KrText.Loader_toHeap);
    }

    private Word Carry(KrMissionCondition task, KrBulkCargoComponent? bed)
    {
        if (loader.IsHeld) return loader.IsInHeap ? KrText.Loader_backOut : KrText.Hint_backUp;
        if (!loader.IsCurled) return loader.Curl();
        if (!loader.IsLifted) return KrText.Loader_room;
        if (loader.IsInHeap) return KrText.Loader_backOut;
        return bed ? BringTo(bed) : loader.GoTo(When.OnSite(task, place), KrText.HeapToHeap_carry);
    }

    /// <summary>
    /// Comes square to the truck's side, and with the bucket up: from aslant, it wouldn't reach over. He is led ahead on the line to the
    /// truck, and backs up for as long as he wouldn't come there.
    /// </summary>
    private Word BringTo(KrBulkCargoComponent bed)
    {
        const int MostBack = 16; // metres
        Vector3 middle = bed.Middle, side = SideOf(bed), right = Vector3.Cross(side, Vector3.UnitY);
        Vector3 way = When.Player - middle;
        float far = Vector3.Dot(way, side), aside = Vector3.Dot(way, right);
        float angle = MathF.Atan2(Vector3.Dot(loader.Ahead, right), -Vector3.Dot(loader.Ahead, side));
        if (isComing.Holds(Comes(loader.EasyBend, 1), Comes(loader.TightBend, 2)))
            return DistanceTo(bed) < RAISES && !loader.IsUp
                ? Above(bed, KrText.Loader_raise) : Word.To(middle + MathF.Max(far - LEAD, 0) * side, KrText.Loader_toTruck);
        return Enumerable.Range(1, MostBack).Any(metres => Comes(loader.EasyBend, 1, metres))
            ? KrText.Hint_backUp : loader.GoTo(middle + BEFORE * side, KrText.Loader_toTruck);

        bool Comes(float bend, float ease, float back = 0) =>
            ComesSquare(far + back * MathF.Cos(angle), aside - back * MathF.Sin(angle), angle, bend, ease);
    }

    /// <summary>Whether somebody gets there who always steers to the same distance ahead on the line.</summary>
    /// <param name="far">Metres from the middle of the bed, and from the line.</param>
    /// <param name="angle">Radians by which the loader looks away from that, to the side on which it is.</param>
    private static bool ComesSquare(float far, float aside, float angle, float bend, float ease)
    {
        const float There = 5, Beside = 1, Aslant = 0.25f; // metres and radians
        const int Longest = 40;
        for (int metres = 0; metres < Longest && far > There; metres++)
        {
            float turn = MathF.IEEERemainder(MathF.Atan2(-aside, LEAD) - angle, MathF.Tau);
            angle += Math.Clamp(turn, -1 / bend, 1 / bend);
            far -= MathF.Cos(angle);
            aside += MathF.Sin(angle);
        }
        return far <= There && MathF.Abs(aside) < ease * Beside && MathF.Abs(angle) < ease * Aslant;
    }

    /// <summary>Towards the loader.</summary>
    private static Vector3 SideOf(KrBulkCargoComponent bed) =>
        MathF.Sign(Vector3.Dot(When.Player - bed.Middle, bed.Transform.Right)) * bed.Transform.Right;

    /// <summary>Metres from the middle of the bed to a loader beside it.</summary>
    private float DistanceTo(KrBulkCargoComponent bed) =>
        Vector3.Dot(loader.AtRest(When.Player) - bed.Middle, SideOf(bed)) - MathF.Max(0, loader.Length - USUAL);

    /// <summary>A tipped bucket would hook onto the truck's side.</summary>
    private Word TipInto(KrBulkCargoComponent bed)
    {
        if (loader.HasLoad && !loader.IsHeld) return Above(bed, loader.IsUp ? KrText.Loader_tip : KrText.Loader_raise);
        if (loader.IsTipped) return PlayersLoader.TurnUp;
        return loader.HasLoad ? KrText.Hint_backUp : KrText.Loader_backOff;
    }

    /// <summary>The sign stands over the truck until the bucket is empty, and higher than that.</summary>
    private static Word Above(KrBulkCargoComponent bed, KrText text)
    {
        const float OverBucket = 2.6f; // metres
        return Word.To(bed.Middle + OverBucket * Vector3.UnitY, text) with { IsSpot = true };
    }

    /// <summary>It needs room to lower the bucket, and to turn.</summary>
    private bool IsToLeave(KrBulkCargoComponent bed)
    {
        const float Near = 7, Away = 11, Beside = 7; // metres
        bool isBeside = MathF.Abs(Vector3.Dot(When.Player - bed.Middle, bed.Transform.Forward)) < Beside
            && Vector3.Dot(loader.Ahead, SideOf(bed)) < 0;
        return isLeaving.Holds(isBeside && DistanceTo(bed) < Near, isBeside && DistanceTo(bed) < Away);
    }
}
