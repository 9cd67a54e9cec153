namespace Kr.Engine;

/// <summary>Cuts real time into game frames: at most so many a second, and several short ones in place of one long one.</summary>
internal sealed class FramePacer(double now)
{
    /// <summary>After a longer halt the game goes on where it was.</summary>
    private const double LongestHalt = 0.25;

    private double last = now, due = now;

    /// <summary>Seconds until the next game frame is due.</summary>
    public double TimeLeft(double now) => Math.Max(0, due - now);

    /// <summary>Seconds that the game missed before the frames just taken.</summary>
    public double Missed { get; private set; }

    /// <summary>How many game frames to run now, and their length.</summary>
    public (int Count, float Length) Take(double now, int framesPerSecond, int least = 1)
    {
        double elapsed = Math.Clamp(now - last, 0, LongestHalt);
        Missed = Math.Max(0, now - last - elapsed);
        double shortest = 1.0 / framesPerSecond;
        last = now;
        due = Math.Max(due + shortest, now);
        int count = Math.Max(least, (int)Math.Ceiling(elapsed / Math.Max(GameLoop.LongestFrame, shortest) - 1e-3));
        return (count, (float)(elapsed / count));
    }
}
