using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while forms high up are filled with a crane's bucket: out of a mixer or pump into it, and over the boards.</summary>
/// <param name="bucket">Its kind of cargo.</param>
/// <param name="stand">Where it is filled.</param>
internal sealed class BucketCoach(Vector2 forms, string bucket, Vector2 stand, Vector3 chute) : CraneErrand
{
    /// <summary>Shares of a bucket: as good as empty, and full.</summary>
    private const float EMPTY = 0.02f, FULL = 0.95f;

    private readonly PouringCoach filling =
        new(stand, _ => chute, _ => Find(bucket).FirstOrDefault() is { } piece ? OpeningOf(piece) : null);

    /// <param name="plant">Where concrete is sold.</param>
    public static Act Pouring(Vector2 forms, string bucket, Vector2 stand, string plant) =>
        Coaches.Coach(() => new BucketCoach(forms, bucket, stand, PouringCoach.MouthAt(plant)));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (SetUpTower(task) is { } pad) return pad;
        if (Crane is not { } crane) return FillBucket(task);
        if (crane.Load is var load && !load)
            return Array.Exists(Pieces, IsFilled)
                ? GoBetween(crane, FormsOf(task), When.OnSite(task, stand)) ?? TakeUp(crane) : KrText.Bucket_mixer;
        if (load.cargoID != bucket) return KrText.Hint_notWanted;
        if (IsFilled(load.cargoRef)) return PourOut(task, crane, load);
        return GoTo(crane, Goal!.Value)?.Always(KrText.Bucket_back) ?? KrText.Hint_unload;
    }

    /// <summary>Whoever has skipped the step before this one has no crane yet.</summary>
    private Word? SetUpTower(KrMissionCondition task) =>
        CranePadCoach.Next(() => SitesCrane.HasOneForPad && !HasCraneNear(When.OnSite(task, stand)));

    /// <summary>A drum holds several buckets: it still has concrete when the crane's turn has come.</summary>
    private Word? FillBucket(KrMissionCondition task)
    {
        bool isFull = Array.Exists(Pieces, static piece => piece.FillState > FULL);
        if (ConcreteTruck.Find() is not { } filler) return isFull ? KrText.Crane_seat : KrText.Bucket_mixer;
        if (!isFull) return filling.Decide(task);
        if (filler.Outlet.IsPouring) return KrText.Bucket_full;
        if (!Array.Exists(Pieces, piece => filler.Covers(piece.Position))) return KrText.Crane_seat;
        return Word.Named(KrText.Bucket_makeRoom, filler.IsPump && !When.IsDriving ? "LeftLeft" : "Accelerate");
    }

    /// <summary>Also while the bucket is so far away that only its record is left.</summary>
    private static Bounds OpeningOf(KrCargoManager.CargoRef bucket)
    {
        const float Wide = 1;
        float height = bucket.obj ? bucket.obj.cargoTrigger!.Size.Y : 0;
        return new(bucket.Position + height * Vector3.UnitY, new(Wide, 0, Wide));
    }

    private static bool IsFilled(KrCargoManager.CargoRef piece) => piece.FillState > EMPTY;

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load)
    {
        if (load.cargoID != bucket) return null;
        return IsFilled(load.cargoRef) ? FormsOf(task) : When.OnSite(task, stand);
    }

    private Vector3 FormsOf(KrMissionCondition task)
    {
        float height = task is KrConditionConcrete boards ? boards.offset.Y : 0;
        return When.OnSite(task, forms) + height * Vector3.UnitY;
    }

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) => Find(bucket);

    private static List<KrCargoManager.CargoRef> Find(string bucket) =>
        KrCargoManager.Instance.GetCargosById(bucket, excludeMissionObjects: false);
}
