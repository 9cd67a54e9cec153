namespace Kr.Persistence;

/// <summary>
/// The files of one slot: the profile, the edited ground, the loads of truck beds. What is written or deleted here waits until the game
/// is saved; then everything that waits becomes the saved game at once. Whenever the process ends, the slot holds one whole saved game.
/// </summary>
/// <param name="folder">The slot's folder.</param>
/// <param name="profileFile">Name of the profile in it.</param>
public sealed class KrSlotFiles(string folder, string profileFile)
{
    /// <summary>Begins the name of an empty file that says: what waits is complete. The name of the backup follows.</summary>
    private const string CompleteMark = "complete-";

    /// <summary>Ends the name of an empty file that says: the file was deleted, it did not get lost.</summary>
    private const string DeletedMark = ".deleted";

    /// <summary>Of any slot's profile. One that doesn't belong here was put here by the player, and isn't ours to delete.</summary>
    private const string ProfileExtension = ".krp";

    private readonly string waitingFolder = Path.Combine(folder, "next"), backupFolder = Path.Combine(folder, "bak");

    /// <summary>Opens a file as the game last left it, saved or not; null when there is none.</summary>
    public Stream? OpenRead(string name) => Find(name) is { } path ? File.OpenRead(path) : null;

    public bool Exists(string name) => Find(name) is not null;

    /// <summary>The saved game has given the file up.</summary>
    public bool WasDeleted(string name) =>
        !Exists(name) && (File.Exists(Path.Combine(waitingFolder, name)) || File.Exists(Path.Combine(folder, name + DeletedMark)));

    /// <summary>
    /// Writes a new version of a file; <paramref name="write"/> leaves the stream open. When it fails, the old version stays.
    /// </summary>
    public void Write(string name, Action<Stream> write)
    {
        FinishSave();
        DurableFile.Write(Path.Combine(waitingFolder, name), write, toDisk: false);
    }

    /// <summary>Deletes a file. Its old version stays on the disk until the game is saved.</summary>
    public void Delete(string name)
    {
        // An empty file stands for a deleted one: no file of a slot is ever empty.
        if (Exists(name)) Write(name, static _ => { });
    }

    /// <summary>Deletes all files but the profile.</summary>
    internal void DeleteAll()
    {
        foreach (string name in OtherNames()) Delete(name);
    }

    /// <summary>The files of the saved game besides the profile.</summary>
    internal string[] OtherNames() =>
    [
        .. from path in Directory.GetFiles(folder)
        let name = Path.GetFileName(path)
        where !name.Contains(ProfileExtension, StringComparison.Ordinal) && !name.StartsWith(CompleteMark, StringComparison.Ordinal)
            && !name.EndsWith(DeletedMark, StringComparison.Ordinal)
        select name,
    ];

    /// <summary>Makes everything that waits the saved game. What it replaces is kept under <paramref name="backup"/>, if given.</summary>
    internal void Save(string backup = "")
    {
        FinishSave();
        string[] waiting = Directory.GetFiles(waitingFolder);
        DurableFile.Flush(waiting);
        if (backup.Length > 0) NoteNew(waiting, backup);
        File.Create(Path.Combine(folder, CompleteMark + backup)).Dispose();
        FinishSave();
    }

    /// <summary>Leaves the slot as it was last saved: ends a save that was interrupted, and drops what was written after it.</summary>
    internal void Recover()
    {
        Unprotect();
        FinishSave();
        if (Directory.Exists(waitingFolder)) HeldFile.Await(() => Directory.Delete(waitingFolder, true));
    }

    /// <summary>
    /// Files that were copied from a disc may be write-protected. Windows neither replaces nor deletes those: a single one among the
    /// backups would keep its place for ever, and no later save would have a backup.
    /// </summary>
    private void Unprotect()
    {
        if (!Directory.Exists(folder)) return;
        try
        {
            foreach (FileInfo file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories))
                if (file.IsReadOnly) file.IsReadOnly = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"{folder}: {e.Message}"); }
    }

    /// <summary>
    /// A company that the player has moved here from another slot by hand: its profile and its backups are still named for that one.
    /// </summary>
    internal void Adopt(string otherProfile)
    {
        if (File.Exists(Path.Combine(folder, profileFile)) || !File.Exists(Path.Combine(folder, otherProfile))) return;
        if (Directory.Exists(backupFolder)) Rename(backupFolder, otherProfile);
        Rename(folder, otherProfile); // last: a start that is interrupted before it begins again
    }

    private void Rename(string place, string otherProfile)
    {
        foreach (string path in Directory.GetFileSystemEntries(place, otherProfile + "*"))
        {
            string renamed = Path.Combine(place, profileFile + Path.GetFileName(path)[otherProfile.Length..]);
            if (!Path.Exists(renamed)) HeldFile.Await(() => Directory.Move(path, renamed));
        }
    }

    /// <summary>
    /// Lets a backup wait to be the saved game, the ground with the profile. Each backup holds only what its save replaced:
    /// <paramref name="backups"/> are the names of all from the newest to the wanted one.
    /// </summary>
    internal void Restore(IReadOnlyList<string> backups)
    {
        Recover();
        foreach (string backup in backups)
        {
            if (!Directory.Exists(ReplacedFolder(backup))) continue;
            foreach (string file in Directory.GetFiles(ReplacedFolder(backup))) Copy(file, Path.GetFileName(file));
        }
        Copy(Path.Combine(backupFolder, backups[^1]), profileFile);
    }

    /// <summary>
    /// What a save with that backup replaced: an empty array when there was no such file before, null when the save did not touch it.
    /// </summary>
    internal byte[]? ReadReplaced(string backup, string name)
    {
        string kept = Path.Combine(ReplacedFolder(backup), name);
        return File.Exists(kept) ? File.ReadAllBytes(kept) : null;
    }

    /// <summary>Deletes an older backup of that name; false when it can't be deleted.</summary>
    internal bool MakeRoom(string backup)
    {
        try
        {
            Directory.CreateDirectory(backupFolder);
            HeldFile.Await(() => File.Delete(Path.Combine(backupFolder, backup)));
            if (Directory.Exists(ReplacedFolder(backup))) HeldFile.Await(() => Directory.Delete(ReplacedFolder(backup), true));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogBackupError(e);
            return false;
        }
    }

    private void Copy(string source, string name)
    {
        using FileStream stream = File.OpenRead(source);
        Write(name, stream.CopyTo);
    }

    private string? Find(string name)
    {
        string waiting = Path.Combine(waitingFolder, name), saved = Path.Combine(folder, name);
        if (File.Exists(waiting)) return new FileInfo(waiting).Length > 0 ? waiting : null;
        return File.Exists(saved) ? saved : null;
    }

    /// <summary>
    /// An empty file in the backup says that there was none before. On a full disk the save fails here, where all is still as it was:
    /// without these files its backup would bring back the ground of later.
    /// </summary>
    private void NoteNew(string[] waiting, string backup)
    {
        foreach (string name in waiting.Select(static path => Path.GetFileName(path)))
        {
            string kept = Path.Combine(ReplacedFolder(backup), name);
            if (name == profileFile || File.Exists(Path.Combine(folder, name)) || File.Exists(kept)) continue;
            try
            {
                Directory.CreateDirectory(ReplacedFolder(backup));
                File.Create(kept).Dispose();
            }
            catch (Exception e) when (e is UnauthorizedAccessException or IOException && !IsDiskFull(e)) { LogBackupError(e); }
        }
    }

    private static bool IsDiskFull(Exception e)
    {
        const int NoSpace = 28, DiskFull = 112; // on Linux and macOS, and on Windows
        return (e.HResult & 0xFFFF) == (OperatingSystem.IsWindows() ? DiskFull : NoSpace);
    }

    /// <summary>Moves the files of a complete save to their places. Can be interrupted and begun again at any point.</summary>
    private void FinishSave()
    {
        if (!Directory.Exists(folder) || Directory.EnumerateFiles(folder, CompleteMark + "*").FirstOrDefault() is not { } mark) return;
        string backup = Path.GetFileName(mark)[CompleteMark.Length..];
        // Whoever copies a company may leave an empty folder behind. The mark must go all the same: it would call the next save complete.
        foreach (string waiting in Directory.Exists(waitingFolder) ? Directory.GetFiles(waitingFolder) : [])
        {
            string saved = Path.Combine(folder, Path.GetFileName(waiting));
            // No file of the game is named like one of the slot's own folders. One from elsewhere must not hold up the save for ever.
            if (Directory.Exists(saved)) File.Delete(waiting);
            else HeldFile.Await(() => PutInPlace(waiting, saved, backup));
        }
        HeldFile.Await(() => File.Delete(mark));
    }

    private void PutInPlace(string waiting, string saved, string backup)
    {
        if (backup.Length > 0) KeepReplaced(saved, backup);
        if (new FileInfo(waiting).Length > 0)
        {
            File.Delete(saved + DeletedMark);
            File.Move(waiting, saved, true);
        }
        else
        {
            File.Delete(saved);
            File.Move(waiting, saved + DeletedMark, true); // it is empty: a full disk has no room for another
        }
    }

    /// <summary>Moves a file that is about to be replaced to the backup. An empty file there says that there was none.</summary>
    private void KeepReplaced(string saved, string backup)
    {
        string name = Path.GetFileName(saved);
        string kept = name == profileFile ? Path.Combine(backupFolder, backup) : Path.Combine(ReplacedFolder(backup), name);
        try
        {
            if (File.Exists(kept)) return;
            Directory.CreateDirectory(Path.GetDirectoryName(kept)!);
            if (File.Exists(saved)) HeldFile.Await(() => File.Move(saved, kept));
            else File.Create(kept).Dispose();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { LogBackupError(e); }
    }

    private static void LogBackupError(Exception e) => Log.Error($"Error while processing ProfileBackup: {e.Message}");

    /// <summary>Where the other files that a save replaced lie beside the backup of the profile.</summary>
    private string ReplacedFolder(string backup) => Path.Combine(backupFolder, backup + ".files");
}
