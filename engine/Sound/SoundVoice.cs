using System.Numerics;

namespace Kr.Engine;

/// <summary>One of the device's voices, lent to a playing source for as long as it is among the loudest.</summary>
internal sealed unsafe class SoundVoice(uint handle)
{
    private const float AudibleTone = 0.01f;

    private SoundStreamFeed? feed;
    private SoundRhythm? rhythm;
    private float gain = -1, pitch = -1, brightness = -1, width = -1, sentBack = -1;
    private Vector3 place = new(float.NaN);

    /// <summary>Begins in the middle of a clip: without a moment of silence first, that would click.</summary>
    private bool swells;

    /// <summary>Where and in which frame it began: until that has ended, the device tells nothing of it.</summary>
    private int beganAt, beganIn;

    public SoundSource? Source { get; private set; }

    /// <summary>A source that was destroyed still has to give its voice back.</summary>
    public bool IsLent => !ReferenceEquals(Source, null);

    /// <summary>Times that the source's rhythm has come round.</summary>
    internal double BarsPlayed => (double)(beganIn == Clock.Frame ? beganAt : At) / clip!.Rate / Source!.Bar;

    private SoundClip? clip;

    /// <summary>A sound that has ended in the game may still have its last moments to play.</summary>
    public bool IsFree => !IsLent && !IsPlaying;

    private bool IsPlaying
    {
        get
        {
            int state;
            OpenAl.Get(handle, OpenAl.SourceState, &state);
            return state == OpenAl.Playing;
        }
    }

    public void Begin(SoundSource source)
    {
        Empty();
        Source = source;
        clip = source.Clip!;
        source.Voice = this;
        OpenAl.Set(handle, OpenAl.Looping, source.Loops && clip.Open is null ? 1 : 0);
        if (clip.Open is not null) feed = new SoundStreamFeed(handle, clip, source.HeardFrom, source.Loops);
        else
        {
            OpenAl.Set(handle, OpenAl.Buffer, (int)BufferOf(clip));
            beganIn = Clock.Frame;
            beganAt = source.HeardFrom;
            rhythm = source.Rhythm;
            if (rhythm is not null) FallIn(rhythm);
            OpenAl.Set(handle, OpenAl.SampleOffset, beganAt);
        }
        source.HasJumped = false;
        swells = source.HeardFrom > 0;
        gain = pitch = brightness = width = sentBack = -1;
    }

    /// <summary>Sets volume, pitch, place and tone; starts the voice when it does not play yet.</summary>
    public void Show(uint filter, SoundRoom room)
    {
        SoundSource source = Source!;
        if (source.HasJumped) Begin(source);
        if (Differs(ref gain, swells ? 0 : source.Loudness)) OpenAl.Set(handle, OpenAl.Gain, gain);
        swells = false;
        if (Differs(ref pitch, Math.Clamp(source.Pitch, 0.1f, 10) * source.DopplerShift * Haste)) OpenAl.Set(handle, OpenAl.Pitch, pitch);
        bool isOtherTone = Differs(ref brightness, source.Brightness, AudibleTone);
        if (isOtherTone) SetTone(filter);
        if (Differs(ref sentBack, source.SentBack, AudibleTone) || isOtherTone) room.Take(handle, sentBack, brightness);
        if (MathF.Abs(width - source.Width) > 0.02f)
        {
            width = source.Width;
            OpenAl.Set(handle, OpenAl.SourceRadius, width);
        }
        if (Vector3.DistanceSquared(place, source.Direction) is not < 1e-5f)
        {
            place = source.Direction;
            OpenAl.Set(handle, OpenAl.Position, place.X, place.Y, -place.Z);
        }
        feed?.Run();
        if (!IsPlaying && (feed is null || feed.HasData)) OpenAl.Play(handle);
    }

    /// <summary>Takes the voice from a source that has ended or has to make room. A sound that is almost over plays to its end.</summary>
    public void Release()
    {
        SoundSource source = Source!;
        bool isOver = !source.IsPlaying && !source.Loops && ReferenceEquals(source.Clip, clip) && feed is null && Left() < 0.25f;
        source.Voice = null;
        Source = null;
        LeaveRhythm();
        if (!isOver) Empty();
    }

    private float Left() => clip!.Length - (float)At / clip.Rate;

    /// <summary>Sample that the device plays now.</summary>
    private int At
    {
        get
        {
            int at;
            OpenAl.Get(handle, OpenAl.SampleOffset, &at);
            return at;
        }
    }

    /// <summary>Begins where the clip is in step with those that play already.</summary>
    private void FallIn(SoundRhythm others)
    {
        int count = clip!.SampleCount;
        beganAt += (int)Math.Round(others.LagOf(this) * Source!.Bar * clip.Rate);
        beganAt = (beganAt + count) % count;
        others.Join(this);
    }

    private void LeaveRhythm()
    {
        rhythm?.Leave(this);
        rhythm = null;
    }

    /// <summary>Factor on the pitch with which a loop catches up with those that it has to keep in step with.</summary>
    private float Haste
    {
        get
        {
            const float Seconds = 0.3f, Most = 0.02f;
            if (rhythm is null) return 1;
            return 1 + Math.Clamp((float)rhythm.LagOf(this) * Source!.Bar / Seconds, -Most, Most);
        }
    }

    private void Empty()
    {
        OpenAl.Stop(handle);
        LeaveRhythm();
        feed?.Dispose();
        feed = null;
        OpenAl.Set(handle, OpenAl.Buffer, 0);
    }

    public void Dispose()
    {
        if (IsLent) Source!.Voice = null;
        Source = null;
        Empty();
    }

    private void SetTone(uint filter)
    {
        OpenAl.SetFilter(filter, OpenAl.LowPassGainHf, brightness);
        OpenAl.Set(handle, OpenAl.DirectFilter, brightness >= 1 ? 0 : (int)filter);
    }

    private static bool Differs(ref float known, float wanted, float least = 1e-4f)
    {
        if (MathF.Abs(known - wanted) < least) return false;
        known = wanted;
        return true;
    }

    private static uint BufferOf(SoundClip clip)
    {
        if (clip.Buffer != 0) return clip.Buffer;
        uint buffer;
        OpenAl.GenBuffers(1, &buffer);
        fixed (short* samples = clip.Samples)
            OpenAl.Fill(buffer, clip.Channels == 1 ? OpenAl.Mono16 : OpenAl.Stereo16, samples, clip.Samples.Length * sizeof(short),
                clip.Rate);
        SoundDevice.Remember(clip);
        return clip.Buffer = buffer;
    }
}
