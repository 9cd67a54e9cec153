using System.Collections;
using System.Globalization;
using Kr.FileSystem;

namespace Kr.Localization;

// Texts can be corrected after a release: a server offers a newer language file, which is checked and then takes the working copy's place.
public static partial class KrTextManager
{
    private const string SwitchPath = "/dv3/loca/lue.php", FilePath = "/dv3/loca/loca.data";

    /// <summary>In bytes. The delivered one has a tenth of it.</summary>
    private const long LargestFile = 64 << 20;

    /// <summary>When the server last changed the file that was taken or refused.</summary>
    private const string ServerDateKey = "locaServerDate";

    private static string Server => ServiceSettings.Get("texts", "url").TrimEnd('/');

    private static string NewCopy => WorkingCopy + "_new";

    /// <summary>Asks the server, if there is one, whether it has an update. Called once, at the start of the game.</summary>
    public static void CheckForUpdate()
    {
        if (KrPlayerPrefs.GetInt("locaupdate") != 0) Log.Info("[Localization]: Live Loca Update is disabled.");
        else if (ServiceSettings.IsSafe(Server) && Device.IsOnLocalNetwork)
            ServiceRoutines.Start(KrAdministration.GetStringFromServer(Server + SwitchPath, static answer =>
            {
                if (answer.Trim() == "1") LiveUpdateLoca();
            }));
    }

    /// <summary>Fetches the server's language file if it is newer. Goes on in the background.</summary>
    public static void LiveUpdateLoca()
    {
        if (File.Exists(WorkingCopy)) ServiceRoutines.Start(Update());
    }

    private static IEnumerator Update()
    {
        var download = new KrDownloader(Server + FilePath, NewCopy, null, checkAddress: true, showMessages: false,
            ServiceSettings.Get("texts", "thumbprint"), useCreationTime: false) { MostBytes = LargestFile };
        yield return download.Probe;
        if (download.DidThrowError) yield break;
        if (download.RemoteLastModified > DateOfCopy()) yield return DownloadLanguage(download);
        else Log.Info("[Localization]: Loca file is not outdated.");
    }

    /// <summary>Brings the file, checks it and shows its texts. What can't be used is thrown away.</summary>
    public static IEnumerator DownloadLanguage(KrDownloader download)
    {
        double begin = Clock.UnscaledNow;
        yield return download.Download();
        if (!download.IsFinished) yield break; // what has come so far is continued at the next start
        Log.Info($"[Localization]: Download of updated loca finished. Time: {Clock.UnscaledNow - begin}");
        try
        {
            if (IsBetter(NewCopy))
            {
                File.Move(NewCopy, WorkingCopy, overwrite: true);
                usesDeliveredFile = false;
                LoadLanguageFromFile(currentLanguage!, displayMessage: true);
                Log.Info("[Localization]: Copied updated Loca file.");
            }
            else File.Delete(NewCopy);
            KrPlayerPrefs.SetString(ServerDateKey, download.RemoteLastModified.ToString("O", CultureInfo.InvariantCulture));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Localization]: Error : {e.Message} | {e.InnerException} | {e.StackTrace}");
        }
    }

    /// <summary>In universal time. A copy of the delivered file is as old as the copying.</summary>
    private static DateTime DateOfCopy()
    {
        DateTime copied = File.GetCreationTimeUtc(WorkingCopy);
        string known = KrPlayerPrefs.GetString(ServerDateKey);
        return DateTime.TryParse(known, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime date) ? date : copied;
    }

    /// <summary>The file is whole, younger than the delivered one, and has every text that this version of the game shows.</summary>
    private static bool IsBetter(string path)
    {
        try
        {
            using var file = new KrLocalizationData();
            file.Open(path);
            if (!file.IsSound() || !TryReadDeliveredDate(out FileDate delivered) || !(ReadDate(file).Value > delivered.Value))
                throw new SerializerException("It is damaged or older.");
            List<string> names = file.ids[0]?.GetData<List<string>>() ?? [];
            var known = new HashSet<string>(names, StringComparer.OrdinalIgnoreCase);
            if (currentIDValues.Exists(id => id != UnknownId && !known.Contains(((KrText)id).ToString())))
                throw new SerializerException("Some texts are missing.");
            CheckLanguages(file, names.Count);
            return true;
        }
        catch (Exception e)
        {
            Log.Warning("[Localization]: The server's language file is not used. " + e.Message);
            return false;
        }
    }

    /// <summary>Texts are found by their place: each language needs as many as there are names.</summary>
    private static void CheckLanguages(KrLocalizationData file, int count)
    {
        List<string> codes = file.languageIndices[0]?.GetData<List<string>>() ?? [];
        if (currentLanguage is not null && !codes.Contains(currentLanguage.Name))
            throw new SerializerException("The player's language is missing.");
        for (int i = 0; i < codes.Count; i++)
            if (file.languages[i]?.GetData<List<string>>()?.Count != count)
                throw new SerializerException($"Texts of the language {codes[i]} are missing.");
    }
}
