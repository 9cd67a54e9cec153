namespace Kr.Persistence;

/// <summary>Counts what the player achieves. Implemented by the achievement manager.</summary>
public interface IKrAchievementBook
{
    /// <summary>km/h that a machine must exceed to count as fast.</summary>
    float MaxSpeedAchievement => float.PositiveInfinity;

    void IncreaseAchievement(KrAchievements id, float amount) { }

    void SetAchievementValue(KrAchievements id, float value) { }

    bool IsCompleted(KrAchievements id) => false;

    float GetCurrentValue(KrAchievements id) => 0;
}
