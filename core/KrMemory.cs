namespace Kr;

/// <summary>A snapshot of the memory in use, in bytes and in per cent, for the performance display.</summary>
public struct KrMemory
{
    public long heapSize, heapUsedSize;
    public float heapUsage;
    public long memorySize, memoryUsedSize;
    public float memoryUsage;

    /// <summary>What the game's objects take, in megabytes.</summary>
    public long objectUsedSize;

    public static KrMemory Now()
    {
        GCMemoryInfo info = GC.GetGCMemoryInfo();
        long used = GC.GetTotalMemory(forceFullCollection: false);
        var memory = new KrMemory
        {
            heapSize = Math.Max(info.TotalCommittedBytes, used),
            heapUsedSize = used,
            memorySize = info.TotalAvailableMemoryBytes,
            memoryUsedSize = Environment.WorkingSet,
            objectUsedSize = used >> 20,
        };
        memory.heapUsage = Share(memory.heapUsedSize, memory.heapSize);
        memory.memoryUsage = Share(memory.memoryUsedSize, memory.memorySize);
        return memory;
    }

    private static float Share(long used, long all) => all > 0 ? 100f * used / all : 0;
}
