/*
 * Carries the achievement and the value reached to receivers of KrEvents.AchievementUnlocked.
 */
namespace Kr.Events;

public sealed class KrAchievementUnlockedArgs(KrAchievements achievementId, float reachedValue) : KrEventArgs
{
    [KrEventParameter(0)] public KrAchievements achievementId = achievementId;
    [KrEventParameter(1)] public float reachedValue = reachedValue;
}
