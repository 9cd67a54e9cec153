namespace Kr.Content.Missions;

/// <summary>Tells whether work gets on.</summary>
internal sealed class Gain
{
    /// <summary>The least share of a task that counts, and seconds for it: the ground isn't summed up at once.</summary>
    private const float LEAST = 0.002f, LONGEST = 1;

    private float reached = float.MaxValue;
    private double last = double.MinValue;

    /// <summary>Looks once more.</summary>
    public bool Continues(float progress)
    {
        if (progress >= reached + LEAST) last = Clock.Now;
        if (progress < reached || last == Clock.Now) reached = progress;
        return Clock.Now - last < LONGEST;
    }
}
