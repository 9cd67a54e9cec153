using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Leads the player's blade along one push after the other.</summary>
internal sealed class NextPush(PlayersDozer dozer)
{
    /// <summary>Metres from where it turns at which a machine is there, and beside its way at which he has gone elsewhere.</summary>
    private const float ARRIVED = 2, ELSEWHERE = 3;

    /// <summary>
    /// Radians that the machine may point aside when it has turned, before it backs up, and while it pushes: a hint would jump to and fro.
    /// </summary>
    private const float STRAIGHT = 0.07f, SLIGHTLY = 0.17f, SWAYS = 0.35f;

    /// <summary>Seconds until it looks again over ground on which nothing was left: that takes a while.</summary>
    private const float PAUSE = 1;

    public enum Way { Ahead, Left, Right, Back, There }

    private readonly BestPush best = new();
    private readonly Attention attention = new();
    private PushLine? push;
    private double nextLook;
    private bool hasArrived, isTurning, isPushing;

    /// <summary>Where the machine has to go first.</summary>
    public Vector2 Stand => push!.Value.Stand;

    public Way Find(KrMissionCondition task)
    {
        if (dozer.IsHeldAhead)
        {
            push = null;
            nextLook = 0;
            return Way.Back;
        }
        if (attention.Resume() || (push is { } known ? IsOver(known) : Clock.Now >= nextLook))
        {
            push = best.Find(task, dozer);
            nextLook = Clock.Now + PAUSE;
            hasArrived = isTurning = isPushing = false;
        }
        return push is { } next ? Follow(next) : Way.Ahead;
    }

    private Way Follow(PushLine next)
    {
        hasArrived |= Vector2.Distance(dozer.Machine.GetPosition().OnMap(), next.Stand) < ARRIVED;
        if (!hasArrived) return Way.There;
        float aside = ArmAim.AngleBetween(dozer.Ahead, next.Along);
        bool hasTurned = isTurning;
        isTurning = MathF.Abs(aside) > (isTurning ? STRAIGHT : isPushing ? SWAYS : SLIGHTLY);
        if (isTurning) return aside > 0 ? Way.Left : Way.Right;
        if (hasTurned) push = next = next.Through(dozer.Place); // wheels turn in a bend
        isPushing |= next.DistanceOf(dozer.Place) <= 0 || dozer.IsHeldBehind;
        return isPushing ? Way.Ahead : Way.Back;
    }

    private bool IsOver(PushLine known) => isPushing && known.DistanceOf(dozer.Place) > known.Length
        || hasArrived && !isTurning && known.AsideOf(dozer.Place) > ELSEWHERE;
}
