/*
 * Tests KrThreading, which runs queued jobs on other threads and delivers their callbacks on the
 * thread that drives the game loop. Each test queues jobs, then turns the loop with Frames or
 * FramesUntil, since callbacks need frames to arrive. The constructor resets the loop and adds a
 * host with KrThreading; destroying that host shuts the job system down. Job and LoadingJob wrap a
 * delegate, so that a test can put any work into either kind.
 */
using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Threading;

namespace Game.Tests;

public sealed class FilesThreadingTests : IDisposable
{
    private readonly SceneObject host = new("Threading");
    private readonly List<string> calls = [];

    public FilesThreadingTests()
    {
        // The loop is reset before the host is added, so nothing of an earlier test runs along.
        // The ten frames let the component start up before jobs are queued.
        GameLoop.Reset();
        host = new SceneObject("Threading");
        host.Add<KrThreading>();
        Frames(10);
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Jobs_run_on_other_threads_and_call_back_on_this_one()
    {
        int thread = Environment.CurrentManagedThreadId, workThread = 0, callbackThread = 0;
        KrThreading.QueueJob(
            new Job(() => workThread = Environment.CurrentManagedThreadId, _ => callbackThread = Environment.CurrentManagedThreadId));

        FramesUntil(() => callbackThread != 0);

        Assert.Equal(thread, callbackThread);
        Assert.NotEqual(thread, workThread);
    }

    [Fact]
    public void Only_one_loading_job_runs_at_a_time_and_in_order()
    {
        int running = 0, most = 0;
        for (int i = 0; i < 10; i++)
        {
            string name = i.ToString();
            KrThreading.QueueJob(new LoadingJob(() =>
            {
                // Counts the jobs inside this block and keeps the highest number seen. The short
                // sleep holds each job here long enough for a second one to overlap if the queue
                // allowed it.
                most = Math.Max(most, Interlocked.Increment(ref running));
                Thread.Sleep(1);
                Interlocked.Decrement(ref running);
            }, _ => calls.Add(name)));
        }

        FramesUntil(() => calls.Count == 10);

        Assert.Equal(1, most);
        Assert.Equal(Enumerable.Range(0, 10).Select(i => i.ToString()), calls);
    }

    [Fact]
    public void Failing_jobs_and_callbacks_hold_up_nothing()
    {
        // A job that throws still gets its callback, and a callback that throws does not keep the
        // next job from its own.
        KrThreading.QueueJob(new LoadingJob(() => throw new FormatException(), _ => calls.Add("after a failure")));
        KrThreading.QueueJob(new LoadingJob(() => { }, _ =>
        {
            calls.Add("fails");
            throw new FormatException();
        }));
        KrThreading.QueueJob(new LoadingJob(() => { }, _ => calls.Add("last")));

        FramesUntil(() => calls.Contains("last"));
        // A few more frames would bring a failed callback to light if it were tried again, as
        // "fails" would then be listed twice.
        Frames(5);

        Assert.Equal(["after a failure", "fails", "last"], calls);
    }

    [Fact]
    public void Cancelled_jobs_never_call_back()
    {
        // The gate holds the first job inside Execute, so that one job is cancelled while running
        // and the other while it waits in the queue. The running job still finishes its work but
        // loses its callback; the waiting one does not even start.
        using var gate = new ManualResetEventSlim();
        using var started = new ManualResetEventSlim();
        int running = KrThreading.QueueJob(new LoadingJob(() =>
        {
            started.Set();
            gate.Wait();
        }, _ => calls.Add("running")));
        int waiting = KrThreading.QueueJob(new LoadingJob(() => calls.Add("ran"), _ => calls.Add("waiting")));
        KrThreading.QueueJob(new LoadingJob(() => { }, _ => calls.Add("last")));
        FramesUntil(() => started.IsSet);

        KrThreading.CancelJob(running);
        KrThreading.CancelJob(waiting);
        // An id that belongs to no job must be ignored.
        KrThreading.CancelJob(-1);
        gate.Set();
        FramesUntil(() => calls.Count > 0);

        Assert.Equal(["last"], calls);
    }

    [Fact]
    public void The_end_waits_for_running_jobs_only()
    {
        using var started = new ManualResetEventSlim();
        bool finished = false;
        KrThreading.QueueJob(new LoadingJob(() =>
        {
            started.Set();
            Thread.Sleep(20);
            finished = true;
        }, _ => calls.Add("callback")));
        KrThreading.QueueJob(new LoadingJob(() => calls.Add("waiting"), null));
        FramesUntil(() => started.IsSet);

        // Destroying the host blocks until the running job is done, which sets finished after 20
        // ms. The queued job is dropped, and the finished one no longer calls back, even with more
        // frames.
        host.Destroy();
        Frames(5);

        Assert.True(finished);
        Assert.Empty(calls);
    }

    [Fact]
    public void Lightmaps_and_meshes_are_loaded_from_delivered_files()
    {
        string delivered = Folders.Delivered;
        Folders.Delivered = Directory.CreateTempSubdirectory("files").FullName;
        try
        {
            // The pattern repeats every 251 bytes, which does not divide a power of two, so a
            // block read from a wrong offset would not match by chance.
            byte[] pixels = [.. Enumerable.Range(0, 3_000_000).Select(i => (byte)(i % 251))];
            using (var file = new GZipStream(File.Create(Folders.Delivered + "/a.lm"), CompressionLevel.Fastest)) file.Write(pixels);
            var mesh = new KrMeshFile();
            mesh.Create(Folders.Delivered + "/a.mesh");
            mesh.MeshData.Add(new Mesh { Vertices = [new(1, 2, 3)] });
            mesh.Write();

            KrThreading.QueueJob(new KrLightMapLoadingJob("a.lm", job =>
            {
                var result = ((KrLightMapLoadingJob)job).result;
                // The job reads at most 0x100000 bytes (1,048,576) of the unpacked 3,000,000. An
                // assertion that fails in here does not reach the test directly, but it skips the
                // Add, so the wait for three calls fails instead.
                Assert.True(pixels.AsSpan(0, 0x100000).SequenceEqual(result.byteBuffer));
                calls.Add(result.bytesRead.ToString());
            }));
            // A missing file still calls back, with 0 bytes read.
            KrThreading.QueueJob(
                new KrLightMapLoadingJob("missing.lm", job => calls.Add(((KrLightMapLoadingJob)job).result.bytesRead.ToString())));
            KrThreading.QueueJob(
                new KrMeshLoadingJob("a.mesh", job => calls.Add(((KrMeshLoadingJob)job).result!.GetMesh().Vertices[0].Y.ToString())));
            FramesUntil(() => calls.Count == 3);

            Assert.Equal(["1048576", "0", "2"], calls);
        }
        finally
        {
            Directory.Delete(Folders.Delivered, true);
            Folders.Delivered = delivered;
        }
    }

    /// <summary>
    /// The count starts at 1, so 2 is the first prime and 29 the tenth; for 0 the result is 1.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(3, 5)]
    [InlineData(10, 29)]
    public void Prime_numbers_are_found(int n, long prime) => Assert.Equal(prime, KrCalculatePrimeNumbersJob.FindPrimeNumber(n));

    private static void Frames(int count)
    {
        for (int i = 0; i < count; i++) GameLoop.Run(1f / 60);
    }

    private static void FramesUntil(Func<bool> isDone)
    {
        // Gives up after 5000 rounds, and the assertion below turns that into a failure instead of
        // an endless wait. The sleep gives the worker threads time between frames.
        for (int i = 0; i < 5000 && !isDone(); i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }
        Assert.True(isDone());
    }

    private sealed class Job(Action work, Action<KrJob>? callback) : KrJob(work, callback)
    {
        /// <summary>
        /// The base class keeps the delegate as its parameters object, so it is cast back before
        /// the call.
        /// </summary>
        public override void Execute() => ((Action)parameters)();
    }

    private sealed class LoadingJob(Action work, Action<KrJob>? callback) : KrLoadingJob(work, callback)
    {
        public override void Execute() => ((Action)parameters)();
    }
}
