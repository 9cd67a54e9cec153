using System.Collections;
using Kr.Persistence;

namespace Kr;

/// <summary>
/// Counts what the player achieves, and pays for it. Without any achievements, as in a world of one feature, nothing is counted.
/// </summary>
public sealed partial class KrAchievementManager : KrManager<KrAchievementManager>
{
    /// <summary>The achievements of the game. Content makes them.</summary>
    public KrAchievement[] possibleAchievements = [];

    private readonly Dictionary<KrAchievements, KrAchievement> achievements = [];

    /// <summary>Steps and levels that the player's account at a platform does not know yet.</summary>
    private readonly Dictionary<KrAchievements, int> pendingIncrements = [];
    private readonly List<string> pendingUnlocks = [];

    private float maxSpeedAchievement = -1;

    /// <summary>km/h that a machine must exceed for the achievement of that name.</summary>
    public static float MaxSpeedAchievement => Instance ? Instance.maxSpeedAchievement : -1;

    public static IReadOnlyDictionary<KrAchievements, KrAchievement> Achievements => Instance.achievements;

    public override IEnumerator Init()
    {
        IndexAchievements();
        yield return null;
    }

    public override IEnumerator Stop()
    {
        foreach (KrAchievement achievement in possibleAchievements) achievement.Reset();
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
        else if (!achievement.Completed) Instance.AddPendingProgress(achievement, value);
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
            Reward(achievement);
            achievement.FinishLevel();
            // Levels that one event reaches each: every level needs an event of its own.
            bool countsEvents = achievement.currentValue == 1 && achievement.CurrentTargetValue == 1;
            if (countsEvents && !achievement.Completed) achievement.currentValue = 0;
        }
        if (!achievement.Completed) AddPendingProgress(achievement, achievement.currentValue);
        else if (achievements.Values.Count(static other => other.Completed) + 1 == achievements.Count)
            IncreaseAchievement(KrAchievements.AllAchievementsUnlocked, 1);
        return true;
    }

    private void Reward(KrAchievement achievement)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Money))
        {
            int money = achievement.CurrentRewardMoney;
            profile.AdjustPlayerMoney(money);
            profile.Data.CurrentSheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.Achievement, money);
            profile.AdjustPlayerHighscore(money);
        }
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Experience))
            profile.AdjustPlayerExperience(achievement.CurrentRewardExperience);
        string storeID = achievement.CurrentStoreID;
        KrGameServices.UnlockAchievement(storeID, isUnlocked => { if (!isUnlocked) AddPendingUnlock(storeID); });
        KrEvents.AchievementUnlocked.Fire(this, new KrAchievementUnlockedArgs(achievement.achievementID, achievement.currentValue));
        KrAnalytics.LogAchievement($"{achievement.achievementID}_{achievement.currentLevel:00}", profile.TotalPlayedTime);
    }

    private void AddPendingProgress(KrAchievement achievement, float value)
    {
        if (!achievement.incremental) return;
        pendingIncrements[achievement.achievementID] = pendingIncrements.GetValueOrDefault(achievement.achievementID)
            + KrMoney.Round(value);
    }

    public void AddPendingUnlock(string gameServicesID)
    {
        if (gameServicesID.Length > 0) pendingUnlocks.AddIfNotContained(gameServicesID);
    }

    /// <summary>Brings what is waiting to the player's account at a platform, if there is one.</summary>
    public static void FlushAchievements()
    {
        if (!Instance || !KrGameServices.Authenticated) return;
        foreach ((KrAchievements id, int steps) in Instance.pendingIncrements)
            KrGameServices.IncrementAchievement(Instance.achievements[id].CurrentStoreID, steps,
                static isDone => LogFailure(isDone, "Increment"));
        Instance.pendingIncrements.Clear();
        foreach (string id in Instance.pendingUnlocks) KrGameServices.UnlockAchievement(id, static isDone => LogFailure(isDone, "Unlock"));
        Instance.pendingUnlocks.Clear();
    }

    private static void LogFailure(bool isDone, string what)
    {
        if (!isDone) Log.Warning($"[KrGameServices]: {what} achievement request failed");
    }
}
