using Kr.Localization;

namespace Kr;

/// <summary>
/// The player's account at a platform: sign-in, saved games in the cloud, achievements, leaderboards. Each answer comes once, on the main
/// thread. Answers that are texts are empty when all went well, and else say why not. Without a platform nothing works.
/// </summary>
public interface IKrGameServicesPlatform
{
    private const string NoService = "There are no game services.";

    bool IsSignedIn => false;

    /// <summary>The saved games can be reached now, as far as one can tell without asking.</summary>
    bool IsReachable => true;

    /// <summary>For the player, when they can't.</summary>
    string WhyUnreachable => KrText.message_cloudSyncOfflineText.Translate();

    void SignIn(Action<string> answer) => answer(NoService);

    void SignOut() { }

    /// <summary>Gives all saved games of the account.</summary>
    void FetchSavegames(Action<string, IReadOnlyList<CloudSavegame>> answer) => answer(NoService, []);

    /// <summary>
    /// Opens a saved game, and makes it when there is none of this name. Of two that were written apart it takes the one played longer.
    /// </summary>
    void OpenSavegame(string name, Action<string, CloudSavegame> answer) => answer(NoService, new CloudSavegame(name));

    void ReadSavegame(CloudSavegame game, Action<string, byte[]> answer) => answer(NoService, []);

    /// <summary>Replaces an open saved game with what it is to be now.</summary>
    void CommitSavegame(CloudSavegame game, byte[] data, Texture? cover, Action<string> answer) => answer(NoService);

    void DeleteSavegame(CloudSavegame game, Action<string> answer) => answer(NoService);

    /// <summary>Brings all answers that are still on their way now, for the program is about to end.</summary>
    /// <param name="patience">What has not come by then has failed.</param>
    void Finish(TimeSpan patience) { }

    void UnlockAchievement(string id, Action<bool> answer) => answer(false);

    void IncrementAchievement(string id, int steps, Action<bool> answer) => answer(false);

    /// <summary>All achievements that the account knows, reached or not.</summary>
    void LoadAchievements(Action<IReadOnlyList<KrGameServices.OnlineAchievement>> answer) => answer([]);

    /// <param name="percent">From 0 to 100, which reaches the achievement.</param>
    void ReportProgress(string id, float percent, Action<bool> answer) => answer(false);

    void PostScore(string leaderboard, int score, Action<bool> answer) => answer(false);

    /// <summary>Opens the platform's own page of scores.</summary>
    void ShowLeaderboards() { }

    /// <summary>Opens the platform's own page of achievements.</summary>
    void ShowAchievements() { }
}
