namespace Kr;

/// <summary>Keeps what the engine logs for the console on the screen. In development builds only.</summary>
public static class KrDebugConsole
{
    public delegate void KrConsoleListener(LogEntry entry);

    /// <summary>A long session logs more than anybody reads back.</summary>
    private const int MostEntries = 5000;

    private static readonly List<LogEntry> logs = [];

    public readonly record struct LogEntry(string message, string stackTrace, LogKind type);

    /// <summary>Called on the main thread.</summary>
    public static event KrConsoleListener? OnLog;

    /// <summary>The oldest first.</summary>
    public static IReadOnlyList<LogEntry> Logs => logs;

    public static void EnableConsole()
    {
        DisableConsole();
        Log.Received += HandleLog;
    }

    public static void DisableConsole() => Log.Received -= HandleLog;

    private static void HandleLog(LogMessage message) =>
        MainThread.Post(() => HandleLog(message.Text, message.Stack, message.Kind));

    public static void HandleLog(string message, string stackTrace, LogKind type)
    {
        if (logs.Count == MostEntries) logs.RemoveAt(0);
        var entry = new LogEntry(message, stackTrace, type);
        logs.Add(entry);
        OnLog?.Invoke(entry);
    }
}
