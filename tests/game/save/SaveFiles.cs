/*
 * Wraps a single record in a profile file and stamps it with a chosen version, so that tests can
 * feed the reader records of old games. Read goes through Open, and Open through Bytes, which
 * writes a new file and then overwrites its version.
 */
using System.Globalization;
using Kr.FileSystem;

namespace Game.Tests;

/// <summary>Profile files of any version, made of bytes.</summary>
internal static class SaveFiles
{
    private const int VersionAt = 8;

    /// <summary>The version that this game writes.</summary>
    public static float Version { get; } = NewFile().Version;

    /// <summary>
    /// Must stay below Version: static initializers run in the order of the text.
    /// </summary>
    public static string VersionText { get; } = Version.ToString("0.0", CultureInfo.InvariantCulture);

    public static T Read<T>(byte[] record, string version)
    {
        using KrProfileFile file = Open(record, version);
        return file.ProfileData[0]!.GetData<T>()!;
    }

    public static KrProfileFile Open(byte[] record, string version)
    {
        var file = new KrProfileFile();
        file.Open(Bytes(record, version));
        return file;
    }

    /// <summary>A file with one record in its list of profiles.</summary>
    public static byte[] Bytes(byte[] record, string version)
    {
        KrProfileFile file = NewFile();
        file.ProfileData.Add(record);
        using var stream = new MemoryStream();
        file.Write(stream);
        byte[] bytes = stream.ToArray();
        int[] numbers = [.. version.Split('.').Select(int.Parse)];
        // "2.5" becomes the integers 2 and 5, which replace bytes 8 to 15.
        Buffer.BlockCopy(numbers, 0, bytes, VersionAt, 8);
        return bytes;
    }

    private static KrProfileFile NewFile()
    {
        var file = new KrProfileFile();
        file.Create("");
        return file;
    }
}
