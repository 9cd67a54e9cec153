using System.Collections;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrSprite;

namespace Kr;

/// <summary>
/// Counts what the player achieves, and pays for it. Without any achievements, as in a world of one feature, nothing is counted.
/// </summary>
public sealed class KrAchievementManager : KrManager<KrAchievementManager>, IKrSavedSection
{
    /// <summary>The achievements of the game. Content makes them.</summary>
    public KrAchievement[] possibleAchievements = [];

    private readonly Dictionary<KrAchievements, KrAchievement> achievements = [];

    private float maxSpeedAchievement = -1;

    /// <summary>Steps and levels that the account does not know yet. They belong to the player, so they outlive the company.</summary>
    private readonly Dictionary<KrAchievements, int> pendingIncrements = [];
    private readonly List<string> pendingUnlocks = [];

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

    /// <summary>What its next level pays.</summary>
    public static int GetRewardMoney(KrAchievements id) => Find(id) is { } found ? found.RewardMoneyOf(found.currentLevel) : 0;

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
        TellInMenu(achievement, level);
        KrAnalytics.LogAchievement($"{achievement.achievementID}_{level:00}", KrProfileManager.ActiveProfile.TotalPlayedTime);
    }

    /// <summary>The banner comes when the menu is closed, but the money is there at once.</summary>
    private static void TellInMenu(KrAchievement achievement, int level)
    {
        const float Seconds = 4;
        bool isPaid = achievement.rewardType.HasFlag(KrAchievement.RewardType.Money) && achievement.RewardMoneyOf(level) > 0
            && achievement.achievementID != KrAchievements.FirstBoughtMachine; // the dealer's congratulation names it
        if (!isPaid || !KrAdministration.GameStarted || !KrAdministration.MenuActive) return;
        KrUIWindowController.ShowMessageWindow(KrText.achievement_paid.Translate(
            achievement.title[level - 1].Translate(), MoneyText.Earned(achievement.RewardMoneyOf(level))), Seconds);
    }

    private static void Reward(KrAchievement achievement, int level)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Money))
        {
            int money = achievement.RewardMoneyOf(level);
            profile.Book(TransactionItem.Achievement, money);
            profile.AdjustPlayerHighscore(money);
        }
        if (achievement.rewardType.HasFlag(KrAchievement.RewardType.Experience))
            profile.AdjustPlayerExperience(achievement.RewardExperienceOf(level));
    }

    // Commands for the makers of the game.

    private void AddDeveloperMenu()
    {
        if (!KrAdministration.DevelopmentBuild) return;
        if (KrConsoleDebugMenu.Instance) FillDeveloperMenu();
        else KrConsoleDebugMenu.InstanceSetCallback += FillDeveloperMenu;
    }

    private void FillDeveloperMenu()
    {
        if (KrConsoleDebugMenu.AddElement("Achievements", closeDebugMenu: false) is not { } menu) return;
        menu.AddElement("Flush Achievements", static (_, _) => FlushAchievements(), closeDebugMenu: false);
        menu.AddElement("Reset All Achievements", static (_, _) => ResetAllAchievements(), closeDebugMenu: false);
        KrConsoleDebugMenu.KrConsoleDebugMenuElement all = menu.AddElement("Achievements");
        foreach (KrAchievement achievement in possibleAchievements)
        {
            KrConsoleDebugMenu.KrConsoleDebugMenuElement element = all.AddElement($"{achievement.achievementID}");
            element.AddElement("Fullfill", (_, _) => IncreaseAchievement(achievement.achievementID, achievement.CurrentTargetValue),
                closeDebugMenu: false);
            element.AddElement("Reset", (_, _) => achievement.Reset(), closeDebugMenu: false);
        }
    }

    /// <summary>All levels of an achievement share one picture; what has none of its own shows the general one.</summary>
    public static Sprite? SpriteForAchievement(KrAchievements id, int level)
    {
        if (id == KrAchievements.OnlyTavrelWalksOnWater) return KrUIManager.GetIcon(x88_Achievement_OnlyJesusWalksOnWater);
        return KrUIManager.GetIcon(
            Enum.TryParse($"x88_Achievement_{id}", out KrSprite found) ? found : x88_Achievement_AllAchievementsUnlocked);
    }

    /// <summary>The plate behind it grows more precious with the levels.</summary>
    public static Sprite? BackgroundForAchievement(KrAchievements id, int level)
    {
        bool hasLevels = Find(id) is not { levels: 1 };
        return KrUIManager.GetIcon(level switch
        {
            1 when hasLevels => x128_Achievement_Background_01,
            2 when hasLevels => x128_Achievement_Background_02,
            3 when hasLevels => x128_Achievement_Background_03,
            _ => x128_Achievement_Background_04,
        });
    }

    // The player's account at a platform knows the achievements, too.

    /// <summary>Of achievements that count no steps nothing is kept.</summary>
    public void AddPendingProgress(KrAchievements id, int steps)
    {
        if (Find(id) is { incremental: true }) pendingIncrements[id] = pendingIncrements.GetValueOrDefault(id) + steps;
    }

    public void AddPendingUnlock(string gameServicesID)
    {
        if (gameServicesID.Length > 0) pendingUnlocks.AddIfNotContained(gameServicesID);
    }

    /// <summary>Brings what is waiting to the account, if there is one. What fails waits for the next time.</summary>
    public static void FlushAchievements()
    {
        if (!Instance || !KrGameServices.Authenticated) return;
        Instance.FlushIncrements();
        Instance.FlushUnlocks();
    }

    /// <summary>The ids of all levels reached, in the order of the achievements.</summary>
    public static List<string> GetAllUnlockedAchievementIDs() =>
    [
        .. from achievement in Instance.possibleAchievements
        from id in achievement.storeID_Android.Take(achievement.FulfilledLevels)
        where id.Length > 0
        select id,
    ];

    /// <summary>The percentage that is done of each level begun, by its id.</summary>
    public static Dictionary<string, float> GetIncrementalAchievementProgress() => Instance.achievements.Values
        .Where(static achievement => achievement is { incremental: true, Completed: false, CurrentState: > 0 })
        .ToDictionary(static achievement => achievement.CurrentStoreID, static achievement => achievement.CurrentState * 100);

    private void FlushIncrements()
    {
        KeyValuePair<KrAchievements, int>[] waiting = [.. pendingIncrements];
        pendingIncrements.Clear();
        foreach ((KrAchievements id, int steps) in waiting)
        {
            if (Find(id) is not { } achievement) continue;
            KrGameServices.IncrementAchievement(achievement.CurrentStoreID, steps, isDone =>
            {
                if (isDone) return;
                Log.Warning("[KrGameServices]: Increment achievement request failed");
                AddPendingProgress(id, steps);
            });
        }
    }

    private void FlushUnlocks()
    {
        string[] waiting = [.. pendingUnlocks];
        pendingUnlocks.Clear();
        foreach (string id in waiting)
        {
            KrGameServices.UnlockAchievement(id, isDone =>
            {
                if (isDone) return;
                Log.Warning("[KrGameServices]: Unlock achievement request failed");
                AddPendingUnlock(id);
            });
        }
    }

    void IKrSavedSection.OnSave(KrProfileFile file) => file.AchievementData.Add(GetPersistenceData());

    void IKrSavedSection.OnRestore(KrProfileFile file) =>
        RestoreAchievements(file.AchievementData.ReadFirst<List<KrAchievementPersistence>>() ?? []);

    public List<KrAchievementPersistence> GetPersistenceData() =>
        [.. achievements.Values.Select(static achievement => achievement.GetPersistenceObject())];

    public void RestoreAchievements(List<KrAchievementPersistence> records)
    {
        foreach (KrAchievementPersistence record in records) Find(record.id)?.Restore(record);
        KrGameServices.SyncAchievements();
    }
}
