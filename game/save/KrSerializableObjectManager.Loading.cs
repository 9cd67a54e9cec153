using Kr.FileSystem;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Persistence;

public static partial class KrSerializableObjectManager
{
    /// <summary>
    /// Reads the profile of a slot. A damaged one is replaced by the newest sound backup. When there is none the slot gets a new profile,
    /// but its files stay: only the player deletes a company. One that can't be read now is left alone; see
    /// <see cref="KrProfile.IsOutOfReach"/>.
    /// </summary>
    public static KrProfile LoadProfile(KrProfileSlot profileSlot)
    {
        string path = KrProfileManager.GetActiveProfileDataPath(profileSlot);
        try
        {
            KrSlotFiles files = KrProfileManager.GetFiles(profileSlot);
            files.Recover();
            foreach (KrProfileSlot other in Enum.GetValues<KrProfileSlot>()) files.Adopt(KrProfileManager.GetProfileFileName(other));
            if (File.Exists(path)) return ReadProfile(path);
        }
        catch (Exception e) when (IsOutOfReach(e))
        {
            Log.Exception(e, path);
            return new KrProfile { IsOutOfReach = true };
        }
        catch (Exception e) { Log.Exception(e, path); }
        if (IsOfLaterGame(path)) return new KrProfile { IsOutOfReach = true, IsOfLaterGame = true };
        if (RestoreNewestBackup(profileSlot) is { } restored) return restored;
        if (AreBackupsOutOfReach(profileSlot)) return new KrProfile { IsOutOfReach = true };
        return TryReadProfile(path, mustBeSound: false) ?? BeginAnew(profileSlot);
    }

    /// <summary>Gives all managers back what they have kept in the saved game of the active slot. A new company has none yet.</summary>
    public static void RestoreSections()
    {
        using KrProfileFile? file = OpenActive();
        if (file is null) return;
        foreach (IKrSavedSection section in Sections())
        {
            try { section.OnRestore(file); }
            catch (Exception e)
            {
                Log.Exception(e, section);
                KrAdministration.TellRestoreError(KrText.restoreError_section);
            }
        }
        if (file.ProfileEcoData.ReadFirst<List<KrFinanceSheet>>() is { } sheets)
            KrProfileManager.ActiveProfile.Data.RestoreEcoSheets(sheets);
    }

    public static List<KrMachinePersistence> LoadMachineData() =>
        ReadActive(static file => file.VehicleData.ReadAll<KrMachinePersistence>()) ?? [];

    public static List<KrCargoPersistence> LoadCargoData() => ReadActive(static file => file.CargoData.ReadAll<KrCargoPersistence>()) ?? [];

    public static Dictionary<string, int> LoadStoredCargoData() =>
        ReadActive(static file => file.StoredCargoData.ReadFirst<Dictionary<string, int>>()) ?? [];

    public static KrMissionPersistence LoadMissionPersistence() =>
        ReadActive(static file => file.MissionData.ReadFirst<KrMissionPersistence>()) ?? new();

    /// <summary>When a profile was written; the latest date for anything that is no profile.</summary>
    public static DateTime GetDateFromProfileBytes(byte[] value) => TryOpen(value) is { } file ? file.WriteTimestamp : DateTime.MaxValue;

    public static byte[] GetBytesForProfile(KrProfileSlot slot)
    {
        string path = KrProfileManager.GetActiveProfileDataPath(slot);
        return File.Exists(path) ? HeldFile.Await(() => File.ReadAllBytes(path)) : [];
    }

    /// <summary>
    /// Puts a company from elsewhere into a slot, with its ground if that came along. The one before it becomes a backup. What is not whole
    /// is refused and changes nothing; false then.
    /// </summary>
    public static bool CreateProfileFromBytes(byte[] value, KrProfileSlot slot)
    {
        CompanyPackage? package = value.Length == 0 || slot == KrProfileSlot.Undefined ? null : CompanyPackage.Open(value);
        if (value.Length == 0) Log.Warning("Tried to create a Profile from empty ByteArray... Process will be skipped");
        else if (slot == KrProfileSlot.Undefined)
            Log.Warning("Tried to create a Profile for Undefined KrProfileSlot... Process will be skipped");
        else if (package?.ReadProfile() is null)
        {
            Log.Warning("Tried to create a Profile from damaged bytes... Process will be skipped");
            package = null;
        }
        if (package is null) return false;
        KrSlotFiles files = KrProfileManager.GetFiles(slot);
        files.Recover();
        files.DeleteAll();
        package.Write(files, slot);
        files.Save(TakeBackupName(slot));
        return true;
    }

    /// <summary>A new company does not inherit the ground and the loads of one that can't be read.</summary>
    private static KrProfile BeginAnew(KrProfileSlot slot)
    {
        try { KrProfileManager.GetFiles(slot).DeleteAll(); }
        catch (Exception e) when (IsOutOfReach(e)) { Log.Exception(e, slot); }
        return new KrProfile(true);
    }

    /// <param name="mustBeSound">False takes what is left of a damaged profile.</param>
    private static KrProfile ReadProfile(string path, bool mustBeSound = true)
    {
        using var file = new KrProfileFile();
        file.Open(path);
        if (mustBeSound && !file.IsSound()) throw new SerializerException("The profile is damaged.");
        return file.ProfileData[0]?.GetData<KrProfile>() ?? throw new SerializerException("The file holds no profile.");
    }

    private static KrProfile? TryReadProfile(string path, bool mustBeSound = true)
    {
        try { return File.Exists(path) ? ReadProfile(path, mustBeSound) : null; }
        catch (Exception e)
        {
            Log.Error($"Profile couldn't be loaded: {path} Exception: {e.Message} | {e.StackTrace}");
            return null;
        }
    }

    /// <summary>An older copy of the game must not put a backup in the place of such a company.</summary>
    private static bool IsOfLaterGame(string path)
    {
        try { return File.Exists(path) && IsOfLaterGame(File.ReadAllBytes(path)); }
        catch (Exception e) when (IsOutOfReach(e)) { return false; }
    }

    /// <param name="company">Its profile, whatever follows it.</param>
    internal static bool IsOfLaterGame(byte[] company) => TryOpen(company) is { } file && file.IsOfLaterGame();

    /// <summary>The file may be whole but locked or on a missing disk: nothing to repair.</summary>
    private static bool IsOutOfReach(Exception e) => e is UnauthorizedAccessException or IOException and not EndOfStreamException;

    private static KrProfileFile? TryOpen(byte[] bytes)
    {
        try
        {
            var file = new KrProfileFile();
            file.Open(bytes);
            return file.ProfileData.Count > 0 ? file : null;
        }
        catch (Exception e) when (e is SerializerException or IOException or ArgumentException) { return null; }
    }

    private static T? ReadActive<T>(Func<KrProfileFile, T?> read) where T : class
    {
        using KrProfileFile? file = OpenActive();
        return file is null ? null : read(file);
    }

    private static KrProfileFile? OpenActive()
    {
        string path = KrProfileManager.GetActiveProfileDataPath();
        if (!File.Exists(path)) return null;
        var file = new KrProfileFile();
        file.Open(path);
        return file;
    }
}
