using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Plays a clip from where its object is. It plays on in its own time whether or not the computer has a sound device and a free
/// voice for it, also while the game is paused.
/// </summary>
public sealed class SoundSource : Component
{
    internal static readonly List<SoundSource> Playing = [];

    /// <summary>Told of each source that begins a clip.</summary>
    internal static Action<SoundSource>? HasBegun { get; set; }

    private SoundClip? clip;
    private double position;
    private Vector3 lastPlace;
    private bool hasLastPlace;

    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (ReferenceEquals(clip, value)) return;
            clip = value;
            Stop();
        }
    }

    /// <summary>Volume from 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Factor on the speed, 0.1 to 10.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>1 sounds from its place in the world, 0 is heard alike everywhere.</summary>
    public float InWorld { get; set; } = 1;

    /// <summary>-1 left to 1 right, for sounds without a place.</summary>
    public float Pan { get; set; }

    /// <summary>Distance in metres up to which the sound has its full volume.</summary>
    public float MinDistance { get; set; } = 1;

    public float MaxDistance { get; set; } = 500;

    public RollOff RollOff { get; set; }

    /// <summary>Volume over the share of <see cref="MaxDistance"/>.</summary>
    public Curve? RollOffCurve { get; set; }

    /// <summary>How much coming and going changes the pitch: 0 not at all, 1 as in nature.</summary>
    public float Doppler { get; set; } = 1;

    /// <summary>When there are more sounds than voices, those with low numbers stay.</summary>
    public int Priority { get; set; } = 128;

    /// <summary>Channel of the mixer; null goes straight to the loudspeakers.</summary>
    public SoundGroup? Group { get; set; }

    /// <summary>Loops with the same rhythm are kept in step.</summary>
    public SoundRhythm? Rhythm { get; set; }

    /// <summary>Seconds of the clip at its own pitch after which its rhythm begins anew.</summary>
    public float Bar { get; set; } = 1;

    public bool IsPlaying { get; private set; }

    /// <summary>Sample of the clip that is heard now.</summary>
    public int Position
    {
        get => (int)position;
        set
        {
            position = Math.Clamp(value, 0, Math.Max(0, (clip ? clip.SampleCount : 0) - 1));
            HasJumped = true;
        }
    }

    /// <summary>Sample at which this frame's sound begins; <see cref="Position"/> is where it ends.</summary>
    internal int HeardFrom { get; private set; }

    /// <summary>The voice has to be told of a new position.</summary>
    internal bool HasJumped { get; set; }

    /// <summary>Velocity of the source in metres per second.</summary>
    internal Vector3 Velocity { get; private set; }

    /// <summary>The voice of the device that plays it, if any.</summary>
    internal SoundVoice? Voice { get; set; }

    /// <summary>The source is among the loudest of this frame.</summary>
    internal bool IsChosen { get; set; }

    /// <summary>Volume at the listener.</summary>
    internal float Loudness { get; private set; }

    /// <summary>Direction that the sound comes from, relative to the listener.</summary>
    internal Vector3 Direction { get; private set; }

    internal float DopplerShift { get; private set; } = 1;

    /// <summary>How wide it seems, as a share of its distance: a machine close by fills the view, a bird far away is a point.</summary>
    internal float Width { get; private set; } = 1;

    /// <summary>Share of the high tones that arrives: the air swallows them on a long way.</summary>
    internal float Brightness { get; private set; } = 1;

    /// <summary>Share that the surroundings send back; the further away, the more of a sound is heard in this way.</summary>
    internal float SentBack { get; private set; }

    /// <summary>Starts the clip, from <see cref="Position"/> if that was set since it last played.</summary>
    public void Play()
    {
        if (!clip || clip.SampleCount == 0 || !IsActiveAndEnabled) return;
        if (IsPlaying) position = 0;
        HasJumped = true;
        hasLastPlace = false;
        Velocity = Vector3.Zero;
        HasBegun?.Invoke(this);
        if (IsPlaying) return;
        IsPlaying = true;
        Playing.Add(this);
    }

    public void Stop()
    {
        position = 0;
        if (!IsPlaying) return;
        IsPlaying = false;
        Playing.Remove(this);
    }

    /// <summary>Volume at a distance, from Volume from 0 to 1.</summary>
    public float GainAt(float distance)
    {
        if (distance >= MaxDistance)
            return RollOff == RollOff.Custom && RollOffCurve is not null ? Math.Max(0, RollOffCurve.Evaluate(1)) : 0;
        if (RollOff == RollOff.Custom) return RollOffCurve is null ? 1 : Math.Clamp(RollOffCurve.Evaluate(distance / MaxDistance), 0, 1);
        if (distance <= MinDistance) return 1;
        if (RollOff == RollOff.Linear) return (MaxDistance - distance) / (MaxDistance - MinDistance);
        // The last fifth of the way fades it out, so that it does not end with a click.
        return MinDistance / distance * Math.Min(1, (1 - distance / MaxDistance) * 5);
    }

    /// <summary>Moves on in the clip; false when the clip has ended.</summary>
    internal bool Advance(float seconds)
    {
        Follow(seconds);
        int count = clip!.SampleCount;
        HeardFrom = (int)position;
        position += seconds * Math.Clamp(Pitch, 0.1, 10) * clip.Rate;
        if (position < count) return true;
        if (Loops)
        {
            position %= count;
            return true;
        }
        position = 0;
        IsPlaying = false;
        return false;
    }

    /// <summary>Works out how the listener hears the sound.</summary>
    internal void Hear()
    {
        Vector3 way = Transform.Position - SoundListener.Position;
        float distance = way.Length(), near = float.Lerp(1, GainAt(distance), InWorld);
        Loudness = Math.Clamp(Volume, 0, 1) * near * (Group?.Gain ?? 1);
        const float Swallowed = 160, AllEcho = 80, LeastEcho = 0.3f;
        Brightness = (Group?.Brightness ?? 1) * float.Lerp(1, MathF.Exp(-distance / Swallowed), InWorld);
        SentBack = InWorld * float.Lerp(LeastEcho, 1, Math.Min(1, distance / AllEcho));
        Vector3 flat = new(Pan, 0, MathF.Sqrt(Math.Max(0, 1 - Pan * Pan)));
        if (InWorld <= 0 || distance < 0.01f)
        {
            Direction = flat;
            DopplerShift = Width = 1;
            return;
        }
        const float Size = 5, Narrowest = 0.15f;
        Width = Math.Clamp(Size / distance, Narrowest, 1);
        way /= distance;
        // What is close by fills both ears.
        Vector3 there = Vector3.Transform(way, Quaternion.Conjugate(SoundListener.Rotation));
        Direction = Vector3.Lerp(flat, there, InWorld * Math.Clamp(distance / 2, 0.2f, 1));
        float sound = 343, towards = Vector3.Dot(SoundListener.Velocity, way), away = Vector3.Dot(Velocity, way), much = Doppler * InWorld;
        DopplerShift = Math.Clamp((sound + much * towards) / (sound + much * away), 0.5f, 2);
    }

    private void Follow(float seconds)
    {
        Vector3 place = Transform.Position;
        // Whoever covers more than 100 m in a second was put elsewhere.
        Vector3 velocity = hasLastPlace && seconds > 0 ? (place - lastPlace) / seconds : Vector3.Zero;
        Velocity = velocity.LengthSquared() > 10000 ? Vector3.Zero : Vector3.Lerp(Velocity, velocity, 0.3f);
        lastPlace = place;
        hasLastPlace = true;
    }

    protected internal override void OnDisable() => Stop();
}
