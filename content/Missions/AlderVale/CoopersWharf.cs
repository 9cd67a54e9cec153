/*
 * Leads the player through a single part, from a flight over the gorge to the signing of a lease.
 * No step digs or builds: the player follows a route, reaches two places in turn and then chooses
 * an entry in a menu.
 */
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The first drive through the open gorge, down to the port, where a wharf is to let.</summary>
internal sealed class CoopersWharf : MissionPlan
{
    private const string WHARF = "HomebaseEVO2";

    public override string Id => "Expansion_EVOII";

    /// <summary>
    /// The mission belongs to EVO1 but waits for EVO2, the stage of the wharf it lets.
    /// </summary>
    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO1],
        currentEvoStage = KrEVOStage.EVO1,
        waitForUnlockedEvoStage = KrEVOStage.EVO2,
        contractor = nameof(KrText.Varga),
        difficulty = 2,
        playableOnlyOnce = true,
        needsTerrains = false,
        neededPlayerLevel = 5,
        requiredPlayedMissions = ["EVOI_Gatekeeper_50x50_01"],
    };

    /// <summary>
    /// Route and Menu name the same location type and stage; change them together, or the route
    /// would lead to another place than the one to be signed for.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            // Out of the gorge towards the port
            Happens(Fly(6, (Over(150, 68, 8), Over(230, 90, 3)), (Over(215, 86, 16), Over(420, 130, 8)),
                    (Over(270, 100, 34), Over(700, 180, 10))),
                Note(KrText.Varga, KrText.Wharf_note), Hedda(KrText.Wharf_map)),
            Route(KrLocationType.Homebase, KrEVOStage.EVO2).Opens(Hint(KrText.Wharf_route)),
            Go(175, 75, minutes: 2).Closes(Music("explorer/EVO2/quay")),
            Go(WHARF),
            Happens(Note(KrText.Varga, KrText.Wharf_there)),
            Menu(KrLocationType.Homebase, Function.Location_SignLease, KrText.Wharf_sign, KrEVOStage.EVO2)
                .Opens(Hint(KrText.Wharf_sign)),
        ],
    ];
}
