using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Kr;

/// <summary>Tells which calls led to a place in the code.</summary>
public static class KrStackTraceUtility
{
    private static string projectFolder = FindProjectFolder();

    /// <summary>Finds out anew where the source files lie, of which only the end is shown.</summary>
    [Unused] public static void SetProjectFolderPath() => projectFolder = FindProjectFolder();

    [Unused] public static string ExtractStackTraceAsString() => ExtractFormattedStackTrace(new StackTrace(1, fNeedFileInfo: true));

    /// <summary>A line for each call, the innermost first.</summary>
    public static string ExtractFormattedStackTrace(StackTrace? stackTrace)
    {
        var text = new StringBuilder(255);
        foreach (StackFrame frame in stackTrace?.GetFrames() ?? [])
        {
            if (frame.GetMethod() is not { DeclaringType: { } type } method || type == typeof(KrDebug)) continue;
            if (type.Namespace is { } nameSpace) text.Append(nameSpace).Append('.');
            string parameters = string.Join(", ", method.GetParameters().Select(static p => p.ParameterType.Name));
            text.Append($"{type.Name}:{method.Name}({parameters})");
            if (frame.GetFileName() is { } file && type != typeof(Log)) text.Append($" (at {Shorten(file)}:{frame.GetFileLineNumber()})");
            text.Append('\n');
        }
        return text.ToString();
    }

    private static string Shorten(string file) =>
        file.StartsWith(projectFolder, StringComparison.Ordinal) ? file[projectFolder.Length..] : file;

    /// <summary>The calls that led here, without those of the log itself.</summary>
    public static KrSingleTrace[] ExtractStackTrace() => ExtractStackTrace(new StackTrace(1, fNeedFileInfo: true));

    /// <summary>The game's own calls, the innermost first. Programs shipped without their source lines have none.</summary>
    public static KrSingleTrace[] ExtractStackTrace(StackTrace? stackTrace) =>
        stackTrace is null ? [] : [.. stackTrace.GetFrames().Select(Describe).OfType<KrSingleTrace>()];

    private static KrSingleTrace? Describe(StackFrame frame)
    {
        if (frame.GetMethod() is not { DeclaringType: { Namespace: { } nameSpace } type } method) return null;
        if (frame.GetFileName() is not { } file || type == typeof(KrDebug) || type == typeof(Log)) return null;
        string parameters = string.Join(", ", method.GetParameters().Select(static p => p.ParameterType.Name));
        return new(nameSpace, type.Name, method.Name, parameters, file, Shorten(file), frame.GetFileLineNumber());
    }

    private static string FindProjectFolder([CallerFilePath] string ownFile = "")
    {
        string? game = Path.GetDirectoryName(Path.GetDirectoryName(ownFile));
        return Path.GetDirectoryName(game) is { Length: > 0 } folder ? folder + Path.DirectorySeparatorChar : "";
    }
}
