using System.Runtime.CompilerServices;

namespace Kr.Engine;

/// <summary>
/// Threads that make assets. Each asset has one to itself, however long it takes; afterwards the thread waits for the next, because
/// whoever starts a new one stands still until it runs.
/// </summary>
internal static class AssetThreads
{
    /// <summary>Threads that may wait for work. More come and go in a rush.</summary>
    private const int MostIdle = 16;

    private static readonly Stack<Worker> idle = [];

    /// <summary>Begins at once, on another thread.</summary>
    public static Task<T> Run<T>(Func<T> work)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Worker? worker;
        lock (idle) idle.TryPop(out worker);
        worker ??= new Worker();
        worker.Do(() =>
        {
            try { answer.SetResult(work()); }
            catch (Exception e) { answer.SetException(e); }
        });
        return answer.Task;
    }

    private sealed class Worker
    {
        private readonly AutoResetEvent hasWork = new(false);
        private Action? next;

        public Worker() => new Thread(Live) { IsBackground = true, Name = "Assets" }.Start();

        public void Do(Action work)
        {
            next = work;
            hasWork.Set();
        }

        private void Live()
        {
            do
            {
                hasWork.WaitOne();
                DoNext();
            }
            while (WaitForMore());
            hasWork.Dispose();
        }

        /// <summary>On its own, so that nothing on the stack of a thread that waits keeps the last asset in memory.</summary>
        [MethodImpl(MethodImplOptions.NoInlining)]
        private void DoNext()
        {
            next!();
            next = null;
        }

        private bool WaitForMore()
        {
            lock (idle)
            {
                if (idle.Count >= MostIdle) return false;
                idle.Push(this);
                return true;
            }
        }
    }
}
