using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kr;

/// <summary>Tells which calls led to a place in the code.</summary>
public static class KrStackTraceUtility
{
    private static readonly string projectFolder = FindProjectFolder();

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
        string shortFile = file.StartsWith(projectFolder, StringComparison.Ordinal) ? file[projectFolder.Length..] : file;
        return new(nameSpace, type.Name, method.Name, parameters, file, shortFile, frame.GetFileLineNumber());
    }

    private static string FindProjectFolder([CallerFilePath] string ownFile = "")
    {
        string? game = Path.GetDirectoryName(Path.GetDirectoryName(ownFile));
        return Path.GetDirectoryName(game) is { Length: > 0 } folder ? folder + Path.DirectorySeparatorChar : "";
    }
}
