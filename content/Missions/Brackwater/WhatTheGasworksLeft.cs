using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A wasteland that is on no plan gives up three barrels of tar, and becomes two plots.</summary>
internal sealed class WhatTheGasworksLeft : MissionPlan
{
    private const string BARRELS = "Pallet_Bitumen", MERCHANT = "BuildingMerchantEVO2", PLANT = "GravelPlantEVO2";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f;

    /// <summary>The tank lies behind the gate: a lorry backs straight up to it.</summary>
    private static readonly Vector2 middle = new(-7, 0), tank = new(5.5f, 0);

    /// <summary>
    /// Rubble, four lanes for a bulldozer that has room at both ends. Some of it has grown so hard that it has to be ripped.
    /// </summary>
    private static readonly Patch rubble = Patch.Box(0, middle, 16, 11), crust = Patch.Box(0, middle, 12, 5);

    /// <summary>Half a dozen buckets for the player, and what one load of soil fills from its edge.</summary>
    private static readonly Patch pit = Patch.Box(-0.8f, tank, 3, 3.4f), pond = Patch.Box(-0.7f, tank, 3.4f, 3.2f);

    /// <summary>Where the crew sets the barrels down, beside the gate.</summary>
    private static readonly Vector3[] barrels = [new(-8, 0.1f, -10), new(-6.2f, 0.1f, -10), new(-4.4f, 0.1f, -10)];

    public override string Id => "EVOII_Landscape_50x25_01";

    public override string Site => "EVO2_Land_001";

    public override int Fee => 120_000;

    public override Patch[] Ground => [rubble.Bumpy(0.22f)];

    /// <summary>What grows on the two plots until somebody builds there. The site itself is gone then.</summary>
    public override (string Name, Action<Form> Build)[] Props =>
    [
        (FINISHED, static f =>
        {
            const double Plot = 25;
            f.At((-Plot / 2, 0, 0), () => HarvestGarden.Supper(f)).At((Plot / 2, 0, 0), () => HarvestGarden.Field(f));
        }),
    ];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.LandDevelopment,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 2,
        playableOnlyOnce = true,
        neededPlayerLevel = 6,
        unlockedBuildingTypes = [KrBuildingType.StandardHouseResidential],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Okonkwo, KrText.Gasworks_note), Hedda(KrText.Gasworks_rip)),
            Rip(crust, minutes: 2.2f, rank: KrMachineCategoryRank.Rank2).Opens(GroundCoach.Ripping(middle)),
            Crew([.. barrels.Select(static (place, i) => Lay(new Piece($"Tar {i + 1}", BARRELS, place)))]),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Gasworks_tar, KrText.Gasworks_soaked), Sight()),
            Dig(pit, minutes: 5, done: 0.5f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(tank)),
            Crew(SendAway(), Flat(), Shape(Ground), Shape(pond)), // no heap is left in the lorry's way
        ],
        [
            Happens([Hour(AFTERNOON, stands: true), .. barrels.Select(PointOut), Hedda(KrText.Gasworks_away)]),
            Deliver(barrels.Length, BARRELS, MERCHANT).Opens(MovingCoach.Delivering(BARRELS, MERCHANT)),
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.Gasworks_soil)),
            Fill(pond, GroundType.SOIL, minutes: 5.7f, PLANT)
                .Opens(FillingCoach.Filling(tank, PLANT, "SOIL")),
            Crew(SendAway(), Flat(), Shape(Ground)), // what has slid over the edge would tip a bulldozer over
            Level(rubble, minutes: 4, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Pushing(middle)),
            Complete(Forenoon(), Show(Id, FINISHED)),
            Happens(FlyTo(new(new(-8.6f, 2.1f, -12.2f), new(-6.6f, 2.2f, 0), 52), 8, (new(-12.1f, 1.3f, -7.4f), new(-9.8f, 1.4f, -2)),
                (new(-12.2f, 1.6f, -9), new(-9.3f, 1.7f, -1)), (new(-10.6f, 2, -11.6f), new(-7.8f, 2, 0)))),
            Happens(Note(KrText.Okonkwo, KrText.Gasworks_word)),
        ],
    ];
}
