namespace Kr.Engine;

/// <summary>The game's clocks. Scaled time and physics stand still while <see cref="Scale"/> is 0; the others go on.</summary>
public static class Clock
{
    /// <summary>Seconds of one physics step.</summary>
    public const float Step = 0.02f;

    private static float frameDelta;
    private static double missed;

    public static float Scale { get; set; } = 1;

    /// <summary>Scaled length of this frame; inside a physics step the length of the step.</summary>
    public static float Delta => IsInPhysicsStep ? Step : frameDelta;

    public static float UnscaledDelta { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Unscaled seconds since the start, as they were when this frame began.</summary>
    public static double UnscaledNow { get; private set; }

    /// <summary>
    /// The same with the time that the game missed on a slow computer: how long a player has held a key does not depend on that.
    /// </summary>
    public static double PlayerNow => UnscaledNow + missed;

    /// <summary>Seconds simulated by physics.</summary>
    public static double PhysicsNow { get; private set; }

    /// <summary>Seconds on the wall clock since the start; moves on within a frame.</summary>
    public static double RealNow => stopwatch.Elapsed.TotalSeconds;

    /// <summary>Number of the current frame.</summary>
    public static int Frame { get; private set; }

    public static bool IsInPhysicsStep { get; private set; }

    private static readonly System.Diagnostics.Stopwatch stopwatch = System.Diagnostics.Stopwatch.StartNew();

    /// <summary>Compares moments with room for rounding, so that five frames of 0.02 s make 0.1 s.</summary>
    internal static bool HasCome(double now, double moment) => now > moment - 1e-5;

    internal static void BeginFrame(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        frameDelta = seconds * Scale;
        UnscaledNow += seconds;
        Now += frameDelta;
    }

    internal static void Miss(double seconds) => missed += seconds;

    internal static void BeginStep() => IsInPhysicsStep = true;

    internal static void EndStep()
    {
        IsInPhysicsStep = false;
        PhysicsNow += Step;
    }

    internal static void Reset()
    {
        Scale = 1;
        frameDelta = 0;
        UnscaledDelta = 0;
        Now = 0;
        UnscaledNow = 0;
        missed = 0;
        PhysicsNow = 0;
        Frame = 0;
        IsInPhysicsStep = false;
    }
}
