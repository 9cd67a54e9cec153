using System.Collections.Concurrent;

namespace Kr.FileSystem;

// Delivered files that lie in no folder: content makes them when they are read.
public static partial class KrFileManager
{
    private static readonly ConcurrentDictionary<string, Func<Stream>> madeFiles = [];

    /// <summary>Makes a delivered file known. Any thread may read it, and whoever does calls the method.</summary>
    public static void Provide(string fileName, Func<Stream> make) => madeFiles[fileName] = make;

    private static Func<Stream>? FindMade(string fileName) => madeFiles.GetValueOrDefault(fileName.TrimStart('/'));
}
