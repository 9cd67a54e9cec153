using Kr.Localization;

namespace Kr;

/// <summary>
/// The player's account at a platform: sign-in, saved games in the cloud, achievements, leaderboards. Each answer comes once, on the main
/// thread. Answers that are texts are empty when all went well, and else say why not. Without a platform nothing works.
/// </summary>
public interface IKrGameServicesPlatform
{
    private const string NoService = "There are no game services.";

    const string HasChanged = "Another computer has written to the saved game.";

    bool IsSignedIn => false;

    /// <summary>The saved games can be reached now, as far as one can tell without asking.</summary>
    bool IsReachable => true;

    /// <summary>For the player, when they can't.</summary>
    string WhyUnreachable => KrText.message_cloudSyncOfflineText.Translate();

    void SignIn(Action<string> answer) => answer(NoService);

    void SignOut() { }

    /// <summary>Gives all saved games of the account.</summary>
    void FetchSavegames(Action<string, IReadOnlyList<CloudSavegame>> answer) => answer(NoService, []);

    /// <summary>Opens a saved game, and makes it when there is none of this name.</summary>
    void OpenSavegame(string name, Action<string, CloudSavegame> answer) => answer(NoService, new CloudSavegame(name));

    /// <summary>
    /// Gives the company in an open saved game. There is none in a new one, and several where computers have written them apart: then the
    /// one that was played longest comes first.
    /// </summary>
    void ReadSavegame(CloudSavegame game, Action<string, IReadOnlyList<byte[]>> answer) => answer(NoService, []);

    /// <summary>
    /// Replaces all that is in an open saved game. Answers <see cref="HasChanged"/> and replaces nothing when another computer has written
    /// there since it was opened.
    /// </summary>
    /// <param name="setsAside">Keeps what is replaced, as <see cref="SetAside"/> does.</param>
    void CommitSavegame(CloudSavegame game, byte[] data, Texture? cover, bool setsAside, Action<string> answer) => answer(NoService);

    /// <summary>Sets all aside that is in an open saved game, with the same care as <see cref="CommitSavegame"/>.</summary>
    void DeleteSavegame(CloudSavegame game, Action<string> answer) => answer(NoService);

    /// <summary>Keeps a company that the player has given up, where the game doesn't look for companies but a person can find it.</summary>
    void SetAside(CloudSavegame game, byte[] data, Action<string> answer) => answer(NoService);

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
