using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Kr.FileSystem;
using Kr.JSON;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>
/// Game services in a folder of the player's. Where another program keeps that folder the same on several computers, they share their
/// companies. Each saved game is an archive: the company, what is known about it, and a picture.
/// </summary>
public sealed partial class FolderGameServices(string folder) : IKrGameServicesPlatform
{
    private const string Extension = ".savegame", Company = "company.krp", About = "about.txt", Time = "saved.txt", Cover = "cover.png";

    private const int LargestCompany = 512 << 20;

    private static readonly TimeSpan longestLook = TimeSpan.FromSeconds(1);

    /// <summary>Files are read and written on other threads, one at a time.</summary>
    private readonly Lock files = new();

    /// <summary>Give the answers that are still on their way, after waiting for them no longer than that.</summary>
    private readonly List<Action<TimeSpan>> waiting = [];

    private const string Achievements = "achievements";
    private const float Reached = 100;
    private const int ShownScores = 10, AnswerID = -624;

    public bool IsSignedIn { get; private set; }

    /// <summary>A folder of a network whose server is gone may never answer.</summary>
    public bool IsReachable
    {
        get
        {
            Task<bool> look = Task.Run(() => Directory.Exists(folder));
            return look.Wait(longestLook) && look.Result;
        }
    }

    public string WhyUnreachable => KrText.cloud_noFolder.Translate(folder);

    /// <summary>Lets each answer take longer.</summary>
    internal TimeSpan Delay { get; set; }

    /// <summary>Says by its name whether an operation fails.</summary>
    internal Func<string, bool> Fails { get; set; } = static _ => false;

    /// <summary>Programs that synchronise folders add to the name of a file that was changed in two places.</summary>
    [GeneratedRegex("^[A-Za-z0-9]+")]
    private static partial Regex NameOfGame { get; }

    public void SignIn(Action<string> answer) => Ask(nameof(SignIn), () => IsReachable, (error, isThere) =>
    {
        IsSignedIn = error.Length == 0 && isThere;
        answer(IsSignedIn ? "" : $"{error} There is no folder {folder}.");
    });

    public void SignOut() => IsSignedIn = false;

    public void FetchSavegames(Action<string, IReadOnlyList<CloudSavegame>> answer) =>
        Ask(nameof(FetchSavegames), FindAll, (error, games) => answer(error, games ?? []));

    public void OpenSavegame(string name, Action<string, CloudSavegame> answer) =>
        Ask(nameof(OpenSavegame), () => Find(name), (error, game) => answer(error, game ?? new CloudSavegame(name)));

    public void ReadSavegame(CloudSavegame game, Action<string, byte[]> answer) =>
        Ask(nameof(ReadSavegame), () => Read(game.Name), (error, company) => answer(error, company ?? []));

    public void CommitSavegame(CloudSavegame game, byte[] data, Texture? cover, Action<string> answer) =>
        Ask(nameof(CommitSavegame), () => Write(game, data, cover), (error, _) => answer(error));

    public void DeleteSavegame(CloudSavegame game, Action<string> answer) => Ask(nameof(DeleteSavegame), () =>
    {
        foreach (string version in VersionsOf(game.Name)) File.Delete(version);
        return true;
    }, (error, _) => answer(error));

    public void Finish(TimeSpan patience)
    {
        var clock = Stopwatch.StartNew();
        while (waiting.Count > 0) waiting[0](clock.Elapsed < patience ? patience - clock.Elapsed : TimeSpan.Zero);
    }

    /// <summary>Does the work on another thread and gives its result, or an error, to the game.</summary>
    private void Ask<T>(string operation, Func<T> work, Action<string, T?> answer)
    {
        Task<(string Error, T? Result)> task = Task.Run(() => Try(operation, work));
        Action<TimeSpan> give = null!;
        give = patience =>
        {
            if (!waiting.Remove(give)) return;
            (string error, T? result) = task.Wait(patience) ? task.Result : ($"The folder {folder} does not answer.", default);
            answer(error, result);
        };
        waiting.Add(give);
        task.ContinueWith(_ => MainThread.Post(() => give(TimeSpan.Zero)), TaskScheduler.Default);
    }

    private (string Error, T? Result) Try<T>(string operation, Func<T> work)
    {
        Thread.Sleep(Delay);
        if (Fails(operation)) return ($"{operation} has failed.", default);
        try
        {
            lock (files) return ("", work());
        }
        catch (Exception e) { return (e.Message, default); } // whatever it is: the game waits for an answer
    }

    private static string NameOf(string path) => NameOfGame.Match(Path.GetFileName(path)).Value;

    private string PathOf(string name) => Path.Combine(folder, name + Extension);

    /// <summary>The file of a saved game and its rivals, the one that was played longest first.</summary>
    private string[] VersionsOf(string name) =>
    [
        .. from path in Directory.GetFiles(folder, name + "*" + Extension)
        where NameOf(path) == name
        orderby Describe(path).PlayedTime descending, path
        select path,
    ];

    private CloudSavegame[] FindAll() =>
        [.. Directory.GetFiles(folder, "*" + Extension).Select(NameOf).Distinct().Order().Select(Find)];

    private CloudSavegame Find(string name) => VersionsOf(name) is [var best, ..] ? Describe(best) : new CloudSavegame(name);

    /// <summary>Nothing is known of a file that is damaged or has not arrived completely.</summary>
    private static CloudSavegame Describe(string path)
    {
        var game = new CloudSavegame(NameOf(path));
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(path);
            if (archive.GetEntry(About) is not { } entry) return game;
            using var reader = new StreamReader(entry.Open());
            return game with
            {
                PlayedTime = TimeSpan.FromSeconds(int.Parse(reader.ReadLine()!)),
                Description = reader.ReadToEnd(),
                Saved = TimeIn(archive),
            };
        }
        catch (Exception e) when (e is InvalidDataException or FormatException or ArgumentNullException or OverflowException)
        {
            return game;
        }
    }

    private static DateTime TimeIn(ZipArchive archive)
    {
        if (archive.GetEntry(Time) is not { } entry) return default;
        using var reader = new StreamReader(entry.Open());
        return UniversalTime.Parse(reader.ReadToEnd());
    }

    /// <summary>A damaged archive is given as it is: whoever wants a company sees that it is none.</summary>
    private byte[] Read(string name)
    {
        if (VersionsOf(name) is not [var best, ..]) return [];
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(best);
            using Stream? packed = archive.GetEntry(Company)?.Open();
            return packed is null ? [] : KrFileCompression.ReadAtMost(packed, LargestCompany);
        }
        catch (InvalidDataException) { return File.ReadAllBytes(best); }
    }

    private bool Write(CloudSavegame game, byte[] data, Texture? cover)
    {
        string path = PathOf(game.Name);
        string[] rivals = [.. VersionsOf(game.Name).Where(version => version != path)];
        DurableFile.Write(path, stream =>
        {
            using var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true);
            Add(archive, Company, data);
            Add(archive, About, System.Text.Encoding.UTF8.GetBytes($"{(int)game.PlayedTime.TotalSeconds}\n{game.Description}"));
            Add(archive, Time, System.Text.Encoding.UTF8.GetBytes(UniversalTime.Write(game.Saved)));
            if (cover is not null) AddCover(archive, TexturePng.Encode(cover));
        });
        // The player has gone on with one of them. The others are out of the way, but not lost.
        foreach (string rival in rivals) File.Move(rival, rival + ".older", overwrite: true);
        return true;
    }

    private static void AddCover(ZipArchive archive, byte[] picture)
    {
        Log.Info($"[KrGameServices][SavedGames]: Adding screenshot with size: {picture.Length} to cloud savegame");
        Add(archive, Cover, picture);
    }

    private static void Add(ZipArchive archive, string name, byte[] content)
    {
        using Stream entry = archive.CreateEntry(name, CompressionLevel.Fastest).Open();
        entry.Write(content);
    }

    // Achievements and scores: small files of names and numbers.

    private static IEnumerable<string> AllAchievements =>
        from achievement in KrAchievementManager.Instance.possibleAchievements
        from id in achievement.storeID_Android
        where id.Length > 0
        select id;

    public void UnlockAchievement(string id, Action<bool> answer) => ReportProgress(id, Reached, answer);

    public void ReportProgress(string id, float percent, Action<bool> answer) =>
        Change(Achievements, id, old => Math.Max(old, percent), answer);

    public void IncrementAchievement(string id, int steps, Action<bool> answer)
    {
        float all = StepsOf(id);
        Change(Achievements, id, old => Math.Min(Reached, old + Reached * steps / all), answer);
    }

    public void LoadAchievements(Action<IReadOnlyList<KrGameServices.OnlineAchievement>> answer)
    {
        string[] ids = [.. AllAchievements];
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
        string text = list.Length > 0 ? list.ToString() : KrText.services_noScores.Translate();
        Show(KrText.services_leaderboard, text);
    }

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
