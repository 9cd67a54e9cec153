using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Groundwork.Benchmarks;

/// <summary>Time that the processor has spent on this thread: what other programs take meanwhile does not count.</summary>
internal static partial class ThreadTime
{
    private const int ThreadClock = 3;

    /// <summary>Where the system does not tell, the time that has passed.</summary>
    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux() || GetTime(ThreadClock, out Time time) != 0)
                return Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    [StructLayout(LayoutKind.Sequential)]
    private struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
