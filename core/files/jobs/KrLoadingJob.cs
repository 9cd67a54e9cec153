namespace Kr.Threading;

/// <summary>A job that reads into the shared loading buffer. Only one runs at a time.</summary>
public abstract class KrLoadingJob(object parameters, Action<KrJob>? callback) : KrJob(parameters, callback);
