/*
 * Runs KrFileManager against a temporary folder with an assets and a player subfolder. The folder
 * paths are static state, so the constructor redirects them before Init, and Dispose puts them
 * back after DeInit. Deliver writes a small mission file, loose or zipped, which the tests then
 * find, read, copy or hold open through the manager.
 */
using System.IO.Compression;
using Kr.Engine;
using Kr.FileSystem;

namespace Game.Tests;

public sealed class FilesManagerTests : IDisposable
{
    private readonly string delivered = Folders.Delivered, persistent = Folders.Persistent;
    private readonly string folder = Directory.CreateTempSubdirectory("files").FullName;

    public FilesManagerTests()
    {
        Folders.Delivered = folder + "/assets";
        Folders.Persistent = folder + "/player";
        KrFileManager.Init();
    }

    public void Dispose()
    {
        // DeInit runs while the paths still point to the test folder, and before Delete, which on
        // Windows fails while a file in it is open.
        KrFileManager.DeInit();
        Folders.Delivered = delivered;
        Folders.Persistent = persistent;
        Directory.Delete(folder, true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Delivered_files_are_read_unpacked_or_from_the_archive(bool isPacked)
    {
        Deliver("Missions/a.krm", isPacked);

        Assert.True(KrFileManager.StreamingFileExists("/Missions/a.krm"));
        Assert.False(KrFileManager.StreamingFileExists("Missions/b.krm"));
        Assert.Null(KrFileManager.GetStreamingFile<KrMissionData>("Missions/b.krm"));
        Assert.Equal("a", KrFileManager.GetStreamingFile<KrMissionData>("/Missions/a.krm")!.metaData[0]!.GetData<string>());

        Stream kept = KrFileManager.GetStreamFromStreamingAssets("Missions/a.krm")!;
        Assert.Same(kept, KrFileManager.GetStreamFromStreamingAssets("/Missions/a.krm"));
        Assert.True(KrFileManager.CloseStreamFromStreamingAssets("Missions/a.krm"));
        Assert.False(KrFileManager.CloseStreamFromStreamingAssets("Missions/a.krm"));
        Assert.False(kept.CanRead);
    }

    [Fact]
    public void A_copy_replaces_a_longer_file()
    {
        Deliver("loca.data", isPacked: false);
        // If the copy wrote over the old 10,000 bytes without shortening the file, its leftover
        // zeros would fail the comparison.
        File.WriteAllBytes(folder + "/player/copy.data", new byte[10_000]);

        KrFileManager.CopyFromStreamingToPersistence("loca.data", "copy.data");

        Assert.Equal(File.ReadAllBytes(folder + "/assets/loca.data"), File.ReadAllBytes(folder + "/player/copy.data"));
    }

    [Fact]
    public void The_players_files_stay_open_until_they_are_closed()
    {
        // WriteByte moves the position to 1, and the second call sees that because it gets the
        // same open stream.
        KrFileManager.GetStreamFromPersistentData("new")!.WriteByte(7);
        Assert.Equal(1, KrFileManager.GetStreamFromPersistentData("new")!.Position);
        Assert.True(KrFileManager.CloseStreamFromPersistentData("new"));
        Assert.Equal([7], File.ReadAllBytes(folder + "/player/new"));
    }

    private void Deliver(string name, bool isPacked)
    {
        var file = new KrMissionData();
        file.Create(folder + "/assets/" + name);
        file.metaData.Add("a");
        file.Write();
        if (!isPacked) return;
        // The base directory becomes part of the entry names, as in assets/Missions/a.krm. The
        // loose folder is then deleted, so a read has to go through the archive.
        ZipFile.CreateFromDirectory(folder + "/assets", folder + "/assets.zip", CompressionLevel.Fastest, includeBaseDirectory: true);
        Directory.Delete(folder + "/assets", true);
    }
}
