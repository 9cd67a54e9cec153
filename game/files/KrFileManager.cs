
namespace Kr.FileSystem;

/// <summary>
/// Where the game's files are: those delivered with it (the streaming assets) and the player's own (the persistent data).
/// Names are relative to their folder; one that begins with a separator means the same file.
/// </summary>
public static class KrFileManager
{
    /// <summary>Open streams by full path, so that one part of the game can open a file and another close it. Main thread only.</summary>
    private static readonly Dictionary<string, Stream> currentFiles = [];

    /// <summary>True once the delivered files lie unpacked beside the package archive.</summary>
    public static bool useExtractedAssetFiles { get; set; }

    /// <summary>The package archive, or the program's folder where the delivered files are not packed.</summary>
    public static string ApplicationDataPath => throw new NotImplementedException();

    public static string StreamingAssetsPath => throw new NotImplementedException();

    public static string PersistentDataPath => throw new NotImplementedException();

    public static char DirectorySeparatorChar => Path.DirectorySeparatorChar;

    public static void Init() => throw new NotImplementedException();

    /// <summary>Closes every open stream.</summary>
    public static void DeInit() => throw new NotImplementedException();

    /// <summary>Opens a delivered file, or returns the stream that is open already; nothing when there is no such file.</summary>
    public static Stream? GetStreamFromStreamingAssets(string fileName) => throw new NotImplementedException();

    /// <summary>Opens a delivered file for the caller alone, on any thread.</summary>
    public static Stream? GetStreamFromStreamingAssetsWithoutKeepingStream(string fileName) => throw new NotImplementedException();

    /// <summary>False when no such stream was open.</summary>
    public static bool CloseStreamFromStreamingAssets(string fileName) => throw new NotImplementedException();

    public static bool StreamingFileExists(string fileName) => throw new NotImplementedException();

    /// <summary>Opens a file of the player's for reading and writing; makes it when it is missing.</summary>
    public static Stream? GetStreamFromPersistentData(string fileName) => throw new NotImplementedException();

    public static bool CloseStreamFromPersistentData(string fileName) => throw new NotImplementedException();

    public static void CopyFromStreamingToPersistence(string source, string destination) => throw new NotImplementedException();

    public static bool FileExists(string path) => File.Exists(path);

    public static bool DirectoryExists(string path) => Directory.Exists(path);

    /// <summary>Reads a delivered data file; close its stream with <see cref="CloseStreamFromStreamingAssets"/>.</summary>
    public static T? GetStreamingFile<T>(string innerPath) where T : KrFile, new() => throw new NotImplementedException();
}
