using System.Collections;

namespace Kr.Threading;

/// <summary>Hands queued jobs to worker threads and calls back on the main thread when they are done.</summary>
public sealed class KrThreading : KrManager<KrThreading>
{
    /// <summary>Where loading jobs put their data. It is valid until the job's callback returns.</summary>
    public static readonly byte[] loadingBuffer = new byte[0x100000];

    private static readonly List<KrJob> loadingJobQueue = [], jobQueue = [];
    private static KrWorker[] workers = [];
    private static int currentJobId;
    private static bool loadingJobActive;

    /// <summary>Logs the number of workers at the start.</summary>
    [Unused] public bool debugMessages;

    public static int AvailableProcessors => Environment.ProcessorCount;

    /// <summary>Returns the id by which the job can be cancelled. A job that waits already gets a new id and keeps its place.</summary>
    public static int QueueJob(KrJob job)
    {
        job.id = currentJobId++;
        (job is KrLoadingJob ? loadingJobQueue : jobQueue).AddIfNotContained(job);
        return job.id;
    }

    /// <summary>A waiting job is dropped; a running one goes on, but its callback won't run.</summary>
    public static void CancelJob(int id)
    {
        KrJob? job = loadingJobQueue.Find(j => j.id == id) ?? jobQueue.Find(j => j.id == id)
            ?? Array.Find(workers, w => w.job?.id == id)?.job;
        if (job is null) return;
        job.cancelled = true;
        loadingJobQueue.Remove(job);
        jobQueue.Remove(job);
    }

    public override IEnumerator Init()
    {
        // One processor is left to the main thread.
        workers = new KrWorker[Math.Max(1, AvailableProcessors - 1)];
        if (debugMessages) Log.Info($"started threading with {workers.Length} threads");
        for (int i = 0; i < workers.Length; i++) workers[i] = new KrWorker();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        RegisterForUpdateEvent(Tick);
        yield return null;
    }

    /// <summary>Jobs that run are finished, but nobody is called back before the game starts again.</summary>
    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(Tick);
        yield return null;
    }

    protected override void OnDestroy()
    {
        foreach (KrWorker worker in workers) worker.Exit();
        workers = [];
        loadingJobQueue.Clear();
        jobQueue.Clear();
        loadingJobActive = false;
    }

    public static void Tick()
    {
        foreach (KrWorker worker in workers)
        {
            if (worker.TakeFinished() is { } finished) Complete(finished);
            if (worker.job is null && NextJob() is { } next) worker.Give(next);
        }
    }

    private static void Complete(KrJob job)
    {
        if (job is KrLoadingJob) loadingJobActive = false;
        if (job.cancelled) return;
        try { job.callback?.Invoke(job); }
        catch (Exception e) { Log.Exception(e, job); }
    }

    private static KrJob? NextJob()
    {
        bool isLoading = loadingJobQueue.Count > 0 && !loadingJobActive;
        List<KrJob> queue = isLoading ? loadingJobQueue : jobQueue;
        if (queue.Count == 0) return null;
        KrJob job = queue[0];
        queue.RemoveAt(0);
        loadingJobActive |= isLoading;
        return job;
    }
}
