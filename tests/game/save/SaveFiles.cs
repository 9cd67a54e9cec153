using Kr.FileSystem;

namespace Game.Tests;

/// <summary>Profile files of any version, made of bytes.</summary>
internal static class SaveFiles
{
    private const int VersionAt = 8;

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
        var file = new KrProfileFile();
        file.Create("");
        file.ProfileData.Add(record);
        using var stream = new MemoryStream();
        file.Write(stream);
        byte[] bytes = stream.ToArray();
        int[] numbers = [.. version.Split('.').Select(int.Parse)];
        Buffer.BlockCopy(numbers, 0, bytes, VersionAt, 8);
        return bytes;
    }
}
