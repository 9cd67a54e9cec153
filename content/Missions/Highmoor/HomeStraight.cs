using Kr.Content.Roads;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Highmoor;

/// <summary>Fifty metres of boulevard on the eve of the marathon. Then the dealer lends his own car to look for bumps.</summary>
internal sealed class HomeStraight : MissionPlan
{
    private const string TREE = "Tree_Cargo";

    /// <summary>The sun waits in each part: it is the eve of the race.</summary>
    private const float AFTERNOON = 0.56f, LATE = 0.66f;

    /// <summary>The race is the next day, when the sun shines along the street.</summary>
    private const float NOON = 0.52f;

    private const KrMachineCategoryRank LARGE = KrMachineCategoryRank.Rank2;

    /// <summary>300 square metres: two loads of a paver.</summary>
    private static readonly Lane lane = new("HomeStraight", Vector3.Zero, Width: 6, Length: 50, Turn: 90);

    public override string Id => "EVOIII_Roadworks_100x25_01";

    public override string Site => "EVO3_Roadworks_001";

    public override int Fee => 390_000;

    public override Action<Form> Result => static f =>
    {
        NewSurface(f);
        FinishLine.Build(f);
    };

    public override (int Part, Action<Form> Build)[] Stages => [(0, NewSurface)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.RoadRefurbishment,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        neededPlayerLevel = 13,
        requiredPlayedMissions = ["EVOIII_Roadworks_50x25_01"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(AFTERNOON, stands: true), FlyDownTheStreet(), Note(KrText.Okonkwo, KrText.Straight_note),
                Hedda(KrText.Straight_big)),
            Mill(lane, LARGE).Opens(RoadCoach.Milling(Vector2.Zero)),
            Happens(Hedda(KrText.Straight_pave)),
            Pave(lane, LARGE).Opens(RoadCoach.Paving(Vector2.Zero)),
            Happens(Hedda(KrText.Straight_roll)),
            Smooth(lane, LARGE).Opens(RoadCoach.Smoothing(Vector2.Zero)),
        ],
        [
            Happens(Hour(LATE, stands: true), Hedda(KrText.Straight_trees)),
            Set(TREE, isOwn: false, (new(-4.5f, 0, -10.6f), 0), (new(0, 0, -10.6f), 0), (new(4.5f, 0, -10.6f), 0))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.GoodsOf("BuildingMerchantEVO3"))),
            Gone(),
        ],
        [
            Complete(Hour(NOON, stands: true), UseUp(TREE, 3), Bring(KR_SportsCar, new(-44, 0), 90, isLent: true, isEntered: true)),
            Happens(Hedda(KrText.Straight_car)),
            Park(new(40, 0), width: 8, depth: 8, heading: 90).Opens(Hint(KrText.Straight_drive)),
            Happens(FlyTo(new(new(26, 2.2f, 8), new(17, 2, 8.9f), 50), 8.4f, (new(-16, 2.1f, 9.2f), new(-26, 1.4f, 9.2f)),
                (new(-2, 2.1f, 9.2f), new(-12, 1.5f, 9.2f)), (new(12, 2.1f, 9.1f), new(2, 1.6f, 9.2f)))),
            Happens(Note(KrText.Okonkwo, KrText.Straight_word)),
        ],
    ];

    /// <summary>As dull as the boulevard around it: even a little shine would mirror the sky, and show as a blue strip.</summary>
    private static void NewSurface(Form f) =>
        Grounds.Asphalt(f, lane.Length, lane.Width, Blacktop.On(Engine.SurfaceKind.Even), isBoulevard: true);
}
