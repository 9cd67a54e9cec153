using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>The memory of the libraries that the engine calls: pictures, glyphs, and all that a graphics driver keeps.</summary>
public static partial class NativeMemory
{
    private static bool canTrim = OperatingSystem.IsLinux();

    /// <summary>
    /// Gives back to the computer what lies empty. Linux keeps it for the process otherwise, a heap for each thread. Takes some
    /// hundredths of a second.
    /// </summary>
    public static void GiveBack()
    {
        if (!canTrim) return;
        try { _ = Trim(0); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { canTrim = false; } // not every Linux has it
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
