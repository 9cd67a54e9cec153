using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while a slab is poured over a mixer's chute or out of a pump's hose, from the plant to the last corner, whichever truck the
/// player has.
/// </summary>
internal static class PouringCoach
{
    /// <summary>Shares of a drum: as good as empty, full enough to leave the plant.</summary>
    private const float EMPTY = 0.02f, FULL = 0.95f;

    /// <summary>Share of a drum that isn't worth the way to the site.</summary>
    private const float SCRAPS = 0.3f;

    /// <summary>Metres from the slab's middle at which the truck begins to manoeuvre.</summary>
    private const float ARRIVED = 17;

    /// <summary>Metres that may be missing from a pump's reach once it stands on its legs.</summary>
    private const float ALREADY_STANDS = 1.5f;

    private static readonly string[] plants = ["GravelPlantEVO1", "GravelPlantEVO2", "GravelPlantEVO3"];

    /// <param name="slab">Its middle on the site.</param>
    /// <param name="plant">Where concrete is sold.</param>
    public static Act Pouring(Vector2 slab, string plant)
    {
        Vector3 mouth = MouthAt(plant);
        return Pouring(slab, _ => mouth);
    }

    /// <summary>The same with concrete from the plant that is nearest to the slab.</summary>
    public static Act Pouring(Vector2 slab) => Pouring(slab,
        task => plants.Select(MouthAt).MinBy(mouth => KrUtil.Distance2d(mouth, task.Transform.Position)));

    private static Vector3 MouthAt(string plant) => Coaches.MouthOf(plant, "CONCRETE");

    private static Act Pouring(Vector2 slab, Func<KrMissionCondition, Vector3> mouth)
    {
        Func<KrMissionCondition, bool> isBelow = When.Below(GroundType.CONCRETE), isNotNear = When.PlayerFar(slab, ARRIVED);
        Func<KrMissionCondition, bool> isUnderWay = When.All(isNotNear, static _ => When.IsDriving);
        Func<KrMissionCondition, bool> isOut = static task => IsPump
            && (When.IsDriving ? PumpStand.IsOnTheWay(task) : !PumpStand.Reaches(task, ALREADY_STANDS));
        Func<KrMissionCondition, bool> isLeaving = task => IsPump && !When.IsDriving && (Drum!.FillState < EMPTY || isOut(task));
        return Coaches.Coach([
            new(KrText.Hint_pumpOrBucket, static task => task is KrConditionConcrete { IsTooHighForChute: true } && !ReachesUp),
            .. DrillingCoach.LeavingTheHole,
            new(KrText.Hint_mixer, static _ => !Drum),
            new(KrText.Hint_longerBoom, static task => IsPump && PumpStand.IsTooShort(task)),
            new(KrText.Hint_fillDrum, When.All(isBelow, static _ => Drum!.FillState < FULL)),
            new(KrText.Hint_foldPump, task => isLeaving(task) && !CanDrive) { MenuEntry = static () => KrText.foldBoom },
            new(KrText.Hint_driveOff, isLeaving),
            new(KrText.Hint_concreteChute, task => Drum!.FillState < (isUnderWay(task) ? SCRAPS : EMPTY)) { Goal = mouth },
            new(KrText.Hint_hoseMisses, static _ => IsPump && IsSpilling) { Control = InputElement.Thumbstick_Left },
            new(KrText.Hint_chuteMisses, static _ => IsSpilling) { Control = InputElement.Thumbstick_Right },
            new(KrText.Hint_pumpStand, task => isOut(task) && PumpStand.Find(task) is not null)
            {
                Goal = static task => PumpStand.Find(task)!.Value.position,
                Stand = PumpStand.OutlineOf,
            },
            new(KrText.legWithoutGround, task => isOut(task) && When.IsDriving && PumpStand.Reaches(task)),
            new(KrText.Hint_pumpToSite, isOut) { Goal = task => When.OnSite(task, slab) },
            new(KrText.Hint_toBoards, task => !IsPump && isNotNear(task)) { Goal = task => When.OnSite(task, slab) },
            new(KrText.Hint_legs, static _ => IsPump && When.IsDriving),
            new(KrText.Hint_legsMove, static _ => When.AreLegsMoving),
            new(KrText.Hint_raisePump, static _ => IsPump && !Outlet!.checkComponents[0].Check())
            {
                Control = InputElement.Thumbstick_Right,
            },
            new(KrText.Hint_unfoldPump, static _ => IsPump && !Array.TrueForAll(Outlet!.checkComponents, static arm => arm.Check()))
            {
                Control = InputElement.Thumbstick_Left,
            },
            new(KrText.Hint_moveHose, static _ => IsPump && IsFilling) { Control = InputElement.Thumbstick_Left },
            new(KrText.Hint_pump, static _ => IsPump && Outlet!.IsOverConcrete),
            .. HoseCoach.Reaching(static task => IsPump && PumpStand.PointsTo(task)),
            new(KrText.Hint_raisePump, static task => IsPump && HoseCoach.HangsTooLow(task)) { Control = InputElement.Thumbstick_Right },
            .. Coaches.Turning(KrText.Hint_hoseOver, static task => IsPump ? PumpStand.SideOf(task) : 0),
            new(KrText.Hint_everyCorner, static _ => IsFilling) { Control = InputElement.Thumbstick_Right },
            new(KrText.Hint_pour, static _ => Outlet!.IsOverConcrete),
            new(KrText.Hint_swingChute, static _ => true) { Control = InputElement.Thumbstick_Right }]);
    }

    /// <summary>Legs and boom are folded.</summary>
    private static bool CanDrive => Array.TrueForAll(KrMachineManager.CurrentMachine!.machineComponents,
        static part => part is not KrMovementComponent arm || arm.CanSwitchMode(KrMachineState.Drive));

    /// <summary>Those of the machine in which the player sits.</summary>
    private static KrConcreteGathererComponent? Drum => KrMachineManager.CurrentMachine is var machine && machine && Outlet
        ? machine.concreteGatherer : null;

    private static KrConcretePouringComponent? Outlet =>
        KrMachineManager.CurrentMachine is var machine && machine && machine.concretePouringComponents.Length > 0
            ? machine.concretePouringComponents[0] : null;

    /// <summary>What falls out lands in the form and not beside it.</summary>
    private static bool IsFilling => Outlet!.IsFillingForm || Outlet.IsPouring && Outlet.IsOverConcrete;

    /// <summary>What falls out lands on the bare ground, where it helps nobody.</summary>
    private static bool IsSpilling => Outlet!.IsPouring && !IsFilling;

    /// <summary>The player's machine has a hose, or a bucket of concrete on its hook.</summary>
    private static bool ReachesUp => IsPump || Drum && KrMachineManager.CurrentMachine!.hasConnectedHookCargo;

    private static bool IsPump => Outlet is var outlet && outlet && outlet.hose;
}
