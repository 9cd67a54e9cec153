using System.Numerics;
using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Looks on at a kind of work and tells the next thing to do. Each kind is written once, here.</summary>
internal static class Coaches
{
    /// <summary>Metres from the ground to the bucket's pin when it clears a truck's side.</summary>
    private const float CLEAR_OF_BED = 2.7f;

    /// <summary>Metres from the ground to the bucket's pin, from which an arm that is pushed out would tip the load on the way.</summary>
    private const float TOO_HIGH = 3.8f;

    /// <summary>Shares of their ways: the arm is in or out, the bucket is curled, the boom is up.</summary>
    internal const float IS_IN = 0.35f, IS_OUT = 0.9f, IS_CURLED = 0.2f, IS_UP = 0.9f;

    /// <summary>The share of a bucket that is worth emptying.</summary>
    private const float LOADED = 0.6f;

    /// <summary>Metres from its hole at which a digger begins to manoeuvre.</summary>
    private const float ARRIVED = 13;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    /// <summary>Whoever has no machine for the work is sent to a dealer first, or to the hall where it stands.</summary>
    public static Act Coach(params KrMissionHint[] hints) => CoachUntil(KrMissionObjectLifespan.ConditionFulfill,
    [
        new(KrText.Hint_dealer, When.LacksMachine) { Goal = When.NearestDealer, Detail = When.NameLacking },
        new(KrText.Hint_inTheHall, When.HasItInTheHall),
        .. hints,
    ]);

    public static Act CoachUntil(KrMissionObjectLifespan until, params KrMissionHint[] hints) => Act.Of<KrActionCoach>("Coach", coach =>
    {
        coach.lifespan = until;
        coach.hints.AddRange(hints);
    });

    /// <summary>Gets a machine at a dealer's and takes its seat.</summary>
    /// <param name="dealer">His place on the map.</param>
    /// <param name="choice">Told in the dealer's list.</param>
    /// <param name="way">Told to who has left the dealer without it.</param>
    public static Act Buying(MachineID machine, string dealer, KrText choice, KrText way) => CoachUntil(
        KrMissionObjectLifespan.SubmissionEnd,
        new(choice, When.All(When.AtDealer, When.Not(When.Has(machine)))) { IsForMenu = true },
        new(KrText.Hint_leaveMenu, When.All(When.AtDealer, When.StandsAt(machine, dealer))) { IsForMenu = true },
        new(KrText.Hint_backToDealer, When.All(When.Not(When.Has(machine)), When.AwayFrom(dealer))),
        new(way, When.Not(When.Has(machine))),
        new(KrText.Hint_newMachine, static _ => true));

    /// <summary>Digs a hole and loads a truck beside it.</summary>
    public static Act Digging(Digger digger, Vector2 hole, MachineID truck)
    {
        Func<KrMissionCondition, bool> hasLoad = When.Filled(digger.Machine, LOADED, digger.Load);
        Func<KrMissionCondition, bool> isLow = When.Lower(digger.Machine, digger.Bucket, CLEAR_OF_BED);
        Func<KrMissionCondition, bool> isInTheAir = When.InTheAir(digger);
        Func<KrMissionCondition, bool> isBeside = When.NotOver(digger.Machine, digger.Bucket, truck);
        Func<KrMissionCondition, bool> isShort = When.All(isBeside, When.MissesBed(digger, truck, isBeyond: false));
        Func<KrMissionCondition, bool> canBite = When.All(When.Past(digger.Machine, digger.Stick, IS_IN), When.Not(ArmReach.IsPulledIn));
        Func<KrMissionCondition, bool> isHigh = When.Not(When.Lower(digger.Machine, digger.Bucket, TOO_HIGH));
        return Coach(
            new(KrText.Hint_digger, When.Outside(digger.Machine)),
            new(KrText.Hint_toHole, When.Far(digger.Machine, hole, ARRIVED)) { Goal = task => When.OnSite(task, hole) },
            new(KrText.Hint_backUp, When.All(When.Drives(digger.Machine), ArmReach.IsInTheWay)),
            new(KrText.Hint_toHole, When.All(When.Drives(digger.Machine), ArmReach.IsTooShortForAll))
            {
                Goal = task => When.OnSite(task, hole),
            },
            new(KrText.Hint_wakeArm, When.Drives(digger.Machine)),
            new(KrText.Hint_curl, When.All(hasLoad, isLow, When.Past(digger.Machine, digger.Bucket, IS_CURLED))) { Control = Right },
            new(KrText.Hint_lift, When.All(hasLoad, isLow, When.Before(digger.Machine, digger.Boom, IS_UP))) { Control = Right },
            new(KrText.Hint_reachUp, When.All(hasLoad, isLow)) { Control = Left },
            new(KrText.Hint_lowerABit, When.All(hasLoad, isShort, isHigh)) { Control = Right },
            new(KrText.Hint_reachOut, When.All(hasLoad, isShort, When.Before(digger.Machine, digger.Stick, IS_OUT))) { Control = Left },
            new(KrText.Hint_lowerABit, When.All(hasLoad, isShort)) { Control = Right },
            new(KrText.Hint_pullIn, When.All(hasLoad, isBeside, When.MissesBed(digger, truck, isBeyond: true))) { Control = Left },
            new(KrText.Hint_swingOver, When.All(hasLoad, isBeside)) { Control = Left },
            new(KrText.Hint_open, hasLoad) { Control = Right },
            new(KrText.Hint_tooClose, ArmReach.IsInTheWay),
            new(KrText.Hint_tooFar, ArmReach.IsTooShortForAll),
            new(KrText.Hint_swingBack, ArmReach.PointsPast) { Control = Left },
            new(KrText.Hint_pointDown, When.All(isInTheAir, When.Before(digger.Machine, digger.Bucket, IS_IN))) { Control = Right },
            new(KrText.Hint_pointBack, When.All(isInTheAir, ArmReach.HasTeethAway)) { Control = Right },
            LastEarth.Hint,
            new(KrText.Hint_lower, When.All(isInTheAir, LastEarth.IsHere, canBite)) { Control = Right },
            new(KrText.Hint_reachOut, When.All(isInTheAir, When.Before(digger.Machine, digger.Stick, IS_IN))) { Control = Left },
            new(KrText.Hint_reachOut, When.All(isInTheAir, ArmReach.IsPulledIn, When.Before(digger.Machine, digger.Stick, IS_OUT)))
            {
                Control = Left,
            },
            new(KrText.Hint_lower, isInTheAir) { Control = Right },
            new(KrText.Hint_bite, canBite) { Control = Left },
            new(KrText.Hint_liftEmpty, static _ => true) { Control = Right });
    }

    /// <summary>Digs a hole with whatever digger the player has. Where the earth goes is up to him.</summary>
    public static Act DiggingWithAny(Vector2 hole) => Coach(
        new(KrText.Hint_digger, static _ => !When.HasBucket),
        new(KrText.Hint_tooFar, static task => ArmReach.StandsToWork && ArmReach.IsTooShort(task)),
        new(KrText.Hint_toHole, ArmReach.IsTooShort) { Goal = task => When.OnSite(task, hole) },
        new(KrText.Hint_wakeArm, static _ => Kr.MachineSystem.KrMachineManager.CurrentMachine!.currentMachineState
            == Kr.MachineSystem.KrMachineState.Drive),
        LastEarth.Hint);

    /// <summary>Where a plant's chute lets its material fall; so low that the sign over it hangs below the steel.</summary>
    public static Vector3 MouthOf(string plant, string chute) =>
        OnGround(plant, AllPlaces.Get(plant).Chutes.First(one => one.Label == chute).Mouth) - 2 * Vector3.UnitY;

    /// <summary>Where a plant buys material back.</summary>
    public static Vector3 TipOf(string plant) => OnGround(plant, AllPlaces.Get(plant).Tip!.Value);

    public static GroundType MaterialOf(string chute) => Chute.Of(chute).Material;

    private static Vector3 OnGround(string place, Vector3 seenFromStreet)
    {
        Parcel parcel = Layout.Shared[place];
        return parcel.At(seenFromStreet.X, seenFromStreet.Z).At(parcel.Level);
    }
}
