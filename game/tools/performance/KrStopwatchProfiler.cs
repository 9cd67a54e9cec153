using System.Diagnostics;

namespace Kr;

/// <summary>
/// Times a section of the game, and tells what of it was spent in sections that were begun within. It may be started again before it is
/// stopped. On the main thread only.
/// </summary>
[Unused]
public sealed class KrStopwatchProfiler : IDisposable
{
    /// <summary>The sections that run now, the innermost last. Null at the bottom.</summary>
    public static readonly Stack<KrStopwatchProfiler?> ProfilerStack = new([null]);

    private readonly Stopwatch stopWatch = new();
    private int nestingLevel;
    private double nestedMilliseconds;
    private double lastElapsedMilliseconds;

    public int NumberOfCalls { get; private set; }

    public double ElapsedMilliseconds => stopWatch.Elapsed.TotalMilliseconds;

    /// <summary>Without the sections within.</summary>
    public double ElapsedMillisecondsSelf => ElapsedMilliseconds - nestedMilliseconds;

    public void Start()
    {
        if (ProfilerStack.Peek() != this) ProfilerStack.Push(this);
        NumberOfCalls++;
        nestingLevel++;
        if (nestingLevel == 1) stopWatch.Start();
    }

    public void Stop()
    {
        if (nestingLevel == 1) End();
        nestingLevel--;
    }

    /// <summary>Stops the watch, and leaves those of other sections as they are.</summary>
    public void ForceStop()
    {
        stopWatch.Stop();
        nestingLevel = 0;
    }

    public void Reset()
    {
        stopWatch.Reset();
        nestingLevel = 0;
        NumberOfCalls = 0;
        nestedMilliseconds = 0;
        lastElapsedMilliseconds = 0;
    }

    public void Dispose() => Stop();

    private void End()
    {
        stopWatch.Stop();
        if (ProfilerStack.Peek() == this) ProfilerStack.Pop();
        if (ProfilerStack.Peek() is { } parent) parent.nestedMilliseconds += ElapsedMilliseconds - lastElapsedMilliseconds;
        lastElapsedMilliseconds = ElapsedMilliseconds;
    }
}
