namespace Game.Tests;

internal static class Garbage
{
    private const int Tries = 3;

    /// <summary>
    /// Bytes that work makes each time. Settings that changed are written a second later by the clock on the wall, in the middle of any
    /// frame, and that takes memory: so the least of a few tries tells.
    /// </summary>
    public static long Of(Action work)
    {
        long least = long.MaxValue;
        for (int i = 0; i < Tries; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
