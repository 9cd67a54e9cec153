namespace Kr;

/// <summary>Collects garbage at moments when the player would not notice the pause.</summary>
public static class KrMemoryManager
{
    public const long memOffLimit = 3 * 1024 * 1024;

    private static long lastMem;

    /// <summary>Collects only when the heap has grown by more than the limit since the last call that did.</summary>
    public static void CleanGarbageWithLimit()
    {
        if (IsDue(GC.GetTotalMemory(forceFullCollection: false))) CleanGarbage();
    }

    public static void CleanGarbage() => GC.Collect();

    internal static bool IsDue(long heapSize)
    {
        bool isDue = heapSize - lastMem > memOffLimit;
        if (isDue || heapSize < lastMem) lastMem = heapSize;
        return isDue;
    }
}
