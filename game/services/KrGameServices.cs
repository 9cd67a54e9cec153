namespace Kr;

/// <summary>The one way to the player's account at a platform.</summary>
public static partial class KrGameServices
{
    public const string LOGIN_KEY = "loginWithGameServices";

    private const float HIGHSCORE_FACTOR_HARD = 0.015f, HIGHSCORE_FACTOR_BASE = 0.01f, HIGHSCORE_FACTOR_EASY = 0.005f;

    public static IKrGameServicesPlatform Platform { get; set; } = new NoPlatform();

    /// <summary>There are game services to sign in to.</summary>
    public static bool IsAvailable => Platform is not NoPlatform;

    public static bool Authenticated => !KrAdministration.ClosedBeta && Platform.IsSignedIn;

    /// <summary>The last attempt to sign in failed.</summary>
    public static bool CancelledAuthentication { get; private set; }

    /// <summary>The list of the highest scores, as the services of each kind of phone know it.</summary>
    public const string LEADERBOARD_ID_ANDROID = "Highscore", LEADERBOARD_ID_IOS = "Highscore";

    public static string DefaultLeaderboardID => LEADERBOARD_ID_ANDROID;

    /// <summary>Takes the services that are configured. Called whenever the start menu is set up.</summary>
    public static void Initialize()
    {
        string folder = ServiceSettings.Get("gameservices", "folder");
        if (!IsAvailable && folder.Length > 0) Platform = new FolderGameServices(folder);
    }

    /// <summary>Calls back only when there is something to do: not while signed in, nor while an earlier attempt still runs.</summary>
    public static void Authenticate(Action? callback = null, Action? failedCallback = null)
    {
        if (KrAdministration.ClosedBeta) return;
        CancelledAuthentication = false;
        if (Authenticated || state == SyncState.Authenticating) return;
        state = SyncState.Authenticating;
        Platform.SignIn(error =>
        {
            state = SyncState.Idle;
            bool isSignedIn = error.Length == 0;
            if (!isSignedIn) Log.Warning("[KrGameServices]: Could not sign in. " + error);
            (isSignedIn ? callback : failedCallback)?.Invoke();
            CancelledAuthentication = !isSignedIn;
            // Out of reach isn't a refusal: once the drive is back, the next start signs in by itself as before.
            if (isSignedIn || Platform.IsReachable) KrPlayerPrefs.SetInt(LOGIN_KEY, isSignedIn ? 1 : 0);
            SendWaiting();
        });
    }

    public static void SignOut()
    {
        if (!Authenticated) return;
        Platform.SignOut();
        KrPlayerPrefs.SetInt(LOGIN_KEY, 0);
    }

    public static void UnlockAchievement(string id, Action<bool> callback)
    {
        if (!Authenticated) callback(false);
        else if (id.Length > 0) Platform.UnlockAchievement(id, callback);
    }

    public static void IncrementAchievement(string id, int steps, Action<bool> callback)
    {
        if (!Authenticated) callback(false);
        else if (id.Length > 0) Platform.IncrementAchievement(id, steps, callback);
        else Log.Error("[KrGameServices]: Invalid achievement ID! Cannot increment achievement.");
    }

    /// <summary>Shows the player an achievement that was hidden.</summary>
    [Unused]
    public static void RevealAchievement(string id, Action<bool> callback)
    {
        if (!Authenticated) callback(false);
        else if (id.Length > 0) Platform.ReportProgress(id, 0, callback);
    }

    public static void PostScoreToLeaderboard(string leaderboardID, int score)
    {
        if (!Authenticated || leaderboardID.Length == 0) return;
        Platform.PostScore(leaderboardID, score, isDone =>
            Log.Info(isDone ? $"[KrGameServices]. Did submit score: {score}" : $"[KrGameServices]. Failed to submit score: {score}"));
    }

    public static void ShowDefaultLeaderboardsUI()
    {
        if (Authenticated) Platform.ShowLeaderboards();
    }

    public static void ShowDefaultAchievementsUI()
    {
        if (Authenticated) Platform.ShowAchievements();
    }

    /// <summary>Money that is earned in shorter months counts for more.</summary>
    public static int GetScoreForMoneyValue(int money)
    {
        float factor = KrEconomyManager.Instance.CycleLength switch
        {
            2700 => HIGHSCORE_FACTOR_HARD,
            5400 => HIGHSCORE_FACTOR_EASY,
            _ => HIGHSCORE_FACTOR_BASE,
        };
        return (int)MathF.Round(money * factor);
    }

    private sealed class NoPlatform : IKrGameServicesPlatform;
}
