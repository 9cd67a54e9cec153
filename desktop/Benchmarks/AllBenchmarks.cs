/*
 * Keeps one instance of each benchmark and lets the caller print all the usual ones or a choice by
 * name.
 */
namespace Groundwork.Benchmarks;

internal static class AllBenchmarks
{
    /// <summary>
    /// Benchmarks run in this order, even when names are given in another. One that is missing here
    /// can't be reached by name.
    /// </summary>
    private static readonly Benchmark[] all =
    [
        new GameStart(),
        new IdleComponents(),
        new FrameGarbage(),
        new PhysicsStep(),
        new PhysicsGarbage(),
        new DrivingFleet(),
        new GroundCell(),
        new DiggingFrame(),
        new DiggingGarbage(),
        new HudFrame(),
        new HudGarbage(),
        new PushingDozer(),
        new Effects(),
        new EffectsGarbage(),
        new ManagerDispatch(),
        new ManagerGarbage(),
        new DataFileWrite(),
        new DataFileRead(),
        new MeshDecode(),
        new SaveCompany(),
        new LoadCompany(),
        new Sound(),
        new SoundGarbage(),
        new GameFrame(),
    ];

    /// <summary>Prints a line for each benchmark, or for those named.</summary>
    public static void Print(IReadOnlyCollection<string> names)
    {
        // Without names, those marked IsAlone are left out; they run only when named. A name that
        // fits no benchmark is passed over silently.
        foreach (Benchmark benchmark in all)
            if (names.Count == 0 ? !benchmark.IsAlone : names.Contains(benchmark.Name)) benchmark.Print();
    }
}
