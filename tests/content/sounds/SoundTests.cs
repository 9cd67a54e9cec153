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
        Assert.InRange(20 * MathF.Log10(samples.Max(MathF.Abs)), -30, -2.99f);
        Assert.InRange(samples.Average(), -0.03f, 0.03f);
        if (!sound.Loops) return;
        // From the end to the start again it moves on no faster than anywhere else.
        float fastest = Enumerable.Range(1, samples.Length - 1).Max(i => MathF.Abs(samples[i] - samples[i - 1]));
        Assert.True(MathF.Abs(samples[0] - samples[^1]) <= fastest);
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

    [Fact]
    public void EveryNameOfTheInterfaceHasASound() =>
        Assert.Equal(Enum.GetValues<KrUISoundId>().Where(id => id != KrUISoundId.NONE).Order(), InterfaceSounds.Ids.Order());
}
