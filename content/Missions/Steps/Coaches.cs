using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on at a kind of work and tells the next thing to do. Each kind is written once, here.</summary>
internal static class Coaches
{
    /// <summary>Whoever has no machine for the work is sent to a dealer first, or to the hall where it stands.</summary>
    private static readonly KrMissionHint[] toMachine =
    [
        new(KrText.Hint_dealer, When.LacksMachine) { Goal = When.NearestDealer, Name = When.NameLacking },
        new(When.FromTheHall(), When.All(When.HasItInTheHall, When.Not(When.LacksMachine))) { Name = When.NameInTheHall },
    ];

    public static Act Coach(params KrMissionHint[] hints) => Make(null, hints);

    /// <summary>A guide of its own looks on at each task.</summary>
    public static Act Coach(Func<HintGuide> makeGuide) => Make(makeGuide, toMachine);

    /// <param name="first">What has to be done before another machine is asked for.</param>
    public static Act CoachAfter(KrMissionHint[] first, Func<HintGuide> makeGuide) =>
        Make(makeGuide, [.. first.Select(static hint => hint with { ComesFirst = true }), .. toMachine]);

    /// <summary>Sends nobody to a dealer: the machine has been brought.</summary>
    public static Act CoachWithMachine(Func<HintGuide> makeGuide) => Make(makeGuide, []);

    /// <summary>Each lever of an arm is learned here.</summary>
    public static Act CoachLevers(Func<HintGuide> makeGuide) => Make(makeGuide, toMachine, teachesLevers: true);

    /// <summary>The same, and it goes on with what comes after the task while that is celebrated.</summary>
    public static Act CoachLeversOn(Func<HintGuide> makeGuide) =>
        Make(makeGuide, toMachine, teachesLevers: true, until: KrMissionObjectLifespan.MissionEnd);

    /// <param name="named">The machine that the hints name. Lists mark it, and not another that could do the work.</param>
    private static Act Make(Func<HintGuide>? makeGuide, KrMissionHint[] hints, bool teachesLevers = false,
        KrMissionObjectLifespan until = KrMissionObjectLifespan.ConditionFulfill, MachineID named = MachineID.Undefined) =>
        Act.Of<KrActionCoach>("Coach", coach =>
        {
            if (named != MachineID.Undefined) coach.findMachine = _ => FindOwn(named);
            coach.lifespan = until;
            coach.leadsOn = until == KrMissionObjectLifespan.MissionEnd;
            coach.teachesLevers = teachesLevers;
            coach.guide = makeGuide?.Invoke();
            coach.Tell(hints);
        });

    /// <summary>Gets a machine at a dealer's and takes its seat.</summary>
    /// <param name="dealer">His place on the map.</param>
    /// <param name="choice">Told in the dealer's list.</param>
    /// <param name="way">Told to whoever has left the dealer without it.</param>
    public static Act Buying(MachineID machine, string dealer, KrText choice, KrText way)
    {
        Situation has = When.Has(machine), isAway = When.AwayFrom(dealer);
        Situation lacksOutside = When.All(When.Not(has), When.Not(When.AtDealer));
        Situation hasInMenu = When.All(has, When.AtDealer, When.StandsAt(machine, dealer));
        return Make(null,
        [
            new(Word.OverMenu(choice), When.All(When.Not(has), When.AtDealer)),
            new(Word.OverMenu(KrText.Hint_leaveMenu), hasInMenu),
            new(KrText.Hint_backToDealer, When.All(lacksOutside, isAway)) { Goal = _ => Layout.Shared[dealer].FromMiddle(0) },
            new(way, When.All(lacksOutside, When.Not(isAway))),
            new(KrText.Hint_newMachine, When.All(has, When.Not(hasInMenu))),
        ], until: KrMissionObjectLifespan.SubmissionEnd);
    }

    /// <summary>Digs a hole and loads a truck beside it.</summary>
    public static Act Digging(MachineID digger, Vector2 hole, MachineID truck) =>
        Make(() => new LoadingCoach(digger, hole, truck), toMachine, teachesLevers: true, named: digger);

    /// <summary>Null while the company has none.</summary>
    private static KrMachine.MachineData? FindOwn(MachineID model) =>
        KrMachineManager.Instance.GetMachineData(model) is { IsInCompany: true } own ? own : null;

    /// <summary>Digs a hole with whatever digger the player has.</summary>
    public static Act DiggingWithAny(Vector2 hole) => Coach(() => new DiggingCoach(hole));

    /// <summary>Takes a heap away with a digger or a blade.</summary>
    public static Act ClearingWithAny(Vector2 heap) => Act.Of<KrActionCoach>("Coach", coach =>
    {
        var guide = new HeapCoach(heap);
        coach.guide = guide;
        coach.findMachine = LargerMachine.FindDozer;
        coach.Tell(Array.ConvertAll(toMachine, hint => hint with { IsDue = When.All(hint.IsDue, When.Not(guide.HasMachine)) }));
    });

    /// <summary>Where a plant's chute lets its material fall; so low that the sign over it hangs below the steel.</summary>
    public static Vector3 MouthOf(string plant, string chute) =>
        OnGround(plant, AllPlaces.Get(plant).Chutes.First(one => one.Label == chute).Mouth) - 2 * Vector3.UnitY;

    /// <summary>Where a plant buys material back.</summary>
    public static Vector3 TipOf(string plant) => OnGround(plant, AllPlaces.Get(plant).Tip!.Value);

    private static Vector3 OnGround(string place, Vector3 seenFromStreet)
    {
        Parcel parcel = Layout.Shared[place];
        return parcel.At(seenFromStreet.X, seenFromStreet.Z).At(parcel.Level);
    }
}
