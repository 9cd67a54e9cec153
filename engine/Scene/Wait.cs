namespace Kr.Engine;

/// <summary>What a routine can yield besides another routine: it goes on in the first later frame in which the wait is over.</summary>
public interface IWait { bool IsOver { get; } }

/// <summary>Waits for a routine's yield. Yielding null waits for the next frame.</summary>
public static class Wait
{
    /// <summary>Goes on after the frame has been drawn.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Goes on after the next physics step.</summary>
    public static readonly object PhysicsStep = new();

    /// <summary>Scaled seconds: stands still while the game is paused.</summary>
    public static IWait Seconds(float seconds) => new ScaledTime(Clock.Now + seconds);

    public static IWait RealSeconds(float seconds) => new UnscaledTime(Clock.UnscaledNow + seconds);

    public static IWait For(Func<bool> condition) => new Condition(condition);

    private sealed class ScaledTime(double end) : IWait { public bool IsOver => Clock.HasCome(Clock.Now, end); }

    private sealed class UnscaledTime(double end) : IWait { public bool IsOver => Clock.HasCome(Clock.UnscaledNow, end); }

    private sealed class Condition(Func<bool> condition) : IWait { public bool IsOver => condition(); }
}
