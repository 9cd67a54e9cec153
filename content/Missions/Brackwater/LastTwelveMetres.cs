using Kr.Content.Cargo;
using Kr.Content.Roads;
using Kr.Content.World;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A bridge closes the causeway. Its first load is the player, and its second a good deal heavier.</summary>
internal sealed class LastTwelveMetres : MissionPlan
{
    private const string WORKS = "SteelFactory";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.34f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.73f;

    /// <summary>Metres: how deep the spillway is, and how far from its middle the pile stands: where machines come from.</summary>
    private const float DEPTH = 2, PILE = 12;

    private static readonly Project bridge = Projects.GirderBridge(DEPTH);

    private static readonly World.Sites.Step girders = bridge.Steps[0], slabs = bridge.Steps[1];

    private static readonly Patch spillway = Patch.Box(-DEPTH, Vector2.Zero, 12, 20);

    /// <summary>Room for what carries the girders.</summary>
    private static readonly Patch abutments = Patch.Box(-DEPTH, Vector2.Zero, 14.8f, 10.4f);

    /// <summary>Less than a load, and two strips of a paver whose driver errs by a foot.</summary>
    private static readonly Lane lane = new("LastTwelveMetres", Vector3.Zero, Width: 5.4f, Length: 20, Turn: 90);

    public override string Id => "EVOII_Gatekeeper_50x25_02";

    public override string Site => "EVO3_Gatekeeper_003_03";

    public override int Fee => 220_000;

    /// <summary>
    /// On the port's side: nobody gets over the gap before the bridge is there. A drilling rig looks towards its pile, also when it comes
    /// second: with its folded mast it would knock over the casings while it turns round.
    /// </summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => part switch
    {
        0 => [(new(35, 0.8f), -90), (new(25.5f, -0.8f), -90), (new(9.5f, -0.8f), 90)],
        3 => [(new(24, 0.8f), -90)],
        _ => [(new(9.5f, -0.8f), 90), (new(23, -0.8f), 90)],
    };

    public override Patch[] Ground => [spillway];

    public override Action<Form> Result => static f =>
    {
        bridge.After(f);
        CausewayWalk.Bridge(f);
    };

    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, girders.ByCrew + Progress.Pieces(girders.Slots[3..])),
        (1, slabs.ByCrew + Progress.Pieces(slabs.Slots[2..])),
        (2, static f =>
        {
            f.Use(Concrete).SolidBlock((-6.6, -0.06, -4.9), (6.6, 0.02, 4.9));
            Projects.Parapets(f); // a paver slid off without them
        }),
    ];

    public override (int Part, ConstructionMusicType Type)[] Music => [(0, ConstructionMusicType.SUSPENSE),
        (3, ConstructionMusicType.EPIC)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Gatekeeper,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 10,
        isUnlockedByMission = true,
        unlockedEvoStage = KrEVOStage.EVO3,
        nextMissionToStart = "Expansion_EVOIII",
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Okonkwo, KrText.Bridge_note), Hedda(KrText.Bridge_pile)),
            Pile(new Vector2(PILE, 6)),
            Crew(Shape(abutments)),
        ],
        [
            Happens(LayOut(new Piece("Girder 0", Goods.Girder, SettingCoach.GoodsOf(WORKS), Layout.Shared[WORKS].Turn + 90)),
                Hour(NOON, stands: true), Hedda(KrText.Bridge_girders)),
            Haul(1, Goods.Girder, WORKS).Opens(MovingCoach.Hauling(Goods.Girder, Vector2.Zero)),
            // Three tours would be too many: the works bring the others.
            Crew(Lay(new Piece("Girder 1", Goods.Girder, new(17, 0.1f, -8.6f), 90),
                new Piece("Girder 2", Goods.Girder, new(17, 0.1f, -10.2f), 90))),
            Set(isOwn: true, [.. girders.Slots.Take(3)]).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(Lay(new Piece("Bridge slab 1", Goods.Slab, new(14, 0.1f, -8)),
                new Piece("Bridge slab 2", Goods.Slab, new(17.5f, 0.1f, -8))),
                Hour(AFTERNOON, stands: true), Hedda(KrText.Bridge_slabs)),
            Set(isOwn: true, [.. slabs.Slots.Take(2)]).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.Bridge_asphalt)),
            Pave(lane).Opens(RoadCoach.Paving(Vector2.Zero)),
            Smooth(lane).Opens(RoadCoach.Smoothing(Vector2.Zero)),
            Happens(Hedda(KrText.Bridge_test)),
            OnBridge(0).Opens(Hint(KrText.Bridge_over)),
            OnBridge(-20),
            Complete(Hour(AFTERNOON, stands: true), UseUp([.. girders.Slots.Take(3)]), UseUp([.. slabs.Slots.Take(2)])),
            Happens(FlyTo(new(new(-9.8f, 2.2f, -16.6f), new(-7.4f, 2.5f, -3), 46), 9, (new(-8, 1.5f, -0.2f), new(3, 2.4f, 0.8f)),
                (new(-12.9f, 2.9f, -6.5f), new(-3, 2.4f, 0.5f)), (new(-13, 2.5f, -12.5f), new(-6, 2.4f, -1.5f))),
                Note(KrText.Okonkwo, KrText.Bridge_word)),
        ],
    ];

    /// <summary>Drive to a place on the causeway, so far to the east of the bridge's middle.</summary>
    private Step OnBridge(float east) => Go(Layout.Shared[Site].FromMiddle(east));
}
