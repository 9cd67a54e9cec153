using System.Numerics;
using Kr.Engine;
using Xunit;

namespace Engine.Tests;

/// <summary>Listens to what the mixer would send to the loudspeakers.</summary>
public sealed class SoundTests : EngineTest
{
    private const int Rate = 24000;

    private readonly SoundRecording recording = new();

    public SoundTests()
    {
        Camera ears = new SceneObject("Listener").Add<Camera>();
        ears.Transform.Position = new(10, 10, 10);
    }

    public override void Dispose()
    {
        recording.Dispose();
        SoundListener.Walls = default;
        base.Dispose();
    }

    private static SoundClip Tone(float pitch = 440, float seconds = 1, float volume = 0.5f)
    {
        var samples = new float[(int)(Rate * seconds)];
        for (int i = 0; i < samples.Length; i++) samples[i] = volume * MathF.Sin(MathF.Tau * pitch * i / Rate);
        return new("tone", Rate, samples);
    }

    private static SoundSource Play(SoundClip clip, Vector3 at, Action<SoundSource>? set = null)
    {
        SoundSource source = new SceneObject("Source").Add<SoundSource>(s =>
        {
            s.Clip = clip;
            s.Loops = true;
        });
        source.Transform.Position = new Vector3(10, 10, 10) + at;
        set?.Invoke(source);
        source.Play();
        return source;
    }

    /// <summary>Mean loudness of one ear over the next moments, after the mixer has settled.</summary>
    private (float Left, float Right) Hear(float seconds = 0.3f)
    {
        Frame(6);
        int from = recording.Samples.Length;
        Frame((int)(seconds / 0.02f));
        double left = 0, right = 0;
        ReadOnlySpan<float> heard = recording.Samples[from..];
        for (int i = 0; i < heard.Length; i += 2)
        {
            left = left + heard[i] * heard[i];
            right = right + heard[i + 1] * heard[i + 1];
        }
        return (Decibels(left), Decibels(right));

        float Decibels(double sum) => (float)(10 * Math.Log10(sum / (recording.Samples.Length - from) * 2 + 1e-12));
    }

    private int CountWaves(float seconds = 0.5f)
    {
        Frame(6);
        int from = recording.Samples.Length, waves = 0;
        Frame((int)(seconds / 0.02f));
        ReadOnlySpan<float> heard = recording.Samples[from..];
        for (int i = 2; i < heard.Length; i += 2) if (heard[i - 2] < 0 && heard[i] >= 0) waves++;
        return waves;
    }

    [Fact]
    public void GroupsTurnTheirSoundsDownByDecibels()
    {
        SoundGroup master = new("Master"), effects = new("Effects", master);
        Play(Tone(), new(0, 0, 1), s => s.Group = effects);
        float loud = Hear().Left;
        effects.Decibels = -10;
        Assert.Equal(loud - 10, Hear().Left, 0.5f);
        master.Decibels = -6;
        Assert.Equal(loud - 16, Hear().Left, 0.5f);
        master.Decibels = SoundGroup.Silence;
        Assert.True(Hear().Left < -90);
    }

    [Fact]
    public void SoundsComeFromTheirSideAndFadeWithDistance()
    {
        SoundSource source = Play(Tone(), new(-5, 0, 0), s =>
        {
            s.MinDistance = 5;
            s.MaxDistance = 100;
        });
        var near = Hear();
        Assert.True(near.Left > near.Right + 6, $"{near}");
        source.Transform.Position = new(30, 10, 10);
        var far = Hear(0.6f);
        Assert.True(far.Right > far.Left + 6, $"{far}");
        Assert.Equal(near.Left - 12, far.Right, 1.5f);   // four times as far away
        source.RollOff = RollOff.Custom;
        source.RollOffCurve = Curve.Linear(0, 1, 1, 0);
        Assert.Equal(near.Left - 1.9f, Hear().Right, 1.5f);
        source.Transform.Position = new(200, 10, 10);
        Assert.True(Hear(0.6f).Right < -90);
    }

    [Fact]
    public void WallsSendBackWhatSoundsInTheWorld()
    {
        Assert.True(AfterATone(inWorld: 1) < -90);
        SoundListener.Walls = new(1, 40);
        Frame(50);
        Assert.InRange(AfterATone(inWorld: 1), -60, -25);
        Frame(200);
        Assert.True(AfterATone(inWorld: 0) < -90);

        float AfterATone(float inWorld)
        {
            Play(Tone(seconds: 0.2f), new(0, 0, 3), source =>
            {
                source.Loops = false;
                source.InWorld = inWorld;
            });
            Frame(10);
            return Hear(0.1f).Left;
        }
    }

    [Fact]
    public void PitchAndApproachRaiseTheTone()
    {
        SoundSource source = Play(Tone(), new(0, 0, 1));
        Assert.Equal(220, CountWaves(), 3f);
        source.Pitch = 1.5f;
        Assert.Equal(330, CountWaves(), 4f);
        source.Pitch = 1;
        source.Object.Add<Approach>();
        source.Transform.Position = new(10, 10, 90);
        source.RollOff = RollOff.Linear;
        source.Doppler = 1;
        Frame(20);
        Assert.InRange(CountWaves(), 228, 240);          // 20 m/s towards the ears: 6 % higher
    }

    private sealed class Approach : Component, IFrameHook
    {
        public void OnFrame() => Transform.Position -= new Vector3(0, 0, 20 * Clock.Delta);
    }

    [Fact]
    public void AMinimisedGameIsSilentAndGoesOnWhereItWas()
    {
        SoundMixer.Close();
        SoundDevice device = SoundDevice.OpenRecording(Rate);
        SoundMixer.Use(device);
        SoundSource source = Play(Tone(), new(0, 0, 1));
        Frame(10);
        Assert.True(Loudest() > 0.1f);
        int position = source.Position;
        App.SetPaused(true);
        Loudest();
        Assert.Equal(0, Loudest(), 0.001f);
        App.SetPaused(false);
        Assert.Equal(position, source.Position);
        Frame(3);
        Assert.True(Loudest() > 0.1f);

        float Loudest()
        {
            var heard = new float[Rate / 5];
            device.Render(heard);
            return heard.Max();
        }
    }

    [Fact]
    public void ClosedGroupsLetOnlyLowTonesThrough()
    {
        var cab = new SoundGroup("Cab");
        var inside = new SoundSnapshot("inside", (cab, 0.1f));
        var outside = new SoundSnapshot("outside");
        SoundSource source = Play(Tone(6000), new(0, 0, 1), s => s.Group = cab);
        float open = Hear().Left;
        SoundSnapshot.Blend([inside, outside], [1, 0]);
        Assert.True(Hear().Left < open - 8);
        SoundSnapshot.Blend([inside, outside], [0, 1]);
        Assert.Equal(open, Hear().Left, 0.5f);
        SoundSnapshot.Blend([inside, outside], [1, 0]);
        source.Clip = Tone(120);
        source.Play();
        Assert.Equal(open, Hear().Left, 1.5f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASoundEndsInItsOwnTimeEvenIfNobodyHearsIt(bool isHeard)
    {
        if (!isHeard) SoundMixer.Close();
        SoundSource once = Play(Tone(seconds: 0.5f), new(0, 0, 1), s => s.Loops = false), again = Play(Tone(seconds: 0.5f), new(0, 0, 1));
        Clock.Scale = 0;                                 // pausing the game does not stop them
        Frame(24);
        Assert.True(once.IsPlaying);
        Assert.InRange(once.Position, Rate * 0.45f, Rate * 0.5f);
        Frame(2);
        Assert.False(once.IsPlaying);
        Assert.True(again.IsPlaying);
        again.Object.SetActive(false);
        Assert.False(again.IsPlaying);
    }

    [Fact]
    public void AmongMoreSoundsThanVoicesTheLoudestAreHeard()
    {
        SoundClip quiet = Tone(200, volume: 0.001f);
        for (int i = 0; i < 300; i++) Play(quiet, new(0, 0, 2 + i * 0.1f), s => s.Pitch = 0.8f + i * 0.001f);
        float before = Hear().Left;
        Play(Tone(), new(0, 0, 1));
        Assert.True(Hear().Left > before + 12);
        Assert.Equal(301, SoundMixer.PlayingCount);
        Assert.Empty(Errors);
    }

    [Fact]
    public void LongPiecesAreReadWhileTheyPlayAndBeginAgain()
    {
        var piece = new SoundClip("music", static () => new Stairs());
        SoundSource source = Play(piece, default, s => s.InWorld = 0);
        // three seconds of a piece of two
        for (int i = 0; i < 150; i++)
        {
            Frame();
            Thread.Sleep(2);
        }
        Assert.True(source.IsPlaying);
        Assert.InRange(recording.Level, -12, -4);
        Assert.Empty(Errors);
    }

    [Fact]
    public void APieceGoesOnWhereALoopWasPlayedBefore()
    {
        SoundSource loop = Play(Tone(), new(0, 0, 1));
        Frame(10);
        loop.Object.SetActive(false);
        Frame(2);
        MainThread.WaitsForWork = true;
        SoundSource piece = Play(new("music", static () => new Slide()), default, s => s.InWorld = 0);
        Frame(20);
        int early = CountWaves();
        Frame(120); // more than the pieces that are read ahead
        MainThread.WaitsForWork = false;
        Assert.True(CountWaves() > early + 50, "the tone has risen");
    }

    /// <summary>A tone that rises for eight seconds.</summary>
    private sealed class Slide : ISoundStream
    {
        private long at;

        public int Rate => 48000;

        public int Channels => 1;

        public long SampleCount => 8 * 48000;

        public int Read(float[] into)
        {
            int count = (int)Math.Min(into.Length, SampleCount - at);
            for (int i = 0; i < count; i++, at++) into[i] = 0.5f * (float)Math.Sin(Math.Tau * (200 + 50.0 * at / Rate) * at / Rate);
            return count;
        }

        public void Seek(long sample) => at = sample;

        public void Dispose() { }
    }

    /// <summary>Two seconds of a loud tone.</summary>
    private sealed class Stairs : ISoundStream
    {
        private long at;

        public int Rate => 48000;

        public int Channels => 2;

        public long SampleCount => 96000;

        public int Read(float[] into)
        {
            int count = (int)Math.Min(into.Length / 2, SampleCount - at);
            for (int i = 0; i < count * 2; i++) into[i] = 0.5f * MathF.Sin((at + i / 2) * 0.05f);
            at += count;
            return count * 2;
        }

        public void Seek(long sample) => at = sample;

        public void Dispose() { }
    }
}
