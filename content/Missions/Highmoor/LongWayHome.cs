using Kr.Content.World;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// Hedda is driven home through the night, past all that has been built, to a walnut tree. It is the last mission of the story; the player
/// is told that contracts go on.
/// </summary>
internal sealed class LongWayHome : MissionPlan
{
    private const string SHED = "HomebaseEVO3";

    private const float NIGHT = 0.9f, EVENING = 0.775f;

    /// <summary>Where the car waits beside Orchard Lane during the film, ready to drive on. East and north as on the map.</summary>
    private static readonly Vector2 verge = new(-674, -431.2f);

    private const float WEST = 270;

    /// <summary>Whose hole the tree stands in.</summary>
    private const string ORCHARD = "EVO1_Start_001";

    public override string Id => "Expansion_EVOIV";

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Hedda),
        difficulty = 4,
        playableOnlyOnce = true,
        needsTerrains = false,
        neededPlayerLevel = 18,
        requiredPlayedMissions = ["EVOIII_Gatekeeper_125x125_01"],
    };

    public override string ResultSite => ORCHARD;

    public override Action<Form> Result => static f => OrchardCorner.BelowTheWalnut(f, (-1, 0, 0.4));

    /// <summary>Metres from the middle of the first site to the right, up and away from the street.</summary>
    private static Vector3 InOrchard(float right, float up, float away) => Layout.Shared[ORCHARD].FromMiddle(right, away, up);

    public override Step[][] Parts =>
    [
        [
            Happens(Black(), Hour(NIGHT, stands: true, KrMissionObjectLifespan.MissionEnd),
                LeaveBehind(ORCHARD, KrMissionManager.START_TUTORIAL_ID),
                BringTo(SHED, KR_SportsCar, isLent: true, isEntered: true), Pause()),
            Happens(Music("night/quiet"), Hedda(KrText.Home_ask)),
            Go(125, 612.5f, minutes: 1.5f).Opens(Hint(KrText.Home_drive)).Closes(Hedda(KrText.Home_causeway)),
            Go(587.5f, 300, minutes: 1.5f).Closes(Hedda(KrText.Home_ropewalk)),
            Go(175, 75, minutes: 1.5f).Closes(Hedda(KrText.Home_gorge)),
            Go(-300, -385, minutes: 1.5f).Closes(Hedda(KrText.Home_square)),
            Go(-687.5f, -428).Closes(Hedda(KrText.Home_orchard)),
            Crew(Hour(EVENING, stands: true, KrMissionObjectLifespan.MissionEnd),
                LendAt(KR_SportsCar, verge.X, verge.Y, WEST)), // it has stopped where the film looks from
            Happens(Music("fair"), FlyToInWorld(new(InOrchard(-1.3f, 2.4f, -12.4f), InOrchard(-0.9f, 1.9f, 0), 56), 11,
                    (InOrchard(-5.2f, 1.6f, -6.6f), InOrchard(-7.2f, 1.5f, -4.4f)),
                    (InOrchard(-4.2f, 1.9f, -9.6f), InOrchard(-3.8f, 2.2f, -3))),
                NextMorning(), Hedda(KrText.Home_word), Note(KrText.Hedda, KrText.Home_next)),
        ],
    ];
}
