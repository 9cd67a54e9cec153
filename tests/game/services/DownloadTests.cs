/*
 * Runs KrDownloader against a FileServer on this computer and compares the file on disk with the
 * million bytes served. Each test first sets how the server misbehaves, then calls Download, which
 * runs one download to its end. All downloads of a test share one path, so what one leaves behind
 * is where the next begins.
 */
using Kr;

namespace Game.Tests;

public sealed class DownloadTests : ServiceFixture
{
    private readonly byte[] file = new byte[1_000_000];
    private readonly FileServer server;
    private readonly string path = Path.Combine(KrDownloader.CacheDirectory, "file");

    public DownloadTests()
    {
        // The fixed seed gives the same bytes on every run.
        new Random(1).NextBytes(file);
        server = new FileServer(file);
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_download_that_is_cut_off_three_times_ends_whole(bool ignoresRanges, bool hidesLength)
    {
        server.CutsLeft = 3;
        server.IgnoresRanges = ignoresRanges;
        server.HidesLength = hidesLength;

        KrDownloader download = Download();

        Assert.True(download.IsFinished);
        Assert.Equal(file, File.ReadAllBytes(path));
        // Each cut answer delivers half of what was left: 500,000, then 250,000, then 125,000
        // bytes, so the fourth request starts at 875,000.
        if (!ignoresRanges) Assert.Equal(["bytes=0-999999", "bytes=500000-999999", "bytes=750000-999999", "bytes=875000-999999"], server.Asked);
    }

    [Fact]
    public void What_is_there_already_is_used_only_while_the_server_has_the_same()
    {
        File.WriteAllBytes(path, file[..400_000]);
        Assert.True(Download().IsFinished);
        Assert.True(Download().IsFinished); // nothing to fetch
        Assert.Equal(["bytes=400000-999999"], server.Asked);

        server.Content = file[..500];
        server.Modified = DateTime.UtcNow;
        Assert.True(Download().IsFinished);
        Assert.Equal(file[..500], File.ReadAllBytes(path));
        // A million bytes lie on disk by now, but the server's file is newer and shorter, so the
        // fetch has to begin at 0.
        Assert.Equal("bytes=0-499", server.Asked[^1]);
    }

    [Fact]
    public void A_download_that_can_t_succeed_ends_and_lets_the_next_begin()
    {
        // With ranges ignored and every answer cut, no answer gets past byte 500,000, so retrying
        // can't help.
        server.CutsLeft = int.MaxValue;
        server.IgnoresRanges = true;
        Assert.True(Download().DidThrowError);
        Assert.True(Download("http://127.0.0.1:1/file").DidThrowError);
        Assert.True(Download("http://example.com/file").DidThrowError);

        server.CutsLeft = 0;
        Assert.True(Download().IsFinished);
    }

    private KrDownloader Download(string? address = null)
    {
        var download = new KrDownloader(address ?? server.Address, path, null, checkAddress: true, showMessages: true, "",
            useCreationTime: false);
        Run(download.Download());
        return download;
    }
}
