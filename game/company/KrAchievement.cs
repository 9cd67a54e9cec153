using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>One achievement: its levels, what each needs and pays, and how far the player has come.</summary>
public sealed class KrAchievement
{
    /// <summary>What a level pays. Both at once are possible.</summary>
    [Flags]
    public enum RewardType { Undefined = 0, Money = 1, Experience = 2 }

    /// <summary>The cup that a console gives for a level.</summary>
    public enum PS4Grade { NotIncluded = 0, Bronze = 1, Silver = 2, Gold = 3, Platinum = 4 }

    public KrAchievements achievementID;
    public RewardType rewardType;
    public int levels = 1;

    /// <summary>Listed without its name until the player has begun it.</summary>
    public bool hidden;

    /// <summary>The player's account at a platform counts its steps.</summary>
    public bool incremental;

    /// <summary>Goes on counting after the last level.</summary>
    public bool increaseAfterUnlock = true;

    /// <summary>These have an entry for each level. The value is counted over all levels.</summary>
    public KrText[] title = [];

    /// <summary>Each has a place for the target.</summary>
    public KrText[] description = [];
    public string[] storeID_Android = [];

    /// <summary>How other stores and consoles know the levels. A port to one of them reads its own.</summary>
    public string[] storeID_iOS = [], xboxIDs = [], ps4IDs = [];
    public PS4Grade[] ps4Grades = [];
    public int[] rewardMoney = [];
    public int[] rewardExperience = [];
    public float[] targetValue = [];

    /// <summary>From 1; it stays at the last level when that is reached.</summary>
    public int currentLevel = 1;
    public float currentValue;

    /// <summary>The last level is reached.</summary>
    public bool Completed { get; private set; }

    /// <summary>The current level is reached. Setting it goes on to the next, if there is one.</summary>
    public bool CurrentFullfilled
    {
        get => Completed;
        internal set
        {
            if (value) FinishLevel();
        }
    }

    public KrText CurrentTitle => EntryOf(title, currentLevel, KrText.Undefined);

    [Unused] public KrText CurrentDescription => EntryOf(description, currentLevel, KrText.Undefined);

    public float CurrentTargetValue => targetValue[currentLevel - 1];

    public string CurrentStoreID => StoreIDOf(currentLevel);

    [Unused] public int CurrentRewardMoney => RewardMoneyOf(currentLevel);

    [Unused] public int CurrentRewardExperience => RewardExperienceOf(currentLevel);

    /// <summary>From 0 to 1.</summary>
    public float CurrentState => Math.Clamp(currentValue / CurrentTargetValue, 0, 1);

    /// <summary>How many levels are reached.</summary>
    public int FulfilledLevels => Completed ? levels : currentLevel - 1;

    /// <summary>What has to be done, with the target; the first level is 0.</summary>
    public string GetDescirptionForLevel(int level)
    {
        float target = targetValue[level];
        if (!IsMoney) return description[level].Translate(Shown(target));
        return description[level].Translate(
            KrUIHelper.GetMoneyString(KrMoney.Round(target), KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true));
    }

    /// <summary>An amount as the player reads it: playing time is counted in seconds and told in hours.</summary>
    public float Shown(float amount) => achievementID == KrAchievements.PlayedTime ? amount / 3600 : amount;

    /// <summary>The name by which others know a level; the first is 0.</summary>
    public string GetAchievementIdPerLevel(int level) => levels == 1 ? $"{achievementID}" : $"{achievementID}Level{level + 1}";

    public KrAchievementPersistence GetPersistenceObject() =>
        new() { id = achievementID, currentLevel = currentLevel, currentValue = currentValue };

    public void Reset()
    {
        Completed = false;
        currentLevel = 1;
        currentValue = 0;
    }

    /// <summary>Goes on where a saved game stopped. There may be fewer levels now.</summary>
    public void Restore(KrAchievementPersistence record)
    {
        currentLevel = Math.Clamp(record.currentLevel, 1, levels);
        currentValue = record.currentValue;
        Completed = currentLevel == levels && currentValue >= CurrentTargetValue;
    }

    /// <summary>Marks everything up to a level as reached, for nothing.</summary>
    public void FullfillLevel(int level, bool resetCurrentValue)
    {
        if (Completed || currentLevel > level) return;
        int last = Math.Min(level, levels);
        while (!Completed && currentLevel <= last) FinishLevel();
        currentValue = resetCurrentValue && !Completed ? 0 : targetValue[last - 1];
    }

    private bool IsMoney => achievementID is KrAchievements.MoneyEarned or KrAchievements.MaxAccountBalance
        or KrAchievements.SpeedingFine or KrAchievements.SpeedingFineTotal;

    private void FinishLevel()
    {
        if (currentLevel < levels) currentLevel++;
        else Completed = true;
    }

    /// <summary>For these three the first level is 1.</summary>
    internal string StoreIDOf(int level) => EntryOf(storeID_Android, level, "");

    internal int RewardMoneyOf(int level) => EntryOf(rewardMoney, level, 0);

    internal int RewardExperienceOf(int level) => EntryOf(rewardExperience, level, 0);

    private static T EntryOf<T>(T[] entries, int level, T missing) => level <= entries.Length ? entries[level - 1] : missing;
}
