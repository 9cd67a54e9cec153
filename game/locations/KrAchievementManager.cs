using System.Collections;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>
/// Counts what the player achieves, and pays for it. Without any achievements, as in a world of one feature, nothing is counted.
/// </summary>
public sealed partial class KrAchievementManager : KrManager<KrAchievementManager>
{
    /// <summary>The achievements of the game. Content makes them.</summary>
    public KrAchievement[] possibleAchievements = [];

    private readonly Dictionary<KrAchievements, KrAchievement> achievements = [];

    private float maxSpeedAchievement = -1;

    /// <summary>km/h that a machine must exceed for the achievement of that name.</summary>
    public static float MaxSpeedAchievement => Instance ? Instance.maxSpeedAchievement : -1;

    public static IReadOnlyDictionary<KrAchievements, KrAchievement> Achievements => Instance.achievements;

    public override IEnumerator Init()
    {
        IndexAchievements();
        AddDeveloperMenu();
        yield return null;
    }

    public override IEnumerator Stop()
    {
        ResetAllAchievements();
        yield return null;
    }

    internal void IndexAchievements()
    {
        achievements.Clear();
        foreach (KrAchievement achievement in possibleAchievements) achievements.Add(achievement.achievementID, achievement);
        if (achievements.TryGetValue(KrAchievements.MaxSpeed, out KrAchievement? speed)) maxSpeedAchievement = speed.targetValue[^1];
    }

    public static bool AchievementUnlocked(KrAchievements id) => Find(id) is { Completed: true };

    public static float GetAchievementValue(KrAchievements id) => Find(id)?.currentValue ?? 0;

    /// <summary>Raises an achievement to a value. It never falls.</summary>
    public static void SetAchievementValue(KrAchievements id, float value) => IncreaseAchievement(id, value - GetAchievementValue(id));

    /// <summary>Adds to an achievement. An amount that is not above 0 changes nothing.</summary>
    public static void IncreaseAchievement(KrAchievements id, float value)
    {
        if (value <= 0 || Find(id) is not { } achievement) return;
        if (Instance.Increase(achievement, value))
        {
            if (achievement.Completed) Instance.pendingIncrements.Remove(id);
            KrGameServices.PostScoreToLeaderboard(KrGameServices.DefaultLeaderboardID, KrProfileManager.ActiveProfile.Data.Highscore);
        }
        else if (!achievement.Completed) Instance.AddPendingProgress(id, KrMoney.Round(value));
    }

    /// <summary>The achievements of which all levels are reached.</summary>
    public static int CountCompletedAchievements() => Instance.achievements.Values.Count(static achievement => achievement.Completed);

    /// <summary>All levels that are reached.</summary>
    public static int CountFulfilledAchievements() => Instance.achievements.Values.Sum(static achievement => achievement.FulfilledLevels);

    /// <summary>All levels that there are.</summary>
    public static int CountAchievements() => Instance.achievements.Values.Sum(static achievement => achievement.levels);

    public static void ResetAllAchievements()
    {
        foreach (KrAchievement achievement in Instance.possibleAchievements) achievement.Reset();
    }

    private static KrAchievement? Find(KrAchievements id) => Instance ? Instance.achievements.GetValueOrDefault(id) : null;

    /// <summary>Tells whether a level was reached.</summary>
    private bool Increase(KrAchievement achievement, float value)
    {
        if (achievement.Completed && !achievement.increaseAfterUnlock) return false;
        achievement.currentValue += value;
        if (achievement.Completed || achievement.currentValue < achievement.CurrentTargetValue) return false;
        while (!achievement.Completed && achievement.currentValue >= achievement.CurrentTargetValue)
        {
            int level = achievement.currentLevel;
            float reachedValue = achievement.currentValue;
            // Before it is paid: a reward can raise the very same achievement, which must not find the level open.
            achievement.CurrentFullfilled = true;
            // Levels that one event reaches each: every level needs an event of its own.
            bool countsEvents = achievement.currentValue == 1 && achievement.CurrentTargetValue == 1;
            if (countsEvents && !achievement.Completed) achievement.currentValue = 0;
            Celebrate(achievement, level, reachedValue);
        }
        if (!achievement.Completed) AddPendingProgress(achievement.achievementID, KrMoney.Round(achievement.currentValue));
        else if (CountCompletedAchievements() + 1 == achievements.Count) IncreaseAchievement(KrAchievements.AllAchievementsUnlocked, 1);
        return true;
    }

    private void Celebrate(KrAchievement achievement, int level, float reachedValue)
    {
        Reward(achievement, level);
        string storeID = achievement.StoreIDOf(level);
        KrGameServices.UnlockAchievement(storeID, isUnlocked =>
        {
            if (!isUnlocked) AddPendingUnlock(storeID);
        });
        KrEvents.AchievementUnlocked.Fire(this, new KrAchievementUnlockedArgs(achievement.achievementID, reachedValue));
        if (KrAdministration.GameStarted) KrUIWindowController.ShowAccomplishmentWindow(achievement, level);
        KrAnalytics.LogAchievement($"{achievement.achievementID}_{level:00}", KrProfileManager.ActiveProfile.TotalPlayedTime);
    }

    private static void Reward(KrAchievement achievement, int level)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Money))
        {
            int money = achievement.RewardMoneyOf(level);
            profile.AdjustPlayerMoney(money);
            profile.Data.CurrentSheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.Achievement, money);
            profile.AdjustPlayerHighscore(money);
        }
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Experience))
            profile.AdjustPlayerExperience(achievement.RewardExperienceOf(level));
    }
}
