namespace Groundwork.Benchmarks;

/// <summary>Memory that the same calls leave to the garbage collector.</summary>
internal sealed class ManagerGarbage : ManagerDispatch
{
    public override string Name => "manager-garbage";

    public override string Unit => "bytes";

    public override double Measure()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
