/*
 * Takes the player through three parts: two pallets of kerbs, a lane of asphalt that is laid and
 * then smoothed, and two trees before the street is cleared. Kerbs and trees are laid out beside
 * the street, set by the player and used up again, under the same name and in the same number. How
 * the street looks comes from Ropewalk: Paved after the asphalt, Finished at the end. Paving and
 * smoothing share one lane, so both work on the same strip.
 */
using Kr.Content.Roads;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>The first hot asphalt. Afterwards cars come back to a street that has been shut since the player arrived.</summary>
internal sealed class RopewalkShining : MissionPlan
{
    /// <summary>
    /// What is laid out, set and used up is matched by these names, so a piece must keep the same
    /// one in all three places.
    /// </summary>
    private const string KERBS = "Pallet_ConcreteBricks_01", TREE = "Tree_Cargo";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f;

    /// <summary>Metres from the street's middle to what is laid out beside it.</summary>
    private const float ASIDE = -9;

    /// <summary>As much as one load of asphalt covers. The crew lays the ends of the street.</summary>
    private static readonly Lane lane = new("Ropewalk", Vector3.Zero, Width: 6, Length: 26, Turn: 90);

    /// <summary>
    /// RopewalkMarble unlocks this mission by the same constant, which keeps the two from drifting
    /// apart.
    /// </summary>
    public override string Id => Ropewalk.THIRD;

    public override string Site => Ropewalk.SITE;

    public override int Fee => 97_000;

    /// <summary>
    /// Finished begins with Paved, so the asphalt of stage 1 is still there when the street opens.
    /// </summary>
    public override Action<Form> Result => Ropewalk.Finished;

    /// <summary>
    /// Covers the street's whole 50 metres, while the player's lane is 26 long: 12 metres are added
    /// at either end. It is also 6.4 wide instead of 6, which hides the edges of the player's
    /// strip.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages => [(1, Ropewalk.Paved)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.RoadWorks,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        neededPlayerLevel = 8,
        isUnlockedByMission = true,
        unlockedBuildingTypes = [KrBuildingType.RoadRefurbishment],
    };

    /// <summary>
    /// The kerbs are used up before the paving starts, the trees only at Complete. Both are set
    /// outside the lane, which ends 3 metres from the middle: kerbs at 5, trees at 7.5. Smoothing
    /// has to follow paving, as it needs the asphalt.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Lay(new Piece("Kerbs 1", KERBS, new(-7, 0, ASIDE)), new Piece("Kerbs 2", KERBS, new(-4, 0, ASIDE))),
                Hour(MORNING, stands: true), FlyDownTheStreet(), Note(KrText.Varga, KrText.RopewalkShining_note),
                Hedda(KrText.RopewalkShining_kerbs)),
            Set(KERBS, isOwn: true, (new(-7, 0, 5), 0), (new(-4, 0, 5), 0))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(SendAway(), UseUp(KERBS, 2)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.RopewalkShining_hot)),
            Pave(lane).Opens(RoadCoach.Paving(Vector2.Zero)),
            Happens(Hedda(KrText.RopewalkShining_roll)),
            Smooth(lane).Opens(RoadCoach.Smoothing(Vector2.Zero)),
            Crew(SendAway()),
        ],
        [
            Happens(Lay(new Piece("Ropewalk tree 1", TREE, new(-3, 0, ASIDE)), new Piece("Ropewalk tree 2", TREE, new(0, 0, ASIDE))),
                Hour(AFTERNOON, stands: true), Hedda(KrText.RopewalkShining_trees)),
            Set(TREE, isOwn: true, (new(-9, 0, 7.5f), 0), (new(9, 0, 7.5f), 0))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Clear().Opens(Hint(KrText.RopewalkShining_clear)),
            Complete(Forenoon(), UseUp(TREE, 2)),
            Happens(Music(Ropewalk.SONG), FlyTo(new(new(0.4f, 0.95f, 1.5f), new(-0.6f, 0.95f, -1.6f), 50), 8,
                    (new(3, 0.8f, -0.9f), new(-6, 1.3f, -1.3f)), (new(3.2f, 0.9f, -0.4f), new(-6, 1.2f, -1.4f)),
                    (new(2.8f, 1.5f, 1.2f), new(-3.5f, 1, -1.5f))),
                Note(KrText.Varga, KrText.RopewalkShining_word)),
        ],
    ];
}
