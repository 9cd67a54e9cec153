namespace Kr.Mission;

/// <summary>
/// Knows which machine the player has, and what it has to do next. Only the guide may tell the machine of it.
/// </summary>
public interface IKrHintGuide
{
    /// <summary>Called several times a second.</summary>
    /// <returns>Null while the player knows best.</returns>
    Word? Look(KrMissionCondition task);

    /// <summary>The task is over. What the machine was told is taken back.</summary>
    void Forget() { }
}
