namespace Kr.Threading;

/// <summary>A thread that does one job at a time and sleeps in between.</summary>
internal sealed class KrWorker
{
    private readonly SemaphoreSlim eventWaitHandle = new(0);
    private readonly Thread thread;
    private volatile bool done, exit;
    private Exception? failure;

    public KrWorker()
    {
        thread = new Thread(Work) { Name = "Worker", IsBackground = true };
        thread.Start();
    }

    /// <summary>The job this worker has been given, until the main thread has taken it back.</summary>
    public KrJob? job { get; private set; }

    public void Give(KrJob next)
    {
        job = next;
        eventWaitHandle.Release();
    }

    /// <summary>Returns the job when it has ended; the worker is free from then on.</summary>
    public KrJob? TakeFinished()
    {
        if (MainThread.WaitsForWork && job is not null) SpinWait.SpinUntil(() => done);
        if (!done) return null;
        KrJob finished = job!;
        if (failure is not null) Log.Exception(failure, finished);
        job = null;
        done = false;
        failure = null;
        return finished;
    }

    /// <summary>A running job is finished first; one that has not begun never will.</summary>
    public void Exit()
    {
        exit = true;
        eventWaitHandle.Release();
        thread.Join();
    }

    private void Work()
    {
        while (true)
        {
            eventWaitHandle.Wait();
            if (exit) return;
            try { job!.Execute(); }
            catch (Exception e) { failure = e; }
            done = true;
        }
    }
}
