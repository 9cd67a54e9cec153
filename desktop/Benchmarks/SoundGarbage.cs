namespace Groundwork.Benchmarks;

/// <summary>Memory that the same work leaves to the garbage collector.</summary>
internal sealed class SoundGarbage : Sound
{
    public override string Name => "sound-garbage";

    public override string Unit => "bytes";

    public override double Measure()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
