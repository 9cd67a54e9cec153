namespace Kr;

/// <summary>Collects garbage when the game changes its scenery: at the start, and when menus open and close.</summary>
public static class KrMemoryManager
{
    public const long memOffLimit = 3 * 1024 * 1024;

    private static long lastMem;

    /// <summary>Collects only when the heap has grown by more than the limit since the last call that did.</summary>
    public static void CleanGarbageWithLimit()
    {
        if (IsDue(GC.GetTotalMemory(forceFullCollection: false))) CleanGarbage();
    }

    /// <summary>Goes on in the background: one that blocks holds the picture for some 70 ms in a full world.</summary>
    public static void CleanGarbage() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);

    internal static bool IsDue(long heapSize)
    {
        bool isDue = heapSize - lastMem > memOffLimit;
        if (isDue || heapSize < lastMem) lastMem = heapSize;
        return isDue;
    }
}
