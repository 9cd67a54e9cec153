namespace Groundwork.Benchmarks;

/// <summary>Memory that the same step leaves to the garbage collector.</summary>
internal sealed class PhysicsGarbage : PhysicsStep
{
    public override string Name => "physics-garbage";

    public override string Unit => "bytes";

    public override double Measure()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
