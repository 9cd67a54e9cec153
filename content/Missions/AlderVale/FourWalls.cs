using Kr.Content.Modelling;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A whole house in one day: a tank for rain, a slab, and bricks before dusk.</summary>
internal sealed class FourWalls : MissionPlan
{
    private const float MORNING = 0.33f, NOON = 0.5f, DUSK = 0.78f;

    /// <summary>For the rainwater: four cubic metres.</summary>
    private static readonly Patch tank = Patch.Box(height: -0.6f, middle: new(-7, 3), width: 2.6f, depth: 2.6f);

    /// <summary>Seven cubic metres: one load.</summary>
    private static readonly Slab floor = Slab.Box(height: 0.25f, middle: new(1, 1), width: 6, depth: 4.6f);

    public override string Id => "EVOI_Residential_25x25_01";

    public override int Fee => 59_000;

    public override Action<Form> Result => Projects.TimberHouse(7).After;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.StandardHouseResidential,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Plum),
        difficulty = 1,
        neededPlayerLevel = 3,
        requiredPlayedMissions = ["EVOI_GameStart_25x25_04"],
        needsTerrains = true,
        xLength = 25,
        zLength = 25,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING), Note(KrText.Plum, KrText.FourWalls_note), Hedda(KrText.FourWalls_tank)),
            Dig(tank, minutes: 4),
        ],
        [
            Happens(Hour(NOON), Hedda(KrText.FourWalls_slab)),
            Pour(floor).Opens(PouringCoach.Pouring(new(1, 1), "GravelPlantEVO1")),
        ],
        [
            Happens(Hedda(KrText.FourWalls_bricks)),
            Set("Pallet_Bricks_01", isOwn: false, (new(-3.5f, 0, -1), 0), (new(-3.5f, 0, 2.5f), 0), (new(5.5f, 0, -1), 0),
                (new(5.5f, 0, 2.5f), 0)),
            Crew(Hour(DUSK)),
            Happens(Note(KrText.Plum, KrText.FourWalls_kettle)),
        ],
    ];
}
