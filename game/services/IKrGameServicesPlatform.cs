using Kr.Persistence;

namespace Kr;

/// <summary>
/// The player's account at a platform: sign-in, saved games in the cloud, achievements, leaderboards. Without one nobody can sign in.
/// </summary>
public interface IKrGameServicesPlatform
{
    bool IsSignedIn => false;

    void SignIn(Action<bool> answer) => answer(false);

    void SignOut() { }

    void SaveProfile(KrProfileSlot slot, Texture? cover) { }

    void DeleteProfile(KrProfileSlot slot) { }

    /// <summary>Fetches the saved games from the cloud; answers whether that worked.</summary>
    void FetchProfiles(Action<bool> answer) => answer(false);

    void UnlockAchievement(string id, Action<bool> answer) => answer(false);

    void IncrementAchievement(string id, int steps, Action<bool> answer) => answer(false);

    /// <summary>All achievements that the account knows, reached or not.</summary>
    void LoadAchievements(Action<IReadOnlyList<KrGameServices.OnlineAchievement>> answer) => answer([]);

    /// <param name="percent">From 0 to 100, which reaches the achievement.</param>
    void ReportProgress(string id, float percent, Action<bool> answer) => answer(false);

    void PostScore(string leaderboard, int score) { }

    /// <summary>Opens the platform's own page of scores.</summary>
    void ShowLeaderboards() { }
}
