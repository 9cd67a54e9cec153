using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Leads the player's blade along one push after the other. Each is kept until it is done, or he has gone elsewhere.</summary>
internal sealed class NextPush
{
    /// <summary>Metres by which a machine may go away from where it turns.</summary>
    private const float ELSEWHERE = 4;

    /// <summary>Radians beside the push from which on he has to turn, and from which on he can steer into it as he drives.</summary>
    private const float ASIDE = 0.32f, SLIGHTLY = 0.09f;

    /// <summary>Seconds until a hint is gone and somebody lets go of its key: meanwhile the machine turns on.</summary>
    private const float REACTS = 0.75f;

    /// <summary>Metres from the beginning of a push that make no difference.</summary>
    private const float NEAR = 0.6f;

    /// <summary>Seconds until it looks again over ground on which nothing was left: that takes a while.</summary>
    private const float PAUSE = 1;

    public enum Way { Ahead, Left, Right, Back }

    private readonly BestPush best = new();
    private readonly Attention attention = new();
    private readonly Latch isToTheRight = new(), isToTheLeft = new();
    private readonly Gain gain = new();
    private double nextLook;

    /// <summary>The machine is where it turns, has set out along the push, and has its blade at the beginning.</summary>
    private bool hasArrived, isUnderWay, isPushing;

    /// <summary>Metres to where it turns beyond which he has gone elsewhere.</summary>
    private float farthest;

    public PlayersDozer Dozer { get; } = new();

    /// <summary>It lies still until it is done. Null where nothing is left to be pushed.</summary>
    public PushLine? Push { get; private set; }

    private float Left => Vector2.Distance(Dozer.Seat, Push!.Value.Stand);

    public Way Find(KrMissionCondition task)
    {
        if (Dozer.IsHeldAhead)
        {
            Push = null;
            nextLook = 0;
            return Way.Back;
        }
        bool takesEarth = gain.Continues(task.Progress) && Dozer.GoesAhead && Dozer.TurnsWhereItStands;
        bool isDue = attention.Resume() || (Push is { } known ? IsOver(known) : Clock.Now >= nextLook);
        if (isDue && !(takesEarth && Push is not null)) Choose(task);
        if (takesEarth) hasArrived = isUnderWay = isPushing = true; // nobody is called back from a good push, wherever he began it
        return Push is { } next ? Follow(next) : Way.Ahead;
    }

    private Way Follow(PushLine next)
    {
        hasArrived |= Vector2.Dot(next.Stand - Dozer.Rest, Dozer.Ahead) >= 0;
        if (!hasArrived) return Way.Back;
        return (isUnderWay ? null : Turn(next)) ?? Go(next);
    }

    private void Choose(KrMissionCondition task)
    {
        Push = best.Find(task, Dozer, isPushing);
        nextLook = Clock.Now + PAUSE;
        hasArrived = isUnderWay = isPushing = false;
        if (Push is not null) farthest = Left + ELSEWHERE;
    }

    /// <summary>Whoever has turned too far is told to turn back. Wheels turn on the way.</summary>
    private Way? Turn(PushLine next)
    {
        if (Dozer.TurnsWhereItStands)
        {
            float aside = ArmAim.AngleBetween(Dozer.Ahead, next.Along), soon = aside + REACTS * Dozer.Machine.TurnSpeed;
            if (isToTheRight.Holds(aside > ASIDE, soon > SLIGHTLY)) return Way.Left;
            if (isToTheLeft.Holds(-aside > ASIDE, -soon > SLIGHTLY)) return Way.Right;
            if (Dozer.Machine.IsTurning) return null;
        }
        isUnderWay = !Dozer.Stands;
        return null;
    }

    private Way Go(PushLine next)
    {
        isPushing |= next.DistanceOf(Dozer.Place) < NEAR || Dozer.IsHeldBehind;
        return isPushing ? Way.Ahead : Way.Back;
    }

    /// <summary>He has turned as he was told, and would push past the arrow: he had rolled on.</summary>
    private bool IsBeside(PushLine known) => Dozer.TurnsWhereItStands && Dozer.Stands && !Dozer.Machine.IsTurning
        && MathF.Abs(ArmAim.AngleBetween(Dozer.Ahead, known.Along)) < ASIDE && known.AsideOf(Dozer.Seat) > Dozer.HalfWidth / 2;

    /// <summary>It is done, or he has given it up, or gone elsewhere.</summary>
    private bool IsOver(PushLine known)
    {
        if (!hasArrived) return Left > farthest || Dozer.IsHeldBehind;
        // On wheels nobody gets onto a line beside which he has stopped.
        if (!isPushing && !Dozer.TurnsWhereItStands) return Dozer.Stands && known.AsideOf(Dozer.Seat) > NEAR;
        if (!isUnderWay) return Left > farthest || IsBeside(known);
        float way = known.DistanceOf(Dozer.Place);
        return known.AsideOf(Dozer.Seat) > Dozer.HalfWidth || isPushing && (way > known.Length || way > NEAR && Dozer.BacksUp);
    }
}
