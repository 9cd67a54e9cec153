using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Leads the player's blade along one push after the other. Each is kept until it is done, or he has gone elsewhere.</summary>
internal sealed class NextPush(PlayersDozer dozer)
{
    /// <summary>Metres by which a machine may go away from where it turns.</summary>
    private const float ELSEWHERE = 4;

    /// <summary>
    /// Radians that the machine may point aside when it has turned, before it backs up, and while it pushes: a hint would jump to and fro.
    /// </summary>
    private const float STRAIGHT = 0.07f, SLIGHTLY = 0.2f, SWAYS = 0.35f;

    /// <summary>Metres from a push, or from its beginning, that make no difference.</summary>
    private const float NEAR = 0.6f;

    /// <summary>Seconds until it looks again over ground on which nothing was left: that takes a while.</summary>
    private const float PAUSE = 1;

    public enum Way { Ahead, Left, Right, Back }

    private readonly BestPush best = new();
    private readonly Attention attention = new();
    private double nextLook;
    private bool hasArrived, isTurning, isPushing;

    /// <summary>Metres to where it turns beyond which he has gone elsewhere.</summary>
    private float farthest;

    /// <summary>Null where nothing is left to be pushed.</summary>
    public PushLine? Push { get; private set; }

    private float Left => Vector2.Distance(dozer.Seat, Push!.Value.Stand);

    public Way Find(KrMissionCondition task)
    {
        if (dozer.IsHeldAhead)
        {
            Push = null;
            nextLook = 0;
            return Way.Back;
        }
        if (attention.Resume() || (Push is { } known ? IsOver(known) : Clock.Now >= nextLook))
        {
            Push = best.Find(task, dozer, isPushing);
            nextLook = Clock.Now + PAUSE;
            hasArrived = isTurning = isPushing = false;
            if (Push is not null) farthest = Left + ELSEWHERE;
        }
        return Push is { } next ? Follow(next) : Way.Ahead;
    }

    private Way Follow(PushLine next)
    {
        hasArrived |= Vector2.Dot(next.Stand - dozer.Seat, dozer.Ahead) >= 0;
        if (!hasArrived) return Way.Back;
        float aside = ArmAim.AngleBetween(dozer.Ahead, next.Along);
        isTurning = dozer.TurnsWhereItStands && !(isPushing && dozer.IsLoaded)
            && MathF.Abs(aside) > (isTurning ? STRAIGHT : isPushing ? SWAYS : SLIGHTLY);
        if (isTurning) return aside > 0 ? Way.Left : Way.Right;
        isPushing |= next.DistanceOf(dozer.Place) < NEAR || dozer.IsHeldBehind;
        return isPushing ? Way.Ahead : Way.Back;
    }

    /// <summary>It is done, or he has given it up, or it leads past him: nobody stops at the very place where he should turn.</summary>
    private bool IsOver(PushLine known)
    {
        float way = known.DistanceOf(dozer.Place);
        if (isPushing) return way > known.Length || known.AsideOf(dozer.Place) > dozer.HalfWidth || way > NEAR && dozer.BacksUp;
        return hasArrived ? dozer.Stands && known.AsideOf(dozer.Seat) > NEAR : Left > farthest || dozer.IsHeldBehind;
    }
}
