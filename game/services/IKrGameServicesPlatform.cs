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

    void PostScore(string leaderboard, int score) { }

    /// <summary>Opens the platform's own page of scores.</summary>
    void ShowLeaderboards() { }
}
