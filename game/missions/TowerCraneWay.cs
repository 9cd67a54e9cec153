using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// Tells how a tower crane gets to its work: it can't drive there, and is set up on the site's pad by whoever stands there.
/// </summary>
internal static class TowerCraneWay
{
    /// <summary>For who wants to go somewhere in a machine that stays where it is.</summary>
    public static string Explain(KrMachine.MachineData machine)
    {
        string reason = KrText.notAvailableForStationaryMachines.Translate();
        return Find(machine) is { } way ? $"{reason}\n{way}" : reason;
    }

    /// <summary>Null where the running mission has no place for it, and where it stands there already.</summary>
    public static string? Find(KrMachine.MachineData machine)
    {
        KrMission? mission = FindMission(machine);
        if (!mission) return null;
        KrCraneArea pad = mission.craneArea;
        int step = Math.Max(0, mission.CurrentSubmissionIndex);
        if (pad.IsFor(step)) return KrText.TowerCrane_way.Translate(mission.metaData.Header);
        return step > pad.spawnSubmissionIndex ? null
            : KrText.TowerCrane_later.Translate(mission.metaData.Header, mission.submissions[pad.spawnSubmissionIndex].metaData.Header);
    }

    /// <summary>The running mission, if the machine can be set up there.</summary>
    public static KrMission? FindMission(KrMachine.MachineData machine) =>
        machine.type == KrMachineType.Stationary && KrMissionManager.IsMissionActive
        && KrMissionManager.CurrentMission is { } mission && mission.hasCraneArea
        && !mission.craneArea.Occupied && mission.craneArea.Takes(machine) ? mission : null;
}
