/*
 * Renews a stretch of road in one part: the old surface is milled off, then new asphalt is paved
 * and rolled, and the site is cleared. The three machine steps work on the same lane, so their
 * order matters and their area can't drift apart. Result draws the finished road over its whole
 * length.
 */
using Kr.Content.Roads;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>The dock road is rebuilt in one night: milled, paved and rolled before the first ship.</summary>
internal sealed class GoneByHighWater : MissionPlan
{
    /// <summary>Metres of the whole road.</summary>
    private const double LENGTH = 75, WIDTH = 8;

    /// <summary>Half past three, a quarter past six, and when the first soup is sold.</summary>
    private const float Night = 0.146f, Dawn = 0.26f, Breakfast = 0.32f;

    /// <summary>
    /// Smaller than the road of 75 by 8 metres that Result draws: the player works 26 by 6 of it.
    /// </summary>
    private static readonly Lane lane = new("GoneByHighWater", Vector3.Zero, Width: 6, Length: 26, Turn: 90);

    /// <summary>
    /// DuchessUpriver names this id among its required missions, so both have to change together.
    /// </summary>
    public override string Id => "EVOII_Roadworks_75x25_01";

    public override string Site => "EVO2_Roadworks_001";

    public override int Fee => 120_000;

    public override Action<Form> Result => static f =>
    {
        // The asphalt comes from the same LENGTH as the dock road built on it, so both end
        // together.
        Grounds.Asphalt(f, LENGTH, WIDTH);
        DockRoad.Build(f, LENGTH);
    };

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.RoadRefurbishment,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 2,
        neededPlayerLevel = 9,
        requiredPlayedMissions = [Ropewalk.THIRD],
    };

    /// <summary>
    /// The clock stands at night through milling and paving. It moves to Dawn when the rolling
    /// closes, and to Breakfast on completion, before the last flight shows the street.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(Night, stands: true, KrMissionObjectLifespan.MissionEnd), FlyDownTheStreet(),
                Note(KrText.Varga, KrText.HighWater_note), Hedda(KrText.HighWater_off, KrText.HighWater_pilot)),
            Mill(lane).Opens(RoadCoach.Milling(Vector2.Zero)),
            Happens(Hedda(KrText.HighWater_on)),
            Pave(lane).Opens(RoadCoach.Paving(Vector2.Zero)),
            Happens(Hedda(KrText.HighWater_flat)),
            Smooth(lane).Opens(RoadCoach.Smoothing(Vector2.Zero)).Closes(Hour(Dawn)),
            Clear().Opens(Hint(KrText.HighWater_clear)),
            Complete(Hour(Breakfast)),
            Happens(FlyTo(new(new(-0.6f, 1.6f, 4.7f), new(3.1f, 1.8f, 8.8f), 48), 8, (new(-14.5f, 2.1f, 1), new(-3.4f, 2.2f, 8.2f)),
                (new(-10.4f, 1.9f, 1.7f), new(-1.6f, 2.3f, 8.7f)), (new(-4.6f, 1.8f, 3), new(2.4f, 2.1f, 9.2f))),
                    Note(KrText.Varga, KrText.HighWater_done)),
        ],
    ];
}
