using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while ground is pushed about, rolled or torn up, with whichever machine the player has for it.</summary>
/// <param name="place">The middle of the work on the site.</param>
internal abstract class GroundCoach(Vector2 place) : HintGuide
{
    /// <summary>Metres from the work at which a machine has arrived.</summary>
    protected const float ARRIVED = 16;

    /// <summary>The share of the work from which on a machine may stand on what is left.</summary>
    private const float SCATTERED = 0.6f;

    /// <summary>The share of the work from which on little is left.</summary>
    public const float LITTLE_LEFT = 0.85f;

    /// <param name="push">What to do once the blade is down.</param>
    public static Act Pushing(Vector2 place, KrText push = KrText.Hint_push) => Coaches.Coach(() => new BladeCoach(place, push));

    public static Act Rolling(Vector2 place) => Coaches.Coach(() => new LaneCoach<KrRollingComponent>(
        place, KrText.Hint_roller, KrText.Hint_drum, static drum => drum.IsEnabled, KrText.Hint_roll));

    public static Act Ripping(Vector2 place) => Coaches.Coach(() => new LaneCoach<KrRipComponent>(
        place, KrText.Hint_ripper, KrText.Hint_teeth, static teeth => teeth.IsRipping, KrText.Hint_rip));

    protected Vector3 PlaceOf(KrMissionCondition task) => When.OnSite(task, place);

    protected bool IsFar(KrMissionCondition task, float metres = ARRIVED) => When.PlayerFar(place, metres)(task);

    protected Word Arrive(KrMissionCondition task) => Word.To(PlaceOf(task), KrText.Hint_toHole);

    /// <summary>Tells of what is left where that is hard to see. It is marked on the ground.</summary>
    protected static Word? ShowRest(KrMissionCondition task) =>
        TellInTheWay(task) ?? (task.Progress >= LITTLE_LEFT ? KrText.Hint_rest : null);

    protected static Word? TellInTheWay(KrMissionCondition task) => task.Progress >= SCATTERED && FindInTheWay(task) is { } machine
        ? new Word(KrText.Hint_onMarks, KrTextManager.GetTranslation(machine.machineID)) : null;

    /// <summary>Nobody can level, roll or tear up the ground below a machine that he has left there.</summary>
    private static KrMachine.MachineData? FindInTheWay(KrMissionCondition task)
    {
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return null;
        return KrMachineManager.Instance.ActiveMachineData.Find(machine => machine.IsInstantiated
            && machine != KrMachineManager.CurrentMachineData && machine.machineInstance is var found && found
            && ArmReach.DistanceTo(marks, task.Transform.ToLocalPoint(found.GetPosition()).OnMap()) == 0);
    }
}
