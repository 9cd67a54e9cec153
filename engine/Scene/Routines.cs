namespace Kr.Engine;

/// <summary>Advances all routines.</summary>
internal static class Routines
{
    private static readonly List<Routine> running = [];
    private static int walks;

    /// <summary>Grows with each walk, so that none steps a routine twice that goes on to wait for the same moment.</summary>
    public static int WalkNumber { get; private set; }

    /// <summary>Runs the first segment at once.</summary>
    public static void Begin(Routine routine)
    {
        running.Add(routine);
        routine.Step();
    }

    public static void RunFrame() => Walk(static r => r.IsDueInFrame);

    public static void RunEndOfFrame() => Walk(static r => r.AwaitsEndOfFrame);

    public static void RunPhysicsStep() => Walk(static r => r.AwaitsPhysicsStep);

    private static void Walk(Func<Routine, bool> isDue)
    {
        walks++;
        WalkNumber++;
        int count = running.Count; // those started during the walk have had their first segment already
        for (int i = 0; i < count; i++)
            if (running[i] is { IsRunning: true } routine && isDue(routine)) routine.Step();
        if (--walks == 0) running.RemoveAll(static r => !r.IsRunning);
    }

    public static void Reset() => running.Clear();
}
