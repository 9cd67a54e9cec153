using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Looks on while forms high up are filled with the bucket of a crane: out of a mixer into it, and over the boards.</summary>
internal sealed class BucketCoach : CraneErrand
{
    /// <summary>Shares of a drum or bucket: as good as empty, full enough to leave the plant.</summary>
    private const float EMPTY = 0.02f, FULL = 0.95f;

    private readonly Vector2 forms, stand;
    private readonly string bucket;
    private readonly Vector3 chute;
    private readonly Func<KrMissionCondition, bool> isBelowChute = When.Below(GroundType.CONCRETE);

    private BucketCoach(Vector2 forms, string bucket, Vector2 stand, Vector3 chute)
    {
        this.forms = forms;
        this.bucket = bucket;
        this.stand = stand;
        this.chute = chute;
    }

    /// <param name="bucket">Its kind of cargo.</param>
    /// <param name="stand">Where it is filled.</param>
    /// <param name="plant">Where concrete is sold.</param>
    public static Act Pouring(Vector2 forms, string bucket, Vector2 stand, string plant) =>
        Coaches.Coach(() => new BucketCoach(forms, bucket, stand, Coaches.MouthOf(plant, "CONCRETE")));

    public override KrMissionHint[] Hints =>
    [
        .. Moves,
        .. Say(KrText.Bucket_mixer, KrText.Crane_seat, KrText.Hint_fillDrum, KrText.Hint_tooFar, KrText.Hint_notWanted,
            KrText.Hint_unload, KrText.Crane_lower),
        .. Choose(KrText.foldCrane, KrText.Hint_packUp),
        .. Choose(KrText.toggleConcretePouring, KrText.Bucket_fill, KrText.Crane_pour),
        .. Push(InputElement.Thumbstick_Left, KrText.Crane_poursOn),
        .. Lead(_ => chute, KrText.Hint_concreteChute),
        .. Lead(task => When.OnSite(task, stand), KrText.Hint_cargoToSite, KrText.Hint_craneToSite),
    ];

    protected override Word? Decide(KrMissionCondition task)
    {
        if (Crane is not { } crane) return FillBucket(task);
        if (crane.Load is var load && !load && !FindPieces(task).Any(IsFilled)) return KrText.Bucket_mixer;
        if (!load && DriveThere(task, crane) is { } way) return way;
        if (crane.GetReady() is { } ready) return ready;
        if (!load) return TakeUp(crane);
        if (load.cargoID != bucket) return KrText.Hint_notWanted;
        if (load.ConcretePouringComponent is var outlet && outlet && outlet.IsPouring) return KrText.Crane_poursOn;
        if (!IsFilled(load.cargoRef)) return GoTo(crane, Goal!.Value) ?? KrText.Hint_unload;
        return outlet && outlet.IsOverConcrete ? KrText.Crane_pour : GoTo(crane, Goal!.Value) ?? KrText.Crane_lower;
    }

    /// <summary>A drum holds several buckets: it still has concrete when the crane's turn has come.</summary>
    private Word FillBucket(KrMissionCondition task)
    {
        if (FindPieces(task).Any(static piece => piece.FillState > FULL)) return KrText.Crane_seat;
        if (Drum is var drum && !drum) return KrText.Bucket_mixer;
        if (isBelowChute(task) && drum.FillState < FULL) return KrText.Hint_fillDrum;
        if (drum.FillState < EMPTY) return KrText.Hint_concreteChute;
        return KrUtil.Distance2d(Player, When.OnSite(task, stand)) > NEAR ? KrText.Hint_cargoToSite : KrText.Bucket_fill;
    }

    /// <summary>Bucket or forms are beyond the crane's reach.</summary>
    private Word? DriveThere(KrMissionCondition task, PlayersCrane crane)
    {
        if (crane.Reaches(NearestLeft(task)) && crane.Reaches(FormsOf(task))) return null;
        if (CranePadCoach.HasCrane) return KrText.Crane_seat;
        return crane.IsUnfolded ? KrText.Hint_packUp : crane.IsDriving ? KrText.Hint_craneToSite : KrText.Hint_tooFar;
    }

    private static KrConcreteGathererComponent? Drum =>
        KrMachineManager.CurrentMachine is var machine && machine ? machine.concreteGatherer : null;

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

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) =>
        KrCargoManager.Instance.GetCargosById(bucket, excludeMissionObjects: false);
}
