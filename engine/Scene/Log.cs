/*
 * Turns texts and exceptions into log entries and hands them to the error stream and to listeners.
 * The public methods build a LogMessage, directly or through Write, and Send delivers it before
 * they return. The stack switches are shared by all threads, while the nesting depth is counted
 * per thread.
 */
using System.Diagnostics;

namespace Kr.Engine;

public enum LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 }

/// <summary>One entry of the engine's log. <see cref="Stack"/> is empty unless asked for that kind.</summary>
public readonly record struct LogMessage(string Text, string Stack, LogKind Kind, object? Context);

/// <summary>The engine's log. Listeners may log themselves; one that throws does not stop the others.</summary>
public static class Log
{
    /// <summary>
    /// Indexed by the numeric value of LogKind, so the order here must follow the enum.
    /// </summary>
    private static readonly bool[] withStack = [true, true, false, false, true];
    [ThreadStatic] private static int depth;

    /// <summary>Called on the thread that logs.</summary>
    public static event Action<LogMessage>? Received;

    /// <summary>Also writes each entry to the error stream; on while developing.</summary>
    public static bool ToConsole { get; set; }

    public static void SetStack(LogKind kind, bool wanted) => withStack[(int)kind] = wanted;

    public static bool HasStack(LogKind kind) => withStack[(int)kind];

    public static void Info(string text, object? context = null) => Write(text, LogKind.Info, context);

    public static void Warning(string text, object? context = null) => Write(text, LogKind.Warning, context);

    public static void Error(string text, object? context = null) => Write(text, LogKind.Error, context);

    public static void Assert(bool holds, string text, object? context = null)
    {
        if (!holds) Write(text, LogKind.Assert, context);
    }

    /// <summary>
    /// An exception that was not thrown has a null StackTrace, which becomes empty text.
    /// </summary>
    public static void Exception(Exception e, object? context = null) =>
        Send(new LogMessage($"{e.GetType().Name}: {e.Message}{Where(context)}", withStack[(int)LogKind.Exception] ? e.StackTrace ?? "" : "",
            LogKind.Exception, context));

    private static string Where(object? context) => context is null ? "" : $" [{context}]";

    /// <summary>
    /// Skips two frames, Write and its public caller, so the trace begins at the code that logged.
    /// </summary>
    private static void Write(string text, LogKind kind, object? context) =>
        Send(new LogMessage(text, withStack[(int)kind] ? new StackTrace(2, true).ToString() : "", kind, context));

    private static void Send(LogMessage message)
    {
        if (ToConsole)
            Console.Error.WriteLine($"{message.Kind}: {message.Text}{(message.Kind == LogKind.Exception ? "\n" + message.Stack : "")}");
        // Depths 0 to 3 are delivered: if a listener logs on each entry, the fifth nested one
        // stops here, having reached only the console if that is on.
        if (Received is not { } listeners || depth > 3) return;
        depth++;
        foreach (Delegate listener in listeners.GetInvocationList())
        {
            // Reported straight to the error stream, since logging it would call the failing
            // listener again. Catching here also lets depth be counted down.
            try { ((Action<LogMessage>)listener)(message); }
            catch (Exception e) { Console.Error.WriteLine($"A listener of the log failed: {e}"); }
        }
        depth--;
    }
}
