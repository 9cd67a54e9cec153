namespace Kr.Engine;

/// <summary>
/// Keeps other copies of the program out of a folder as long as it is not disposed of. The system opens the lock when the program ends,
/// however that happens.
/// </summary>
public sealed class FolderLock : IDisposable
{
    private readonly FileStream? file;

    private FolderLock(FileStream? file) => this.file = file;

    /// <summary>Null when another copy holds the folder.</summary>
    public static FolderLock? Take(string folder)
    {
        string path = Path.Combine(folder, "running.lock");
        try
        {
            Directory.CreateDirectory(folder);
            return new(Open(path));
        }
        catch (IOException) when (File.Exists(path)) { return null; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The folder can't be locked: {e.Message}"); // nor written to, so that two copies do each other no harm
            return new(null);
        }
    }

    public void Dispose() => file?.Dispose();

    /// <summary>
    /// For writing, too: on a folder of a network nobody else can lock a file that is only read. Where just this file is write-protected,
    /// as in a folder that was copied from a disc, reading has to do: all others can be written there.
    /// </summary>
    private static FileStream Open(string path)
    {
        try { return new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (UnauthorizedAccessException) when (File.Exists(path)) { return new(path, FileMode.Open, FileAccess.Read, FileShare.None); }
    }
}
