using System.Text;

namespace Kr;

// What the delivered game never uses.
public static partial class KrDebug
{
    private const Mode Errors = Mode.Error | Mode.Assert | Mode.Fatal | Mode.AssetImportError | Mode.ScriptingError
        | Mode.ScriptCompileError | Mode.GraphCompileError | Mode.ScriptingAssertion;

    private const Mode Warnings = Mode.AssetImportWarning | Mode.ScriptingWarning | Mode.ScriptCompileWarning;

    [Unused]
    public static int LogCount
    {
        get { lock (logEntries) return logEntries.Count; }
    }

    [Unused] public static void Log(string message, LogKind type = LogKind.Info) => AddLog(new KrLogEntry(type, message));

    /// <summary>Forgets the entries; the file keeps them.</summary>
    [Unused]
    public static void ClearLogs()
    {
        lock (logEntries) logEntries.Clear();
    }

    /// <summary>The first errors as UTF-8 text, at least one if there is any.</summary>
    [Unused]
    public static byte[] GetErrorEntries(int amount)
    {
        var errors = LogEntries.Where(e => e.logType is LogKind.Error or LogKind.Exception).Take(Math.Max(amount, 1));
        string text = string.Concat(errors);
        return Encoding.UTF8.GetBytes(text == "" ? "No Errors found in console" : text);
    }

    [Unused]
    public static LogKind GetLogType(Mode mode) =>
        HasMode(mode, Errors) ? LogKind.Error : HasMode(mode, Warnings) ? LogKind.Warning : LogKind.Info;

    /// <summary>There is no other console whose messages could be taken over.</summary>
    [Unused] public static void GetConsoleLogs() { }

    /// <summary>
    /// Reads a stack from a text of lines such as "Kr.UI.Kit:Button (String) (at game/ui/Kit.cs:12)". What can't be read ends it with a
    /// line that says so.
    /// </summary>
    [Unused]
    public static List<KrSingleTrace> ExtractStacktrace(string text)
    {
        var traces = new List<KrSingleTrace>();
        try
        {
            foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries)) traces.Add(ReadTrace(line));
        }
        catch (ArgumentException e) { traces.Add(new($"Couldn't extract Stacktrace, sorry... ({e.Message})", "", "", "", "", "", 0)); }
        return traces;
    }

    private static KrSingleTrace ReadTrace(string line)
    {
        const string Place = "(at ";
        string type = Take(ref line, ':'), method = Take(ref line, '(').Trim(), parameters = Take(ref line, ')');
        int dot = type.LastIndexOf('.');
        string place = line.Trim(), file = place;
        int number = 0;
        if (place.StartsWith(Place, StringComparison.Ordinal))
        {
            place = place[Place.Length..].TrimEnd(')');
            int colon = place.LastIndexOf(':');
            file = colon < 0 ? place : place[..colon];
            _ = int.TryParse(place[(colon + 1)..], out number);
        }
        return new(dot < 0 ? "" : type[..dot], type[(dot + 1)..], method, parameters, "", file, number);
    }

    /// <summary>Cuts off what stands before a character.</summary>
    private static string Take(ref string line, char end)
    {
        int at = line.IndexOf(end);
        if (at < 0) throw new ArgumentException($"There is no {end} in \"{line}\".");
        string taken = line[..at];
        line = line[(at + 1)..];
        return taken;
    }
}
