namespace Kr;

// The player's account at a platform knows the achievements, too.
public sealed partial class KrAchievementManager
{
    /// <summary>Steps and levels that the account does not know yet. They belong to the player, so they outlive the company.</summary>
    private readonly Dictionary<KrAchievements, int> pendingIncrements = [];
    private readonly List<string> pendingUnlocks = [];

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
}
