namespace Kr.Sound;

/// <summary>Chooses among clips of the same event.</summary>
public static class ClipChoice
{
    private static readonly FastRandom rnd = new();

    /// <summary>Which of its clips a series played last, by its first clip: all machines share the series.</summary>
    private static readonly Dictionary<SoundClip, int> lastOfSeries = [];

    /// <summary>Any but the one that was chosen last, by whomever. Null when there is none.</summary>
    public static SoundClip? Next(SoundClip?[] clips)
    {
        SoundClip? first = clips.Length > 0 ? clips[0] : null;
        if (!first) return null;
        lastOfSeries.TryGetValue(first, out int last);
        int next = (last + 1 + rnd.Next(Math.Max(1, clips.Length - 1))) % clips.Length;
        lastOfSeries[first] = next;
        return clips[next];
    }
}
