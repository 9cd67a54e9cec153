/*
 * Checks how KrGameManager.UseArchive unpacks a zip of content: once for a build, nothing outside
 * its folder, damage reported. Each test packs an archive into its own temporary folder, calls
 * UseArchive and looks at the disk. Folders.Delivered and the flag in KrFileManager are static, so
 * Dispose puts them back.
 */
using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.FileSystem;

namespace Game.Tests;

public sealed class ContentArchiveTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName, deliveredBefore = Folders.Delivered;

    private string Archive => Path.Combine(folder, "main.001.groundwork.obb");

    public void Dispose()
    {
        Folders.Delivered = deliveredBefore;
        KrFileManager.useExtractedAssetFiles = false;
        Directory.Delete(folder, true);
    }

    [Fact]
    public void The_archive_is_unpacked_once_for_a_build()
    {
        Pack("assets/Texts/a.txt", "assets/UI/Turbine.txt", "assets/bin/program");
        // A folder without version.txt counts as unfinished, so its stale file has to go.
        Directory.CreateDirectory(Path.Combine(folder, "assets"));
        File.WriteAllText(Path.Combine(folder, "assets/old"), "from a build that was broken off");

        KrGameManager.UseArchive(Archive);

        Assert.Equal("assets/UI/Turbine.txt", File.ReadAllText(Path.Combine(Folders.Delivered, "UI/Turbine.txt")));
        Assert.True(KrFileManager.StreamingFileExists("Texts/a.txt"));
        Assert.False(Directory.Exists(Path.Combine(Folders.Delivered, "bin")) || File.Exists(Path.Combine(Folders.Delivered, "old")));

        File.Delete(Path.Combine(Folders.Delivered, "Texts/a.txt"));
        KrGameManager.UseArchive(Archive);
        Assert.False(KrFileManager.StreamingFileExists("Texts/a.txt")); // the second start left everything as it was
    }

    [Theory]
    [InlineData("assets/../../outside.txt")]
    [InlineData("/tmp/outside.txt")]
    public void No_file_leaves_the_folder(string entry)
    {
        // The first bad entry climbs from assets past the folder itself; the second is absolute,
        // and Path.Combine would drop the folder before it.
        Pack("assets/a.txt", entry);
        Assert.Throws<InvalidDataException>(() => KrGameManager.UseArchive(Archive));
        Assert.False(KrFileManager.useExtractedAssetFiles);
        Assert.False(File.Exists(Path.Combine(folder, "assets/version.txt"))); // so that the next start tries again
    }

    [Fact]
    public void Damage_is_noticed()
    {
        Pack("assets/a.txt");
        byte[] bytes = File.ReadAllBytes(Archive);
        // The 12 bytes of the name are followed by the same text as data, so offset 14 is the
        // third data byte: 's' becomes 'r', the name stays intact and the checksum no longer fits.
        bytes[bytes.AsSpan().IndexOf("assets/a.txtassets"u8) + 14] ^= 1;
        File.WriteAllBytes(Archive, bytes);
        Assert.True(KrGameManager.ObbCheck(Archive));
        Assert.Throws<InvalidDataException>(() => KrGameManager.UseArchive(Archive));
    }

    /// <summary>Each file holds its own name.</summary>
    private void Pack(params string[] entries)
    {
        using ZipArchive archive = ZipFile.Open(Archive, ZipArchiveMode.Create);
        foreach (string name in entries)
        {
            // Stored uncompressed so that Damage_is_noticed can find the text. The writer closes
            // in each round because ZipArchive allows only one open entry while creating.
            using var writer = new StreamWriter(archive.CreateEntry(name, CompressionLevel.NoCompression).Open());
            writer.Write(name);
        }
    }
}
