/*
 * Keeps each list, achievements or a leaderboard, as one JSON object of names and numbers in the
 * folder. All writing goes through Change, which reads the list, alters one number and writes the
 * whole list back. Reading and writing are handed to Ask as work, together with the answer that
 * takes its outcome. Achievements are stored as percentages that never fall, whereas a new score
 * replaces the company's former one even when it is lower.
 */
using System.Text;
using Kr.JSON;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Achievements and scores: small files of names and numbers.
public sealed partial class FolderGameServices
{
    private const string Achievements = "achievements";
    private const float Reached = 100;
    private const int ShownScores = 10, AnswerID = -624;

    private static IEnumerable<string> AllAchievements =>
        from achievement in KrAchievementManager.Instance.possibleAchievements
        from id in achievement.storeID_Android
        where id.Length > 0
        select id;

    public void UnlockAchievement(string id, Action<bool> answer) => ReportProgress(id, Reached, answer);

    /// <summary>
    /// The higher number stays: with 40 stored, a report of 25 leaves 40. A report of 0 only adds
    /// an entry where there was none.
    /// </summary>
    public void ReportProgress(string id, float percent, Action<bool> answer) =>
        Change(Achievements, id, old => Math.Max(old, percent), answer);

    public void IncrementAchievement(string id, int steps, Action<bool> answer)
    {
        // Looked up before Ask, so the work itself needs only the file and no manager.
        float all = StepsOf(id);
        // Steps become a share of the target: 3 of 20 steps add 15 percent, and the sum stops at
        // 100.
        Change(Achievements, id, old => Math.Min(Reached, old + Reached * steps / all), answer);
    }

    public void LoadAchievements(Action<IReadOnlyList<KrGameServices.OnlineAchievement>> answer)
    {
        string[] ids = [.. AllAchievements];
        // Without a result the answer is an empty list, at which Reconcile does nothing. Otherwise
        // an id that the file lacks is still listed, with 0 percent, so that progress can be
        // reported for it.
        Ask(nameof(LoadAchievements), () => ReadNumbers(Achievements), (_, known) => answer(known is null ? [] : Array.ConvertAll(ids, id =>
        {
            float percent = (float)known.GetValueOrDefault(id);
            return new KrGameServices.OnlineAchievement(id, percent >= Reached, percent);
        })));
    }

    /// <summary>Each company has one place in the list.</summary>
    public void PostScore(string leaderboard, int score, Action<bool> answer) =>
        Change(leaderboard, KrProfileManager.ActiveProfile.companyName, _ => score, answer);

    public void ShowLeaderboards() =>
        Ask(nameof(ShowLeaderboards), () => ReadNumbers(KrGameServices.DefaultLeaderboardID), static (_, scores) => Show(scores ?? []));

    public void ShowAchievements() => LoadAchievements(static known => Show(KrText.googlePlayGames,
        KrText.services_achievements.Translate(known.Count(static achievement => achievement.IsCompleted), known.Count)));

    /// <summary>Once, also when a double click has asked for it.</summary>
    private static void Show(KrText header, string text) => KrUIWindowController.ShowConfirmWindow(
        new KrUIConfirmWindow.KrUIConfirmWindowData(header.Translate(), text, null, KrText.okay.Translate()) { windowID = AnswerID });

    private static void Show(Dictionary<string, double> scores)
    {
        var list = new StringBuilder();
        foreach ((string company, double score) in scores.OrderByDescending(static entry => entry.Value).Take(ShownScores))
            list.AppendLine($"{company}: {score:N0}");
        // An empty list and one that could not be read show the same text.
        string text = list.Length > 0 ? list.ToString() : KrText.services_noScores.Translate();
        Show(KrText.services_leaderboard, text);
    }

    /// <summary>
    /// Finds the level that has this id and gives its target, at least 1 because the caller divides
    /// by it. An unknown id also gives 1, so a single step completes it.
    /// </summary>
    private static float StepsOf(string id)
    {
        foreach (KrAchievement achievement in KrAchievementManager.Instance.possibleAchievements)
        {
            int level = Array.IndexOf(achievement.storeID_Android, id);
            if (level >= 0 && level < achievement.targetValue.Length) return Math.Max(1, achievement.targetValue[level]);
        }
        return 1;
    }

    private void Change(string list, string name, Func<float, float> change, Action<bool> answer) => Ask(list, () =>
    {
        Dictionary<string, double> numbers = ReadNumbers(list);
        // A name that is not yet in the list starts from 0.
        numbers[name] = change((float)numbers.GetValueOrDefault(name));
        var json = new JSONObject();
        foreach ((string key, double number) in numbers) json.Add(key, number);
        DurableFile.Write(ListPath(list), file => JSONUtilities.ToStream(json, file, pretty: true));
        return true;
    }, (error, _) => answer(error.Length == 0));

    /// <summary>A damaged list is set aside and begins anew: else nothing would ever be added to it.</summary>
    private Dictionary<string, double> ReadNumbers(string list)
    {
        string path = ListPath(list);
        if (!File.Exists(path)) return [];
        // Outside the try, so a file that can't be opened fails the request and isn't set aside as
        // damaged.
        string text = File.ReadAllText(path);
        try
        {
            JSONObject json = JSONUtilities.Parse(text);
            return json.Keys.ToDictionary(static key => key, key => json[key].AsDouble());
        }
        catch (Exception e)
        {
            Log.Warning($"{path} is damaged and was set aside: {e.Message}");
            DurableFile.SetAside(path);
            return [];
        }
    }

    private string ListPath(string list) => Path.Combine(folder, list + ".json");
}
