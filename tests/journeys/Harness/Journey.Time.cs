using Kr.Engine;

namespace Journeys;

// Time: only these methods let it pass.
public abstract partial class Journey
{
    private long stepsTaken;

    /// <summary>Minutes of the game after which a play surely goes round in a circle.</summary>
    protected virtual int LongestPlay => IsLong ? 300 : 40;

    /// <summary>Seconds since the play began. Unlike the game's clock they go on when the game is started again.</summary>
    protected double Played => stepsTaken * FrameLength;

    /// <summary>Lets one game frame pass, without drawing it.</summary>
    protected void Step()
    {
        if (++stepsTaken * FrameLength > LongestPlay * 60) throw new JourneyException($"not over after {LongestPlay} minutes of the game");
        GameLoop.Frame(FrameLength);
        if (IsWatched) Show();
        GameLoop.EndFrame();
    }

    protected void Steps(int frames)
    {
        for (; frames > 0; frames--) Step();
    }

    /// <summary>Lets this many unscaled seconds pass.</summary>
    protected void Pass(float seconds) => Steps((int)MathF.Ceiling(seconds / FrameLength - 0.01f));

    /// <summary>Plays on until something is so; fails when it takes longer than <paramref name="seconds"/>.</summary>
    protected void Until(Func<bool> condition, string what, float seconds = 10)
    {
        for (double end = Clock.UnscaledNow + seconds; !condition(); Wait())
            if (Clock.UnscaledNow >= end) throw new JourneyException($"waited {seconds} s in vain: {what}");
    }

    /// <summary>One frame in which the player waits for something.</summary>
    protected virtual void Wait() => Step();
}
