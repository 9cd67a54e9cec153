using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on at a kind of work and tells the next thing to do. Each kind is written once, here.</summary>
internal static class Coaches
{
    /// <summary>
    /// Metres from the ground below a truck to the bucket's pin: it clears the truck's side, it is at a good height, and from where an arm
    /// that is pushed out would tip the load on the way.
    /// </summary>
    private const float CLEAR_OF_BED = 2.7f, OVER_BED = 3.4f, TOO_HIGH = 4.2f;

    /// <summary>Metres a second by which an arm rises that is pushed out.</summary>
    private const float RISES = 0.3f;

    /// <summary>Shares of their ways: the stick is out, the boom is up.</summary>
    internal const float IS_OUT = 0.9f, IS_UP = 0.9f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    public static Act Coach(params KrMissionHint[] hints) => CoachUntil(KrMissionObjectLifespan.ConditionFulfill, WithMachine(hints));

    /// <summary>A guide of its own looks on at each task.</summary>
    public static Act Coach(Func<HintGuide> makeGuide) => CoachAfter([], makeGuide);

    /// <param name="first">What has to be done before another machine is asked for.</param>
    public static Act CoachAfter(KrMissionHint[] first, Func<HintGuide> makeGuide) => Act.Of<KrActionCoach>("Coach", coach =>
    {
        coach.guide = makeGuide();
        Set(coach, KrMissionObjectLifespan.ConditionFulfill, [.. first, .. WithMachine([])]);
    });

    /// <summary>Each lever of an arm is learned here.</summary>
    public static Act CoachLevers(params KrMissionHint[] hints) => Act.Of<KrActionCoach>("Coach", coach =>
    {
        coach.teachesLevers = true;
        Set(coach, KrMissionObjectLifespan.ConditionFulfill, WithMachine(hints));
    });

    public static Act CoachUntil(KrMissionObjectLifespan until, params KrMissionHint[] hints) =>
        Act.Of<KrActionCoach>("Coach", coach => Set(coach, until, hints));

    private static void Set(KrActionCoach coach, KrMissionObjectLifespan until, KrMissionHint[] hints)
    {
        coach.lifespan = until;
        coach.hints.AddRange(hints);
    }

    /// <summary>Whoever has no machine for the work is sent to a dealer first, or to the hall where it stands.</summary>
    private static KrMissionHint[] WithMachine(KrMissionHint[] hints) =>
    [
        new(KrText.Hint_dealer, When.LacksMachine) { Goal = When.NearestDealer, Detail = When.NameLacking },
        new(KrText.Hint_inTheHall, When.HasItInTheHall) { Detail = When.NameInTheHall },
        .. hints,
    ];

    /// <summary>A control as a small picture in a text.</summary>
    public static string Key(string control) => KrUIText.ReplaceIconTag($"{{KEY.{control}}}");

    /// <summary>Names the one key for the shorter way.</summary>
    public static KrMissionHint Swing(KrText text, string key, Situation isDue) =>
        new(text, isDue) { Control = Left, Detail = _ => Key(key) };

    /// <summary>Gets a machine at a dealer's and takes its seat.</summary>
    /// <param name="dealer">His place on the map.</param>
    /// <param name="choice">Told in the dealer's list.</param>
    /// <param name="way">Told to who has left the dealer without it.</param>
    public static Act Buying(MachineID machine, string dealer, KrText choice, KrText way) => CoachUntil(
        KrMissionObjectLifespan.SubmissionEnd,
        new(choice, When.All(When.AtDealer, When.Not(When.Has(machine)))) { IsForMenu = true },
        new(KrText.Hint_leaveMenu, When.All(When.AtDealer, When.StandsAt(machine, dealer))) { IsForMenu = true },
        new(KrText.Hint_backToDealer, When.All(When.Not(When.Has(machine)), When.AwayFrom(dealer)))
        {
            Goal = _ => Layout.Shared[dealer].FromMiddle(0),
        },
        new(way, When.Not(When.Has(machine))),
        new(KrText.Hint_newMachine, static _ => true));

    /// <summary>Digs a hole and loads a truck beside it.</summary>
    public static Act Digging(Digger digger, Vector2 hole, MachineID truck)
    {
        var bites = new Bites(make => make(digger), hole);
        Situation hasLoad = bites.HasLoad, drivesTruck = When.Not(When.Outside(truck));
        Func<KrMissionCondition, float?> height = When.HeightOverTruck(digger.Machine, digger.Bucket, truck);
        Situation isLow = new Lever(height, CLEAR_OF_BED, OVER_BED, float.MaxValue, Lever.LIFTS).IsLess;
        Situation comesHigher = new Lever(height, CLEAR_OF_BED, OVER_BED, float.MaxValue, RISES).IsLess;
        Situation isBeside = When.NotOver(digger.Machine, digger.Bucket, truck);
        Situation comesOver = When.All(hasLoad, isBeside); // over the bed, it is high enough to be emptied
        Situation isShort = When.All(isBeside, When.MissesBed(digger, truck, isBeyond: false));
        Situation isHigh = new Lever(height, float.MinValue, OVER_BED, TOO_HIGH, Lever.LIFTS).IsMore;
        Situation isFar = When.All(When.Not(When.Far(digger.Machine, hole, Bites.ARRIVED)), When.OutOfReach(digger, truck));
        Func<KrMissionCondition, float?> aside = When.AsideOfBed(digger, truck);
        // At its end, the arm may already point over the bed: then it only has to be pushed out.
        Situation isAside = When.All(comesOver, When.Not(isShort), When.SwungOut(digger, aside));
        return CoachLevers(
        [
            new(KrText.Hint_toHole, When.All(drivesTruck, When.Far(truck, hole, Bites.ARRIVED * 2)))
            {
                Goal = task => When.OnSite(task, hole),
            },
            ShowStand(new(KrText.Hint_truckFar, When.All(drivesTruck, isFar))),
            ShowStand(new(KrText.Hint_truckAside, When.All(drivesTruck, isAside))),
            new(KrText.Hint_digger, When.Outside(digger.Machine)),
            .. bites.Approach,
            ShowStand(new(KrText.Hint_truckFar, When.All(hasLoad, isFar)) { IsSpot = true }), // the digger isn't led there
            ShowStand(new(KrText.Hint_truckAside, isAside) { IsSpot = true }),
            new(KrText.Hint_fellBeside, When.FellBeside(digger, truck)),
            .. bites.Curl(When.All(comesOver, isLow)),
            new(KrText.Hint_lift, When.All(comesOver, isLow, When.Before(digger.Machine, digger.Boom, IS_UP))) { Control = Right },
            new(KrText.Hint_reachUp, When.All(comesOver, comesHigher)) { Control = Left },
            new(KrText.Hint_lowerABit, When.All(hasLoad, isShort, isHigh)) { Control = Right },
            new(KrText.Hint_reachOut, When.All(hasLoad, isShort, When.Before(digger.Machine, digger.Stick, IS_OUT))) { Control = Left },
            new(KrText.Hint_lowerABit, When.All(hasLoad, isShort)) { Control = Right },
            .. Lever.Swing(KrText.Hint_swingOver, task => hasLoad(task) ? aside(task) : null, isBeside, isStrict: true),
            new(KrText.Hint_pullIn, When.All(comesOver, When.MissesBed(digger, truck, isBeyond: true))) { Control = Left },
            .. bites.Empty(hasLoad),
            new(KrText.Hint_liftEmpty, When.All(When.Not(isBeside), isLow)) { Control = Right }, // it would catch the truck's side
            .. bites.Hints,
        ]);

        KrMissionHint ShowStand(KrMissionHint hint) => hint with
        {
            Goal = task => TruckStand.Find(task, digger, hole, truck).position,
            Stand = task => TruckStand.OutlineOf(task, digger, hole, truck),
        };
    }

    /// <summary>Digs a hole with whatever digger the player has. Where the earth goes is up to him.</summary>
    public static Act DiggingWithAny(Vector2 hole) => Coach(WithBucket(hole));

    /// <summary>
    /// Takes a heap away: with a digger, or with a blade that pushes it aside. Who sits in either needs no other machine.
    /// </summary>
    public static Act ClearingWithAny(Vector2 heap) => Act.Of<KrActionCoach>("Coach", coach =>
    {
        coach.findMachine = DozerAdvice.Find;
        Set(coach, KrMissionObjectLifespan.ConditionFulfill,
        [
            .. GroundCoach.WithBlade(heap).Select(static hint => hint with { IsDue = When.All(static _ => When.Pushes, hint.IsDue) }),
            .. DozerAdvice.For(heap),
            .. WithMachine(WithBucket(heap)),
        ]);
    });

    private static KrMissionHint[] WithBucket(Vector2 hole) =>
    [
        new(KrText.Hint_digger, static _ => !When.HasBucket),
        .. LargerMachine.ForDigging(hole),
        new(KrText.Hint_tooFar, static task => ArmReach.StandsToWork && (ArmReach.IsTooShort(task) || NextBite.IsOutOfReach(task))),
        new(KrText.Hint_turnRound, static task => ArmReach.IsAsleep && !ArmReach.IsTooShort(task) && ArmReach.IsTurnedAway(task)),
        new(KrText.Hint_toHole, static task => ArmReach.IsTooShort(task) || ArmReach.IsAsleep && NextBite.IsToComeCloser(task))
        {
            Goal = task => When.OnSite(task, hole),
        },
        new(KrText.Hint_pullForward, When.All(static _ => ArmReach.IsAsleep, NextBite.IsToMakeRoom, ArmReach.IsToDriveOn)),
        new(KrText.Hint_backUp, When.All(static _ => ArmReach.IsAsleep, NextBite.IsToMakeRoom)),
        new(KrText.Hint_wakeArm, static _ => ArmReach.IsAsleep),
        new(KrText.Hint_tooCloseBehind, When.All(static _ => ArmReach.StandsToWork, NextBite.IsCovered, ArmReach.IsToDriveOn)),
        new(KrText.Hint_tooClose, When.All(static _ => ArmReach.StandsToWork, NextBite.IsCovered)),
        BucketOnGround.Lifting,
        BucketOnGround.PointingDown,
        NextBite.Hint,
        .. BucketOnGround.FirstLoads,
    ];

    /// <summary>Where a plant's chute lets its material fall; so low that the sign over it hangs below the steel.</summary>
    public static Vector3 MouthOf(string plant, string chute) =>
        OnGround(plant, AllPlaces.Get(plant).Chutes.First(one => one.Label == chute).Mouth) - 2 * Vector3.UnitY;

    /// <summary>Where a plant buys material back.</summary>
    public static Vector3 TipOf(string plant) => OnGround(plant, AllPlaces.Get(plant).Tip!.Value);

    public static bool IsInBay(string plant, Vector3 place)
    {
        Vector2 way = (place - TipOf(plant)).OnMap(), inwards = Layout.Shared[plant].Inwards;
        float deep = MathF.Abs(Vector2.Dot(way, inwards)), aside = MathF.Abs(Vector2.Dot(way, Line.Right(inwards)));
        return deep < GravelPlants.BayDepth / 2 && aside < GravelPlants.BayWidth / 2;
    }

    public static GroundType MaterialOf(string chute) => Chute.Of(chute).Material;

    private static Vector3 OnGround(string place, Vector3 seenFromStreet)
    {
        Parcel parcel = Layout.Shared[place];
        return parcel.At(seenFromStreet.X, seenFromStreet.Z).At(parcel.Level);
    }
}
