using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The map leads to the merchant's, from where two pallets have to come home. On a truck, and strapped.</summary>
internal sealed class Straps : MissionPlan
{
    private const string MERCHANT = "BuildingMerchantEVO1", BRICKS = "Pallet_Bricks_01", WOOD = "Pallet_Wood_01";

    private const float AFTERNOON = 0.64f;

    /// <summary>To lift it onto the truck, to strap it down and to bring it home.</summary>
    private const float MINUTES_OF_A_PALLET = 2.2f;

    /// <summary>The part of the truck that tips.</summary>
    private const int BED = 40;

    public override string Id => "EVOI_GameStart_25x25_03";

    public override int Fee => 10_000;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 2,
        playableOnlyOnce = true,
        needsTerrains = false,
        neededPlayerLevel = 1,
        requiredPlayedMissions = ["EVOI_GameStart_25x25_02"],
        nextMissionToStart = "EVOI_GameStart_25x25_04",
    };

    public override Step[][] Parts =>
    [
        [
            Happens(
                Hour(AFTERNOON, stands: true, KrMissionObjectLifespan.MissionEnd),
                Pose(DROVIK_VS_D31_DumperCrane, BED, 0), // it may still stand up from the last load of sand, and then drives slowly
                Hedda(KrText.Straps_pallets)),
            Route(KrLocationType.BuildingMerchant, KrEVOStage.EVO1).Opens(Hint(KrText.Straps_map)) | Arrive(),
            Go(MERCHANT, minutes: 1.6f).Opens(Hint(KrText.Straps_go)),
        ],
        [
            Happens(
                Fill(DROVIK_VS_D31_DumperCrane, 0),
                Pose(DROVIK_VS_D31_DumperCrane, BED, 0),
                LayOut(new("Straps bricks", BRICKS, WorldPlaces.PutOutAt(MERCHANT, 1.2f)),
                    new("Straps wood", WOOD, WorldPlaces.PutOutAt(MERCHANT, -1.2f))),
                Hedda(KrText.Straps_always)),
            (Store(1, BRICKS, MINUTES_OF_A_PALLET) & Store(1, WOOD, MINUTES_OF_A_PALLET))
                .EachOpens(MovingCoach.Storing(KrText.Straps_find, BRICKS, WOOD)),
            Happens(Hedda(KrText.Straps_roof)),
        ],
    ];

    /// <summary>Whoever knows the way needs no map.</summary>
    private static Step Arrive() =>
        Step.Of<KrConditionMachineTrigger>("Arrive", 0, static condition => condition.locationID = MERCHANT);
}
