/*
 * Takes the player over the road into the city and ends once the lease of a homebase there is
 * signed. Record sets who may start it; Parts holds one part, whose steps lead from the opening
 * flight past a gate on the road to the shed and its menu.
 */
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Brackwater;

/// <summary>Over the mended causeway into the city at dusk, where a shed is to let.</summary>
internal sealed class EngineShed : MissionPlan
{
    private const string SHED = "HomebaseEVO3";

    /// <summary>
    /// A share of the day: 0.79 of 24 hours is just before seven in the evening.
    /// </summary>
    private const float DUSK = 0.79f;

    public override string Id => "Expansion_EVOIII";

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO2],
        currentEvoStage = KrEVOStage.EVO2,
        waitForUnlockedEvoStage = KrEVOStage.EVO3,
        contractor = nameof(KrText.Sable),
        difficulty = 3,
        playableOnlyOnce = true,
        needsTerrains = false,
        neededPlayerLevel = 10,
        requiredPlayedMissions = ["EVOII_Gatekeeper_50x25_02"],
    };

    /// <summary>
    /// The route, the stop at SHED and the menu have to mean the same homebase of EVO3. If one is
    /// changed alone, the player is led to a place where this lease can't be signed.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            // From the new bridge towards the city
            Happens(Hour(DUSK),
                Fly(6, (Over(215, 604, 7), Over(125, 612, 3)), (Over(150, 606, 16), Over(0, 640, 10)),
                    (Over(90, 612, 30), Over(-300, 780, 20))),
                Note(KrText.Sable, KrText.Shed_note), Hedda(KrText.Shed_roof)),
            Route(KrLocationType.Homebase, KrEVOStage.EVO3).Opens(Hint(KrText.Shed_route)),
            Go(125, 612.5f, minutes: 2).Closes(Music("explorer/EVO3/avenue")),
            Go(SHED),
            Menu(KrLocationType.Homebase, Function.Location_SignLease, KrText.Shed_sign, KrEVOStage.EVO3)
                .Opens(Hint(KrText.Shed_sign)),
            Happens(Note(KrText.Sable, KrText.Shed_word)),
        ],
    ];
}
