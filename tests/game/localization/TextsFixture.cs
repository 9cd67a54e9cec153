/*
 * Gives each localization test its own temporary folders and puts the shared static state back
 * afterwards. Start writes a delivered file and makes KrTextManager read it, while Write can also
 * place a player's copy with another date or with fewer German texts. Folders, preferences and the
 * current language are static, so two such fixtures must not be alive at the same time.
 */
using System.Globalization;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Localization;

namespace Game.Tests;

/// <summary>A delivered language file and a player without one, in folders of their own.</summary>
public abstract class TextsFixture : IDisposable
{
    protected static readonly DateTime Yesterday = DateTime.UtcNow.AddDays(-1), Today = DateTime.UtcNow;

    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;
    /// <summary>
    /// Field initializers run before the constructor's body, so these hold the values from before
    /// the folders are redirected.
    /// </summary>
    private readonly string deliveredBefore = Folders.Delivered, persistentBefore = Folders.Persistent;
    private readonly CultureInfo? languageBefore = KrTextManager.currentLanguage;

    protected TextsFixture()
    {
        Folders.Delivered = folder + "/assets";
        Folders.Persistent = folder + "/player";
        Preferences.Reload();
        KrTextManager.currentLanguage = new KrLanguage("en");
    }

    /// <summary>
    /// Worked out at each call, because the persistent folder differs from test to test.
    /// </summary>
    protected static string WorkingCopy => Path.Combine(Folders.Persistent, KrTextManager.locaPath);

    protected RecordedLog Logged { get; } = new();

    public void Dispose()
    {
        Logged.Dispose();
        KrFileManager.DeInit();
        Preferences.Reload();
        Folders.Delivered = deliveredBefore;
        Folders.Persistent = persistentBefore;
        KrTextManager.currentLanguage = languageBefore;
        Directory.Delete(folder, true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Lets other tests tell texts apart. They stay until others are read.</summary>
    internal static void Lend(params (string Id, string English, string German)[] rows)
    {
        // Disposing restores the folders and deletes the files, but the texts already read stay in
        // KrTextManager.
        using var texts = new Lent();
        Start(rows);
    }

    private sealed class Lent : TextsFixture;

    /// <summary>Delivers the file and starts the game.</summary>
    protected static void Start(params (string Id, string English, string German)[] rows)
    {
        // The delivered file is dated Today, the day from which tests count the dates of a
        // player's copy. Init is forced because an earlier test may have loaded texts already.
        Write(Path.Combine(Folders.Delivered, KrTextManager.locaPath), Today.ToString("O"), rows);
        KrTextManager.Init(force: true);
    }

    protected static void Write(string path, string? date, params (string Id, string English, string German)[] rows) =>
        Write(path, date, rows, germanTexts: rows.Length);

    /// <summary>
    /// With three rows and germanTexts = 2, the third id has an English text and no German one. A
    /// null date leaves the list of dates empty.
    /// </summary>
    protected static void Write(string path, string? date, (string Id, string English, string German)[] rows, int germanTexts)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = new KrLocalizationData();
        file.Create(path);
        if (date is not null) file.date.Add(date);
        // The order "en", "de" has to match the order in which the two lists of texts are added
        // below.
        file.languageIndices.Add(new List<string> { "en", "de" });
        file.ids.Add(rows.Select(row => row.Id).ToList());
        file.languages.Add(rows.Select(row => row.English).ToList());
        file.languages.Add(rows.Take(germanTexts).Select(row => row.German).ToList());
        file.Write();
    }
}
