using System.Collections;

namespace Kr;

/// <summary>Runs routines that belong to no screen and to no company, such as transfers.</summary>
internal static class ServiceRoutines
{
    private static KrRoutineRunner? runner;

    public static Routine Start(IEnumerator steps) => (runner ? runner! : runner = KrRoutineRunner.Instance).StartRoutine(steps);
}
