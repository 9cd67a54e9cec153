namespace Kr;

// The account and the company agree on what the player has achieved.
public static partial class KrGameServices
{
    /// <summary>What the account knows of one level of an achievement.</summary>
    /// <param name="Percent">From 0 to 100.</param>
    public readonly record struct OnlineAchievement(string Id, bool IsCompleted, float Percent);

    private const float Complete = 100;

    /// <summary>Tells the account what the company has reached and the account does not know. Nothing is ever taken back.</summary>
    public static void SyncAchievements()
    {
        if (Authenticated) Platform.LoadAchievements(Reconcile);
    }

    private static void Reconcile(IReadOnlyList<OnlineAchievement> online)
    {
        if (online.Count == 0) return;
        List<string> reached = KrAchievementManager.GetAllUnlockedAchievementIDs();
        Dictionary<string, float> begun = KrAchievementManager.GetIncrementalAchievementProgress();
        foreach (OnlineAchievement achievement in online)
        {
            if (achievement.IsCompleted) continue;
            if (reached.Contains(achievement.Id)) ReportReached(achievement.Id);
            else if (begun.TryGetValue(achievement.Id, out float percent) && achievement.Percent < percent)
                ReportProgress(achievement.Id, percent);
        }
    }

    private static void ReportReached(string id) => Platform.ReportProgress(id, Complete, isDone =>
    {
        if (isDone) return;
        Log.Warning($"[KrGameServices][SavedGames]: Unlock{id} achievement request failed");
        KrAchievementManager.Instance.AddPendingUnlock(id);
    });

    private static void ReportProgress(string id, float percent) => Platform.ReportProgress(id, percent, isDone =>
    {
        if (!isDone) Log.Warning($"[KrGameServices][SavedGames]: Update {id} achievement progress request failed");
    });
}
