using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The miller's lane gets a culvert, which he trusts only when its builder has driven over it.</summary>
internal sealed class MillLane : MissionPlan
{
    private const string SITE = "EVO1_Roadworks_001", PIPE = "ConcreteCanal_Module_2m", WHEEL = "Mill wheel";

    /// <summary>The sun waits in each part.</summary>
    private const float MORNING = 0.38f, NOON = 0.47f, AFTERNOON = 0.57f, LATE = 0.66f;

    /// <summary>Metres below the lane: the ditch as the flood left it, the bottom of the pipes, and of the gravel.</summary>
    private const float DITCH = 1.05f, BOTTOM = 1.45f, BED = 0.3f;

    /// <summary>Metres of it on the old lane.</summary>
    private const float GRAVEL = 0.08f;

    private static readonly Patch overDitch = Patch.Box(0, Vector2.Zero, width: 5.6f, depth: 20);

    /// <summary>So wide that a bucket finds room in it, and with sides up which a machine climbs that has driven in.</summary>
    private static readonly Patch ditch = overDitch.Ridged(-DITCH, new(0, -40), new(0, -39), half: 1.5f, slope: 1.2f);

    /// <summary>Two cubic metres for the player. The crew makes it long enough for three pipes.</summary>
    private static readonly Patch dug = Patch.Box(-BOTTOM, Vector2.Zero, width: 1.4f, depth: 4);

    private static readonly Patch trench = Patch.Box(-BOTTOM, Vector2.Zero, width: 1.4f, depth: 6.4f);

    /// <summary>What the flood has left of the lane.</summary>
    private static readonly Patch west = Patch.Box(GRAVEL, new(-14.5f, 0), width: 21, depth: 5);
    private static readonly Patch east = Patch.Box(GRAVEL, new(14.5f, 0), width: 21, depth: 5);

    /// <summary>Six cubic metres of gravel: one load, which covers it as it slides out.</summary>
    private static readonly Patch bed = Patch.Box(-BED, Vector2.Zero, width: 5.2f, depth: 4);

    private static readonly Patch lane = Patch.Box(GRAVEL, Vector2.Zero, width: 14, depth: 6);

    /// <summary>More gravel, which the crew has left in the middle of it: so low that a dozer climbs over it, and soon spread.</summary>
    private static readonly Patch heap = Patch.Box(GRAVEL, Vector2.Zero, width: 7, depth: 5).Heaped(0.35f);

    private static readonly Patch middle = lane with { Corners = Patch.Box(0, Vector2.Zero, width: 10, depth: 6).Corners };

    /// <summary>Made once: it comes back each time that the site comes into reach.</summary>
    private static readonly Lazy<Structure> wheel = new(static () => new(WHEEL, MillDitch.Wheel));

    public override string Id => "EVOI_Roadworks_50x25_01";

    public override string Site => SITE;

    public override int Fee => 70_000;

    public override Action<Form> Result => MillDitch.Bridged;

    public override Patch[] Ground => [ditch];

    /// <summary>From the wheel, which turns again, past the bridge to where the first car stops.</summary>
    protected override Act Film => FlyTo(new(new(-3.1f, 1.5f, -9.5f), new(-3.4f, 1.95f, -2), 56), 8,
        (new(0.9f, 1.3f, -9.9f), new(2.7f, 1.4f, -7.4f)),
        (new(0, 1.4f, -11.2f), new(2.6f, 1.5f, -7)), (new(-1.7f, 1.4f, -11.2f), new(0, 1.8f, -4)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.RoadWorks,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Tolliver),
        difficulty = 1,
        playableOnlyOnce = true,
        neededPlayerLevel = 4,
        requiredPlayedMissions = ["EVOI_Landscape_50x25_01"],
        unlockedBuildingTypes = [KrBuildingType.IndustrialFacility],
        finalStatePrefabPath = PathOfProp("EVOI_Roadworks_50x25_01", WHEEL),
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), Shape(west, GroundType.GRAVEL), Shape(east, GroundType.GRAVEL), FlyIn(),
                Note(KrText.Tolliver, KrText.MillLane_note), Hedda(KrText.MillLane_ditch)),
            Dig(dug, done: 0.4f, rank: Rank2).Opens(Coaches.DiggingWithAny(Vector2.Zero)),
            Crew(Shape([ditch, trench])),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.MillLane_pipes)),
            Set(PIPE, isOwn: false, (new(0, -BOTTOM, -2.05f), 0), (new(0, -BOTTOM, 0), 0), (new(0, -BOTTOM, 2.05f), 0))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            Crew(Shape([overDitch, bed])),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.MillLane_gravel)),
            Fill(bed, GroundType.GRAVEL, minutes: 5)
                .Opens(FillingCoach.Filling(Vector2.Zero, "GravelPlantEVO1", "GRAVEL")),
            Crew(Shape(lane, GroundType.GRAVEL), Shape(heap, GroundType.GRAVEL)),
            Level(middle, minutes: 2f, done: 0.4f, rank: Rank2).Opens(GroundCoach.Pushing(Vector2.Zero)),
            // What was pushed beyond the lane's ends goes, and the hole of a blade that is still down when nothing is wanted any more.
            Crew(Shape(lane, GroundType.GRAVEL), Shape(west, GroundType.GRAVEL), Shape(east, GroundType.GRAVEL)),
        ],
        [
            Happens(Hour(LATE, stands: true), Hedda(KrText.MillLane_roll)),
            Roll(lane, minutes: 1.5f, rank: Rank2).Opens(GroundCoach.Rolling(Vector2.Zero)),
            Happens(Note(KrText.Tolliver, KrText.MillLane_first)),
            Go(OnLane(-17)).Opens(Hint(KrText.MillLane_drive)),
            Go(OnLane(17)),
            .. Finish(UseUp(PIPE, 3), Put(Id, WHEEL, areSolid: false, (Vector3.Zero, 0))),
            Happens(Note(KrText.Tolliver, KrText.MillLane_word), Hedda(KrText.MillLane_talks)),
        ],
    ];

    public override void RegisterProps()
    {
        base.RegisterProps();
        Resources.Register(PathOfProp(Id, WHEEL), static () =>
        {
            var root = new SceneObject(WHEEL);
            var turning = new SceneObject("Turning", root);
            turning.Transform.SetLocalPose(MillDitch.Hub, Quaternion.Identity);
            wheel.Value.Put(turning, Vector3.Zero);
            turning.Add<MillWheel>();
            return root;
        });
    }

    private static Vector3 OnLane(float right) => Layout.Shared[SITE].FromMiddle(right);
}
