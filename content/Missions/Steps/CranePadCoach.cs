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
        if (SitesCrane.FreePad is not { } pad) return null;
        if (SitesCrane.IsPlayersSeat) return When.ChangeTo(KrText.Hint_craneOffPad);
        if (!isNeeded()) return null;
        if (IsOnSite && pad.Obstacle is { } obstacle) return obstacle;
        Word next = IsOnSite ? Word.Choose(KrText.Hint_cranePad, Function.CraneArea_OpenCraneSelection) : KrText.Hint_toCranePad;
        return next with { Goal = pad.CenterPoint.position };
    }

    /// <summary>Leads a truck to where that crane can take its goods.</summary>
    public static Word ComeCloser(KrMissionCondition task)
    {
        KrMachine crane = SitesCrane.Crane!;
        Vector3 mast = crane.GetPosition();
        return Word.To(mast, KrText.Hint_intoRing).Within(task, mast, () => KrCraneArea.ReachOf(crane));
    }

    /// <summary>Only there the key opens the pad's menu.</summary>
    private static bool IsOnSite => KrMissionManager.CurrentMission!.site is var site && site && site!.location is { } place
        && KrMachineManager.CurrentMachineData is { } machine && machine.IsOnLocation(place.uid);
}
