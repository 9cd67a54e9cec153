using System.Numerics;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A wasteland that is on no plan gives up three barrels of tar, and becomes two plots.</summary>
internal sealed class WhatTheGasworksLeft : MissionPlan
{
    private const string BARRELS = "Pallet_Bitumen", MERCHANT = "BuildingMerchantEVO2", PLANT = "GravelPlantEVO2";

    private const int PRICE_OF_THE_SOIL = 10_000;

    /// <summary>The tank lies behind the gate: a lorry backs straight up to it.</summary>
    private static readonly Vector2 middle = new(-7.5f, 0), tank = new(9.5f, 0);

    /// <summary>400 square metres of rubble. Some of it has grown so hard that it has to be ripped: four or five lanes.</summary>
    private static readonly Patch rubble = Patch.Box(0, middle, 27, 15), crust = Patch.Box(0, middle, 12, 7);

    /// <summary>Twelve cubic metres for the player, and what one load of soil fills.</summary>
    private static readonly Patch pit = Patch.Box(-0.8f, tank, 5, 3), pond = Patch.Box(-0.8f, tank, 5.2f, 3.2f);

    /// <summary>Where the crew sets the barrels down, beside the gate.</summary>
    private static readonly Vector3[] barrels = [new(-8, 0.1f, -10), new(-6.2f, 0.1f, -10), new(-4.4f, 0.1f, -10)];

    public override string Id => "EVOII_Landscape_50x25_01";

    public override string Site => "EVO2_Land_001";

    public override int Fee => 120_000;

    public override Patch[] Ground => [rubble.Bumpy(0.22f)];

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
            Happens(FlyIn(), Note(KrText.Okonkwo, KrText.Gasworks_note), Hedda(KrText.Gasworks_rip)),
            Rip(crust, minutes: 2.2f, rank: KrMachineCategoryRank.Rank2).Opens(GroundCoach.Ripping(middle)),
            Crew([.. barrels.Select(static (place, i) => Lay(new Piece($"Tar {i + 1}", BARRELS, place)))]),
        ],
        [
            Happens(Hedda(KrText.Gasworks_tar, KrText.Gasworks_soaked)),
            Dig(pit, minutes: 7, done: 0.65f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(tank)),
            Crew(Shape(pond)),
        ],
        [
            Happens([.. barrels.Select(Mark), Hedda(KrText.Gasworks_away)]),
            Deliver(barrels.Length, BARRELS, MERCHANT)
                .Opens(SettingCoach.Delivering(BARRELS, barrels.Length, new(barrels[1].X, barrels[1].Z), MERCHANT)),
        ],
        [
            Happens(Hedda(KrText.Gasworks_soil)),
            Fill(pond with { Height = 0 }, GroundType.SOIL, minutes: 5.7f, PRICE_OF_THE_SOIL, PLANT)
                .Opens(FillingCoach.Filling(tank, PLANT, "SOIL")),
            Crew(SendAway(), Shape(pond with { Height = 0 })),
            Level(rubble, minutes: 4, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Pushing(middle)),
            .. Finish(),
            Happens(Note(KrText.Okonkwo, KrText.Gasworks_word)),
        ],
    ];
}
