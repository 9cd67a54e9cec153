using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Holds the game back where the processor draws. There the driver keeps all triangles until its threads have drawn them: hundreds of
/// megabytes, since the game sends them faster. Shorter portions are also drawn faster.
/// </summary>
internal sealed class GlPace(GL gl)
{
    /// <summary>One such portion is sent while the one before is drawn.</summary>
    private const long Portion = 60_000;

    private const ulong LongestWait = 1_000_000_000; // nanoseconds

    private nint before;
    private long sent;

    /// <summary>To be told of everything that was sent. Waits at the end of a portion until the last one is drawn.</summary>
    public void Count(long triangles)
    {
        sent += triangles;
        if (sent < Portion) return;
        sent = 0;
        nint now = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        Await();
        before = now;
    }

    private void Await()
    {
        if (before == 0) return;
        gl.ClientWaitSync(before, SyncObjectMask.Bit, LongestWait);
        gl.DeleteSync(before);
        before = 0;
    }

    public void Delete()
    {
        if (before != 0) gl.DeleteSync(before);
    }
}
