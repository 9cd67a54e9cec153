using Kr.Localization;

namespace Kr;

/// <summary>One achievement: its levels, what each needs and pays, and how far the player has come.</summary>
public sealed class KrAchievement
{
    /// <summary>What a level pays. Both at once are possible.</summary>
    [Flags]
    public enum RewardType { Undefined = 0, Money = 1, Experience = 2 }

    public KrAchievements achievementID;
    public RewardType rewardType;
    public int levels = 1;

    /// <summary>Not listed before the player has begun it.</summary>
    public bool hidden;

    /// <summary>The player's account at a platform counts its steps.</summary>
    public bool incremental;

    /// <summary>Goes on counting after the last level.</summary>
    public bool increaseAfterUnlock = true;

    /// <summary>These have an entry for each level. The value is counted over all levels.</summary>
    public KrText[] title = [], description = [];
    public string[] storeID_Android = [];
    public int[] rewardMoney = [], rewardExperience = [];
    public float[] targetValue = [];

    /// <summary>From 1; it stays at the last level when that is reached.</summary>
    public int currentLevel = 1;
    public float currentValue;

    /// <summary>The last level is reached.</summary>
    public bool Completed { get; private set; }

    public float CurrentTargetValue => targetValue[currentLevel - 1];

    public string CurrentStoreID => EntryOf(storeID_Android, "");

    public int CurrentRewardMoney => EntryOf(rewardMoney, 0);

    public int CurrentRewardExperience => EntryOf(rewardExperience, 0);

    /// <summary>From 0 to 1.</summary>
    public float CurrentState => Math.Clamp(currentValue / CurrentTargetValue, 0, 1);

    public void Reset()
    {
        Completed = false;
        currentLevel = 1;
        currentValue = 0;
    }

    /// <summary>Goes on where a saved game stopped. There may be fewer levels now.</summary>
    public void Restore(int level, float value)
    {
        currentLevel = Math.Clamp(level, 1, levels);
        currentValue = value;
        Completed = currentLevel == levels && value >= CurrentTargetValue;
    }

    /// <summary>Marks the current level as reached.</summary>
    internal void FinishLevel()
    {
        if (currentLevel < levels) currentLevel++;
        else Completed = true;
    }

    private T EntryOf<T>(T[] entries, T missing) => currentLevel <= entries.Length ? entries[currentLevel - 1] : missing;
}
