using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Leads the player's blade along one push after the other. Each is kept until it is done, or he has gone elsewhere.</summary>
internal sealed class NextPush(PlayersDozer dozer)
{
    /// <summary>Metres from where it turns at which a machine is there, and by which he may go away from there.</summary>
    private const float ARRIVED = 2, ELSEWHERE = 3;

    /// <summary>
    /// Radians that the machine may point aside when it has turned, before it backs up, and while it pushes: a hint would jump to and fro.
    /// </summary>
    private const float STRAIGHT = 0.07f, SLIGHTLY = 0.2f, SWAYS = 0.35f;

    /// <summary>Seconds until it looks again over ground on which nothing was left: that takes a while.</summary>
    private const float PAUSE = 1;

    public enum Way { Ahead, Left, Right, Back, There }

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
        hasArrived |= next.IsBehind ? Vector2.Dot(next.Stand - dozer.Seat, dozer.Ahead) >= 0 : Left < ARRIVED;
        if (!hasArrived) return next.IsBehind ? Way.Back : Way.There;
        float aside = ArmAim.AngleBetween(dozer.Ahead, next.Along);
        bool hasTurned = isTurning;
        isTurning = MathF.Abs(aside) > (isTurning ? STRAIGHT : isPushing ? SWAYS : SLIGHTLY) && !(isPushing && dozer.IsLoaded);
        if (isTurning) return aside > 0 ? Way.Left : Way.Right;
        if (hasTurned) Push = next = next.Through(dozer.Place); // wheels turn in a bend
        isPushing |= next.DistanceOf(dozer.Place) <= 0 || dozer.IsHeldBehind;
        return isPushing ? Way.Ahead : Way.Back;
    }

    private bool IsOver(PushLine known) => hasArrived
        ? isPushing && known.IsLeftBy(dozer.Place) || !isTurning && known.IsBeside(dozer.Place)
        : Left > farthest || known.IsBehind && dozer.IsHeldBehind;
}
