using System.Text;

namespace Kr;

/// <summary>
/// The game's own log: all that the engine logs and what is logged here, in memory and in a text file. The file of the run before
/// is kept too. A message that repeats the one just before it is only counted.
/// </summary>
public static partial class KrDebug
{
    /// <summary>Memory holds only the latest; the file has them all.</summary>
    private const int MostEntries = 1000;

    /// <summary>The latest frame rates; every entry keeps a copy.</summary>
    public static readonly CircularBuffer<int> fpsBuffer = new(10);

    private static readonly List<KrLogEntry> logEntries = []; // also the lock: other threads log too
    private static bool canWrite = true;

    public static string LogPath => Path.Combine(Folders.Persistent, "KrLog.txt");

    public static string LogPathBackup => Path.Combine(Folders.Persistent, "KrLog.backup");

    /// <summary>The entries so far, the oldest first.</summary>
    public static KrLogEntry[] LogEntries
    {
        get { lock (logEntries) return [.. logEntries]; }
    }

    /// <summary>Begins a new file and listens to the engine's log from now on.</summary>
    public static void Init()
    {
        Stop();
        canWrite = true;
        try
        {
            Directory.CreateDirectory(Folders.Persistent);
            if (File.Exists(LogPath)) File.Move(LogPath, LogPathBackup, overwrite: true);
        }
        catch (Exception e) { Engine.Log.Error($"KrDebug: {e.Message} // {e.InnerException}"); }
        Engine.Log.Received += OnEngineLog;
    }

    /// <summary>Stops listening to the engine's log. For tests.</summary>
    internal static void Stop() => Engine.Log.Received -= OnEngineLog;

    // An exception's own stack tells where it arose; the entry's tells who caught it.
    private static void OnEngineLog(LogMessage message)
    {
        LogStack(message.Kind == LogKind.Exception ? $"{message.Text}\n{message.Stack}" : message.Text, message.Kind);
        if (KrAdministration.DevelopmentBuild && message.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception)
            MainThread.Post(() => UI.KrUIManager.ShowError($"{message.Text}\n{message.Stack}"));
    }

    /// <summary>Logs with the calls that led here.</summary>
    public static void LogStack(string message, LogKind type = LogKind.Info) =>
        AddLog(new KrLogEntry(type, message, KrStackTraceUtility.ExtractStackTrace()));

    public static void AddLog(KrLogEntry entry)
    {
        string? problem = null;
        lock (logEntries)
        {
            if (logEntries.Count > 0 && logEntries[^1].IsRepeatedBy(entry))
            {
                logEntries[^1].Count++;
                return;
            }
            if (logEntries.Count == MostEntries) logEntries.RemoveAt(0);
            logEntries.Add(entry);
            if (canWrite) problem = Write(entry);
            if (problem is not null) canWrite = false;
        }
        if (problem is not null) Engine.Log.Error($"KrDebug: the log file is given up: {problem}");
    }

    private static string? Write(KrLogEntry entry)
    {
        try
        {
            File.AppendAllText(LogPath, $"{entry}\n");
            return null;
        }
        catch (Exception e) { return e.Message; }
    }

    /// <summary>All entries as UTF-8 text.</summary>
    public static byte[] GetLogEntrys() => Encoding.UTF8.GetBytes(string.Concat<KrLogEntry>(LogEntries));

    // Kinds of messages as other tools count them, and stacks that come as text.

    [Flags]
    public enum Mode
    {
        Error = 1, Assert = 2, Log = 4, Fatal = 16, DontPreprocessCondition = 32, AssetImportError = 64, AssetImportWarning = 128,
        ScriptingError = 256, ScriptingWarning = 512, ScriptingLog = 1024, ScriptCompileError = 2048, ScriptCompileWarning = 4096,
        StickyError = 8192, MayIgnoreLineNumber = 16384, ReportBug = 32768, DisplayPreviousErrorInStatusBar = 65536,
        ScriptingException = 131072, DontExtractStacktrace = 262144, ShouldClearOnPlay = 524288, GraphCompileError = 1048576,
        ScriptingAssertion = 2097152,
    }

    public static bool HasMode(Mode mode, Mode modeToCheck) => (mode & modeToCheck) != 0;
}
