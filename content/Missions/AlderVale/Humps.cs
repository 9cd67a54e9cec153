using Kr.Content.World;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A bicycle track on the heath. Whoever has built the humps has to drive over them.</summary>
internal sealed class Humps : MissionPlan
{
    private const string SITE = "EVO1_Heath_001";

    /// <summary>The sun waits in each part: a dozer is slow, and the heath is dark at night.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.6f, EVENING = 0.68f;

    /// <summary>Metres from top to top, and from the lowest ground to the highest.</summary>
    private const float WAVE = 8, HIGH = 0.5f;

    /// <summary>What is left of the furrows.</summary>
    private const float LUMPS = 0.06f;

    private static readonly Vector2 heap = new(0, 2);

    /// <summary>So hard that no blade gets into it.</summary>
    private static readonly Patch heath = Patch.Box(height: 0, heap, width: 20, depth: 6);

    /// <summary>Where most of a load has to lie, tipped in one go, and how it lies then: a dozer climbs over it.</summary>
    private static readonly Patch load = Patch.Box(height: 0, heap, width: 3.4f, depth: 3.4f);
    private static readonly Patch tipped = Patch.Box(height: 0, heap, width: 6, depth: 6).Heaped(0.55f);

    private static readonly Patch humps = Patch.Box(height: -0.15f, heap, width: 18, depth: 5).Humped(HIGH, WAVE);

    public override string Id => "EVOI_Landscape_50x25_01";

    public override string Site => SITE;

    public override int Fee => 60_000;

    public override Action<Form> Result => static f => BicycleTrack.Build(f, 50, 25);

    protected override Act Film => FlyTo(new(new(-16.5f, 3.4f, -6.8f), new(-9.4f, 2.35f, -3.1f), 54), 8.6f,
        (new(-3, 3.4f, -15), new(-1.6f, 1.4f, -5)), (new(-9, 3, -14.6f), new(-3.6f, 1.8f, -5)),
        (new(-12.8f, 2.7f, -13.4f), new(-6.8f, 2.2f, -4.6f)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.LandDevelopment,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Wren),
        difficulty = 1,
        playableOnlyOnce = true,
        neededPlayerLevel = 3,
        requiredPlayedMissions = ["EVOI_Landscape_25x25_01"],
        unlockedBuildingTypes = [KrBuildingType.RoadWorks],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Wren, KrText.Humps_note), Hedda(KrText.Humps_hard)),
            Rip(heath, minutes: 2).Opens(GroundCoach.Ripping(heap)),
            Crew(Flat(), Shape([heath.Bumpy(LUMPS)])), // over fresh furrows neither truck nor dozer gets backwards
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Humps_soil)),
            Fill(load, GroundType.SOIL, minutes: 4.7f, upTo: 0.4f).Opens(FillingCoach.Filling(heap, "GravelPlantEVO1", "SOIL")),
            Happens(Shape(tipped), Hedda(KrText.Humps_shape)),
            Sculpt(humps, minutes: 4, done: 0.4f, rank: Rank2).Opens(GroundCoach.Pushing(heap)),
            Crew(Shape([humps])),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Humps_firm)),
            Roll(heath, minutes: 2, rank: Rank2).Opens(GroundCoach.Rolling(heap)),
        ],
        [
            Happens(Hour(EVENING, stands: true), Note(KrText.Wren, KrText.Humps_lap), Hedda(KrText.Humps_dare)),
            Go(OnSite(-12, 2)).Opens(Hint(KrText.Humps_drive)),
            Go(OnSite(12, 2)),
            Go(OnSite(12, -7)),
            Go(OnSite(-12, -7)),
            .. Finish(Forenoon()),
            Happens(Note(KrText.Wren, KrText.Humps_word)),
        ],
    ];

    /// <summary>From the middle of the site to the right, and away from the street.</summary>
    private static Vector3 OnSite(float right, float deep) => Layout.Shared[SITE].FromMiddle(right, deep);
}
