using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The crane in which the player sits, and how it is brought where it has to go.</summary>
/// <param name="section">With what the names of those parts begin that slide out of each other.</param>
internal abstract class PlayersCrane(KrMachine machine, KrHookComponent hook, string section)
{
    /// <summary>Metres to the side within which a hook finds the piece below it.</summary>
    public const float ASIDE = 0.7f;

    /// <summary>Metres to a goal from which on the player sees himself what stands beside it.</summary>
    protected const float NEAR = 3;

    private readonly KrHookMovementComponent winch = machine.GetInChildren<KrHookMovementComponent>()!;
    private readonly Latch isLow = new();
    private double nextLook;
    private bool isWayBarred;

    protected SwingRoom Room { get; } = new(machine);

    protected KrMachine Machine { get; } = machine;

    public KrHookComponent Hook { get; } = hook;

    protected KrMovementComponent[] Sections { get; } = [.. machine.machineComponents
        .OfType<KrMovementComponent>().Where(part => part.Name.StartsWith(section, StringComparison.Ordinal))];

    /// <param name="before">The last one, which is still known if he has stayed in it.</param>
    /// <returns>Null if he sits in none. A drill has a hook, too, but only for its casings.</returns>
    public static PlayersCrane? Find(PlayersCrane? before)
    {
        if (KrMachineManager.CurrentMachine is not { drillingPipeConnectorComponents: [] } machine) return null;
        if (before is not null && before.Machine == machine && before.Hook) return before;
        if (machine.GetInChildren<KrHookComponent>() is var hook && !hook) return null;
        return TruckCrane.Fits(machine) ? new TruckCrane(machine, hook) : new BoomCrane(machine, hook);
    }

    public static KrMovementComponent? Part(KrMachine machine, string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(part => part.Name == name);

    /// <summary>What hangs on the hook.</summary>
    public KrCargoObject? Load => Hook.HasConnectedCargo && Hook.ConnectedCargo is var load && load ? load : null;

    public bool IsStrongEnoughFor(string cargo) =>
        KrCargoManager.Instance.GetCargoData(cargo) is { } piece && (piece.cargoRank & Hook.cargoRank) != 0;

    public bool IsDriving => Machine.currentMachineState == KrMachineState.Drive;

    /// <summary>The hook hangs from it.</summary>
    public Vector3 Tip => winch.ropeStart!.Position;

    public Vector3 LowerEnd => Hook.Transform.ToWorldPoint(Hook.ropeOffset);

    /// <summary>Whether hook and load come to a place from where the crane stands.</summary>
    public bool Reaches(Vector3 place) => FromAxis(place) <= ReachAt(place.Y);

    /// <summary>Where a load is brought that has to lie in a place: over its middle.</summary>
    public virtual Vector3 PlaceToSetDown(Transform picture) => picture.Position;

    /// <summary>Metres from the crane's axis to which they come at a height.</summary>
    public abstract float ReachAt(float height);

    /// <summary>Metres by which the sections can still come out of each other.</summary>
    protected float LeftToSlide => Sections.Sum(WayLeft);

    /// <summary>Metres by which a part can still slide out.</summary>
    public static float WayLeft(KrMovementComponent part) => (1 - part.state) * (part.highLimit - part.lowLimit);

    /// <summary>What has to be done before the hook can go anywhere.</summary>
    public virtual Word? GetReady()
    {
        if (When.AreLegsMoving) return KrText.Hint_legsMove;
        if (!IsDriving) return null;
        return LegRoom.IsUnder(Machine) ? KrText.Hint_craneReady : LegRoom.WayOut(Machine);
    }

    /// <summary>What to do before the machine can drive away.</summary>
    /// <param name="fold">Told while its crane isn't folded.</param>
    /// <param name="start">Told while it is ready to work.</param>
    public Word? PackUp(KrText fold = KrText.Hint_packUp, KrText start = KrText.Hint_driveOff) =>
        IsDriving ? null : When.ToDriveOff(fold, start);

    /// <summary>Lifts the hook, or what hangs on it, before it goes to a place.</summary>
    public virtual Word? Clear(Vector3 goal)
    {
        bool leans = Hook.IsLoadTouching && (!ComesDown(goal) || StandsBeside(goal));
        return isLow.Holds(leans || HangsLow(goal, isLifting: false), Hook.IsLoadTouching || HangsLow(goal, isLifting: true))
            ? Lift(goal, KrText.Crane_lift) : null;
    }

    /// <summary>A load that came down beside its place holds the crane: no boom lets its hook sink onto what stands.</summary>
    private bool StandsBeside(Vector3 goal) => Hook.IsLoadCaught || Hook.IsRopeSlack && WayTo(goal) is not (0, 0);

    /// <summary>The hook is so near to its goal that a load may touch what is there.</summary>
    private bool ComesDown(Vector3 goal)
    {
        const float Near = 2;
        return KrUtil.Distance2d(goal, Hook.Transform.Position) <= Near;
    }

    /// <summary>Lower than it has to be on its way.</summary>
    /// <param name="isLifting">Who has begun to lift it goes on until it is well clear.</param>
    protected abstract bool HangsLow(Vector3 goal, bool isLifting);

    /// <summary>Until it comes down at its goal, a load would drag along the ground or catch on an edge.</summary>
    /// <param name="height">Metres by which it has to hang higher than its goal.</param>
    protected bool Drags(KrCargoObject load, Vector3 goal, float height) =>
        !ComesDown(goal) && load.Transform.Position.Y - goal.Y < height;

    /// <summary>An empty hook hangs beside a piece, lower than its top: on the way there it would be drawn through that.</summary>
    /// <param name="room">Metres by which it has to hang higher.</param>
    protected bool HangsBeside(Vector3 mark, float room) =>
        KrUtil.Distance2d(Hook.Transform.Position, mark) > ASIDE && LowerEnd.Y < mark.Y + room;

    /// <summary>The winch is the quickest, until the hook is as near to the crane's tip as it comes: then it rises with that.</summary>
    private Word? Lift(Vector3 goal, KrText text)
    {
        bool isAtTip = Vector3.Distance(Tip, winch.Transform.Position) < winch.minBoomHookDistance + 0.1f;
        return (isAtTip ? KeyToRaiseTip(goal) : "LeverUp") is { } key ? Word.Named(text, key) : null;
    }

    /// <returns>Null when the tip is as high as it comes.</returns>
    protected abstract string? KeyToRaiseTip(Vector3 goal);

    /// <summary>Brings it over the place, which way it is wrong.</summary>
    /// <returns>Null when it hangs well enough.</returns>
    public Word? GoOver(Vector3 goal)
    {
        const float Pause = 0.4f; // seconds: the way is long to look along, and nothing there moves fast
        var (side, missing) = WayTo(goal);
        if (Clock.Now >= nextLook)
        {
            nextLook = Clock.Now + Pause;
            isWayBarred = IsWayBarred(goal);
            LookAhead(side == 0 ? 0 : TurnTo(goal), missing);
        }
        if (isWayBarred && Lift(goal, KrText.Crane_liftOver) is { } lift) return lift with { LeadsArmPast = true };
        return Move(goal, side, missing);
    }

    /// <summary>
    /// What hangs from the boom would meet something on its way. Who lifts it brings it well over that. A load's neighbours are left to the
    /// player: he comes down there.
    /// </summary>
    private bool IsWayBarred(Vector3 goal)
    {
        const float Well = 1, HalfHook = 0.3f, Most = 1.5f; // metres
        Vector3 end = Load is var load && load ? load.Transform.Position : LowerEnd;
        if (!isWayBarred) end.Y += Well;
        end += MathF.Max(0, SwingsFrom(goal) - FromAxis(end)) * new Vector3(Direction.X, 0, Direction.Y);
        Vector3 size = load && load.cargoTrigger ? load.cargoTrigger.Size : Vector3.Zero;
        float half = Math.Clamp(MathF.Max(size.X, size.Z) / 2, HalfHook, Most);
        return Room.IsWayBarred(end, goal, load ? NEAR : ASIDE, TurnTo(goal), half, load ? load : Hook.Sought?.obj);
    }

    /// <summary>Metres from the crane's axis to which hook or load come out before they swing to a goal.</summary>
    protected virtual float SwingsFrom(Vector3 goal) => 0;

    /// <summary>Looks whether the boom itself would meet something.</summary>
    /// <param name="turn">Radians to the goal.</param>
    /// <param name="missing">Metres by which the hook has to come out.</param>
    protected virtual void LookAhead(float turn, float missing) { }

    /// <param name="side">Metres to the right, or to the left below 0.</param>
    /// <param name="missing">Metres out, or in below 0.</param>
    protected abstract Word? Move(Vector3 goal, float side, float missing);

    protected static Word OutOrIn(float missing, string key) =>
        Word.Named(missing > 0 ? KrText.Crane_out : KrText.Crane_in, key) with { MovesHook = true };

    /// <param name="side">Above 0 to the right.</param>
    public static Word TurnBy(float side) =>
        Word.Named(KrText.Crane_turn, Word.TurnKey(side)) with { MovesHook = true, TextWithPiece = KrText.Crane_turnTo };

    /// <summary>Where the boom points on the map.</summary>
    protected Vector2 Direction => Vector2.Normalize(Room.Axis.Forward.OnMap());

    protected float FromAxis(Vector3 place) => KrUtil.Distance2d(Room.Axis.Position, place);

    /// <summary>Radians to a place on the shorter way; to the right above 0.</summary>
    private float TurnTo(Vector3 place) => ArmAim.AngleBetween((place - Room.Axis.Position).OnMap(), Direction);

    /// <summary>Metres by which a place lies to the right of the tip, and by which that has to come out; 0 for well enough.</summary>
    protected (float Side, float Missing) WayTo(Vector3 place)
    {
        const float Usual = 0.45f, Down = 0.1f;
        float room = Usual;
        bool isDown = false;
        if (Load is var load && load && load.cargoTrigger)
        {
            room = MathF.Min(Usual, MathF.Min(load.cargoTrigger.Size.X, load.cargoTrigger.Size.Z)); // it has to touch its picture at least
            isDown = load.Transform.Position.Y < place.Y + Down;
        }
        Vector2 ahead = Direction, right = new(ahead.Y, -ahead.X), way = (place - Room.Axis.Position).OnMap();
        Vector2 led = ((isDown ? Hook.Transform.Position : Tip) - Room.Axis.Position).OnMap();
        float side = ArmAim.Aside(way, ahead) - Vector2.Dot(led, right), missing = way.Length() - Vector2.Dot(led, ahead);
        return (MathF.Abs(side) > room ? side : 0, MathF.Abs(missing) > room ? missing : 0);
    }

    /// <summary>The empty hook hangs over a piece, too high to take it.</summary>
    public bool IsTooHighFor(Vector3 mark) => LowerEnd.Y > mark.Y && KrUtil.Distance2d(LowerEnd, mark) < ASIDE;
}
