using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>The loader in which the player sits, as hints ask about it.</summary>
internal sealed class PlayersLoader
{
    /// <summary>Shares of a bucket: worth driving away with, and as good as empty.</summary>
    private const float LOADED = 0.5f, EMPTY = 0.08f;

    /// <summary>How far the bucket's mouth looks up or down: it has to be laid flat, it lies flat, and its load is safe.</summary>
    private const float ASLANT = 0.4f, FLAT = 0.2f, CURLED = 0.4f, LOOKS_DOWN = -0.05f;

    /// <summary>Metres below a flat bucket: it is down, has room to be laid flat, hangs high, and has room to be tipped out.</summary>
    private const float DOWN = 0.08f, FREE = 0.25f, LOW = 1.2f, TIPS = 0.9f;

    /// <summary>Metres over the level of the site from which on earth is a heap.</summary>
    private const float HEAP = 0.15f;

    /// <summary>Shares of the arms' way: they come no lower, are so high that nothing holds the bucket, and hardly come higher.</summary>
    private const float LOWEST = 0.02f, HALF_UP = 0.5f, HIGHEST = 0.92f;

    /// <summary>Km/h from which on nothing holds the machine.</summary>
    private const float GETS_ON = 2;

    private readonly Latch isAslant = new(), isHigh = new(), isDown = new(), hasNoRoom = new(), isTooNear = new(), isInHeap = new();
    private readonly Latch looksDown = new(), isUp = new(), isPressed = new(), isCurled = new(), isFast = new();
    private readonly Stall tiltStall = new(), armsStall = new();

    private KrDiggingComponent? bucket;
    private Vector3? heldAt;

    public KrDiggingComponent Bucket => bucket!;

    public KrMachine Machine => Bucket.machine;

    public bool IsLoaded => Bucket.FillState > LOADED;

    public bool IsEmpty => Bucket.FillState < EMPTY;

    /// <summary>The arms are so high that the bucket clears a truck's sides, also when it tips.</summary>
    public bool IsUp => isUp.Holds(Arms.state > HIGHEST, Arms.state > HIGHEST - 0.15f);

    /// <summary>Its mouth looks down.</summary>
    public bool IsTipped => Slope < -FLAT;

    /// <summary>Looks again in which machine he sits.</summary>
    public bool Find()
    {
        bucket = KrMachineManager.CurrentMachine is var machine && machine
            ? Array.Find(machine.machineComponents, static part => part is KrDiggingComponent { isFrontLoader: true }) as KrDiggingComponent
            : null;
        return bucket;
    }

    /// <summary>Metres from the machine's place to its nose.</summary>
    public float Length => Machine.machineTrigger!.Center.Z + Machine.machineTrigger.Size.Z / 2;

    private Transform Tilt => Bucket.movementComponent!.Transform;

    /// <summary>Level. Wheel loaders bend in the middle.</summary>
    public Vector3 Ahead => Vector3.Cross(Tilt.Right, Vector3.UnitY);

    /// <summary>1 when its mouth looks straight up.</summary>
    private float Slope => Tilt.Forward.Y;

    /// <summary>Radians by which it will look up when the arms are down: they take it along.</summary>
    private float SlopeOnGround => MathF.Asin(Slope) - Arms.state * float.DegreesToRadians(Arms.highLimit - Arms.lowLimit);

    /// <summary>It stands on a heap, or its nose is in one, which holds the bucket on all sides.</summary>
    /// <param name="level">The height of the site.</param>
    public bool IsInHeap(float level) => isInHeap.Holds(RisesWithin(1.5f, level), RisesWithin(3, level));

    private bool RisesWithin(float metres, float level)
    {
        const float Rear = 2, Step = 0.5f;
        for (float far = -Rear; far <= metres; far += Step) if (GroundAt(Tilt.Position + far * Ahead) > level + HEAP) return true;
        return false;
    }

    /// <summary>Metres between the ground and the bucket if that lay flat.</summary>
    private float Room => Tilt.Position.Y + Bucket.earthCheckPoints.Min(tooth => Tilt.ToLocalPoint(Bucket.Transform.ToWorldPoint(tooth)).Y)
        - GroundAt(Tilt.Position);

    /// <summary>The lowest tooth over the ground.</summary>
    public float Lowest => Bucket.earthCheckPoints.Min(tooth => Bucket.Transform.ToWorldPoint(tooth).Y);

    private static float GroundAt(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place);

    /// <summary>The ground holds the bucket, and with it the machine. Null while it is free.</summary>
    public Word? Free(KrMissionCondition task)
    {
        bool rests = armsStall.Holds(Arms), isTiltHeld = tiltStall.Holds(Bucket.movementComponent!);
        isDown.Holds(rests, Room < LOW);
        if (isFast.Holds(rests && Room < LOW && IsLoaded, IsInHeap(task.Transform.Position.Y))) return KrText.Loader_backOut;
        isCurled.Holds(isTiltHeld && Slope > 0 || Slope > CURLED, Slope > 0);
        bool isHeld = isTiltHeld && Slope <= 0 || Machine.IsStuck && Machine.IsInReverse;
        bool getsOn = Machine.AbsCurrentSpeed > GETS_ON;
        return isPressed.Holds(isHeld, !getsOn && Room < TIPS && Arms.state < HALF_UP) ? KrText.Loader_room : null;
    }

    private KrMovementComponent Arms => Bucket.flattenComponent!.movementComponent!;

    /// <summary>Lays the bucket flat on the ground. Null when it does.</summary>
    public Word? LayDown()
    {
        float slope = SlopeOnGround, clear = MathF.Min(Room, Lowest - GroundAt(Tilt.Position));
        if (isHigh.Holds(clear > LOW, clear > FREE)) return KrText.Loader_lower;
        if (isAslant.Holds(MathF.Abs(slope) > ASLANT, MathF.Abs(slope) > FLAT))
        {
            if (hasNoRoom.Holds(clear < DOWN, clear < FREE)) return KrText.Loader_room;
            return new Word(KrText.Loader_flat) { Keys = [slope > 0 ? "RightRight" : "RightLeft"] };
        }
        return clear > DOWN && Arms.state > LOWEST && !isDown.IsOn ? KrText.Loader_lower : null;
    }

    /// <summary>In the heap, an edge that looks down takes nothing.</summary>
    public Word? PointUp() => looksDown.Holds(Slope < LOOKS_DOWN, Slope < -LOOKS_DOWN) ? TurnUp : null;

    /// <summary>Turns the bucket's mouth up again.</summary>
    public static Word TurnUp => new(KrText.Loader_flat) { Keys = ["RightLeft"] };

    /// <summary>Null when nothing falls out, or a heap lets it turn no farther. Pressed down, the bucket doesn't turn.</summary>
    public Word? Curl() => Slope < -ASLANT ? KrText.Loader_room : isCurled.IsOn ? null : KrText.Loader_curl;

    /// <summary>Empties the bucket on the ground. While that bears it, it doesn't tip.</summary>
    public Word TipOut() => hasNoRoom.Holds(Room < FREE, Room < TIPS) ? KrText.Loader_room : KrText.Loader_tip;

    /// <summary>Leads it to a place. It steers in wide bends, and has to get away from what holds it.</summary>
    public Word GoTo(Vector3 goal, KrText text)
    {
        const float Bend = 5.5f, Wider = 8, Near = 2, Away = 4; // metres
        Vector3 seat = Machine.GetPosition(), there = goal - seat;
        Vector2 way = new(Vector3.Dot(there, Tilt.Right), Vector3.Dot(there, Ahead));
        if (Machine.IsStuck && !Machine.IsInReverse) heldAt = seat;
        else if (heldAt is { } held && Vector3.Distance(held, seat) > Away) heldAt = null;
        bool canTurn = Machine.driveType == KrMachineDriveType.Track;
        bool isToBackUp = heldAt is not null || isTooNear.Holds(!canTurn && IsWithin(Bend), IsWithin(Wider));
        return isToBackUp ? KrText.Hint_backUp : Word.To(goal, text);

        bool IsWithin(float radius) => Vector2.Distance(way, new(MathF.CopySign(radius, way.X), 0)) < radius - Near;
    }
}
