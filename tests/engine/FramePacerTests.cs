using Kr.Engine;

namespace Engine.Tests;

public class FramePacerTests
{
    /// <summary>Plays ten seconds on a machine whose pictures take so long, and counts frames and seconds of the game.</summary>
    [Theory]
    [InlineData(0.001, 60, 600, 10)] // never more than asked for
    [InlineData(0.001, 30, 300, 10)]
    [InlineData(0.016, 60, 600, 10)]
    [InlineData(0.030, 60, 333, 10)] // slower than asked for: one game frame for each picture
    [InlineData(0.100, 60, 300, 10)] // very slow: several short ones for each
    [InlineData(1.000, 60, 70, 2.5)] // after a halt the game goes on where it was
    public void Game_frames_keep_real_time_within_their_limits(double picture, int rate, int frames, double seconds)
    {
        double now = 0, played = 0, missed = 0, longest = 0;
        int count = 0;
        var pacer = new FramePacer(now);
        while (now < 10 - 1e-6)
        {
            now += Math.Max(picture, pacer.TimeLeft(now));
            var (some, length) = pacer.Take(now, rate);
            count += some;
            played += some * length;
            missed += pacer.Missed;
            longest = Math.Max(longest, length);
        }
        Assert.InRange(count, frames * 0.98, frames * 1.02);
        Assert.Equal(seconds, played, 0.05);
        Assert.Equal(now, played + missed, 0.05);
        Assert.True(longest <= GameLoop.LongestFrame + 1e-4, $"{longest}");
    }
}
