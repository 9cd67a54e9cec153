using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>Looks at machine and work, and decides what the player is told.</summary>
internal abstract class HintGuide : IKrHintGuide
{
    public virtual Word? Look(KrMissionCondition task) => Decide(task);

    public virtual void Forget() { }

    /// <returns>Null while the player knows best.</returns>
    protected internal abstract Word? Decide(KrMissionCondition task);

    /// <summary>This task and those that are done beside it.</summary>
    protected static IEnumerable<KrMissionCondition> SideBySide(KrMissionCondition task) =>
        task.Submission ? task.Submission.ActiveConditions : [task];

    /// <summary>The share of a bed or drum that the player is told to fill: a large one holds more than is wanted in this step.</summary>
    /// <param name="room">Cubic metres.</param>
    /// <param name="full">The share at which it may leave the plant.</param>
    protected static float LoadFor(KrMissionCondition task, GroundType material, float room, float full)
    {
        float wanted = SideBySide(task).Sum(one => one.bulk is { } bulk && bulk.Material == material ? bulk.Volume : 0);
        return wanted > 0 ? MathF.Min(full, wanted / room) : full;
    }
}
