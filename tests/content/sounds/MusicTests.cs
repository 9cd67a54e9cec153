using Kr.Content.Sounds.Music;
using Kr.Engine;
using Xunit;

namespace Content.Tests;

public class MusicTests
{
    [Theory]
    [InlineData("menu")]
    [InlineData("day_1")]
    [InlineData("night_1")]
    public void EveryPieceIsWholeAndNeitherTooLoudNorSilent(string name)
    {
        Tunes.Register();
        SoundClip piece = Resources.Load<SoundClip>($"Sound/music/{name}")!;
        Assert.InRange(piece.Length, 60, 180);
        using ISoundStream stream = piece.Open!();
        var second = new float[stream.Rate * stream.Channels];
        float loudest = 0, quietest = 1;
        int seconds = 0;
        for (; stream.Read(second) == second.Length; seconds++)
        {
            float peak = second.Max(MathF.Abs);
            loudest = Math.Max(loudest, peak);
            quietest = seconds < piece.Length - 12 ? Math.Min(quietest, peak) : quietest;
        }
        Assert.Equal((int)piece.Length, seconds);
        Assert.InRange(loudest, 0.3f, 0.7f);
        Assert.InRange(quietest, 0.02f, 0.5f);
    }
}
