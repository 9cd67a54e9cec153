using System.Runtime;

namespace Kr;

/// <summary>Collects garbage when the game changes its scenery: at the start, and when menus open and close.</summary>
public static class KrMemoryManager
{
    public const long memOffLimit = 3 * 1024 * 1024;

    private const long WorthClosing = 48 * 1024 * 1024;

    private static long lastMem;

    /// <summary>Collects only when the heap has grown by more than the limit since the last call that did.</summary>
    public static void CleanGarbageWithLimit()
    {
        if (IsDue(GC.GetTotalMemory(forceFullCollection: false))) CleanGarbage();
    }

    /// <summary>Goes on in the background: one that blocks holds the picture for some 70 ms in a full world.</summary>
    public static void CleanGarbage() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);

    /// <summary>
    /// Gives the computer back what loading has left empty between large objects: in a new world a third of the heap. Takes some tenths of
    /// a second, so call it behind a loading screen.
    /// </summary>
    public static void CloseGaps()
    {
        NativeMemory.GiveBack();
        if (GC.GetGCMemoryInfo().FragmentedBytes < WorthClosing) return;
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    internal static bool IsDue(long heapSize)
    {
        bool isDue = heapSize - lastMem > memOffLimit;
        if (isDue || heapSize < lastMem) lastMem = heapSize;
        return isDue;
    }
}
