using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The tower crane of the running mission's site, and the pad on which it stands, as hints ask about them.</summary>
internal static class SitesCrane
{
    /// <summary>The company has a tower crane for the pad that waits for one: nothing else has to be fetched.</summary>
    public static bool HasOneForPad => FreePad is { } pad && pad.PossibleMachines.Any();

    /// <summary>A crane stands there, whose hook comes to all of the site.</summary>
    public static bool IsSetUp => Pad is { Occupied: true };

    /// <summary>The crane that stands there can't take goods from where they are.</summary>
    public static bool IsOutOfReach(Vector3 goods) => Crane && !Reaches(goods);

    /// <summary>A crane stands there, and can.</summary>
    public static bool Reaches(Vector3 goods) =>
        Crane is var crane && crane && KrUtil.Distance2d(goods, crane.GetPosition()) <= KrCraneArea.ReachOf(crane);

    /// <summary>Null while none stands there.</summary>
    public static KrMachine? Crane => Pad is { CurrentMachine.machineInstance: var crane } && crane ? crane : null;

    /// <summary>It waits for a crane.</summary>
    public static KrCraneArea? FreePad => Pad is { Occupied: false } pad ? pad : null;

    private static KrCraneArea? Pad => KrMissionManager.CurrentMission is { } mission && mission.hasCraneArea
        && mission.craneArea is { CraneAreaInitialized: true } pad ? pad : null;

    /// <summary>The player sits in a tower crane, wherever that stands. It can't drive.</summary>
    public static bool IsPlayersSeat => KrMachineManager.CurrentMachineData is { type: KrMachineType.Stationary };
}
