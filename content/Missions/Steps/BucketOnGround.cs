using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.ArmReach;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Leads the bucket of the player's digger from one load to the next, and helps when it takes nothing on the ground.</summary>
internal sealed class BucketOnGround
{
    /// <summary>Shares of a bucket: as good as none, and a load.</summary>
    private const float LITTLE = 0.1f, LOADED = 0.6f;

    /// <summary>Radians by which the teeth point away from the digger: it lies on its back, bites, slides over earth, or cuts.</summary>
    private const float ON_ITS_BACK = -1, BITES = -0.45f, SLIDES = 0.35f, CUTS = 0.1f;

    /// <summary>Metres below the bucket, however it is turned: it is off the ground, opens freely, and is well clear of it.</summary>
    private const float FREE = 0.2f, OPENS = 0.4f, LIFTED = 0.8f;

    /// <summary>Shares of their ways: the stick is in or out, and the bucket is open.</summary>
    internal const float IS_IN = 0.1f, IS_OUT = 0.9f, IS_OPEN = 0.97f;

    /// <summary>Shares of their ways: the stick is out so far that an open bucket empties, and the boom lifts hardly any higher.</summary>
    private const float UNFOLDED = 0.5f, IS_UP = 0.95f;

    /// <summary>Metres that the teeth go into the ground for a bite: over it, or where they have been before, they take nothing.</summary>
    private const float DEEP = 0.15f;

    /// <summary>Seconds after which an arm that doesn't move is stuck.</summary>
    internal const float STUCK = 0.7f;

    /// <summary>Seconds for which a bucket may leave the ground because the machine below it sways.</summary>
    private const float SWAYS = 0.3f;

    private readonly BucketAim aim = new();

    /// <summary>High enough to be swung and emptied. A small arm that is folded comes no higher.</summary>
    private readonly Situation isLifted = When.From(static _ => Room >= LIFTED || IsUp, static _ => !(Room >= OPENS || IsUp));

    /// <summary>The ground or the wall of the hole holds the arm, or keeps the bucket from turning, until it is lifted.</summary>
    private readonly Situation isStuck = IsBarred(static () => Stick), isWedged = IsBarred(static () => Joint);

    private readonly Situation cuts = When.From(When.InTheGround(static () => BucketOnArm, DEEP), When.InTheAir(static () => BucketOnArm));

    /// <summary>The ground lets the boom no lower: the bucket may stand on the rim of the hole, with room below its pin.</summary>
    private readonly Situation hasLanded = When.From(
        When.All(When.Stuck(static () => Boom, STUCK), static _ => RestsOnGround), When.For(SWAYS, static _ => !RestsOnGround));

    /// <summary>The side to which the player swings his loads.</summary>
    private bool emptiesRight;

    internal static bool IsEmpty => BucketOnArm is var bucket && bucket && bucket.FillState < LITTLE;

    internal static bool IsPulledIn => Stick is var stick && stick && stick.state < IS_IN;

    internal static bool IsPushedOut => Stick is var stick && stick && stick.state > IS_OUT;

    internal static bool IsOpen => Joint is var joint && joint && joint.state > IS_OPEN;

    /// <summary>On its back a bucket is held by the ground, whatever lever is pushed, until it has room to open.</summary>
    public Situation IsOnItsBack { get; } = When.All(
        When.From(static task => IsEmpty && ArmAim.Lean(task) < ON_ITS_BACK, static task => !IsEmpty || !(ArmAim.Lean(task) < BITES)),
        When.From(static _ => Room < FREE, static _ => !(Room < OPENS)));

    /// <summary>It is deep enough in the ground for a bite, or the ground lets it no lower.</summary>
    public bool Touches(KrMissionCondition task) => cuts(task) || hasLanded(task);

    /// <summary>An open bucket only scrapes, also when it has scraped some earth together.</summary>
    public Situation Slides { get; } = When.From(
        static task => !IsLoaded && Room < 0 && ArmAim.Lean(task) > SLIDES,
        static task => !(!IsLoaded && Room < FREE && ArmAim.Lean(task) > CUTS));

    /// <summary>
    /// The levers from one load to the next. They may go anywhere beside the hole. Null for a shovel that has no arm.
    /// </summary>
    public Word? Fill(KrMissionCondition task)
    {
        if (Room is not { } room) return null;
        if (IsOnItsBack(task)) return KrText.Hint_liftToOpen;
        bool isHeld = (isWedged(task) || isStuck(task)) && !IsUp;
        bool isHigh = isLifted(task) && !isHeld, takesNoMore = isHeld || IsPulledIn;
        return IsEmpty ? Bite(task, isHigh, takesNoMore) : TakeAway(task, room, isHigh, takesNoMore);
    }

    private Word Bite(KrMissionCondition task, bool isHigh, bool takesNoMore)
    {
        Word? swing = aim.Swing(task);
        if (!isHigh && (takesNoMore || swing is not null)) return KrText.Hint_liftEmpty; // the ground holds it
        if (Slides(task)) return KrText.Hint_pointBack;
        if (Touches(task) && !IsUp && swing is null) return KrText.Hint_bite;
        return BucketAim.Show(task, swing ?? aim.Lower(task)) with { IsAim = true }; // who still read it would overshoot
    }

    private Word TakeAway(KrMissionCondition task, float room, bool isHigh, bool takesNoMore)
    {
        bool isToCurl = room < FREE && !IsCurled(task) && !isWedged(task);
        if (isToCurl && IsLoaded) return KrText.Hint_curl;
        if (isToCurl && takesNoMore) return KrText.Hint_curlSome;
        if (Slides(task)) return KrText.Hint_pointBack;
        if (!isHigh && (IsLoaded || takesNoMore)) return KrText.Hint_lift;
        if (SwingAway(task) is not { } away) return Empty;
        return isHigh ? away : KrText.Hint_bite; // there is room for more
    }

    /// <summary>On a folded arm, an open bucket still looks up.</summary>
    private static KrText Empty =>
        IsOpen && Stick is var stick && stick && stick.state < UNFOLDED ? KrText.Hint_reachOut : KrText.Hint_emptyHere;

    /// <summary>
    /// What falls out of the bucket would be in the way of the next bites. It may fall on either side. From the middle of the hole it is
    /// sent to where the player still sees it.
    /// </summary>
    private Word? SwingAway(KrMissionCondition task)
    {
        const float Aside = 0.8f, Middle = 0.1f; // radians
        if (Find(task) is not var (marks, _, machine, bucket)) return null;
        if (Swing(machine, bucket) is not var (axis, _)) return null;
        Vector2 hole = (MiddleOf(task, marks) - axis).OnMap(), arm = (bucket.Transform.Position - axis).OnMap();
        float angle = ArmAim.AngleBetween(arm, hole);
        if (MathF.Abs(angle) >= Aside) return null;
        float side = MathF.Abs(angle) > Middle ? angle : -AsideOfView(arm);
        if (MathF.Abs(side) > Middle) emptiesRight = side > 0;
        return new Word(KrText.Hint_swingAway) { Keys = [Word.TurnKey(emptiesRight ? 1 : -1)] };
    }

    /// <summary>Radians by which an arm points to the right of where the player looks.</summary>
    private static float AsideOfView(Vector2 arm) =>
        Camera.Main is var view && view ? ArmAim.AngleBetween(arm, view.Transform.Forward.OnMap()) : 0;

    private static Situation IsBarred(Func<KrMovementComponent?> part) =>
        When.Barred(When.Stuck(part, STUCK), static () => BucketOnArm);

    private static bool IsCurled(KrMissionCondition task) => !(ArmAim.Lean(task) > ON_ITS_BACK);

    private static bool IsLoaded => BucketOnArm is var bucket && bucket && bucket.FillState >= LOADED;

    private static bool RestsOnGround => BucketOnArm is var bucket && bucket && bucket.RestsOnGround;

    internal static bool IsUp => Boom is var boom && boom && boom.state > IS_UP;

    private static KrMovementComponent? Boom => Stick is var stick && stick ? stick.ParentComponent : null;

    private static KrMovementComponent? Joint => BucketOnArm is var bucket && bucket ? bucket.movementComponent : null;

    private static KrMovementComponent? Stick => BucketOnArm is var bucket && bucket ? bucket.forAndBackMovementComponent : null;

    /// <summary>Metres between the ground and the teeth if these pointed straight down.</summary>
    private static float? Room => BucketOnArm is var bucket && bucket && bucket.Transform.Position is var pin
        ? pin.Y - KrTerrainManager.GetTerrainHeightAtPosition(pin) - ArmAim.LengthOf(bucket) : null;
}
