/*
 * Records one frame as the difference between two readings of the same counters. Begin stores the
 * first readings, EndGame marks where the game's share of the work ends, and End turns the stored
 * readings into differences, after which ToString can report them. All three have to be called on
 * the same thread, because processor time, allocated bytes and compiled methods are counted per
 * thread.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>What one frame cost the main thread, and what may have been the reason.</summary>
internal sealed class RideFrame
{
    private Vector3 place;
    private long start;
    private double begun, game, passed, pause, compiling;
    private int methods, uploads;

    public int Number { get; private init; }

    /// <summary>Milliseconds that the thread worked.</summary>
    public double Busy { get; private set; }

    /// <summary>Memory that it left to the garbage collector.</summary>
    public long Bytes { get; private set; }

    public int Collections { get; private set; }

    /// <summary>
    /// The initializers run in the order written, so the clocks are read last and the other
    /// readings do not count as the frame's work.
    /// </summary>
    public static RideFrame Begin(Vector3 place) => new()
    {
        Number = Clock.Frame,
        place = place,
        Bytes = GC.GetAllocatedBytesForCurrentThread(),
        Collections = GC.CollectionCount(0),
        pause = GC.GetTotalPauseDuration().TotalMilliseconds,
        methods = (int)JitInfo.GetCompiledMethodCount(currentThread: true),
        compiling = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
        uploads = PictureStatistics.Uploaded,
        start = Stopwatch.GetTimestamp(),
        begun = ThreadTime.Milliseconds,
    };

    public void EndGame() => game = ThreadTime.Milliseconds - begun;

    /// <summary>
    /// To be called once: the fields change from readings to differences in place, and a second
    /// call would subtract a difference from a reading.
    /// </summary>
    public void End()
    {
        Busy = ThreadTime.Milliseconds - begun;
        passed = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Bytes = GC.GetAllocatedBytesForCurrentThread() - Bytes;
        Collections = GC.CollectionCount(0) - Collections;
        pause = GC.GetTotalPauseDuration().TotalMilliseconds - pause;
        methods = (int)JitInfo.GetCompiledMethodCount(currentThread: true) - methods;
        compiling = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds - compiling;
        uploads = PictureStatistics.Uploaded - uploads;
    }

    public override string ToString()
    {
        // Whole kilobytes, rounded down: 1,500 bytes show as 1 KB.
        string garbage = $"{Bytes / 1024} KB" + (Collections > 0 ? $", memory collected in {pause:0.0} ms" : "");
        string compiled = methods > 0 ? $", {methods} methods compiled in {compiling:0.0} ms" : "";
        return $"  frame {Number} at {place.X:0} {place.Z:0}: {Busy:0.0} ms, {game:0.0} of them game, in {passed:0.0} ms; "
            + $"{garbage}{compiled}, {uploads} uploads";
    }
}
