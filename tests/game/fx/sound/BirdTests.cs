/*
 * Checks that ambient sound areas which share a list of clips don't repeat a bird too soon. The
 * constructor resets the game loop, starts a recording and runs a few frames, and the test then
 * reads the order of the clips from that recording. Dispose ends the recording and resets the loop
 * again, as its state is static.
 */
using System.Numerics;
using Kr.Engine;
using Kr.Sound;
using Kr.VisualFx;
using Xunit;

namespace Game.Tests;

public sealed class BirdTests : IDisposable
{
    private readonly SoundRecording ears;

    public BirdTests()
    {
        GameLoop.Reset();
        ears = new();
        new SceneObject("fx").Add<KrVisualFxSystem>();
        new SceneObject("sound").Add<KrSoundManager>();
        for (int i = 0; i < 5; i++) // until the manager is ready
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    public void Dispose()
    {
        ears.Dispose();
        GameLoop.Reset();
    }

    /// <summary>Two areas sing from one list, as near and far birds do.</summary>
    [Fact]
    public void NoBirdComesBackBeforeOthersWereHeard()
    {
        string[] birds = [.. Enumerable.Range(1, 6).Select(static i => $"test/bird_{i}")];
        foreach (string bird in birds) Resources.Register(bird, () => new SoundClip(bird, 8000, new float[80]));
        KrRandomAmbientSoundArea[] areas = [AddArea(birds), AddArea(birds)];
        // The areas take turns, so a bird sung by one must also be avoided by the other.
        for (int i = 0; i < 40; i++) areas[i % 2].UpdateAction(100, Vector3.Zero);

        string[] heard = [.. ears.Starts.Select(static start => start.Clip)];
        Assert.Equal(40, heard.Length);
        Assert.Equal(6, heard.Distinct().Count());
        // With six birds, the three heard last are barred, which leaves three to choose from.
        for (int i = 3; i < heard.Length; i++) Assert.DoesNotContain(heard[i], heard[(i - 3)..i]);
    }

    private static KrRandomAmbientSoundArea AddArea(string[] birds) =>
        new SceneObject("birds").Add<KrRandomAmbientSoundArea>(area => area.clips = birds);
}
