using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>Leads to the place that a site has for a tower crane, as long as none stands there.</summary>
internal static class CranePadCoach
{
    /// <summary>What to do before a tower crane can be of use.</summary>
    /// <param name="isNeeded">Nothing else that the player has at hand does the work.</param>
    public static Word? Next(Func<bool> isNeeded)
    {
        if (FreePad is not { } pad) return null;
        if (IsInTowerCrane) return When.ChangeTo(KrText.Hint_craneOffPad);
        if (!isNeeded()) return null;
        if (IsOnSite && pad.Obstacle is { } obstacle) return obstacle;
        Word next = IsOnSite ? Word.Choose(KrText.Hint_cranePad, Function.CraneArea_OpenCraneSelection) : KrText.Hint_toCranePad;
        return next with { Goal = pad.CenterPoint.position };
    }

    /// <summary>The company has a tower crane for the pad that waits for one: nothing else has to be fetched.</summary>
    public static bool HasCraneForPad => FreePad is { } pad && pad.PossibleMachines.Any();

    /// <summary>A crane stands there, whose hook comes to all of the site.</summary>
    public static bool HasCrane => Pad is { Occupied: true };

    /// <summary>The crane that stands there can't take goods from where they are.</summary>
    public static bool IsOutOfReach(Vector3 goods) => Crane && !Reaches(goods);

    /// <summary>A crane stands there, and can.</summary>
    public static bool Reaches(Vector3 goods) =>
        Crane is var crane && crane && KrUtil.Distance2d(goods, crane.GetPosition()) <= KrCraneArea.ReachOf(crane);

    /// <summary>Leads a truck to where that crane can take its goods.</summary>
    public static Word ComeCloser(KrMissionCondition task)
    {
        KrMachine crane = Crane!;
        Vector3 mast = crane.GetPosition();
        return Word.To(mast, KrText.Hint_intoRing).Within(task, mast, () => KrCraneArea.ReachOf(crane));
    }

    private static KrMachine? Crane => Pad is { CurrentMachine.machineInstance: var crane } && crane ? crane : null;

    private static KrCraneArea? FreePad => Pad is { Occupied: false } pad ? pad : null;

    private static KrCraneArea? Pad => KrMissionManager.CurrentMission is var mission && mission && mission!.hasCraneArea
        && mission.craneArea is { CraneAreaInitialized: true } pad ? pad : null;

    /// <summary>It stands somewhere else, and can't drive.</summary>
    public static bool IsInTowerCrane => KrMachineManager.CurrentMachineData is { type: KrMachineType.Stationary };

    /// <summary>Only there the key opens the pad's menu.</summary>
    private static bool IsOnSite => KrMissionManager.CurrentMission!.site is var site && site && site!.location is { } place
        && KrMachineManager.CurrentMachineData is { } machine && machine.IsOnLocation(place.uid);
}
