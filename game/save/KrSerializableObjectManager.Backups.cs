using Kr.FileSystem;

namespace Kr.Persistence;

public static partial class KrSerializableObjectManager
{
    /// <summary>Backups are numbered from 0 to this number, then from 0 again.</summary>
    public const int MAX_BACKUPS = 20;

    private const string IDPREFIX = "bkid";

    /// <param name="pathToFile">The backup.</param>
    /// <param name="timeStamp">When it was saved, in universal time.</param>
    public readonly record struct BackupWrapper(string pathToFile, DateTime timeStamp);

    public static string CurrentBackupKey => KeyOf(KrProfileManager.ActiveSlot);

    /// <summary>The number that the next backup of the active slot gets.</summary>
    public static int CurrentBackupID { get => KrPlayerPrefs.GetInt(CurrentBackupKey); set => KrPlayerPrefs.SetInt(CurrentBackupKey, value); }

    public static void ResetBackupID(int profileSlot) => KrPlayerPrefs.SetInt(IDPREFIX + profileSlot, 0);

    /// <summary>The readable backups of a slot, the oldest first.</summary>
    public static List<BackupWrapper> GetBackupInfos(KrProfileSlot slot)
    {
        var found = new List<BackupWrapper>();
        for (int number = 0; number <= MAX_BACKUPS; number++)
        {
            string path = Path.Combine(KrProfileManager.GetBackupProfilePath(slot), BackupName(slot, number));
            if (!File.Exists(path)) continue;
            try
            {
                if (new FileInfo(path).Length == 0) File.Delete(path);
                else if (TryOpen(File.ReadAllBytes(path)) is { } backup) found.Add(new(path, backup.WriteTimestamp.ToUniversalTime()));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error($"Error while processing ProfileBackup: {e.Message}"); }
        }
        found.Sort(static (a, b) => a.timeStamp.CompareTo(b.timeStamp));
        return found;
    }

    /// <summary>Goes back to a backup, with the ground as it was then. The present state becomes a backup itself.</summary>
    public static bool RestoreBackup(KrProfileSlot slot, BackupWrapper backup)
    {
        List<BackupWrapper> backups = GetBackupInfos(slot);
        int at = backups.IndexOf(backup);
        if (at < 0) return false;
        Restore(slot, backups, at, TakeBackupName(slot));
        return true;
    }

    private static KrProfile? RestoreNewestBackup(KrProfileSlot slot)
    {
        List<BackupWrapper> backups = GetBackupInfos(slot);
        for (int i = backups.Count - 1; i >= 0; i--)
        {
            if (TryReadProfile(backups[i].pathToFile) is not { } profile) continue;
            KrProfile.autoRestoreDone = true;
            try
            {
                string path = KrProfileManager.GetActiveProfileDataPath(slot);
                if (File.Exists(path)) DurableFile.SetAside(path);
                Restore(slot, backups, i, "");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, slot); }
            return profile;
        }
        return null;
    }

    private static void Restore(KrProfileSlot slot, List<BackupWrapper> backups, int at, string keepPresentAs)
    {
        IEnumerable<string> newestFirst = backups.Skip(at).Reverse().Select(static backup => Path.GetFileName(backup.pathToFile));
        KrProfileManager.GetFiles(slot).Restore([.. newestFirst], keepPresentAs);
    }

    /// <summary>The name for a backup of the present profile, and the next number for the one after it. A slot without profile needs none.</summary>
    private static string TakeBackupName(KrProfileSlot slot)
    {
        int number = KrPlayerPrefs.GetInt(KeyOf(slot));
        KrPlayerPrefs.SetInt(KeyOf(slot), number < MAX_BACKUPS ? number + 1 : 0);
        KrPlayerPrefs.Save(); // a number used twice would cost a backup
        return File.Exists(KrProfileManager.GetActiveProfileDataPath(slot)) ? BackupName(slot, number) : "";
    }

    private static string KeyOf(KrProfileSlot slot) => IDPREFIX + (int)slot;

    private static string BackupName(KrProfileSlot slot, int number) => $"{KrProfileManager.GetProfileFileName(slot)}.bak{number}";
}
