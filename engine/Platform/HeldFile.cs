using System.Diagnostics;

namespace Kr.Engine;

/// <summary>
/// Virus scanners, indexers and backup programs hold a file for a moment after it was written. On Windows nobody can move, replace or
/// delete it meanwhile.
/// </summary>
public static class HeldFile
{
    private const int PauseMilliseconds = 20;

    private const int SharingViolation = 32, LockViolation = 33, WouldBlock = 11;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    /// <summary>Changes files, and tries again for about a second while another program holds one of them.</summary>
    public static void Await(Action change) => Await(() =>
    {
        change();
        return true;
    });

    public static T Await<T>(Func<T> change)
    {
        for (var clock = Stopwatch.StartNew(); ; Thread.Sleep(PauseMilliseconds))
        {
            try { return change(); }
            catch (Exception e) when (IsHeld(e) && clock.Elapsed < patience) { }
        }
    }

    /// <summary>Windows says "access denied" for a file that is to be replaced while somebody reads it.</summary>
    private static bool IsHeld(Exception e) => OperatingSystem.IsWindows()
        ? e is UnauthorizedAccessException || e is IOException && (e.HResult & 0xFFFF) is SharingViolation or LockViolation
        : e is IOException && e.HResult == WouldBlock;
}
