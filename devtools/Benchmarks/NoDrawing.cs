using System.Runtime.InteropServices;

namespace Groundwork.Benchmarks;

/// <summary>
/// Where the processor draws, that takes far longer than all that the game does for a picture. Mesa has a driver that draws nothing; others
/// take no notice.
/// </summary>
internal static partial class NoDrawing
{
    private static readonly (string Name, string Value)[] variables =
        [("GALLIUM_NOOP", "1"), ("GALLIUM_THREAD", "0"), ("MESA_GL_VERSION_OVERRIDE", "3.3")];

    /// <summary>To be called before the program's first window opens.</summary>
    public static void Ask()
    {
        if (!OperatingSystem.IsLinux()) return;
        // The driver reads the process's own environment, which .NET leaves as it was.
        foreach (var (name, value) in variables) _ = SetVariable(name, value, 1);
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int replaces);
}
