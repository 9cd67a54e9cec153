using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A barn for wet cows. It goes up round a dead tractor that stands in everybody's way and must not be moved.</summary>
internal sealed class Cows : MissionPlan
{
    private const string FRAME = "Frame", RAFTERS = "Rafters", CEMENT = "Pallet_ConcreteBag_01", BEAM = "Wood_03", BATTENS = "Wood_01",
        SHEETS = "Cargo_CorrugatedIronSheet_5m";

    private const float DECK = (float)CowBarn.Eaves;

    /// <summary>The sun waits in each part: whoever comes late still sees what to do.</summary>
    private const float MORNING = 0.36f, FORENOON = 0.43f, NOON = 0.5f, AFTERNOON = 0.6f, EVENING = 0.7f;

    /// <summary>Metres from the middle to the deck, on which the roof waits.</summary>
    private const float FRONT = -7.8f;

    /// <summary>Between the tractor and the site's fence, with room for a dozer before and behind it.</summary>
    private static readonly Vector2 beside = new(-8, 1.5f);

    private static readonly Patch yard = Patch.Box(0, beside, width: 10, depth: 11);

    /// <summary>Six cubic metres: the gangway in which the cows stand.</summary>
    private static readonly Slab gangway = Slab.Box(height: 0.25f, new(-7.5f, -1.5f), width: 5.6f, depth: 4.2f) with { Flow = 3.6f };

    /// <summary>The barn's floor, which is laid in the end.</summary>
    private static readonly Patch below = Patch.Box(0, Vector2.Zero, width: 25.6f, depth: 14);

    public override string Id => "EVOI_Industrial_50x25_01";

    public override string Site => "EVO1_Industrial_001";

    public override int Fee => 74_000;

    public override Action<Form> Result => CowBarn.Finished;

    public override (string Name, Action<Form> Build)[] Props => [(FRAME, CowBarn.Raised), (RAFTERS, CowBarn.Rafters)];

    protected override Act Film => FlyTo(new(new(3.1f, 1.75f, -12.7f), new(0.5f, 2.4f, -8.9f), 56), 8,
        (new(7.5f, 3.4f, -19.5f), new(1, 2.9f, 0)), (new(6, 2.7f, -17), new(0.8f, 2.7f, -1.5f)),
        (new(4.4f, 2.1f, -14.6f), new(0.6f, 2.5f, -5)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.IndustrialFacility,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Tolliver),
        difficulty = 1,
        playableOnlyOnce = true,
        neededPlayerLevel = 4,
        requiredPlayedMissions = ["EVOI_Roadworks_50x25_01"],
    };

    public override Patch[] Ground => [yard.Bumpy(0.3f)];

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Tolliver, KrText.Cows_note), Hedda(KrText.Cows_translated)),
            Level(yard, minutes: 2.6f, done: 0.7f, rank: Rank2).Opens(GroundCoach.Pushing(beside)),
            Crew(SendAway(), Flat()), // otherwise a dozer may stand where the boards come
        ],
        [
            Happens(Hour(FORENOON, stands: true), Hedda(KrText.Cows_floor)),
            Pour(gangway).Opens(PouringCoach.Pouring(new(-7.5f, -1.5f), "GravelPlantEVO1")),
            Set(CEMENT, isOwn: false, (new(-3, 0, -4), 0))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            Crew(SendAway(), Flat(), UseUp(CEMENT, 1), Show(Id, FRAME)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Cows_frame)),
            (Set(BEAM, isOwn: false, (new(-2.6f, DECK, FRONT - 0.6f), 90), (new(-2.6f, DECK, FRONT), 90),
                (new(-2.6f, DECK, FRONT + 0.6f), 90))
            & Set(BATTENS, isOwn: false, (new(3.4f, DECK, FRONT), 90)))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            Crew(UseUp(BEAM, 3), UseUp(BATTENS, 1), Show(Id, RAFTERS)),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Cows_roof)),
            Set(SHEETS, isOwn: false, (new(-3, DECK, FRONT - 0.6f), 90), (new(-3, DECK, FRONT + 0.7f), 90),
                (new(3, DECK, FRONT), 90)).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            .. Finish(Hour(EVENING, stands: true), UseUp(SHEETS, 3), Remove(FRAME + " 0", RAFTERS + " 0")),
            Happens(Note(KrText.Tolliver, KrText.Cows_word), Hedda(KrText.Cows_speech)),
        ],
    ];
}
