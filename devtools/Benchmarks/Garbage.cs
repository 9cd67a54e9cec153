/*
 * Wraps another benchmark, passes its settings and preparation through, and reports the bytes
 * allocated during one of its measurements instead of the time.
 */
namespace Groundwork.Benchmarks;

/// <summary>Memory that the work of another benchmark leaves to the garbage collector.</summary>
internal sealed class Garbage(Benchmark work) : Benchmark
{
    public override string Name => $"{work.Name}-garbage";

    public override string Unit => "bytes";

    public override bool IsAlone => work.IsAlone;

    public override int Samples => work.Samples;

    public override void SetUp() => work.SetUp();

    /// <summary>
    /// Goes through Measure, so allocations made around the work's own Run count as well.
    /// </summary>
    protected override void Run() => work.Measure();

    public override double Measure()
    {
        // Counts this thread only; what worker threads allocate is left out.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
