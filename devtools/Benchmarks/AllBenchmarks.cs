namespace Groundwork.Benchmarks;

internal static class AllBenchmarks
{
    private static readonly Benchmark[] all =
    [
        new GameStart(),
        new IdleComponents(),
        new Garbage(new IdleComponents()),
        new PhysicsStep(),
        new Garbage(new PhysicsStep()),
        new DrivingFleet(),
        new GroundCell(),
        new DiggingFrame(),
        new Garbage(new DiggingFrame()),
        new CargoFrame(),
        new Garbage(new CargoFrame()),
        new HudFrame(),
        new Garbage(new HudFrame()),
        new PushingDozer(),
        new Effects(),
        new Garbage(new Effects()),
        new ManagerDispatch(),
        new Garbage(new ManagerDispatch()),
        new DataFileWrite(),
        new DataFileRead(),
        new MeshDecode(),
        new SaveCompany(),
        new LoadCompany(),
        new Sound(),
        new Garbage(new Sound()),
        new GameFrame(),
        new Streaming(),
    ];

    /// <summary>Prints a line for each benchmark, or for those named.</summary>
    public static void Print(IReadOnlyCollection<string> names)
    {
        foreach (Benchmark benchmark in all)
            if (names.Count == 0 ? !benchmark.IsAlone : names.Contains(benchmark.Name)) benchmark.Print();
    }
}
