/*
 * Makes the pieces of music in TuneList and measures their samples: length, loudness, silence
 * within, and the seam of loops. The tests share one table from path to factory, and the folder in
 * a path decides which limits hold for a piece. One test only adds up lengths, and the last looks
 * at nothing but the paths.
 */
using Kr.Content.Sounds.Music;
using Kr.Engine;
using Xunit;

namespace Content.Tests;

public class MusicTests
{
    /// <summary>
    /// Holds factories, so a clip is made only when a test calls for it. ToDictionary throws on a
    /// path that occurs twice, which fails the whole class.
    /// </summary>
    private static readonly Dictionary<string, Func<SoundClip>> pieces = TuneList.All.ToDictionary(static p => p.Path, static p => p.Make);

    public static TheoryData<string> Paths => [.. pieces.Keys];

    [Theory]
    [MemberData(nameof(Paths))]
    public void EveryPieceIsWholeAndAsLoudAsTheOthers(string path)
    {
        SoundClip piece = pieces[path]();
        bool isLoop = path.Contains("/menu/"), isShort = path.EndsWith("/intro");
        Assert.InRange(piece.Length, isShort ? 4 : 60, isShort ? 20 : 180);
        using ISoundStream stream = piece.Open!();
        // Room for one second of all channels; the loop below ends at the first read that doesn't
        // fill it.
        var second = new float[stream.Rate * stream.Channels];
        float loudest = 0, quietest = 1;
        int seconds = 0;
        for (; stream.Read(second) == second.Length; seconds++)
        {
            float peak = second.Max(MathF.Abs);
            loudest = Math.Max(loudest, peak);
            // A piece that isn't a loop may fade: of 90 seconds, the first and those from 78 on
            // don't count as quiet. In an intro of up to 13 seconds none counts, and quietest
            // stays 1, which the range below still admits.
            bool comesOrGoes = seconds == 0 || seconds >= piece.Length - 12;
            if (isLoop || !comesOrGoes) quietest = Math.Min(quietest, peak);
        }
        // Only full seconds were counted, so 90.4 seconds must give 90.
        Assert.Equal((int)piece.Length, seconds);
        Assert.InRange(loudest, 0.25f, 0.7f);
        Assert.InRange(quietest, 0.02f, 1);
        // The loop has read the stream to its end, and the loudness needs all of it.
        stream.Seek(0);
        var all = new float[stream.SampleCount * stream.Channels];
        stream.Read(all);
        float usual = path.Contains("/site/") ? -16.9f : -19.5f;
        Assert.InRange(Loudness.Of(all, stream.Rate), usual - 0.5f, usual + 0.5f);
    }

    /// <summary>The game plays all pieces of a site in turn, with pauses of half a minute at least.</summary>
    [Fact]
    public void WhoWorksOnASiteHearsNoPieceTwiceInTwentyFiveMinutes()
    {
        const float Pause = 30, Minutes = 25;
        // Each piece counts with one pause: ten of 120 seconds make exactly 1500, which is not yet
        // enough.
        float round = pieces.Where(static piece => piece.Key.StartsWith("Sound/music/site/DEFAULT/", StringComparison.Ordinal))
            .AsParallel().Sum(static piece => piece.Value().Length + Pause);
        Assert.True(round > Minutes * 60, $"all come round in {round / 60:0.0} minutes");
    }

    /// <summary>What goes round must not click where it begins anew.</summary>
    [Theory]
    [InlineData("menu/INGAME")]
    [InlineData("menu/TRADER_VEHICLES")]
    [InlineData("menu/TRADER_STEELFACTORY")]
    public void LoopsHaveNoSeam(string path)
    {
        using ISoundStream stream = pieces["Sound/music/" + path]().Open!();
        var all = new float[stream.SampleCount * stream.Channels];
        Assert.Equal(all.Length, stream.Read(all));
        float steepest = 0;
        // Compares every second value, the first channel of two interleaved ones. The step from
        // the last frame back to the first may be no greater than the steepest within the piece.
        for (int i = 2; i < all.Length; i += 2) steepest = Math.Max(steepest, Math.Abs(all[i] - all[i - 2]));
        Assert.InRange(Math.Abs(all[0] - all[^2]), 0, steepest);
    }

    /// <summary>The game finds its music by these folders.</summary>
    [Theory]
    [InlineData("start/intro", "start/loop", "menu/INGAME", "menu/TRADER_VEHICLES", "menu/TRADER_STEELFACTORY")]
    [InlineData("explorer/EVO1/", "explorer/EVO2/", "explorer/EVO3/", "night/")]
    [InlineData("site/DEFAULT/", "site/SUSPENSE/", "site/EPIC/", "calm/DEFAULT/", "calm/SUSPENSE/", "calm/EPIC/", "success/")]
    public void ThereIsMusicForEverything(params string[] folders) =>
        Assert.All(folders, static folder =>
            Assert.Contains(pieces.Keys, path => path.StartsWith("Sound/music/" + folder, StringComparison.Ordinal)));
}
