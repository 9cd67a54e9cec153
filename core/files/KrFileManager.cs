using System.Collections.Concurrent;
using System.IO.Compression;

namespace Kr.FileSystem;

/// <summary>
/// Opens the files delivered with the game (the streaming assets) and the player's own (the persistent data).
/// Names are relative to their folder, with or without a separator in front.
/// </summary>
public static partial class KrFileManager
{
    /// <summary>Open streams by full path, so that one part of the game can open a file and another close it. Main thread only.</summary>
    private static readonly Dictionary<string, Stream> currentFiles = [];

    private static readonly ConcurrentDictionary<string, Func<Stream>> madeFiles = [];

    /// <summary>Set when the delivered files lie unpacked beside the package archive.</summary>
    public static bool useExtractedAssetFiles { get; set; }

    /// <summary>The package archive; there is none where the game comes with unpacked files.</summary>
    public static string ApplicationDataPath { get => field.Length > 0 ? field : Folders.Delivered + ".zip"; set; } = "";

    public static string StreamingAssetsPath => Folders.Delivered;

    public static string PersistentDataPath => Folders.Persistent;

    public static char DirectorySeparatorChar => Path.DirectorySeparatorChar;

    private static bool IsPacked => !useExtractedAssetFiles && File.Exists(ApplicationDataPath);

    /// <summary>Makes the player's folder. Where that can't be, the game goes on without it.</summary>
    public static void Init()
    {
        try { Directory.CreateDirectory(PersistentDataPath); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, PersistentDataPath); }
    }

    /// <summary>Closes every open stream.</summary>
    public static void DeInit()
    {
        foreach (Stream stream in currentFiles.Values) stream.Dispose();
        currentFiles.Clear();
    }

    public static bool StreamingFileExists(string fileName)
    {
        string path = PathOf(StreamingAssetsPath, fileName);
        if (currentFiles.ContainsKey(path) || FindMade(fileName) is not null) return true;
        if (!IsPacked) return File.Exists(path);
        using ZipArchive archive = ZipFile.OpenRead(ApplicationDataPath);
        return archive.GetEntry(EntryOf(fileName)) is not null;
    }

    /// <summary>Opens a delivered file, or returns its stream when it is open already; null when there is no such file.</summary>
    public static Stream? GetStreamFromStreamingAssets(string fileName)
    {
        string path = PathOf(StreamingAssetsPath, fileName);
        if (currentFiles.TryGetValue(path, out Stream? open)) return open;
        return Keep(path, GetStreamFromStreamingAssetsWithoutKeepingStream(fileName));
    }

    /// <summary>Opens a delivered file for the caller alone. The one way in for other threads.</summary>
    public static Stream? GetStreamFromStreamingAssetsWithoutKeepingStream(string fileName)
    {
        string path = PathOf(StreamingAssetsPath, fileName);
        try
        {
            if (FindMade(fileName) is { } make) return make();
            return IsPacked ? Unpack(fileName) : File.OpenRead(path);
        }
        catch (Exception e)
        {
            Log.Error("Failed to open stream from " + path + "\r\n" + e);
            return null;
        }
    }

    /// <summary>Closes a kept stream; false when there was none.</summary>
    public static bool CloseStreamFromStreamingAssets(string fileName) => Close(PathOf(StreamingAssetsPath, fileName));

    /// <summary>Copies a delivered file over one of the player's.</summary>
    public static void CopyFromStreamingToPersistence(string source, string destination)
    {
        using Stream? stream = GetStreamFromStreamingAssetsWithoutKeepingStream(source);
        if (stream is not null) DurableFile.Write(PathOf(PersistentDataPath, destination), stream.CopyTo);
    }

    /// <summary>Reads a delivered data file; null when there is none. Its stream stays open until it is closed by name.</summary>
    public static T? GetStreamingFile<T>(string innerPath) where T : KrFile, new()
    {
        if (GetStreamFromStreamingAssets(innerPath) is not { } stream) return null;
        var file = new T();
        file.Open(stream);
        return file;
    }

    /// <summary>Names are written with slashes everywhere; paths, which messages show, as the system writes them.</summary>
    private static string PathOf(string folder, string name) =>
        folder + DirectorySeparatorChar + name.TrimStart('/').Replace('/', DirectorySeparatorChar);

    private static string EntryOf(string name) => "assets/" + name.TrimStart('/');

    /// <summary>A stream on an entry can't seek and needs its archive open, so the whole entry is read.</summary>
    private static MemoryStream? Unpack(string name)
    {
        using ZipArchive archive = ZipFile.OpenRead(ApplicationDataPath);
        if (archive.GetEntry(EntryOf(name)) is not { } entry) return null;
        var result = new MemoryStream();
        using Stream packed = entry.Open();
        packed.CopyTo(result);
        result.Position = 0;
        return result;
    }

    private static Stream? Keep(string path, Stream? stream)
    {
        if (stream is not null) currentFiles[path] = stream;
        return stream;
    }

    private static bool Close(string path)
    {
        if (!currentFiles.Remove(path, out Stream? stream)) return false;
        stream.Dispose();
        return true;
    }

    // Delivered files that lie in no folder: content makes them when they are read.

    /// <summary>Makes a delivered file known. Any thread may read it, and whoever does calls the method.</summary>
    public static void Provide(string fileName, Func<Stream> make) => madeFiles[fileName] = make;

    private static Func<Stream>? FindMade(string fileName) => madeFiles.GetValueOrDefault(fileName.TrimStart('/'));
}
