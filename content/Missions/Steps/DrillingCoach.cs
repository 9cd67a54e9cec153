using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.DrillingRig;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is drilled and lined, and tells the next thing to do at the rig.</summary>
/// <param name="step">1 to 4, as the hole counts them; 0 for whichever it is at.</param>
internal sealed class DrillingCoach(Vector2 spot, int step) : HintGuide
{
    /// <summary>Metres within which a slot pulls a casing in, and from the hole at which earth doesn't fall back into it.</summary>
    private const float PULLED = 1.3f, ASIDE = 2.7f;

    /// <summary>Metres by which hook and drive may hang beside a casing.</summary>
    private const float HOOK_OVER = 0.5f, DRIVE_OVER = 0.3f;

    /// <summary>Share of an auger that would be full in the middle of the next casing.</summary>
    private const float TOO_MUCH = 0.3f;

    private readonly DrillStand stand = new(spot);
    private DrillingRig? rig;

    /// <summary>Raises the mast of a rig that has come folded.</summary>
    public static Act Unfolding() => Coaches.Coach(
        new(KrText.Drill_seat, static _ => !IsInRig),
        new(KrText.Drill_wake, static _ => IsInRig && When.IsDriving),
        new(Unfold, static _ => IsInRig && !When.IsDriving));

    private static Word Unfold =>
        Word.Choose(KrText.Drill_unfold, Function.Machine_EnableTransportState, Function.Machine_DisableTransportState);

    private static bool IsInRig => KrMachineManager.CurrentMachineID == MACHINE;

    /// <summary>Makes a whole hole, from the first casing to the bottom.</summary>
    public static Act Piling(Vector2 spot) => Coaches.Coach(() => new DrillingCoach(spot, step: 0));

    /// <summary>Sets a casing into the marked spot.</summary>
    /// <param name="casing">Its kind.</param>
    public static Act Setting(string casing, Vector2 spot) =>
        Coaches.Coach(() => new DrillingCoach(spot, casing == KrCargoManager.CARGOID_DRILLHEAD ? 1 : 3));

    /// <summary>Drills the casing in the marked spot into the ground.</summary>
    public static Act Drilling(Vector2 spot) => Coaches.Coach(() => new DrillingCoach(spot, step: 2));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (DrillingRig.Find() is not { } found)
        {
            Forget();
            return KrText.Drill_seat;
        }
        rig = found;
        int at = step == 0 && task is KrConditionDrilling hole ? hole.Step : step;
        string? casing = at switch { 1 => KrCargoManager.CARGOID_DRILLHEAD, 3 => KrCargoManager.CARGOID_DRILLPIPE, _ => null };
        Vector3 place = When.OnSite(task, spot);
        KrCargoObject? next = casing is null || rig.Held ? null : DrillStand.FindCasing(casing, place);
        rig.Show(next, place, isForHook: casing is not null);
        if (!rig.IsHeld)
        {
            if (!stand.Suits(task, rig.Rest, at)) return When.IsDriving ? DriveThere(task, rig) : KrText.Hint_driveOff;
            if (next && next.HasToppled) return KrText.Hint_setUpright; // it may stand elsewhere then
        }
        if (When.IsDriving) return KrText.Drill_wake;
        if (!rig.IsMastUp) return rig.IsMastMoving ? KrText.Drill_rises : Unfold;
        if (rig.Held is var held && held) return BringCasing(rig, held, place, casing);
        bool isFull = rig.Auger.MaxFillStateReached;
        if (rig.HasCasing)
            return isFull ? KrText.Drill_fullRelease : casing is null ? Bore : KrText.Drill_release;
        if (rig.Auger.IsUnloading) return null;
        bool isToBeEmptied = isFull || casing is not null && rig.Auger.FillState > TOO_MUCH;
        if (rig.IsStuck && (isToBeEmptied || casing is not null)) return KrText.Drill_clear;
        if (isToBeEmptied) return EmptyAuger(rig, place);
        return casing is null ? TakeHold(rig, place) : TakeUp(rig, next);
    }

    private static Word Bore => new(KrText.Drill_bore) { IsAim = true }; // with each casing anew

    /// <summary>It has to stop in time: from near by, he is told which way it is.</summary>
    private Word DriveThere(KrMissionCondition task, DrillingRig rig)
    {
        Vector3 place = stand.Find(task);
        return rig.WayTo(place) with { Goal = place, Stand = () => stand.Outline, IsAim = true };
    }

    /// <summary>Both marks are shown again.</summary>
    public override void Forget()
    {
        rig?.Show(null, null, isForHook: null);
        rig = null;
    }

    /// <summary>Brings the hook to a casing that waits beside the hole.</summary>
    private static Word TakeUp(DrillingRig rig, KrCargoObject? next)
    {
        if (!next) return KrText.Hint_setUpright;
        if (rig.Hook.HasMarked && next.IsTriggered) return KrText.Drill_hookTakes;
        // Beside a casing it would come down along it, and on the way there push it over.
        if (rig.Hook.Tip.Y < TopOf(next)) return KrText.hud_HookTooLow;
        int side = rig.SideOf(DrillStand.MiddleOf(next), rig.Hook.Tip, HOOK_OVER);
        return side == 0 ? KrText.Drill_hookDown : PlayersCrane.TurnBy(side).About(next.cargoID);
    }

    private static Word BringCasing(DrillingRig rig, KrCargoObject held, Vector3 hole, string? casing)
    {
        if (held.cargoID != casing) return KrText.Drill_later;
        if (rig.IsInSlot) return KrText.Drill_setDown;
        Vector3 middle = DrillStand.MiddleOf(held);
        if (rig.IsLow(held) && KrUtil.Distance2d(middle, hole) > PULLED) return KrText.Drill_hookUp;
        int side = rig.SideOf(hole, middle, PULLED);
        return side == 0 ? KrText.Drill_setDown : Word.Named(KrText.Drill_toSpot, Word.TurnKey(side));
    }

    /// <summary>Brings the drive onto the casing in the hole.</summary>
    private static Word TakeHold(DrillingRig rig, Vector3 hole)
    {
        if (rig.Clamp.HasMarked) return KrText.Drill_driveTakes;
        int side = rig.SideOf(hole, rig.Drive, DRIVE_OVER);
        if (side == 0 && rig.IsDriveOverCasing) return KrText.Drill_driveDown;
        return rig.IsAugerFree ? Word.Named(KrText.Drill_driveOver, Word.TurnKey(side)) : KrText.Drill_clear;
    }

    private static Word EmptyAuger(DrillingRig rig, Vector3 hole)
    {
        if (rig.IsAugerLow) return KrText.Drill_fullRaise;
        bool isOverHole = KrUtil.Distance2d(rig.Drive, hole) < ASIDE;
        return isOverHole ? Word.Named(KrText.Drill_fullAside, Word.TurnKey(-rig.SideOfCasings))
            : Word.Choose(KrText.Drill_fullEmpty, Function.Machine_UnloadDrillingComponent);
    }

    /// <summary>Frees a finished hole, in which the drill still stands.</summary>
    public static KrMissionHint[] LeavingTheHole =>
    [
        new(new(KrText.Drill_release) { IsAim = true }, static _ => DrillingRig.Find() is { HasCasing: true }),
        new(KrText.Drill_clear, static _ => DrillingRig.Find() is { HasCasing: false, IsStuck: true }),
    ];
}
