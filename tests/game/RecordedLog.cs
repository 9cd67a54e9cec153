/*
 * Adds every message the engine logs to a list from construction until disposal, so a test can
 * look afterwards for errors that were swallowed.
 */
using Kr.Engine;

namespace Game.Tests;

/// <summary>Keeps what is logged until it is disposed.</summary>
public sealed class RecordedLog : IDisposable
{
    public readonly List<LogMessage> Messages = [];

    public RecordedLog() => Log.Received += Messages.Add;

    public IEnumerable<string> Errors => Messages.Where(m => m.Kind is LogKind.Error or LogKind.Exception).Select(m => m.Text);

    public void Dispose() => Log.Received -= Messages.Add;
}
