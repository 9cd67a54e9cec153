namespace Kr;

/// <summary>A snapshot of the memory in use, in bytes, for the performance display.</summary>
public struct KrMemory
{
    public long heapSize, heapUsedSize;
    public float heapUsage;
    public long memorySize, memoryUsedSize;
    public float memoryUsage;
    public long monoUsedSize;

    public static KrMemory Now() => new()
    {
        heapSize = GC.GetTotalMemory(forceFullCollection: false),
        memorySize = Environment.WorkingSet,
    };
}
