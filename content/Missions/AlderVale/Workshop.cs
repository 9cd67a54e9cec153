using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The company mends its own workshop with what it has fetched.</summary>
internal sealed class Workshop : MissionPlan
{
    public override string Id => "EVOI_GameStart_25x25_04";

    public override string Site => "EVO1_Homebase_001";

    public override int Fee => 14_000;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Homebase_EVOI,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 2,
        playableOnlyOnce = true,
        neededPlayerLevel = 1,
        requiredPlayedMissions = ["EVOI_GameStart_25x25_03"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hedda(KrText.Workshop_shut)),
            Guide(Fetch(1, "Pallet_Bricks_01").Opens(Hint(KrText.Workshop_fetch)))
            & Set("Pallet_Bricks_01", isOwn: false, (new(-3, 0, 0), 0)) & Set("Pallet_Wood_01", isOwn: false, (new(3, 0, 0), 0)),
            Crew(),
            Happens(Hedda(KrText.Workshop_bootprint)),
            Screen(KrUIEventArgs.KrUIEventType.CompanyMenu_Motorpool),
        ],
    ];
}
