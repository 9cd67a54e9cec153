using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is dug and a truck beside it is loaded.</summary>
internal sealed class LoadingCoach : DiggingCoach
{
    /// <summary>
    /// Metres from the ground below a truck to the bucket's pin: it clears the truck's side, it is at a good height, and from where an arm
    /// that is pushed out would tip the load on the way.
    /// </summary>
    private const float CLEAR_OF_BED = 2.7f, OVER_BED = 3.4f, TOO_HIGH = 4.2f;

    /// <summary>Metres a second by which an arm rises that is pushed out.</summary>
    private const float RISES = 0.3f;

    /// <summary>The share of its way at which the boom is up.</summary>
    private const float IS_UP = 0.9f;

    /// <summary>The share of its way at which the stick no longer counts as pushed out: it gives way while the boom comes down.</summary>
    private const float NO_LONGER_OUT = 0.8f;

    /// <summary>How many times as high an arm may come that has been lowered: it rises again while it is pushed out.</summary>
    private const float ONCE_LOWERED = 2;

    /// <summary>Metres from the middle of a truck's bed to its side: what falls there still falls into it.</summary>
    private const float SIDE = 0.8f;

    private readonly MachineID id, truckId;
    private readonly Lever lift, rise, lower;
    private readonly Func<KrMissionCondition, Word?> swing;
    private readonly Latch isOut = new();
    private readonly Spill spill = new();
    private PlayersDigger arm = null!;
    private KrMachine truck = null!;
    private KrBulkCargoComponent bed = null!;

    /// <param name="digger">The one that stands at the hole, also while the player sits in the truck.</param>
    public LoadingCoach(MachineID digger, Vector2 hole, MachineID truck) : base(hole)
    {
        id = digger;
        truckId = truck;
        lift = new(_ => Height, CLEAR_OF_BED, OVER_BED, float.MaxValue, Lever.LIFTS);
        rise = new(_ => Height, CLEAR_OF_BED, OVER_BED, float.MaxValue, RISES);
        lower = new(_ => Height, float.MinValue, OVER_BED, TOO_HIGH, Lever.LIFTS) { EaseOnceSet = ONCE_LOWERED };
        swing = Lever.Swing(KrText.Hint_swingOver, _ => arm.AsideOf(bed.Middle), _ => !IsOverBed, isStrict: true);
    }

    /// <summary>Metres by which the bucket hangs above the ground on which the truck stands.</summary>
    private float Height => arm.Pin.Y - truck.GetPosition().Y;

    private bool IsOverBed => When.IsOver(bed, arm.Pin);

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (KrMachineManager.Instance.GetMachine(truckId) is not { } found) return base.Decide(task);
        truck = found;
        bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        if (KrMachineManager.CurrentMachineID == truckId && BringTruck(task) is { } bring) return bring;
        return KrMachineManager.CurrentMachineID == id ? base.Decide(task) : KrText.Hint_digger;
    }

    private Word? BringTruck(KrMissionCondition task)
    {
        if (KrUtil.Distance2d(truck.GetPosition(), Hole(task)) > 2 * ARRIVED) return Word.To(Hole(task), KrText.Hint_toHole);
        return KrMachineManager.Instance.GetMachine(id) is { } machine && PlayersDigger.Find(machine) is { } digger
            && IsOutOfReach(digger) ? MoveTruck(task, digger, KrText.Hint_truckFar) : null;
    }

    /// <summary>The arm doesn't come to the truck's bed, however it is turned.</summary>
    private bool IsOutOfReach(PlayersDigger digger) => KrUtil.Distance2d(digger.Axis, bed.Middle) > digger.Reach + SIDE;

    /// <summary>Shows where the truck has to stand.</summary>
    private Word MoveTruck(KrMissionCondition task, PlayersDigger digger, KrText move) => new(move)
    {
        Goal = TruckStand.Find(task, digger, Hole(task), truck).position,
        Stand = () => TruckStand.OutlineOf(task, digger, Hole(task), truck),
    };

    protected override Word? Check(KrMissionCondition task, PlayersDigger digger, bool hasLoad)
    {
        arm = digger;
        bool isFar = hasLoad && IsOutOfReach(digger);
        // At its end, it may already point over the bed: then it only has to be pushed out.
        bool isAside = hasLoad && digger.IsSwungOut(bed.Middle) && !IsOverBed && !Misses(isBeyond: false);
        if (isFar || isAside) // he isn't led there
            return MoveTruck(task, digger, isFar ? KrText.Hint_truckFar : KrText.Hint_truckAside) with { IsSpot = true };
        if (spill.Look(task, digger, bed) is { } whereItFell) return whereItFell;
        return !hasLoad && IsOverBed && lift.IsLess(task) ? KrText.Hint_liftEmpty : null; // it would catch the truck's side
    }

    /// <summary>The arm points over the bed, but the bucket hangs before it, or beyond.</summary>
    private bool Misses(bool isBeyond)
    {
        const float Longest = 10, Step = 0.25f;
        if (IsOverBed) return false;
        Vector3 foot = arm.Boom.Transform.Position, ahead = Vector3.Cross(arm.Boom.Transform.Right, Vector3.UnitY);
        float reach = KrUtil.Distance2d(arm.Pin, foot);
        for (float way = isBeyond ? 0 : reach; way < (isBeyond ? reach : Longest); way += Step)
            if (When.IsOver(bed, foot + ahead * way)) return true;
        return false;
    }

    /// <summary>Brings the load over the truck's bed, and lets it fall there.</summary>
    protected override Word Empty(KrMissionCondition task, PlayersDigger digger)
    {
        bool isOver = IsOverBed;
        if (!isOver && lift.IsLess(task) && digger.Boom.state < IS_UP) return KrText.Hint_lift;
        if (!isOver && rise.IsLess(task)) return KrText.Hint_reachUp;
        if (Misses(isBeyond: false))
        {
            bool isPushedOut = isOut.Holds(digger.IsPushedOut, digger.Stick.state >= NO_LONGER_OUT);
            // Over the edge it would catch on the truck's side as it opens.
            if (isPushedOut && !digger.IsSwungOut(bed.Middle) && swing(task) is { } further) return further;
            return lower.IsMore(task) || isPushedOut ? KrText.Hint_lowerABit : KrText.Hint_reachOut;
        }
        if (swing(task) is { } way) return way;
        return Misses(isBeyond: true) ? KrText.Hint_pullIn : Open(digger, KrText.Hint_open);
    }
}
