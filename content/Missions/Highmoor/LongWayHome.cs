using Kr.Content.World;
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

    private const float NIGHT = 0.9f, DAWN = 0.3f;

    /// <summary>The tree that the first hole was for.</summary>
    private static readonly Vector3 walnut = InOrchard(-0.6f, 1.9f, 3);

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

    /// <summary>Metres from the middle of the first site to the right, up and away from the street.</summary>
    private static Vector3 InOrchard(float right, float up, float away) => Layout.Shared["EVO1_Start_001"].FromMiddle(right, away, up);

    public override Step[][] Parts =>
    [
        [
            Happens(Black(), Hour(NIGHT, stands: true, KrMissionObjectLifespan.MissionEnd),
                BringTo(SHED, KR_SportsCar, isLent: true, isEntered: true), Pause()),
            Happens(Music("night/quiet"), Hedda(KrText.Home_ask)),
            Go(125, 612.5f, minutes: 1.5f).Opens(Hint(KrText.Home_drive)).Closes(Hedda(KrText.Home_causeway)),
            Go(587.5f, 300, minutes: 1.5f).Closes(Hedda(KrText.Home_ropewalk)),
            Go(175, 75, minutes: 1.5f).Closes(Hedda(KrText.Home_gorge)),
            Go(-300, -385, minutes: 1.5f).Closes(Hedda(KrText.Home_square)),
            Go(-687.5f, -428).Closes(Hedda(KrText.Home_orchard)),
            Crew(Hour(DAWN, stands: true, KrMissionObjectLifespan.MissionEnd)),
            Happens(FlyToInWorld(new(InOrchard(1.7f, 1.4f, -8.3f), InOrchard(0.2f, 1.8f, 0), 48), 8,
                    (InOrchard(6.5f, 2.8f, -13), walnut), (InOrchard(4, 1.9f, -10.5f), walnut)),
                Hedda(KrText.Home_word), Note(KrText.Hedda, KrText.Home_next)),
        ],
    ];
}
