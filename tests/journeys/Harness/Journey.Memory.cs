namespace Journeys;

// Memory: what stays in use.
public abstract partial class Journey
{
    /// <summary>Megabytes of objects that are still in use. Everything else is thrown away first.</summary>
    protected static double MeasureMemory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1048576.0;
    }
}
