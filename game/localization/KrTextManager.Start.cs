using System.Globalization;
using Kr.FileSystem;

namespace Kr.Localization;

// The texts are read from a copy in the player's folder, where corrected ones can take its place. It is replaced whenever the game brings
// another language file than the one that it was made for: each version of the game has its own texts.
public static partial class KrTextManager
{
    /// <summary>The language file, both among the delivered files and in the player's folder.</summary>
    public static readonly string locaPath = Path.Combine("Localization", "loca.data");

    /// <summary>The date in a language file. Files of old versions have none.</summary>
    private readonly record struct FileDate(bool IsGiven, DateTime? Value)
    {
        public bool IsUnreadable => IsGiven && Value is null;

        public override string ToString() => Value?.ToString("O", CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>There is no working copy, because the disk is full or can't be written: the delivered file is read itself.</summary>
    private static bool usesDeliveredFile;

    /// <summary>The preference with the date of the delivered file for which there is a working copy.</summary>
    private const string DeliveredDateKey = "locaDeliveredDate";

    private static string WorkingCopy => Path.Combine(KrFileManager.PersistentDataPath, locaPath);

    /// <summary>Loads the texts. Once they are there it does nothing unless forced.</summary>
    /// <param name="isSceneLoaderInit">The first screen of the program asks; it does not mind a delivered file without a date.</param>
    public static void Init(bool force = false, bool isSceneLoaderInit = false)
    {
        if (isInitialized && !force) return;
        bool isUsable = File.Exists(WorkingCopy) && !IsWorkingCopyOutdated(isSceneLoaderInit);
        usesDeliveredFile = false;
        if (!isUsable && !ReplaceWorkingCopy()) return;
        currentLanguage ??= GetLanguage();
        LoadWorkingCopy();
        UseLetters(currentLanguage);
        isInitialized = true;
    }

    private static void LoadWorkingCopy()
    {
        if (usesDeliveredFile || File.Exists(WorkingCopy)) LoadLanguageFromFile(currentLanguage!, displayMessage: true);
        else Log.Error("[Localization]: Could not find loca file...");
    }

    /// <summary>Takes the delivered file. False when there is none.</summary>
    private static bool ReplaceWorkingCopy()
    {
        Log.Info(
            "[Localization]: Persistent localization file is not up to date. Copying default localization file to persistent data path "
                + "now.");
        if (!KrFileManager.StreamingFileExists(locaPath))
        {
            Log.Error("[Localization]: No default loca file found. This should not happen!");
            return false;
        }
        try
        {
            KrFileManager.CopyFromStreamingToPersistence(locaPath, locaPath);
            TryReadDeliveredDate(out FileDate delivered);
            KrPlayerPrefs.SetString(DeliveredDateKey, delivered.ToString());
            KrPlayerPrefs.DeleteKey(ServerDateKey); // what was corrected for another version may be corrected for this one, too
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Localization]: The language file can't be copied, the delivered one is used. {e.Message}");
            usesDeliveredFile = true;
        }
        return true;
    }

    private static KrLocalizationData OpenTexts()
    {
        var file = new KrLocalizationData();
        if (!usesDeliveredFile) file.Open(WorkingCopy);
        else if (KrFileManager.GetStreamFromStreamingAssetsWithoutKeepingStream(locaPath) is { } delivered)
        {
            using (delivered) file.Open(delivered);
        }
        return file;
    }

    /// <summary>A copy of the same date is the same to the last byte; of one that came later, its checksums tell.</summary>
    private static bool IsWhole(KrLocalizationData copy, bool isAsOldAsDelivered)
    {
        if (!isAsOldAsDelivered) return copy.IsSound();
        using Stream? delivered = KrFileManager.GetStreamFromStreamingAssetsWithoutKeepingStream(locaPath);
        if (delivered is null) return copy.IsSound();
        using var bytes = new MemoryStream();
        delivered.CopyTo(bytes);
        return bytes.GetBuffer().AsSpan(0, (int)bytes.Length).SequenceEqual(File.ReadAllBytes(WorkingCopy));
    }

    /// <summary>Whether the copy was made for another delivered file, or can't be read.</summary>
    private static bool IsWorkingCopyOutdated(bool isSceneLoaderInit)
    {
        if (!TryReadDeliveredDate(out FileDate delivered))
        {
            Log.Info("[Localization]: Could not open default loca file. Should be fixed!");
            return false;
        }
        if (delivered.IsUnreadable || !delivered.IsGiven && !isSceneLoaderInit)
            Log.Error("[Localization]: Default localization file has no date. It should be updated!");
        try
        {
            using var file = new KrLocalizationData();
            file.Open(WorkingCopy);
            FileDate working = ReadDate(file);
            if (!working.IsGiven) Log.Info("[Localization]: Persistent Localization file has no date. It should be updated!");
            if (working.IsUnreadable || delivered.Value > (working.Value ?? DateTime.MinValue)) return true;
            if (working != delivered && KrPlayerPrefs.GetString(DeliveredDateKey) != delivered.ToString()) return true;
            if (IsWhole(file, working == delivered)) return false;
            Log.Warning("[Localization]: The player's language file is damaged and is replaced.");
            return true;
        }
        catch (Exception e)
        {
            Log.Warning($"[Localization]: The player's language file is damaged and is replaced. {e.Message}");
            return true;
        }
    }

    private static bool TryReadDeliveredDate(out FileDate date)
    {
        date = default;
        if (!KrFileManager.StreamingFileExists(locaPath)) return false;
        using KrLocalizationData? file = KrFileManager.GetStreamingFile<KrLocalizationData>(locaPath);
        KrFileManager.CloseStreamFromStreamingAssets(locaPath);
        if (file is null) return false;
        date = ReadDate(file);
        return true;
    }

    private static FileDate ReadDate(KrLocalizationData file)
    {
        string? text = file.date[0]?.GetData<string>();
        bool isDate = DateTime.TryParseExact(text, "O", CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime date);
        return new(IsGiven: file.date.Count > 0, isDate ? date.ToUniversalTime() : null);
    }

    /// <summary>Throws the player's copy away, so that the next start takes the delivered file again.</summary>
    public static void ResetPersistentLoca()
    {
        if (!File.Exists(WorkingCopy))
        {
            Log.Info("[Localization]: Could not find any loca at: " + WorkingCopy);
            return;
        }
        Log.Info("[Localization]: Reseting Loca to delivery state.");
        File.Delete(WorkingCopy);
    }
}
