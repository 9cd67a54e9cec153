using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The crane in which the player sits, and how it is brought where it has to go.</summary>
/// <param name="axis">What it swings about.</param>
internal abstract class PlayersCrane(KrMachine machine, KrHookComponent hook, Transform axis)
{
    /// <summary>Metres to the side within which a hook finds the piece below it.</summary>
    public const float ASIDE = 0.7f;

    /// <summary>Metres by which hook or load may hang to the side of their goal.</summary>
    private const float BESIDE = 0.45f;

    /// <summary>Metres to a goal from which on the player sees himself what stands beside it.</summary>
    protected const float NEAR = 3;

    private readonly KrHookMovementComponent winch = machine.GetInChildren<KrHookMovementComponent>()!;
    private double nextLook;
    private bool isWayBarred;

    protected SwingRoom Room { get; } = new(machine, axis);

    protected KrMachine Machine { get; } = machine;

    public KrHookComponent Hook { get; } = hook;

    /// <param name="before">The last one, which is still known if he has stayed in it.</param>
    /// <returns>Null if he sits in none. A drill has a hook, too, but only for its casings.</returns>
    public static PlayersCrane? Find(PlayersCrane? before)
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !machine) return null;
        if (machine.drillingPipeConnectorComponents.Length > 0) return null;
        if (before is not null && before.Machine == machine && before.Hook) return before;
        KrHookComponent? hook = machine.GetInChildren<KrHookComponent>();
        if (!hook) return null;
        return TruckCrane.Fits(machine) ? new TruckCrane(machine, hook) : new BoomCrane(machine, hook);
    }

    protected static KrMovementComponent? Part(KrMachine machine, string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(part => part.Name == name);

    /// <summary>All whose names begin like that, such as the sections of a boom.</summary>
    protected static KrMovementComponent[] Parts(KrMachine machine, string name) => [.. machine.machineComponents
        .OfType<KrMovementComponent>().Where(part => part.Name.StartsWith(name, StringComparison.Ordinal))];

    /// <summary>A crane that carries no goods itself has been brought to a site, to lift what comes there on trucks.</summary>
    public static bool WaitsNear(Vector3 site)
    {
        const float Near = 40;
        return Array.Exists(KrMachineManager.Instance.AllMachineData, entry => entry.IsInCompany && entry.machineInstance is var crane
            && crane && !crane.CargoArea && crane.drillingPipeConnectorComponents.Length == 0 && crane.GetInChildren<KrHookComponent>()
            && KrUtil.Distance2d(crane.GetPosition(), site) < Near);
    }

    /// <summary>What hangs on the hook.</summary>
    public KrCargoObject? Load => Hook.HasConnectedCargo && Hook.ConnectedCargo is var load && load ? load : null;

    public bool IsStrongEnoughFor(string cargo) =>
        KrCargoManager.Instance.GetCargoData(cargo) is { } piece && (piece.cargoRank & Hook.cargoRank) != 0;

    public bool IsDriving => Machine.currentMachineState == KrMachineState.Drive;

    /// <summary>It won't drive like that.</summary>
    public bool IsUnfolded => !IsDriving && !When.IsFolded;

    /// <summary>The hook hangs from it.</summary>
    public Vector3 Tip => winch.ropeStart!.Position;

    /// <summary>The hook is as near to the crane's tip as it comes.</summary>
    protected bool IsWoundUp => Vector3.Distance(Tip, winch.Transform.Position) < winch.minBoomHookDistance + 0.1f;

    public Vector3 LowerEnd => Hook.Transform.ToWorldPoint(Hook.ropeOffset);

    /// <summary>Whether hook and load come to a place from where the crane stands.</summary>
    public abstract bool Reaches(Vector3 place);

    /// <summary>What has to be done before the hook can go anywhere.</summary>
    public virtual Word? GetReady()
    {
        if (When.AreLegsMoving) return KrText.Hint_legsMove;
        if (!IsDriving) return null;
        return LegRoom.IsUnder(Machine) ? KrText.Hint_craneReady : KrText.legWithoutGround;
    }

    /// <summary>What to do before the machine can drive away.</summary>
    public Word? PackUp()
    {
        if (IsUnfolded) return KrText.Hint_packUp;
        return IsDriving ? null : KrText.Hint_driveOff;
    }

    /// <summary>Lifts the hook, or what hangs on it, clear of all that is in its way to a place.</summary>
    public abstract Word? Clear(Vector3 goal);

    /// <summary>Brings it over the place, which way it is wrong.</summary>
    /// <param name="there">What is at the place.</param>
    /// <returns>Null when it hangs well enough.</returns>
    public abstract Word? GoOver(Vector3 goal, Destination there);

    /// <summary>An empty hook hangs beside a piece, lower than its top: on the way there it would be drawn through that.</summary>
    /// <param name="room">Metres by which it has to hang higher.</param>
    protected bool HangsBeside(Vector3 mark, float room = 0)
    {
        const float BesidePiece = 6;
        return !Load && KrUtil.Distance2d(Hook.Transform.Position, mark) is > ASIDE and < BesidePiece && LowerEnd.Y < mark.Y + room;
    }

    /// <summary>Lifts hook or load over what stands in its way.</summary>
    protected Word? LiftOver(Vector3 goal)
    {
        if (!IsWayBarred(goal) || Lift() is not { } lift) return null;
        return lift.Text == KrText.Crane_lift ? KrText.Crane_liftOver : lift;
    }

    /// <summary>The winch is the quickest.</summary>
    protected virtual Word? Lift() => IsWoundUp ? null : KrText.Crane_lift;

    /// <summary>
    /// What hangs from the boom would meet something on its way. Who lifts it brings it well over that. A load's neighbours are left to the
    /// player: he comes down there.
    /// </summary>
    private bool IsWayBarred(Vector3 goal)
    {
        const float Pause = 0.4f, Well = 1, HalfHook = 0.3f, Most = 1.5f; // seconds, and metres
        if (Clock.Now < nextLook) return isWayBarred; // nothing there moves fast
        nextLook = Clock.Now + Pause;
        Vector3 end = Load is var load && load ? load.Transform.Position : LowerEnd;
        if (isWayBarred) end.Y -= Well;
        Vector3 size = load && load.cargoTrigger ? load.cargoTrigger.Size : Vector3.Zero;
        float half = Math.Clamp(MathF.Max(size.X, size.Z) / 2, HalfHook, Most), near = load ? NEAR : ASIDE;
        KrCargoObject? meant = load ? load : Hook.Sought?.obj;
        return isWayBarred = Room.IsWayBarred(end + Vector3.UnitY, goal, near, TurnTo(goal), half, meant);
    }

    /// <summary>What is brought over the goal.</summary>
    protected virtual Vector3 Led => Hook.Transform.Position;

    /// <summary>Where the boom points on the map: to what it leads, which lags behind, or ahead while that hangs over its axis.</summary>
    protected Vector2 Direction
    {
        get
        {
            const float OverAxis = 2.5f;
            Vector2 way = (Led - axis.Position).OnMap();
            return Vector2.Normalize(way.Length() > OverAxis ? way : axis.Forward.OnMap());
        }
    }

    /// <summary>Metres by which it may hang before the goal, or beyond.</summary>
    protected virtual float Along => 0.55f;

    /// <summary>Metres by which it may miss a place. A narrow load that is down beside its picture has to touch that at least.</summary>
    private float Slack(Vector3 place, float usual)
    {
        const float Down = 0.1f;
        return Load is var load && load && load.cargoTrigger is var box && box && load.Transform.Position.Y < place.Y + Down
            ? MathF.Min(usual, MathF.Min(box.Size.X, box.Size.Z)) : usual;
    }

    protected float FromAxis(Vector3 place) => KrUtil.Distance2d(axis.Position, place);

    /// <summary>Radians to a place on the shorter way; to the right above 0.</summary>
    protected float TurnTo(Vector3 place) => ArmAim.AngleBetween((place - axis.Position).OnMap(), Direction);

    /// <summary>Metres by which a place lies to the right of the boom, or to the left below 0; 0 when that is well enough.</summary>
    protected float SideTo(Vector3 place)
    {
        Vector2 ahead = Direction, right = new(ahead.Y, -ahead.X);
        float aside = ArmAim.Aside((place - axis.Position).OnMap(), ahead) - Vector2.Dot((Led - axis.Position).OnMap(), right);
        return MathF.Abs(aside) > Slack(place, BESIDE) ? aside : 0;
    }

    /// <summary>Metres that hook or load have to come out, or in when below 0; 0 when they hang well enough.</summary>
    protected float MissingTo(Vector3 place)
    {
        float missing = FromAxis(place) - Vector2.Dot((Led - axis.Position).OnMap(), Direction);
        return MathF.Abs(missing) > Slack(place, Along) ? missing : 0;
    }

    /// <summary>The empty hook hangs over a piece, too high to take it.</summary>
    public bool IsTooHighFor(Vector3 mark) => LowerEnd.Y > mark.Y && KrUtil.Distance2d(LowerEnd, mark) < ASIDE;
}
