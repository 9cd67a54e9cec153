using System.Globalization;
using System.Text;
using Kr.FileSystem;

namespace Kr.Persistence;

public static partial class KrSerializableObjectManager
{
    /// <summary>Backups are numbered from 0 to this number, then from 0 again.</summary>
    public const int MAX_BACKUPS = 20;

    private const int Backups = MAX_BACKUPS + 1;
    private const string IDPREFIX = "bkid";

    /// <summary>
    /// Holds the number that the next backup gets. It lies beside the backups and goes with them wherever the company is copied: with a
    /// wrong one, the money of one save would come back with the ground of another.
    /// </summary>
    private const string NumberFile = "next";

    /// <param name="pathToFile">The backup.</param>
    /// <param name="timeStamp">When it was saved, in universal time.</param>
    public readonly record struct BackupWrapper(string pathToFile, DateTime timeStamp);

    [Unused] public static string CurrentBackupKey => KeyOf(KrProfileManager.ActiveSlot);

    /// <summary>The number that the next backup of the active slot gets.</summary>
    public static int CurrentBackupID
    {
        get => NextNumber(KrProfileManager.ActiveSlot);
        set => KeepNumber(KrProfileManager.ActiveSlot, value);
    }

    [Unused] public static void ResetBackupID(int profileSlot) => KeepNumber((KrProfileSlot)profileSlot, 0);

    /// <summary>Lets the next backup of the active slot have the next number.</summary>
    [Unused] public static void IncreaseBackupID() => CurrentBackupID = (CurrentBackupID + 1) % Backups;

    /// <summary>The readable backups of a slot, the oldest first. Empty ones are deleted.</summary>
    public static List<BackupWrapper> GetBackupInfos(KrProfileSlot slot)
    {
        var backups = new List<BackupWrapper>();
        foreach (string name in BackupNames(slot).Reverse())
        {
            string path = PathOf(slot, name);
            if (TimeOf(path) is { } time) backups.Add(new(path, time));
            else DeleteIfEmpty(path);
        }
        return backups;
    }

    private static void DeleteIfEmpty(string path)
    {
        try
        {
            if (File.Exists(path) && new FileInfo(path).Length == 0) File.Delete(path);
        }
        catch (Exception e) when (IsOutOfReach(e)) { Log.Error($"Error while processing ProfileBackup: {e.Message}"); }
    }

    /// <summary>There are backups that can't be read now, though they may be sound.</summary>
    private static bool AreBackupsOutOfReach(KrProfileSlot slot)
    {
        try
        {
            foreach (string path in BackupNames(slot).Select(name => PathOf(slot, name)).Where(File.Exists)) File.OpenRead(path).Dispose();
            return false;
        }
        catch (Exception e) when (IsOutOfReach(e)) { return true; }
    }

    /// <summary>Goes back to a backup, with the ground as it was then. The present state becomes a backup itself.</summary>
    public static bool RestoreBackup(KrProfileSlot slot, BackupWrapper backup)
    {
        if (TryReadProfile(backup.pathToFile) is null) return false;
        KrSlotFiles files = KrProfileManager.GetFiles(slot);
        files.Restore(NewestUntil(slot, backup));
        CompanyHistory.NoteRestored(slot, files);
        files.Save(TakeBackupName(slot));
        return true;
    }

    /// <summary>What the backups of the active slot hold of a file, the newest first.</summary>
    internal static IEnumerable<byte[]> ReadOlderVersions(string name)
    {
        KrSlotFiles files = KrProfileManager.GetFiles(KrProfileManager.ActiveSlot);
        foreach (string backup in BackupNames(KrProfileManager.ActiveSlot))
        {
            if (files.ReadReplaced(backup, name) is not { } older) continue;
            if (older.Length == 0) yield break; // before that there was none
            yield return older;
        }
    }

    private static KrProfile? RestoreNewestBackup(KrProfileSlot slot)
    {
        foreach (BackupWrapper backup in Enumerable.Reverse(GetBackupInfos(slot)))
        {
            if (TryReadProfile(backup.pathToFile) is not { } profile) continue;
            try
            {
                string path = KrProfileManager.GetActiveProfileDataPath(slot);
                if (File.Exists(path)) DurableFile.SetAside(path);
                KrSlotFiles files = KrProfileManager.GetFiles(slot);
                files.Restore(NewestUntil(slot, backup));
                files.Save();
            }
            catch (Exception e) when (IsOutOfReach(e))
            {
                // Played now, the company would have its money but neither machines nor ground, and be saved so.
                Log.Exception(e, slot);
                return new KrProfile { IsOutOfReach = true };
            }
            KrProfile.autoRestoreDone = true;
            return profile;
        }
        return null;
    }

    /// <summary>
    /// The name for a backup of the present profile; empty when the slot has none yet. The number counts on, so this comes last in a save:
    /// one that fails must neither cost a backup nor leave the oldest at the place of the newest.
    /// </summary>
    private static string TakeBackupName(KrProfileSlot slot)
    {
        int number = NextNumber(slot);
        if (!TryTake(slot, number)) number = Before(number);
        return File.Exists(KrProfileManager.GetActiveProfileDataPath(slot)) ? BackupName(slot, number) : "";
    }

    /// <summary>
    /// False where the next backup can't have its place now. The company is saved all the same, and the latest backup takes up the ground
    /// that this save replaces: without that, it and all before it would come back with ground from later.
    /// </summary>
    private static bool TryTake(KrProfileSlot slot, int number)
    {
        if (!KrProfileManager.GetFiles(slot).MakeRoom(BackupName(slot, number))) return false;
        try
        {
            KeepNumber(slot, (number + 1) % Backups); // on the disk at once: a number used twice would cost a backup
            return true;
        }
        catch (Exception e) when (IsOutOfReach(e))
        {
            Log.Exception(e, slot);
            return false;
        }
    }

    private static int Before(int number) => (number + Backups - 1) % Backups;

    private static string[] NewestUntil(KrProfileSlot slot, BackupWrapper backup)
    {
        string[] names = [.. BackupNames(slot)];
        return names[..(Array.IndexOf(names, Path.GetFileName(backup.pathToFile)) + 1)];
    }

    /// <summary>The names of all backups that there can be, from the newest to the oldest.</summary>
    private static IEnumerable<string> BackupNames(KrProfileSlot slot)
    {
        int next = NextNumber(slot);
        return Enumerable.Range(1, Backups).Select(age => BackupName(slot, (next - age + Backups) % Backups));
    }

    private static void KeepNumber(KrProfileSlot slot, int number)
    {
        KrPlayerPrefs.SetInt(KeyOf(slot), number); // goes on counting when the slot is deleted
        byte[] text = Encoding.ASCII.GetBytes(number.ToString(CultureInfo.InvariantCulture));
        DurableFile.Write(PathOf(slot, NumberFile), stream => stream.Write(text));
    }

    /// <summary>
    /// Older versions keep the number with this computer's preferences only. Those may tell of another company; and where an older version
    /// has gone on with this one, the file is out of date.
    /// </summary>
    private static int NextNumber(KrProfileSlot slot)
    {
        int noted = ReadNumber(slot) ?? -1, kept = KrPlayerPrefs.GetInt(KeyOf(slot), -1);
        if (noted >= 0 && noted == kept || IsLikely(slot, noted)) return noted;
        if (IsLikely(slot, kept)) return kept;
        return noted >= 0 ? noted : NumberAfterLatest(slot);
    }

    private static int? ReadNumber(KrProfileSlot slot)
    {
        string path = PathOf(slot, NumberFile);
        try
        {
            string text = File.Exists(path) ? HeldFile.Await(() => File.ReadAllText(path)) : "";
            return int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number is >= 0 and < Backups ? number : null;
        }
        catch (Exception e) when (IsOutOfReach(e))
        {
            Log.Exception(e, path);
            return null;
        }
    }

    /// <summary>The next backup takes the place of the oldest, which comes after the newest.</summary>
    private static bool IsLikely(KrProfileSlot slot, int number)
    {
        if (number is < 0 or >= Backups) return false;
        return TimeOf(slot, number) is not { } time || time < TimeOf(slot, Before(number));
    }

    private static int NumberAfterLatest(KrProfileSlot slot)
    {
        DateTime?[] times = [.. Enumerable.Range(0, Backups).Select(number => TimeOf(slot, number))];
        return times.Max() is { } latest ? (Array.IndexOf(times, latest) + 1) % Backups : 0;
    }

    private static DateTime? TimeOf(KrProfileSlot slot, int number) => TimeOf(PathOf(slot, BackupName(slot, number)));

    /// <summary>When a backup was saved, in universal time; nothing for a file that can't be read.</summary>
    private static DateTime? TimeOf(string path)
    {
        try { return File.Exists(path) ? TryOpen(File.ReadAllBytes(path))?.WriteTimestamp.ToUniversalTime() : null; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Error while processing ProfileBackup: {e.Message}");
            return null;
        }
    }

    private static string PathOf(KrProfileSlot slot, string name) => Path.Combine(KrProfileManager.GetBackupProfilePath(slot), name);

    private static string KeyOf(KrProfileSlot slot) => IDPREFIX + (int)slot;

    private static string BackupName(KrProfileSlot slot, int number) => $"{KrProfileManager.GetProfileFileName(slot)}.bak{number}";
}
