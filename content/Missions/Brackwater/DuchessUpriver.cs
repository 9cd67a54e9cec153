using System.Numerics;
using Kr.Content.World;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Brackwater;

/// <summary>Fifty-eight tonnes on the longest trailer, from the quay through the gorge and the market town to the gravel pit.</summary>
internal sealed class DuchessUpriver : MissionPlan
{
    private const string PIT = "GravelPlantEVO1";

    /// <summary>The only trailer that carries her.</summary>
    private const KrMachineCategoryRank TRAILER = KrMachineCategoryRank.Rank4;

    /// <summary>Where she stands on the quay, and where the tractor stops in the dock road. East and north as on the map.</summary>
    private static readonly Vector2 quay = new(775, -44), stop = new(808, -12.5f);

    public override string Id => "EVOII_Special_Transport_01";

    public override int Fee => 100_000;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        needsTerrains = false,
        neededPlayerLevel = 9,
        requiredPlayedMissions = ["EVOII_Roadworks_75x25_01"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(LendAt(BR_E56_Excavator, quay.X, quay.Y, 0), Note(KrText.Varga, KrText.Duchess_note),
                Hedda(KrText.Duchess_trailer, KrText.Duchess_tail)),
            Seat(KrMachineCategory.TransportVehicle, TRAILER).Opens(Hint(KrText.Duchess_seat)),
            GoAlong(stop.X, stop.Y).Opens(Hint(KrText.Duchess_quay)),
            Embark(BR_E56_Excavator, TRAILER).Opens(Hint(KrText.Duchess_load)),
        ],
        [
            Happens(Hedda(KrText.Duchess_slowly)),
            GoAlong(760, -263).Opens(Hint(KrText.Duchess_way)), // round the harbour: so long a rig can't turn in a street
            GoAlong(175, 75),
            GoAlong(-290, -386),
        ],
        [
            Happens(Hedda(KrText.Duchess_corner)),
            Go(PIT, minutes: 2).Opens(Hint(KrText.Duchess_pit)),
            Disembark(BR_E56_Excavator, TRAILER).Opens(Hint(KrText.Duchess_unload)),
            Happens(Hedda(KrText.Duchess_breath)),
        ],
    ];

    /// <summary>A gate on the road that is nearest to a place of the map.</summary>
    private static Step GoAlong(float east, float north)
    {
        var (road, foot) = Layout.Shared.Network.Nearest(new(east, north));
        return Go(road.PlaceAt(foot.Along, 0, 0), minutes: 2);
    }
}
