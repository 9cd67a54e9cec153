namespace Kr.Mission;

/// <summary>
/// What all hints of a coach stand on: which machine the player has, and what it has to do next. Only the guide may tell the machine of it.
/// </summary>
public interface IKrHintGuide
{
    /// <summary>Called before the hints are asked.</summary>
    void Look(KrMissionCondition task);

    /// <summary>The task is over. What the machine was told is taken back.</summary>
    void Forget();
}
