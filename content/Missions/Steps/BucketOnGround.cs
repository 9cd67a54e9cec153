using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.ArmReach;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Helps when the bucket of the player's digger has come to the ground, and takes nothing there.</summary>
internal static class BucketOnGround
{
    /// <summary>Shares of a bucket: as good as none, and a load.</summary>
    private const float LITTLE = 0.1f, LOADED = 0.6f;

    /// <summary>Radians by which the teeth point away from the digger: it lies on its back, bites, slides over earth, or cuts.</summary>
    private const float ON_ITS_BACK = -1, BITES = -0.3f, SLIDES = 0.35f, CUTS = 0.1f;

    /// <summary>Metres below the bucket, however it is turned: it is off the ground, opens freely, and is well clear of it.</summary>
    private const float FREE = 0.2f, OPENS = 0.4f, LIFTED = 0.8f;

    /// <summary>The share of the hole with which the player has shown that he can dig.</summary>
    private const float KNOWS_IT = 0.2f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    /// <summary>On its back a bucket is held by the ground, whatever lever is pushed, until it has room to open.</summary>
    public static KrMissionHint Lifting
    {
        get
        {
            Situation isToOpen = When.From(static task => IsEmpty && ArmAim.Lean(task) < ON_ITS_BACK,
                static task => !IsEmpty || !(ArmAim.Lean(task) < BITES));
            Situation isLow = When.From(static _ => Room < FREE, static _ => !(Room < OPENS));
            return new(KrText.Hint_liftToOpen, When.All(isToOpen, isLow)) { Control = Right };
        }
    }

    /// <summary>An open bucket only scrapes, also when it has scraped some earth together.</summary>
    public static KrMissionHint PointingDown => new(KrText.Hint_pointBack,
        When.From(static task => !IsLoaded && Room < 0 && ArmAim.Lean(task) > SLIDES,
            static task => !(!IsLoaded && Room < FREE && ArmAim.Lean(task) > CUTS)))
    {
        Control = Right,
    };

    /// <summary>The levers for the first loads. They may go anywhere beside the hole.</summary>
    public static KrMissionHint[] FirstLoads =>
    [
        new(KrText.Hint_curl, First(static task => IsLoaded && Room < FREE && !IsCurled(task))) { Control = Right },
        new(KrText.Hint_curlSome, First(static task => !IsEmpty && IsPulledIn && Room < FREE && !IsCurled(task))) { Control = Right },
        new(KrText.Hint_lift, First(static _ => (IsLoaded || IsPulledIn) && Room < LIFTED)) { Control = Right },
        new(KrText.Hint_swingAway, First(static task => !IsEmpty && Room >= LIFTED && PointsToHole(task))) { Control = Left },
        new(KrText.Hint_emptyHere, First(static _ => !IsEmpty && Room >= LIFTED)) { Control = Right },
        new(KrText.Hint_bite, First(static _ => !IsLoaded && Room < 0)) { Control = Left },
        .. Array.ConvertAll(Aim(First(static _ => IsEmpty && Room >= 0)),
            static hint => hint with { Goal = NextBite.StartOf, IsSpot = true, IsAim = true }), // who still read it would overshoot
    ];

    /// <summary>Brings the empty bucket to where the next bite begins.</summary>
    private static KrMissionHint[] Aim(Situation hangs)
    {
        Lever reach = NextBite.Reaching();
        return
        [
            .. NextBite.SwingingBack(hangs),
            new(KrText.Hint_reachOut, task => hangs(task) && !IsPushedOut && reach.IsLess(task)) { Control = Left },
            new(KrText.Hint_pullIn, task => hangs(task) && !IsPulledIn && reach.IsMore(task)) { Control = Left },
            .. Lever.Tilt(task => hangs(task) ? ArmAim.Lean(task) : null, static _ => !IsOpen),
            new(KrText.Hint_lower, hangs) { Control = Right },
        ];
    }

    /// <summary>The arm points past what is left. On the ground it doesn't swing.</summary>
    /// <param name="isOver">The bucket takes nothing more where it is.</param>
    public static KrMissionHint Beside(Situation isOver)
    {
        Situation pointsWell = NextBite.PointsWell();
        return new(KrText.Hint_liftBeside, task => isOver(task) && IsEmpty && !IsPulledIn && !pointsWell(task)) { Control = Right };
    }

    /// <summary>What falls out of the bucket would be in the way of the next bites.</summary>
    private static bool PointsToHole(KrMissionCondition task)
    {
        const float Aside = 0.8f; // radians
        if (Find(task) is not var (marks, _, machine, bucket)) return false;
        if (Swing(machine, bucket) is not var (axis, _)) return false;
        Vector2 hole = (MiddleOf(task, marks) - axis).OnMap(), arm = (bucket.Transform.Position - axis).OnMap();
        return MathF.Abs(ArmAim.AngleBetween(arm, hole)) < Aside;
    }

    private static bool IsCurled(KrMissionCondition task) => !(ArmAim.Lean(task) > ON_ITS_BACK);

    private static Situation First(Situation isSo) => task => task.Progress < KNOWS_IT && isSo(task);

    private static bool IsEmpty => BucketOnArm is var bucket && bucket && bucket.FillState < LITTLE;

    private static bool IsLoaded => BucketOnArm is var bucket && bucket && bucket.FillState >= LOADED;

    /// <summary>The stick has come to one end of its way.</summary>
    private static bool IsPulledIn => Stick is var stick && stick && stick.state < 0.1f;

    private static bool IsPushedOut => Stick is var stick && stick && stick.state > Coaches.IS_OUT;

    private static bool IsOpen =>
        BucketOnArm is var bucket && bucket && bucket.movementComponent is var joint && joint && joint.state > Bites.IS_OPEN;

    private static KrMovementComponent? Stick => BucketOnArm is var bucket && bucket ? bucket.forAndBackMovementComponent : null;

    /// <summary>Metres between the ground and the teeth if these pointed straight down.</summary>
    private static float? Room => BucketOnArm is var bucket && bucket && bucket.Transform.Position is var pin
        ? pin.Y - KrTerrainManager.GetTerrainHeightAtPosition(pin) - ArmAim.LengthOf(bucket) : null;
}
