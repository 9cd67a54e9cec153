/*
 * Renders the game's sounds to samples and measures them, so that no ear is needed to judge them.
 * One theory takes the listed sounds singly for peak, offset and loop seam, while other tests read
 * an endless stream or mix many fireworks into one wave. Likeness is the shared yardstick for
 * repetition and for the difference between the ears.
 */
using Kr;
using Kr.Content.Sounds;
using Xunit;

namespace Content.Tests;

public class SoundTests
{
    public static TheoryData<string> Paths => [.. AllSounds.List.Select(s => s.Path)];

    [Theory]
    [MemberData(nameof(Paths))]
    public void EverySoundIsCleanAndNeitherTooLoudNorSilent(string path)
    {
        Wave sound = AllSounds.List.First(s => s.Path == path).Make();
        float[] samples = sound.Samples.ToArray();
        // In decibels below full scale, so the largest sample must lie between about 0.032 and
        // 0.709. Pure silence gives minus infinity and fails as well.
        Assert.InRange(20 * MathF.Log10(samples.Max(MathF.Abs)), -30, -2.99f);
        Assert.InRange(samples.Average(), -0.03f, 0.03f);
        if (!sound.Loops) return;
        // From the end to the start again it moves on no faster than anywhere else.
        float fastest = Enumerable.Range(1, samples.Length - 1).Max(i => MathF.Abs(samples[i] - samples[i - 1]));
        Assert.True(MathF.Abs(samples[0] - samples[^1]) <= fastest);
    }

    /// <summary>A loop of some seconds fills a minute without coming round, evenly loud, and differs from ear to ear.</summary>
    [Fact]
    public void TheWorldRoundTheListenerNeverComesBackInTheSameOrder()
    {
        const int Loop = 12, Seconds = 60;
        const float Alike = 0.5f;
        var stream = new EndlessStream(new Wave(Loop, loops: true).Noise(1).BandPass(200).To(0.1).ToClip("noise").Samples);
        var heard = new float[Seconds * Wave.Rate * 2];
        Assert.Equal(heard.Length, stream.Read(heard));
        float[] left = [.. heard.Where(static (_, i) => i % 2 == 0)], right = [.. heard.Where(static (_, i) => i % 2 == 1)];
        // At 6, 12 and 24 seconds. A stream that merely repeated its 12-second source would score
        // 1 at the second of these.
        foreach (int later in new[] { Loop / 2, Loop, 2 * Loop })
            foreach (float[] ear in new[] { left, right }) Assert.InRange(Likeness(left, ear, later * Wave.Rate), -Alike, Alike);
        Assert.InRange(Likeness(left, right, 0), 0, 0.8f);
        double[] volumes = [.. left.Chunk(Wave.Rate).Select(static second => new Wave(second).Loudness)];
        Assert.InRange(volumes.Max() / volumes.Min(), 1, 2);
    }

    private static float Likeness(float[] ear, float[] other, int later)
    {
        double both = 0, own = 0, others = 0;
        // Only the stretch where both overlap counts, and dividing by the energy of both keeps the
        // result between -1 and 1 whatever their volume.
        for (int i = 0; i + later < ear.Length; i++)
        {
            both += ear[i] * other[i + later];
            own += ear[i] * ear[i];
            others += other[i + later] * other[i + later];
        }
        return (float)(both / Math.Sqrt(own * others));
    }

    /// <summary>Twelve rockets rise and burst again and again, and somebody stands right below.</summary>
    [Fact]
    public void FireworksStayWithinTheLoudspeakersLimit()
    {
        const int Seconds = 3, InASecond = 10;
        var sky = new Wave(2 * Seconds);
        foreach (var (_, make) in AllSounds.List.Where(static s => s.Path.StartsWith("Sound/fireworks/", StringComparison.Ordinal)))
        {
            Wave burst = make();
            for (int i = 0; i < Seconds * InASecond; i++) sky.Mix(burst, sky.Any(0.5, 1), sky.Any(0, Seconds));
        }
        Assert.InRange(sky.Loudest, 0.2f, 1);
    }

    /// <summary>
    /// Both sides are sorted, so order doesn't matter, but a missing, surplus or doubled id fails.
    /// </summary>
    [Fact]
    public void EveryNameOfTheInterfaceHasASound() =>
        Assert.Equal(Enum.GetValues<KrUISoundId>().Where(id => id != KrUISoundId.NONE).Order(), InterfaceSounds.Ids.Order());
}
