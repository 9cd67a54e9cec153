using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachineCategory;

namespace Kr.Content.Missions;

/// <summary>
/// Tells which machine a road needs, where it has to go, and the control with which it begins, whichever machine the player has.
/// </summary>
internal static class RoadCoach
{
    /// <summary>The share of the work after which the player knows what stripes and dashes mean.</summary>
    private const float KNOWN = 0.2f;

    /// <summary>Metres from the middle of the work within which it is plain to see.</summary>
    private const float NEAR = 26;

    public static Act Milling(Vector2 place) => Working(KrMachineCategory.Milling, place, KrText.Tool_planer, KrText.Tool_mill);

    public static Act Paving(Vector2 place) => Working(KrMachineCategory.Paving, place, KrText.Tool_paver, KrText.Tool_pave);

    public static Act Smoothing(Vector2 place) => Working(CompactingAsphalt, place, KrText.Tool_tandem, KrText.Tool_smooth);

    /// <summary>For lessons, which bring the machine: tells how to switch it on.</summary>
    /// <param name="widen">Told first while a screed is still folded.</param>
    public static Act SwitchingOn(KrText work, KrText? widen = null)
    {
        KrMissionHint on = new(work, static _ => !IsSwitchedOn);
        return Coaches.CoachUntil(KrMissionObjectLifespan.ConditionFulfill,
            widen is { } first ? [new(first, static _ => !IsUnfolded), on, Covering] : [on, Covering]);
    }

    private static Act Working(KrMachineCategory tool, Vector2 place, KrText machine, KrText work) => Coaches.Coach(
        new(machine, _ => !IsIn(tool)),
        new(KrText.Hint_toHole, When.PlayerFar(place, NEAR)) { Goal = task => When.OnSite(task, place) },
        new(KrText.Tool_restLeft, static task => SideOfRest(task) < 0) { IsAim = true },
        new(KrText.Tool_restRight, static task => SideOfRest(task) > 0) { IsAim = true },
        new(work, static _ => !IsSwitchedOn) { MenuEntry = () => Switch(tool) },
        Covering);

    /// <summary>On which side of the track the work lies, which has to be lined up with it, also for a strip that is left.</summary>
    private static int SideOfRest(KrMissionCondition task) => task is KrConditionRoadWorks { Road: var road } && road
        && KrMachineManager.CurrentMachine is { roadPaveComponents: [var tool, ..] } machine && machine ? tool.FindSideOfRest(road!) : 0;

    /// <summary>A folded screed comes first.</summary>
    private static KrText Switch(KrMachineCategory tool) => tool switch
    {
        KrMachineCategory.Milling => KrText.toggleMilling,
        CompactingAsphalt => KrText.toggleCompacting,
        _ => IsUnfolded ? KrText.togglePaving : KrText.toggleExtension,
    };

    private static KrMissionHint Covering => new(KrText.Tool_track, static task => task.Progress < KNOWN);

    /// <summary>Also while it only pauses for backing up.</summary>
    private static bool IsSwitchedOn => KrMachineManager.CurrentMachine is var machine && machine
        && Array.Exists(machine.roadPaveComponents, static tool => tool.PavingActive || tool.GoesOnAhead);

    private static bool IsUnfolded => KrMachineManager.CurrentMachine is var machine && machine
        && Array.TrueForAll(machine.roadPaveComponents, static tool => tool.PrerequisitesComplied);

    private static bool IsIn(KrMachineCategory tool) =>
        KrMachineManager.CurrentMachine is var machine && machine && machine.data.HasMachineCategory(tool);
}
