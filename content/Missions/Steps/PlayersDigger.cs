using Kr.Content.World;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>The digger in which the player sits, as hints ask about it.</summary>
internal sealed class PlayersDigger
{
    /// <summary>Shares of a bucket: as good as none, and a load.</summary>
    private const float LITTLE = 0.1f, LOADED = 0.6f;

    /// <summary>
    /// Radians by which the teeth point away from the digger: the bucket lies on its back, bites, slides over earth, cuts, or tips.
    /// </summary>
    private const float ON_ITS_BACK = -1, BITES = -0.75f, SLIDES = -0.05f, CUTS = -0.2f, TIPS = 0.5f;

    /// <summary>Metres below the bucket, however it is turned: it is off the ground, opens freely, and is well clear of it.</summary>
    private const float FREE = 0.2f, OPENS = 0.4f, LIFTED = 0.8f;

    /// <summary>Metres from the ground to teeth that look as if they touched it, and to those that can't bite into it.</summary>
    private const float TOUCHES = 0.04f, MOVES = 0.1f;

    /// <summary>The share of the bucket's length that has to be in the ground for a bite.</summary>
    private const float DEEP = 0.2f;

    /// <summary>Shares of their ways: the stick is in or out, the bucket is open, the boom is down or lifts hardly any higher.</summary>
    private const float IS_DOWN = 0.005f, IS_IN = 0.1f, IS_OUT = 0.9f, IS_OPEN = 0.97f, IS_UP = 0.95f;

    /// <summary>Seconds for which a bucket that sways may leave the ground.</summary>
    private const float SWAYS = 0.3f;

    private readonly KrMovementComponent joint;
    private readonly HeldPart heldBoom, heldStick, heldJoint;
    private readonly HeldPart? heldSwing;
    private readonly Latch isLifted = new(), hasLanded = new(), cuts = new(), looksUp = new(), isLow = new(), slides = new();
    private double restedAt;

    private PlayersDigger(KrMachine machine, KrDiggingComponent bucket)
    {
        Machine = machine;
        Bucket = bucket;
        joint = bucket.movementComponent!;
        Stick = bucket.forAndBackMovementComponent!;
        Boom = Stick.ParentComponent!;
        Swing = FindSwing(bucket, machine);
        heldBoom = new(Boom, bucket);
        heldStick = new(Stick, bucket);
        heldJoint = new(joint, bucket);
        if (Swing) heldSwing = new(Swing, bucket);
    }

    public KrMachine Machine { get; }

    public KrDiggingComponent Bucket { get; }

    public KrMovementComponent Boom { get; }

    public KrMovementComponent Stick { get; }

    /// <summary>Turns the arm. Where a boom can be swung on a house that turns, the house.</summary>
    public KrMovementComponent? Swing { get; }

    /// <param name="before">The last one, which is still known if he has stayed in it.</param>
    /// <returns>Null if he sits in none. A wheel loader's shovel hangs on no arm.</returns>
    public static PlayersDigger? Find(PlayersDigger? before) =>
        KrMachineManager.CurrentMachine is { } machine ? Find(machine, before) : null;

    public static PlayersDigger? Find(KrMachine machine, PlayersDigger? before = null)
    {
        KrDiggingComponent? bucket = null;
        foreach (KrMachineComponent part in machine.machineComponents)
            if (part is KrDiggingComponent { isFrontLoader: false } found && HasArm(found)) bucket = found;
        if (!bucket) return null;
        bool isKnown = before is not null && before.Bucket == bucket && before.joint == bucket.movementComponent;
        PlayersDigger digger = isKnown ? before! : new(machine, bucket);
        digger.Look();
        return digger;
    }

    private static bool HasArm(KrDiggingComponent bucket) => bucket.movementComponent
        && bucket.forAndBackMovementComponent is var stick && stick && stick.ParentComponent is var boom && boom;

    private static KrMovementComponent? FindSwing(KrDiggingComponent bucket, KrMachine machine)
    {
        KrMovementComponent? found = null;
        for (Transform part = bucket.Transform; part != machine.MainTransform && part.Parent is { } next; part = next)
            if (part.Object.Get<KrMovementComponent>() is var turns && turns && turns.Swings) found = turns;
        return found;
    }

    // Where it stands, and how far it comes.

    public bool IsDriving => Machine.currentMachineState == KrMachineState.Drive;

    /// <summary>What the arm swings about. Its foot comes along, and is farther from the hole while the bucket is over a truck.</summary>
    public Vector3 Axis => (Swing ? Swing : Boom).Transform.Position;

    /// <summary>Metres from there to which the bucket comes.</summary>
    public float Reach => KrMachineFigures.ReachOf(Pin, Stick.Transform.Position, Foot, Axis);

    /// <summary>Of the boom.</summary>
    private Vector3 Foot => Boom.Transform.Position;

    /// <summary>A backhoe's arm doesn't swing so far round.</summary>
    public bool SwingsTo(Vector3 place)
    {
        const float Widest = 1.4f; // radians
        if (!Swing || !Swing.HasLimits) return true;
        Transform body = Machine.MainTransform!;
        Vector3 foot = body.ToLocalPoint(Swing.Transform.Position);
        Vector2 way = (body.ToLocalPoint(place) - foot).OnMap();
        return MathF.Abs(MathF.Atan2(way.X, MathF.Sign(foot.Z) * way.Y)) <= Widest;
    }

    /// <summary>The arm has come to its end, and would have to swing on to point there.</summary>
    public bool IsSwungOut(Vector3 place)
    {
        const float End = 0.01f, Enough = 0.1f; // share of its way, and radians
        float aside = AsideOf(place);
        return Swing && Swing.HasLimits && (aside > Enough ? Swing.state < End : aside < -Enough && Swing.state > 1 - End);
    }

    /// <summary>Radians by which the arm points to the right of a place.</summary>
    public float AsideOf(Vector3 place) => ArmAim.AngleBetween((Pin - Axis).OnMap(), (place - Axis).OnMap());

    // How its bucket hangs, and what that holds.

    /// <summary>On which the bucket turns.</summary>
    public Vector3 Pin => Bucket.Transform.Position;

    /// <summary>The middle of them.</summary>
    public Vector3 Teeth =>
        Bucket.Transform.ToWorldPoint(Bucket.earthCheckPoints.Aggregate(Vector3.Add) / Bucket.earthCheckPoints.Length);

    /// <summary>Metres from the pin to the teeth.</summary>
    public float Length => Vector3.Distance(Teeth, Pin);

    /// <summary>Metres from the first tooth to the last. They stand farther apart across the bucket than in any other direction.</summary>
    public float Width
    {
        get
        {
            Vector3 least = Bucket.earthCheckPoints[0], most = least;
            foreach (Vector3 tooth in Bucket.earthCheckPoints)
            {
                least = Vector3.Min(least, tooth);
                most = Vector3.Max(most, tooth);
            }
            Vector3 size = most - least;
            return MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        }
    }

    public float Load => Bucket.FillState;

    public bool IsEmpty => Load < LITTLE;

    public bool IsLoaded => Load >= LOADED;

    public bool IsPulledIn => Stick.state < IS_IN;

    public bool IsPushedOut => Stick.state > IS_OUT;

    public bool IsOpen => joint.state > IS_OPEN;

    public bool IsUp => Boom.state > IS_UP;

    /// <summary>It holds what is in it.</summary>
    public bool IsCurled => Lean <= ON_ITS_BACK;

    /// <summary>What is in it falls out.</summary>
    public bool Tips => LeanNow > TIPS;

    /// <summary>Metres between the ground and the teeth if these pointed straight down.</summary>
    public float Room => HeightOver(Pin) - Length;

    /// <summary>Metres from the ground to the lowest tooth.</summary>
    public static float HeightOfTeeth(KrDiggingComponent bucket) =>
        bucket.earthCheckPoints.Min(tooth => HeightOver(bucket.Transform.ToWorldPoint(tooth)));

    public static float HeightOver(Vector3 place) => place.Y - KrTerrainManager.GetTerrainHeightAtPosition(place);

    /// <summary>Where the bucket would bite if the boom were lowered: metres from the boom's foot.</summary>
    public float ReachOnGround =>
        MathF.Sqrt(MathF.Max(0, Vector3.DistanceSquared(Pin, Foot) - MathF.Pow(HeightOnGround - Foot.Y, 2)));

    /// <summary>That place.</summary>
    public Vector3 PlaceOnGround => Foot + ReachOnGround * Vector3.Normalize((Pin - Foot) with { Y = 0 });

    /// <summary>
    /// The height of the pin once the boom is lowered and the teeth are on the ground. That is taken where an arm ends that is level, as it
    /// almost is then. With the ground below the pin as it is now, reach and lean would change while the boom comes down over a hole.
    /// </summary>
    private float HeightOnGround
    {
        get
        {
            Vector3 arm = Pin - Foot;
            return KrTerrainManager.GetTerrainHeightAtPosition(Foot + arm.Length() * Vector3.Normalize(arm with { Y = 0 })) + Length;
        }
    }

    /// <summary>How far the lowered bucket's teeth point away from the digger; radians, less than 0 if they point to it.</summary>
    public float Lean
    {
        get
        {
            float arm = Vector3.Distance(Pin, Foot);
            return LeanNow - AngleAt(Pin.Y) + AngleAt(HeightOnGround); // by which the boom turns on its way down

            float AngleAt(float height) => MathF.Asin(Math.Clamp((height - Foot.Y) / arm, -1, 1));
        }
    }

    private float LeanNow
    {
        get
        {
            Vector3 teeth = Teeth - Pin;
            return MathF.Atan2(Vector3.Dot(teeth, Vector3.Normalize((Pin - Foot) with { Y = 0 })), -teeth.Y);
        }
    }

    // What it notes while he works.

    /// <summary>The ground keeps the bucket from turning until it is lifted.</summary>
    public bool IsWedged => heldJoint.IsHeld;

    /// <summary>The ground, the wall of the hole or a truck's side holds the arm until it is lifted.</summary>
    public bool IsHeld => (IsArmHeld || IsWedged) && !IsUp;

    private bool IsArmHeld => heldStick.IsHeld || heldSwing is { IsHeld: true };

    /// <summary>Pulling brings nothing more into the bucket. Teeth that can't turn in the ground still cut it.</summary>
    public bool IsStopped => IsHeld && (IsArmHeld || !Touches || Slides);

    /// <summary>The boom is down all the way, or lies on something, and the teeth are still not in the ground.</summary>
    public bool ComesNoLower => heldBoom.IsHeld || Boom.state < IS_DOWN;

    /// <summary>High enough to be swung and emptied. A small arm that is folded comes no higher.</summary>
    public bool IsLifted => isLifted.IsOn && !IsHeld && (IsUp || !Touches);

    /// <summary>The teeth are deep enough in the ground for a bite, or it lets them no lower.</summary>
    public bool Touches => cuts.IsOn || hasLanded.IsOn;

    /// <summary>The bucket lies on the ground, and can still be curled there.</summary>
    public bool CanCurl => Room < FREE && !IsCurled && !IsWedged && !Tips;

    /// <summary>On its back a bucket is held by the ground, whatever lever is pushed, until it has room to open.</summary>
    public bool IsOnItsBack => looksUp.IsOn && isLow.IsOn;

    /// <summary>An open bucket only scrapes, also when it has scraped some earth together.</summary>
    public bool Slides => slides.IsOn;

    private void Look()
    {
        heldBoom.Look();
        heldStick.Look();
        heldJoint.Look();
        heldSwing?.Look();
        float room = Room, teeth = HeightOfTeeth(Bucket), lean = Lean;
        if (Bucket.RestsOnGround) restedAt = Clock.Now;
        // The ground lets the boom no lower: the bucket may stand on the rim of the hole, with room below its pin. On its back, it doesn't
        // bite: its teeth look into the air.
        bool canBite = teeth < MOVES || lean > BITES;
        hasLanded.Holds(heldBoom.IsStuck && Bucket.RestsOnGround && canBite, lasts: canBite && Clock.Now <= restedAt + SWAYS);
        isLifted.Holds(room >= LIFTED || IsUp, room >= OPENS || IsUp);
        isLow.Holds(room < FREE, room < OPENS);
        looksUp.Holds(IsEmpty && lean < ON_ITS_BACK, IsEmpty && lean < BITES);
        cuts.Holds(teeth <= -DEEP * Length, teeth <= TOUCHES);
        slides.Holds(!IsLoaded && room < 0 && lean > SLIDES, !IsLoaded && room < FREE && lean > CUTS);
    }

    /// <summary>A part that something was stronger than is held until the bucket has left that place.</summary>
    private sealed class HeldPart(KrMovementComponent part, KrDiggingComponent bucket)
    {
        private readonly Stall stall = new();
        private double until;
        private Vector3 caught;

        public bool IsStuck { get; private set; }

        public bool IsHeld => Clock.Now < until;

        public void Look()
        {
            const float Away = 0.4f, Forgotten = 8; // metres and seconds
            IsStuck = stall.Holds(part);
            if (IsStuck)
            {
                caught = bucket.Transform.Position;
                until = Clock.Now + Forgotten;
            }
            else if (Vector3.Distance(bucket.Transform.Position, caught) > Away) until = 0;
        }
    }
}
