namespace Kr.Threading;

/// <summary>A piece of work for another thread. Its callback runs on the main thread, also when the work has failed.</summary>
public abstract class KrJob(object parameters, Action<KrJob>? callback)
{
    public readonly object parameters = parameters;
    public readonly Action<KrJob>? callback = callback;

    /// <summary>Set when the job is queued.</summary>
    public int id;

    /// <summary>The callback of a cancelled job never runs.</summary>
    public bool cancelled;

    /// <summary>Runs on another thread: must not touch the scene.</summary>
    public abstract void Execute();
}
