/*
 * Resets the static game loop before and after each test and, in between, gathers error, exception
 * and assert messages from the log in a list for derived tests.
 */
using Kr.Engine;

namespace Engine.Tests;

/// <summary>Gives each test an empty world and gathers what is logged as an error.</summary>
public abstract class EngineTest : IDisposable
{
    protected readonly List<string> Errors = [];

    protected EngineTest()
    {
        GameLoop.Reset();
        Log.Received += Note;
    }

    public virtual void Dispose()
    {
        Log.Received -= Note;
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Frame(int count = 1, float seconds = 0.02f)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(seconds);
            GameLoop.EndFrame();
        }
    }

    private void Note(LogMessage message)
    {
        // The lock keeps the list whole when messages are logged from several threads.
        if (message.Kind is LogKind.Error or LogKind.Exception or LogKind.Assert) lock (Errors) Errors.Add(message.Text);
    }
}
