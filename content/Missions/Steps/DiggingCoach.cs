using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is dug and a truck beside it is loaded.</summary>
internal sealed class DiggingCoach : HintGuide
{
    /// <summary>
    /// Metres from the ground below a truck to the bucket's pin: it clears the truck's side, it is at a good height, and from where an arm
    /// that is pushed out would tip the load on the way.
    /// </summary>
    private const float CLEAR_OF_BED = 2.7f, OVER_BED = 3.4f, TOO_HIGH = 4.2f;

    /// <summary>Metres a second by which an arm rises that is pushed out.</summary>
    private const float RISES = 0.3f;

    /// <summary>The share of its way at which the boom is up.</summary>
    internal const float IS_UP = 0.9f;

    /// <summary>The share of its way at which the stick no longer counts as pushed out: it gives way while the boom comes down.</summary>
    private const float NO_LONGER_OUT = 0.8f;

    /// <summary>How many times as high an arm may come that has been lowered: it rises again while it is pushed out.</summary>
    private const float ONCE_LOWERED = 2;

    private readonly Digger digger;
    private readonly Vector2 hole;
    private readonly MachineID truck;
    private readonly Bites bites;
    private readonly Lever lift, rise, lower;
    private readonly Func<KrMissionCondition, float?> aside;
    private readonly Func<KrMissionCondition, Word?> swing;
    private readonly Situation isBeside, isOut;
    private readonly Func<KrMissionCondition, KrText?> spilt;

    public DiggingCoach(Digger digger, Vector2 hole, MachineID truck)
    {
        this.digger = digger;
        this.hole = hole;
        this.truck = truck;
        bites = new(digger, hole);
        Func<KrMissionCondition, float?> height = When.HeightOverTruck(digger.Machine, digger.Bucket, truck);
        lift = new(height, CLEAR_OF_BED, OVER_BED, float.MaxValue, Lever.LIFTS);
        rise = new(height, CLEAR_OF_BED, OVER_BED, float.MaxValue, RISES);
        lower = new(height, float.MinValue, OVER_BED, TOO_HIGH, Lever.LIFTS) { EaseOnceSet = ONCE_LOWERED };
        aside = When.AsideOfBed(digger, truck);
        isBeside = When.NotOver(digger.Machine, digger.Bucket, truck);
        isOut = When.From(static _ => BucketOnGround.IsPushedOut, When.Before(digger.Machine, digger.Stick, NO_LONGER_OUT));
        swing = Lever.Swing(KrText.Hint_swingOver, aside, isBeside, isStrict: true);
        spilt = When.Spilt(digger, truck);
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (KrMachineManager.CurrentMachineID == truck && BringTruck(task) is { } bring) return bring;
        if (KrMachineManager.CurrentMachineID != digger.Machine) return KrText.Hint_digger;
        if (bites.Approach(task) is { } approach) return approach;
        bool hasLoad = bites.HasLoad(task);
        if (hasLoad && MoveTruck(task) is { } move) return move with { IsSpot = true }; // the digger isn't led there
        if (spilt(task) is { } whereItFell) return whereItFell;
        if (hasLoad) return BringOver(task) ?? bites.Empty(task);
        return !isBeside(task) && lift.IsLess(task) ? KrText.Hint_liftEmpty : bites.Fill(task); // it would catch the truck's side
    }

    private Word? BringTruck(KrMissionCondition task) => When.Far(truck, hole, Bites.ARRIVED * 2)(task)
        ? Word.To(When.OnSite(task, hole), KrText.Hint_toHole) : MoveTruck(task);

    /// <summary>Shows where the truck has to stand. Null when the arm comes to it.</summary>
    private Word? MoveTruck(KrMissionCondition task)
    {
        bool isFar = !When.Far(digger.Machine, hole, Bites.ARRIVED)(task) && When.OutOfReach(digger, truck)(task);
        if (!isFar && !IsSwungOut(task)) return null;
        return new Word(isFar ? KrText.Hint_truckFar : KrText.Hint_truckAside)
        {
            Goal = TruckStand.Find(task, digger, hole, truck).position,
            Stand = () => TruckStand.OutlineOf(task, digger, hole, truck),
        };
    }

    /// <summary>At its end, the arm may already point over the bed: then it only has to be pushed out.</summary>
    private bool IsSwungOut(KrMissionCondition task) =>
        bites.HasLoad(task) && isBeside(task) && !IsShort(task) && When.SwungOut(digger, aside)(task);

    private bool IsShort(KrMissionCondition task) => isBeside(task) && When.MissesBed(digger, truck, isBeyond: false)(task);

    /// <summary>Brings the load over the truck's bed. Null when it is there, high enough or not: it can be emptied.</summary>
    private Word? BringOver(KrMissionCondition task)
    {
        bool comesOver = isBeside(task);
        if (comesOver && lift.IsLess(task))
        {
            if (bites.Curl(task) is { } curl) return curl;
            if (When.Before(digger.Machine, digger.Boom, IS_UP)(task)) return KrText.Hint_lift;
        }
        if (comesOver && rise.IsLess(task)) return KrText.Hint_reachUp;
        if (IsShort(task)) return lower.IsMore(task) || isOut(task) ? KrText.Hint_lowerABit : KrText.Hint_reachOut;
        if (swing(task) is { } way) return way;
        return comesOver && When.MissesBed(digger, truck, isBeyond: true)(task) ? KrText.Hint_pullIn : null;
    }
}
