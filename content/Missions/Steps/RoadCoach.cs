using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachineCategory;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>
/// Tells which machine a road needs, where it has to go, and the control with which it begins, whichever machine the player has.
/// </summary>
/// <param name="work">How to switch the machine on.</param>
/// <param name="prepare">What has to be done before.</param>
internal sealed class RoadCoach(Word work, Func<KrMissionCondition, Word?> prepare) : HintGuide
{
    /// <summary>The share of the work after which the player knows what stripes and dashes mean.</summary>
    private const float KNOWN = 0.2f;

    /// <summary>Metres from the middle of the work within which it is plain to see.</summary>
    private const float NEAR = 26;

    public static Act Milling(Vector2 place) =>
        Working(KrMachineCategory.Milling, place, KrText.Tool_planer, Word.Choose(KrText.Tool_mill, Function.Machine_ActivateMilling));

    public static Act Paving(Vector2 place) => Working(KrMachineCategory.Paving, place, KrText.Tool_paver,
        Word.Choose(KrText.Tool_pave, Function.Machine_ExtendPrerequisiteComponents, Function.Machine_ActivatePaving));

    public static Act Smoothing(Vector2 place) =>
        Working(CompactingAsphalt, place, KrText.Tool_tandem, Word.Choose(KrText.Tool_smooth, Function.Machine_ActivateAshpaltCompacting));

    /// <summary>For lessons, which bring the machine.</summary>
    /// <param name="widen">Told first while a screed is still folded.</param>
    public static Act SwitchingOn(KrText work, KrText? widen = null) =>
        Coaches.CoachWithMachine(() => new RoadCoach(work, _ => IsUnfolded ? null : widen));

    private static Act Working(KrMachineCategory tool, Vector2 place, KrText machine, Word work)
    {
        Func<KrMissionCondition, bool> isFar = When.PlayerFar(place, NEAR);
        return Coaches.Coach(() => new RoadCoach(work, task =>
        {
            if (!IsIn(tool)) return machine;
            return isFar(task) ? Word.To(When.OnSite(task, place), KrText.Hint_toHole) : ShowRest(task);
        }));
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (prepare(task) is { } first) return first;
        bool isOn = Array.Exists(Tools, static tool => tool.PavingActive || tool.GoesOnAhead); // also while it backs up
        if (!isOn) return work;
        return task.Progress < KNOWN ? KrText.Tool_track : null;
    }

    /// <summary>The work has to be lined up with the track, also for a strip that is left. Null where it lies on it.</summary>
    private static Word? ShowRest(KrMissionCondition task)
    {
        int side = task is KrConditionRoadWorks { Road: var road } && road && Tools is [var tool, ..] ? tool.FindSideOfRest(road) : 0;
        return side == 0 ? null : new Word(side < 0 ? KrText.Tool_restLeft : KrText.Tool_restRight) { IsAim = true };
    }

    /// <summary>Of the machine in which the player sits.</summary>
    private static KrRoadPaveComponent[] Tools =>
        KrMachineManager.CurrentMachine is { } machine ? machine.roadPaveComponents : [];

    private static bool IsUnfolded => Array.TrueForAll(Tools, static tool => tool.PrerequisitesComplied);

    private static bool IsIn(KrMachineCategory tool) =>
        KrMachineManager.CurrentMachine is { } machine && machine.data.HasMachineCategory(tool);
}
