namespace Groundwork.Benchmarks;

/// <summary>Memory that the same frame leaves to the garbage collector.</summary>
internal sealed class HudGarbage : HudFrame
{
    public override string Name => "hud-garbage";

    public override string Unit => "bytes";

    public override double Measure()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
