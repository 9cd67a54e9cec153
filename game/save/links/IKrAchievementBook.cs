namespace Kr.Persistence;

/// <summary>Counts what the player achieves. Implemented by the achievement manager.</summary>
public interface IKrAchievementBook
{
    /// <summary>km/h that a machine must exceed to count as fast.</summary>
    float MaxSpeedAchievement => float.PositiveInfinity;

    void IncreaseAchievement(KrAchievements id, float amount) { }

    /// <summary>Brings what is waiting to the player's account.</summary>
    void FlushAchievements() { }

    void SetAchievementValue(KrAchievements id, float value) { }

    bool IsCompleted(KrAchievements id) => false;

    float GetCurrentValue(KrAchievements id) => 0;
}
