using System.Diagnostics;
using System.Globalization;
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
/// companies. Each saved game is an archive: the company, what is known about it, and a picture. Those that the player has given up lie in
/// a folder of their own. Whoever moves one back is asked by the game which company stays.
/// </summary>
public sealed partial class FolderGameServices(string folder) : IKrGameServicesPlatform
{
    private const string Extension = ".savegame", Company = "company.krp", About = "about.txt", Time = "saved.txt", Cover = "cover.png";

    private const string AsideFolder = "Set aside";

    private const int LargestCompany = 512 << 20, LargestAbout = 1 << 16;

    /// <summary>The game's frame waits for the folder no longer.</summary>
    private static readonly TimeSpan moment = TimeSpan.FromSeconds(0.2);

    /// <summary>What the latest look has found.</summary>
    private volatile bool isThere = true;

    /// <summary>Files are read and written on other threads, one at a time.</summary>
    private readonly Lock files = new();

    /// <summary>Give the answers that are still on their way, after waiting for them no longer than that.</summary>
    private readonly List<Action<TimeSpan>> waiting = [];

    private const string Achievements = "achievements";
    private const float Reached = 100;
    private const int ShownScores = 10, AnswerID = -624;

    public bool IsSignedIn { get; private set; }

    /// <summary>A busy computer or a sleeping disk may need longer: until they answer, what was found before counts.</summary>
    public bool IsReachable
    {
        get
        {
            Look().Wait(moment);
            return isThere;
        }
    }

    public string WhyUnreachable => KrText.cloud_noFolder.Translate(folder);

    /// <summary>Lets the folder take longer to answer.</summary>
    internal TimeSpan Delay { get; set; }

    /// <summary>How long an operation waits for the folder: a disk that sleeps needs some seconds.</summary>
    internal TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(15);

    /// <summary>Says by its name whether an operation fails.</summary>
    internal Func<string, bool> Fails { get; set; } = static _ => false;

    /// <summary>Programs that synchronise folders add to the name of a file that was changed in two places.</summary>
    [GeneratedRegex("^[A-Za-z0-9]+")]
    private static partial Regex NameOfGame { get; }

    public void SignIn(Action<string> answer) => Ask(nameof(SignIn), static () => true, (error, _) =>
    {
        IsSignedIn = error.Length == 0;
        answer(error);
    });

    public void SignOut() => IsSignedIn = false;

    public void FetchSavegames(Action<string, IReadOnlyList<CloudSavegame>> answer) =>
        Ask(nameof(FetchSavegames), FindAll, (error, games) => answer(error, games ?? []));

    public void OpenSavegame(string name, Action<string, CloudSavegame> answer) =>
        Ask(nameof(OpenSavegame), () => Find(name), (error, game) => answer(error, game ?? new CloudSavegame(name)));

    public void ReadSavegame(CloudSavegame game, Action<string, IReadOnlyList<byte[]>> answer) =>
        Ask(nameof(ReadSavegame), () => Array.ConvertAll(VersionsOf(game.Name), Read), (error, found) => answer(error, found ?? []));

    public void CommitSavegame(CloudSavegame game, byte[] data, Texture? cover, bool setsAside, Action<string> answer) =>
        Ask(nameof(CommitSavegame), () => Replace(game, data, cover, setsAside), (error, _) => answer(error));

    public void DeleteSavegame(CloudSavegame game, Action<string> answer) => Ask(nameof(DeleteSavegame), () =>
    {
        MoveAside(game.Name, UnchangedVersionsOf(game));
        return true;
    }, (error, _) => answer(error));

    public void SetAside(CloudSavegame game, byte[] data, Action<string> answer) => Ask(nameof(SetAside), () =>
    {
        Write(PlaceAside(game.Name), game, data, cover: null);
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
        if (Fails(operation)) return ($"{operation} has failed.", default);
        if (!Answers()) return ($"The folder {folder} is missing or does not answer.", default);
        try
        {
            lock (files)
            {
                // It may have gone while others wrote. It is never made anew: in the place of a drive that is away, no other computer
                // would see what is written there.
                return Directory.Exists(folder) ? ("", work()) : ($"There is no folder {folder}.", default);
            }
        }
        catch (Exception e) { return (e.Message, default); } // whatever it is: the game waits for an answer
    }

    /// <summary>A folder of a network whose server is gone may never do so.</summary>
    private bool Answers()
    {
        Task<bool> look = Look();
        return isThere = look.Wait(Patience) && look.Result;
    }

    /// <summary>On a thread of its own: those that all share may be busy, and would be missed if no answer came.</summary>
    private Task<bool> Look() => Task.Factory.StartNew(() =>
    {
        Thread.Sleep(Delay);
        return isThere = Directory.Exists(folder);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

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

    private CloudSavegame Find(string name)
    {
        string[] versions = VersionsOf(name);
        CloudSavegame game = versions is [var best, ..] ? Describe(best) : new CloudSavegame(name);
        return game with { State = StateOf(versions) };
    }

    private static string StateOf(string[] versions) => string.Join('/', versions.Select(StateOf));

    private static string StateOf(string path)
    {
        var file = new FileInfo(path);
        return $"{file.Name} {(file.Exists ? file.Length : 0)} {file.LastWriteTimeUtc:O}";
    }

    /// <summary>Other computers don't wait for this one: what it is about to replace must still be what it has seen.</summary>
    private string[] UnchangedVersionsOf(CloudSavegame game)
    {
        string[] versions = VersionsOf(game.Name);
        return StateOf(versions) == game.State ? versions : throw new IOException(IKrGameServicesPlatform.HasChanged);
    }

    /// <summary>Nothing is known of a file that is damaged or locked, or has not arrived completely.</summary>
    private static CloudSavegame Describe(string path)
    {
        var game = new CloudSavegame(NameOf(path));
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(path);
            if (archive.GetEntry(About) is not { } entry) return game;
            using Stream packed = entry.Open();
            string[] about = Encoding.UTF8.GetString(KrFileCompression.ReadAtMost(packed, LargestAbout)).Split('\n', 2);
            return game with
            {
                PlayedTime = TimeSpan.FromSeconds(int.Parse(about[0], CultureInfo.InvariantCulture)),
                Description = about[^1],
            };
        }
        catch (Exception e) when (IsUnreadable(e) || e is FormatException or OverflowException) { return game; }
    }

    /// <summary>
    /// A damaged archive is given as it is: whoever wants a company sees that it is none. One that is locked or leads nowhere must not keep
    /// the others from the player. In its place he gets what is seen from outside, so that he is asked again when the file has changed.
    /// </summary>
    private static byte[] Read(string path)
    {
        try { return ReadCompany(path) ?? ReadWhole(path); }
        catch (Exception e) when (IsUnreadable(e))
        {
            Log.Warning($"[KrGameServices][SavedGames]: {path} can't be read. {e.Message}");
            return Encoding.UTF8.GetBytes(StateOf(path));
        }
    }

    private static byte[]? ReadCompany(string path)
    {
        try
        {
            using ZipArchive archive = ZipFile.OpenRead(path);
            using Stream? packed = archive.GetEntry(Company)?.Open();
            return packed is null ? null : KrFileCompression.ReadAtMost(packed, LargestCompany);
        }
        catch (InvalidDataException) { return null; }
    }

    private static byte[] ReadWhole(string path)
    {
        using FileStream file = File.OpenRead(path);
        if (file.Length > LargestCompany) throw new InvalidDataException("It is larger than any company.");
        return KrFileCompression.ReadAtMost(file, LargestCompany);
    }

    private static bool IsUnreadable(Exception e) => e is InvalidDataException or IOException or UnauthorizedAccessException;

    private bool Replace(CloudSavegame game, byte[] data, Texture? cover, bool setsAside)
    {
        string path = PathOf(game.Name), arrived = path + ".arrived";
        Write(arrived, game, data, cover); // first: where there is no room for it, all that is there stays in its place
        try
        {
            string[] versions = UnchangedVersionsOf(game);
            if (setsAside) MoveAside(game.Name, versions);
            HeldFile.Await(() => File.Move(arrived, path, overwrite: true));
            foreach (string version in versions)
                if (version != path) File.Delete(version);
            return true;
        }
        finally { File.Delete(arrived); }
    }

    private static void Write(string path, CloudSavegame game, byte[] data, Texture? cover) => DurableFile.Write(path, stream =>
    {
        using var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true);
        Add(archive, Company, data);
        Add(archive, About, Encoding.UTF8.GetBytes($"{(int)game.PlayedTime.TotalSeconds}\n{game.Description}"));
        Add(archive, Time, Encoding.UTF8.GetBytes(UniversalTime.Write(game.Saved))); // earlier versions of the game go by it
        if (cover is not null) AddCover(archive, TexturePng.Encode(cover));
    });

    private void MoveAside(string name, string[] versions)
    {
        Directory.CreateDirectory(Path.Combine(folder, AsideFolder));
        foreach (string version in versions) File.Move(version, PlaceAside(name));
    }

    /// <summary>Nothing that lies there is ever replaced.</summary>
    private string PlaceAside(string name)
    {
        string place = Path.Combine(folder, AsideFolder, $"{name} {DateTime.Now:yyyy-MM-dd HH-mm-ss}"), free = place;
        for (int i = 2; File.Exists(free + Extension); i++) free = $"{place} {i}";
        return free + Extension;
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
            list.AppendLine($"{company}: {score.ToString("N0", KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture)}");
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

    /// <summary>A damaged list is set aside and begins anew: otherwise nothing would ever be added to it.</summary>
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
