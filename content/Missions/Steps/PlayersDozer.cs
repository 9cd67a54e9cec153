using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The machine with a blade in which the player sits, as hints ask about it.</summary>
internal sealed class PlayersDozer
{
    /// <summary>Metres over the wanted ground from which on the blade leaves too much, and at which it is down.</summary>
    private const float HIGH = 0.08f, DOWN = 0.01f;

    /// <summary>Metres below it at which the machine hardly gets on, and at which the blade is up again.</summary>
    private const float DEEP = -0.35f, UP = -0.12f;

    /// <summary>Metres over the tracks at which it drags earth back, and at which it does no more.</summary>
    private const float DRAGS = 0.03f, CLEAR = 0.1f;

    /// <summary>The share of its way at which it comes no lower.</summary>
    private const float LOWEST = 0.02f;

    /// <summary>The share of a full heap that a turning blade would spread over the ground.</summary>
    private const float LOADED = 0.1f;

    /// <summary>Km/h at which a machine has got away from what held it, and below which it stands.</summary>
    private const float GOT_AWAY = 2, STANDS = 0.5f;

    private readonly Latch isHigh = new(), isDeep = new(), isHeldAhead = new(), isHeldBehind = new(), isLow = new();

    private KrFlattenComponent? blade;

    public KrFlattenComponent Blade => blade!;

    public KrMachine Machine => Blade.machine;

    /// <summary>Where the machine is on the map.</summary>
    public Vector2 Seat => Machine.GetPosition().OnMap();

    /// <summary>Where it comes to rest when the player is told to stop.</summary>
    public Vector2 Rest => Seat + ArmReach.WayToStop(Machine).OnMap();

    /// <summary>Where the blade is on the map.</summary>
    public Vector2 Place => Blade.Transform.Position.OnMap();

    public Vector2 Ahead => Machine.MainTransform!.Forward.OnMap();

    /// <summary>Something stands in its way, or it is stuck in earth, until it has got away from there.</summary>
    public bool IsHeldAhead => isHeldAhead.Holds(Machine.IsStuck && !Machine.IsInReverse, Machine.AbsCurrentSpeed < GOT_AWAY);

    public bool IsHeldBehind => isHeldBehind.Holds(Machine.IsStuck && Machine.IsInReverse, Machine.AbsCurrentSpeed < GOT_AWAY);

    public bool Stands => Machine.AbsCurrentSpeed < STANDS;

    public bool BacksUp => Machine.IsInReverse && !Stands;

    public bool GoesAhead => !Machine.IsInReverse && !Stands;

    /// <summary>Earth lies before the blade. Where it backs up, that stays.</summary>
    public bool IsLoaded => Blade.Load > LOADED;

    public bool IsBladeLow => isLow.Holds(Blade.Height < DRAGS, Blade.Height < CLEAR);

    public bool IsRipping => When.PlayersPart<KrRipComponent>() is var ripper && ripper && ripper.IsRipping;

    /// <summary>Looks again in which machine he sits.</summary>
    /// <returns>Whether it has a blade.</returns>
    public bool Find()
    {
        blade = FindBlade();
        return blade;
    }

    public static bool IsPlayersSeat => FindBlade();

    private static KrFlattenComponent? FindBlade() =>
        KrMachineManager.CurrentMachine is { } machine ? KrFlattenComponent.Of(machine) : null;

    /// <summary>Only tracks do.</summary>
    public bool TurnsWhereItStands => Machine.driveType == KrMachineDriveType.Track;

    /// <summary>Metres from the middle of the machine.</summary>
    public float ToBlade => Vector2.Distance(Place, Seat);

    /// <summary>Metres from the middle of the blade to its end.</summary>
    public float HalfWidth => Blade.points.Max(static point => point.X);

    /// <summary>Brings the edge to the height of the wanted ground. Null when it is there, or as low as it comes.</summary>
    public Word? SetHeight()
    {
        if (Blade.HeightOverGoal is not { } height) return Blade.IsRaised ? KrText.Hint_lowerBlade : null;
        bool canSink = Blade.movementComponent is var lift && lift && lift.state > LOWEST;
        if (isHigh.Holds(canSink && height > HIGH, canSink && height > DOWN)) return KrText.Hint_lowerBlade;
        return isDeep.Holds(height < DEEP, height < UP) ? KrText.Hint_raiseBlade : null;
    }
}
