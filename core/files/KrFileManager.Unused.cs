namespace Kr.FileSystem;

// What the delivered game never uses.
public static partial class KrFileManager
{
    [Unused] public static bool FileExists(string path) => File.Exists(path);

    [Unused] public static bool DirectoryExists(string path) => Directory.Exists(path);

    /// <summary>Opens one of the player's files for reading and writing, and makes it when it is missing.</summary>
    [Unused]
    public static Stream? GetStreamFromPersistentData(string fileName)
    {
        string path = PathOf(PersistentDataPath, fileName);
        if (currentFiles.TryGetValue(path, out Stream? open)) return open;
        try { return Keep(path, File.Open(path, FileMode.OpenOrCreate, FileAccess.ReadWrite)); }
        catch (Exception e)
        {
            Log.Error(e.Message);
            return null;
        }
    }

    [Unused] public static bool CloseStreamFromPersistentData(string fileName) => Close(PathOf(PersistentDataPath, fileName));
}
