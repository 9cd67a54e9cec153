using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A pond round an island that has to be left standing.</summary>
internal sealed class DuckPond : MissionPlan
{
    private const int CORNERS = 12;

    private const float MORNING = 0.38f, NOON = 0.5f, AFTERNOON = 0.62f;

    private const float OUTER = 2.3f, INNER = 0.9f, DEPTH = 0.35f, SAND = 0.1f;

    private static readonly Vector2 middle = new(0, 1.5f);

    /// <summary>The second tree stands there, on what becomes a spit of land.</summary>
    private static readonly Vector2 spit = new(-4, -0.6f);

    /// <summary>Five cubic metres, of which the crew digs the greater part.</summary>
    private static readonly Patch ring = new(-DEPTH, [.. Circle(OUTER), .. Circle(INNER).Reverse()]);

    /// <summary>Where the ducks go in, on the side of the street: one load, tipped in one go. The crew spreads the rest.</summary>
    private static readonly Patch beach = Patch.Box(-DEPTH, middle - new Vector2(0, 1.6f), width: 2.2f, depth: 1.3f);

    public override string Id => "EVOI_Landscape_25x25_01";

    public override int Fee => 39_000;

    /// <summary>Less than its pay is worth: who wants to rise helps the school.</summary>
    public override int Experience => 500;

    public override Action<Form> Result => static f => PondPark.Build(f, island: (middle.X, 0, -middle.Y), spit: (spit.X, 0, -spit.Y));

    protected override Act Film => FlyRound(new(new(-0.3f, 1.7f, -4f), new(2.9f, 1.2f, -0.2f), 47), turn: 14,
        farther: 1.35f, higher: 0.6f);

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.LandDevelopment,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Plum),
        difficulty = 1,
        timePrediction = 21,
        neededPlayerLevel = 1,
        requiredPlayedMissions = [KrMissionManager.START_TUTORIAL_ID],
        needsTerrains = true,
        xLength = 25,
        zLength = 25,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Plum, KrText.DuckPond_note), Hedda(KrText.DuckPond_ring)),
            Dig(ring, done: 0.32f).Opens(Coaches.DiggingWithAny(middle)),
            Crew(SendAway(), Flat(), Shape(ring)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.DuckPond_sand)),
            Fill(beach, GroundType.SAND, minutes: 4, upTo: -0.05f)
                .Opens(FillingCoach.Filling(middle, "GravelPlantEVO1", "SAND")),
            Crew(SendAway(), Flat(), Shape(ring with { Height = -DEPTH - SAND }), Shape(ring, GroundType.SAND)),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.DuckPond_willow)),
            (Set("Tree_Cargo", isOwn: false, (new(middle.X, 0, middle.Y), 0), (new(spit.X, 0, spit.Y), 0))
            & Set("Pallet_Sod_01", isOwn: false, (new(4, 0, -0.6f), 0)))
                .EachOpens(SettingCoach.Setting(middle, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            .. Finish(Forenoon(), UseUp("Tree_Cargo", 2), UseUp("Pallet_Sod_01", 1)),
            Happens(Note(KrText.Plum, KrText.DuckPond_word)),
        ],
    ];

    private static IEnumerable<Vector2> Circle(float radius) => Enumerable.Range(0, CORNERS + 1).Select(i =>
    {
        (float sin, float cos) = MathF.SinCos(i * MathF.Tau / CORNERS);
        return middle + radius * new Vector2(cos, sin);
    });
}
