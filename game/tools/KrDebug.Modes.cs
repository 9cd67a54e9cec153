namespace Kr;

// Kinds of messages as other tools count them, and stacks that come as text.
public static partial class KrDebug
{
    [Flags]
    public enum Mode
    {
        Error = 1, Assert = 2, Log = 4, Fatal = 16, DontPreprocessCondition = 32, AssetImportError = 64, AssetImportWarning = 128,
        ScriptingError = 256, ScriptingWarning = 512, ScriptingLog = 1024, ScriptCompileError = 2048, ScriptCompileWarning = 4096,
        StickyError = 8192, MayIgnoreLineNumber = 16384, ReportBug = 32768, DisplayPreviousErrorInStatusBar = 65536,
        ScriptingException = 131072, DontExtractStacktrace = 262144, ShouldClearOnPlay = 524288, GraphCompileError = 1048576,
        ScriptingAssertion = 2097152,
    }

    private const Mode Errors = Mode.Error | Mode.Assert | Mode.Fatal | Mode.AssetImportError | Mode.ScriptingError
        | Mode.ScriptCompileError | Mode.GraphCompileError | Mode.ScriptingAssertion;

    private const Mode Warnings = Mode.AssetImportWarning | Mode.ScriptingWarning | Mode.ScriptCompileWarning;

    public static LogKind GetLogType(Mode mode) =>
        HasMode(mode, Errors) ? LogKind.Error : HasMode(mode, Warnings) ? LogKind.Warning : LogKind.Info;

    public static bool HasMode(Mode mode, Mode modeToCheck) => (mode & modeToCheck) != 0;

    /// <summary>There is no other console whose messages could be taken over.</summary>
    public static void GetConsoleLogs() { }

    /// <summary>
    /// Reads a stack from a text of lines such as "Kr.UI.Kit:Button (String) (at game/ui/Kit.cs:12)". What can't be read ends it with a
    /// line that says so.
    /// </summary>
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
