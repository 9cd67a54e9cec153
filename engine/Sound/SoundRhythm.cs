namespace Kr.Engine;

/// <summary>
/// Keeps loops in step, such as those of one engine at several loads: the one that is heard for the longest time leads, and the others run
/// after it. Left to themselves they would drift apart within seconds and cancel each other's tones.
/// </summary>
public sealed class SoundRhythm
{
    private readonly List<SoundVoice> voices = [];

    internal void Join(SoundVoice voice) => voices.Add(voice);

    internal void Leave(SoundVoice voice) => voices.Remove(voice);

    /// <summary>Share of a bar by which a voice lies behind the leader: from -0.5 to 0.5.</summary>
    internal double LagOf(SoundVoice voice)
    {
        if (voices.Count == 0 || ReferenceEquals(voices[0], voice)) return 0;
        double lag = voices[0].BarsPlayed - voice.BarsPlayed;
        return lag - Math.Round(lag);
    }
}
