using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks at machine and work, and decides what the player is told.</summary>
internal abstract class HintGuide : IKrHintGuide
{
    public virtual Word? Look(KrMissionCondition task) => Decide(task);

    public virtual void Forget() { }

    /// <returns>Null while the player knows best.</returns>
    protected internal abstract Word? Decide(KrMissionCondition task);
}
