using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// The loader in which the player sits, as hints ask about it. Each answer holds until something quite different is so, or hints would come
/// and go.
/// </summary>
internal sealed class PlayersLoader
{
    /// <summary>
    /// Shares of a bucket: a load, one for whoever gets no more or has curled it, what he may also carry away, and what stays in one that
    /// has been emptied.
    /// </summary>
    private const float LOADED = 0.8f, HALF = 0.5f, WORTH_CARRYING = 0.2f, EMPTY = 0.08f;

    /// <summary>How far up the bucket's mouth looks: it holds its load, still does, and lets it fall.</summary>
    private const float CURLED = 0.5f, HOLDS = 0.2f, TIPPED = -0.2f;

    /// <summary>Metres below a flat bucket: it lies on the ground, can't be turned, can, isn't high up any more, and is.</summary>
    private const float DOWN = 0.08f, TIGHT = 0.25f, FREE = 0.9f, LOWERED = 1.6f, HIGH = 2.2f;

    /// <summary>Shares of the arms' way: as low as they come, still carried, lifted off the ground, and over the sides of trucks.</summary>
    private const float LOWEST = 0.02f, LOW = 0.14f, LIFTED = 0.2f, UP = 0.92f;

    /// <summary>Metres over the level of the site from which on earth is a heap.</summary>
    private const float HEAP = 0.15f;

    /// <summary>Km/h at which it as good as stands.</summary>
    private const float ROLLS = 4;

    private readonly Latch hasLoad = new(), isDown = new(), isCurled = new(), isLifted = new(), isUp = new();
    private readonly Latch isTight = new(), isHigh = new(), isWedged = new(), isInEarth = new(), isHeld = new(), isPressed = new();
    private readonly Latch isTooNear = new(), isHeldBehind = new(), isAside = new();
    private readonly Stall tiltStall = new(), armsStall = new();
    private readonly Lever flat;

    private KrDiggingComponent? bucket;
    private Vector3 heldAt, heldBehindAt;
    private float pressedAt, siteLevel, lastFill, takenFill;
    private double gotAwayAt, takenAt;
    private bool areArmsHeld, isTiltHeld, isAtHeap;

    /// <summary>Turns the bucket so that it will lie flat. Null when it does.</summary>
    private string? turn;

    public PlayersLoader()
    {
        const float Aslant = 0.3f; // radians
        flat = new(_ => SlopeOnGround, -Aslant, 0, Aslant, Lever.TILTS);
        Truck = new(this);
    }

    /// <summary>Into which it tips, if it has one to fill.</summary>
    public LoadersTruck Truck { get; }

    public KrDiggingComponent Bucket => bucket!;

    private KrMachine Machine => Bucket.machine;

    private KrMovementComponent Tilt => Bucket.movementComponent!;

    private KrMovementComponent Arms => Bucket.flattenComponent!.movementComponent!;

    /// <summary>From when there is a load in it until it has been emptied.</summary>
    public bool HasLoad => hasLoad.IsOn;

    /// <summary>A load, or a part of one.</summary>
    public bool HasSome => Bucket.FillState >= EMPTY;

    /// <summary>It lies flat on the ground, or has been driven from there into a heap.</summary>
    public bool IsReady => isDown.IsOn && turn is null;

    /// <summary>Nothing falls out.</summary>
    public bool IsCurled => isCurled.IsOn;

    public bool IsLifted => isLifted.IsOn;

    /// <summary>The bucket clears a truck's sides, also when it tips.</summary>
    public bool IsUp => isUp.IsOn;

    /// <summary>Its mouth looks down.</summary>
    public bool IsTipped => Slope < TIPPED;

    /// <summary>It stands on a heap, or its nose is in one, and be it a bucketful that somebody has tipped out.</summary>
    public bool IsInEarth => isInEarth.IsOn;

    /// <summary>That is the heap from which he digs.</summary>
    public bool IsInHeap => IsInEarth && isAtHeap;

    public KrText BackOut => IsInHeap ? KrText.Loader_backOut : KrText.Hint_backUp;

    /// <summary>He drives on, too fast to tip where he means to.</summary>
    public bool IsRolling => Machine.CurrentSpeed > ROLLS && !Machine.IsInReverse;

    /// <summary>The loader backs up and doesn't get away: earth holds its bucket.</summary>
    public bool IsPressed => isPressed.IsOn;

    /// <summary>Something ahead holds the loader, its arms or its bucket until it has backed away.</summary>
    public bool IsHeld => isHeld.IsOn;

    /// <summary>Metres from the machine's place to its nose.</summary>
    public float Length => Machine.machineTrigger!.Center.Z + Machine.machineTrigger.Size.Z / 2;

    /// <summary>Metres: the radius of a bend that anybody drives, and of the tightest. Whoever turns on the spot needs none.</summary>
    public float EasyBend => TurnsOnTheSpot ? 1 : 7;
    public float TightBend => TurnsOnTheSpot ? 1 : 5;

    private bool TurnsOnTheSpot => Machine.driveType == KrMachineDriveType.Track;

    /// <summary>Level. Wheel loaders bend in the middle.</summary>
    public Vector3 Ahead => Vector3.Cross(Tilt.Transform.Right, Vector3.UnitY);

    /// <summary>1 when its mouth looks straight up.</summary>
    private float Slope => Tilt.Transform.Forward.Y;

    /// <summary>Radians by which it looks up from the ground when the arms are down: they take it along.</summary>
    private float SlopeOnGround
    {
        get
        {
            Vector3 mouth = Arms.Transform.Parent!.ToLocalDirection(Tilt.Transform.Forward);
            return MathF.Atan2(mouth.Y, mouth.Z) - Arms.state * float.DegreesToRadians(Arms.highLimit - Arms.lowLimit);
        }
    }

    /// <summary>Metres between the ground and the bucket if that lay flat.</summary>
    private float Room
    {
        get
        {
            Transform tilt = Tilt.Transform;
            float floor = Bucket.earthCheckPoints.Min(tooth => tilt.ToLocalPoint(Bucket.Transform.ToWorldPoint(tooth)).Y);
            return PlayersDigger.HeightOver(tilt.Position) + floor;
        }
    }

    /// <summary>Looks again in which machine he sits, and what its bucket does.</summary>
    /// <param name="heap">The middle of the one from which he digs.</param>
    /// <param name="isSmallLoadEnough">He may carry away less than the task asks to be in the bucket.</param>
    /// <returns>Whether it is a loader.</returns>
    public bool Look(KrMissionCondition task, Vector3 heap, bool isSmallLoadEnough)
    {
        const float Spreads = 11; // metres from its middle to a nose that is still in it
        bucket = KrMachineManager.CurrentMachine is { } machine
            ? Array.Find(machine.diggingComponents, static part => part.isFrontLoader)
            : null;
        if (!bucket) return false;
        areArmsHeld = armsStall.Holds(Arms);
        isTiltHeld = tiltStall.Holds(Tilt);
        turn = flat.IsLess(task) ? "RightLeft" : flat.IsMore(task) ? "RightRight" : null;
        siteLevel = task.Transform.Position.Y;
        float arms = Arms.state, room = Room;
        isDown.Holds(room < DOWN || areArmsHeld || arms < LOWEST, arms < LIFTED);
        isCurled.Holds(Slope > CURLED || isTiltHeld && Slope > HOLDS, Slope > HOLDS);
        isLifted.Holds(arms > LIFTED, arms > LOW);
        isUp.Holds(arms > UP, arms > UP - LOW);
        isTight.Holds(room < TIGHT, room < FREE);
        isWedged.Holds(isTiltHeld && !IsCurled, !IsCurled && (room < FREE || PlayersDigger.HeightOfTeeth(Bucket) < TIGHT));
        isHigh.Holds(room > HIGH, room > LOWERED);
        isInEarth.Holds(RisesWithin(1.5f), RisesWithin(3));
        isAtHeap = KrUtil.Distance2d(Tilt.Transform.Position, heap) < Spreads;
        bool isCarried = isSmallLoadEnough && IsCurled && IsLifted && !IsInHeap;
        float load = isCarried ? WORTH_CARRYING : TakesNoMore() || Slope > HOLDS ? HALF : LOADED;
        hasLoad.Holds(bucket.FillState > load, bucket.FillState >= EMPTY);
        LookForHold(room);
        return true;
    }

    /// <summary>For a moment, nothing has come into the bucket, however he drives.</summary>
    private bool TakesNoMore()
    {
        const float Little = 0.01f, Patience = 1.5f; // share of the bucket, and seconds
        if (MathF.Abs(Bucket.FillState - takenFill) > Little)
        {
            takenFill = Bucket.FillState;
            takenAt = Clock.Now;
        }
        return Clock.Now > takenAt + Patience;
    }

    /// <summary>Looks whether he can get on, ahead and back.</summary>
    private void LookForHold(float room)
    {
        const float Away = 4, Struggles = 1.5f; // metres and seconds
        Vector3 place = Machine.GetPosition();
        bool isCaught = IsCaughtAhead(room), isCaughtBehind = Machine.IsStuck && Machine.IsInReverse;
        if (isCaught) heldAt = place;
        if (isCaughtBehind) heldBehindAt = place;
        isHeld.Holds(isCaught, Vector3.Distance(heldAt, place) < Away);
        isHeldBehind.Holds(isCaughtBehind, Vector3.Distance(heldBehindAt, place) < Away);
        if (!Machine.IsInReverse || !Machine.IsPulling || Machine.AbsCurrentSpeed > 1) gotAwayAt = Clock.Now;
        bool isStuck = Clock.Now > gotAwayAt + Struggles && !areArmsHeld;
        if (isStuck && !IsPressed) pressedAt = Arms.state;
        isPressed.Holds(isStuck, Arms.state < MathF.Min(pressedAt + LOW, UP) && !areArmsHeld);
    }

    /// <summary>Out of level ground, it is enough to raise the bucket, as the machine itself tells.</summary>
    private bool IsCaughtAhead(float room)
    {
        bool isPouring = Bucket.FillState < lastFill;
        lastFill = Bucket.FillState;
        bool isTiltHeldHigh = isTiltHeld && !IsCurled && room > FREE && !isPouring && lastFill > EMPTY;
        bool isStuck = Machine.IsStuck && !Machine.IsInReverse && (IsInHeap || !Bucket.HoldsLoader);
        return isStuck || isTiltHeldHigh || areArmsHeld && Arms.IsAskedToExtend;
    }

    /// <summary>No heap lies within so many metres ahead, or behind below 0, and nothing holds it on that way.</summary>
    public bool HasRoom(float metres)
    {
        const float End = 4, Step = 1, High = 0.3f; // metres: from its middle to an end with some room, and what wheels roll over
        if (isHeldBehind.IsOn && metres < 0) return false;
        Vector3 way = MathF.Sign(metres) * Ahead;
        for (float far = 0; far <= End + MathF.Abs(metres); far += Step)
            if (KrTerrainManager.GetTerrainHeightAtPosition(Machine.GetPosition() + far * way) > siteLevel + High) return false;
        return true;
    }

    private bool RisesWithin(float metres)
    {
        const float Rear = 2, Step = 0.5f;
        for (float far = -Rear; far <= metres; far += Step)
            if (KrTerrainManager.GetTerrainHeightAtPosition(Tilt.Transform.Position + far * Ahead) > siteLevel + HEAP) return true;
        return false;
    }

    /// <summary>What brings the bucket flat on the ground. On that it doesn't turn, and high up not far enough.</summary>
    public Word LayDown()
    {
        if (turn is not null && (isTight.IsOn || isWedged.IsOn)) return KrText.Loader_roomToTilt;
        return turn is null || isHigh.IsOn ? KrText.Loader_lower : new Word(KrText.Loader_flat) { Keys = [turn] };
    }

    /// <summary>Keeps in the bucket what it has taken. Whoever has raised it knows that it holds a load.</summary>
    public Word Curl() => isWedged.IsOn ? KrText.Loader_room : IsUp ? TurnUp : KrText.Loader_curl;

    /// <summary>Turns the bucket's mouth up again.</summary>
    public static Word TurnUp => new(KrText.Loader_flat) { Keys = ["RightLeft"] };

    /// <summary>Empties the bucket on the site. While the ground bears it, it doesn't tip, and on the way it would leave no heap.</summary>
    public Word TipOut()
    {
        if (IsRolling) return KrText.Loader_stop;
        if (!KrTerrainManager.GetAnyTerrainAtWorldPosition(Bucket.Transform.Position + Ahead)) return KrText.Hint_backUp;
        return isTight.IsOn || isWedged.IsOn ? KrText.Loader_room : KrText.Loader_tip;
    }

    /// <summary>Where a place of it will be when the player has been told to stop.</summary>
    public Vector3 AtRest(Vector3 place) => place + ArmReach.WayToStop(Machine);

    /// <summary>Leads it to a place, away from which it may have to go first: it steers in wide bends.</summary>
    public Word GoTo(Vector3 goal, KrText text)
    {
        const float Near = 2; // metres
        Vector3 way = goal - Machine.GetPosition();
        Vector2 there = new(MathF.Abs(Vector3.Dot(way, Tilt.Transform.Right)), Vector3.Dot(way, Ahead));
        bool isToBackUp = isTooNear.Holds(IsWithin(TightBend), IsWithin(EasyBend)) && HasRoom(-1);
        return IsHeld ? KrText.Hint_backUp : isToBackUp ? KrText.Loader_turn : Steer(goal, text);

        bool IsWithin(float bend) => Vector2.Distance(there, new(bend, 0)) < bend - Near;
    }

    /// <summary>
    /// Whoever has the place beside him is told which way to turn, until it lies ahead. Wheels only turn while they roll.
    /// </summary>
    public Word Steer(Vector3 goal, KrText text)
    {
        const float Aside = 0.9f, Slightly = 0.35f; // radians
        float angle = ArmAim.AngleBetween((goal - Machine.GetPosition()).OnMap(), Ahead.OnMap());
        if (!isAside.Holds(MathF.Abs(angle) > Aside, MathF.Abs(angle) > Slightly)) return Word.To(goal, text);
        string turn = Word.TurnKey(angle);
        return Word.To(goal, angle > 0 ? KrText.Loader_right : KrText.Loader_left) with
        {
            Keys = TurnsOnTheSpot ? [turn] : ["Accelerate", turn],
            IsAim = TurnsOnTheSpot, // so fast that whoever still read it would turn too far
        };
    }
}
