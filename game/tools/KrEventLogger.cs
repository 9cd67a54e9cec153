using System.Text;

namespace Kr;

/// <summary>
/// A short history of what happened in the game, for reports of faults. An error joins it and puts the whole history into the log,
/// so that the log shows what led to it.
/// </summary>
public static class KrEventLogger
{
    public enum EventType { Info = 0, Warning = 1, Error = 2 }

    public readonly record struct EventData(string Message, EventType Type, DateTime Time)
    {
        public override string ToString() => $"{Time:G} -> {Message}";
    }

    private const int maxItems = 60;

    private static readonly CircularBuffer<EventData> entries = new(maxItems);

    /// <summary>Called once, before the first scene.</summary>
    public static void Init() => Reset();

    public static void Reset()
    {
        entries.Clear();
        Stop();
        Log.Received += OnEngineLog;
    }

    /// <summary>Stops listening to the engine's log. For tests.</summary>
    internal static void Stop() => Log.Received -= OnEngineLog;

    public static void AddEntry(string message) => AddEntry(message, EventType.Info);

    [Unused] public static void AddWarningEntry(string message) => AddEntry(message, EventType.Warning);

    public static void AddErrorEntry(string message) => AddEntry(message, EventType.Error);

    public static void AddEntry(string message, EventType type)
    {
        lock (entries) entries.Put(new EventData(message, type, DateTime.Now));
    }

    /// <summary>The history, the newest first.</summary>
    public new static string ToString()
    {
        var text = new StringBuilder();
        lock (entries) foreach (EventData entry in entries.Reverse()) text.AppendLine(entry.ToString());
        return text.ToString();
    }

    public static void PrintToConsole()
    {
        bool hadStack = Log.HasStack(LogKind.Info);
        Log.SetStack(LogKind.Info, false);
        Log.Info(ToString());
        Log.SetStack(LogKind.Info, hadStack);
    }

    private static void OnEngineLog(LogMessage message)
    {
        if (message.Kind is LogKind.Info or LogKind.Warning) return;
        string text = $"{message.Text}\n{message.Stack}";
        if (IsKnown(text)) return;
        AddErrorEntry(text);
        PrintToConsole();
    }

    // An error that comes again in every frame must not push all else out of the history, nor fill the disk with copies of it. One that
    // comes again after something else has happened is news: what led to it may differ.
    private static bool IsKnown(string error)
    {
        lock (entries)
        {
            for (int i = entries.size - 1; i >= 0 && entries.Peek(i).Type == EventType.Error; i--)
                if (entries.Peek(i).Message == error) return true;
            return false;
        }
    }
}
