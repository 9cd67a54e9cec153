namespace Kr.Engine;

/// <summary>A web request on its way. A routine can wait for it; it is over when its answer has reached the game.</summary>
public sealed class WebCall : IWait
{
    private readonly CancellationTokenSource cancellation = new();
    private long received;

    internal WebCall(WebQuery request, Action<WebAnswer>? whenDone)
    {
        Task = System.Threading.Tasks.Task.Run(() => Web.Ask(request, count => Interlocked.Add(ref received, count), cancellation));
        Task.ContinueWith(t => MainThread.Post(() => Finish(t.Result, whenDone)), TaskScheduler.Default);
    }

    internal Task<WebAnswer> Task { get; }

    public bool IsOver { get; private set; }

    /// <summary>Null until the call is over.</summary>
    public WebAnswer? Answer { get; private set; }

    /// <summary>Bytes that have come in so far.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>Ends the call early; it is then answered with an error.</summary>
    public void Cancel() => cancellation.Cancel();

    /// <summary>Stops the game until the answer is there.</summary>
    public WebAnswer Join() => Task.Result;

    private void Finish(WebAnswer answer, Action<WebAnswer>? whenDone)
    {
        Answer = answer;
        IsOver = true;
        whenDone?.Invoke(answer);
    }
}
