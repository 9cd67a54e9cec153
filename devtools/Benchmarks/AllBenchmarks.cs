/*
 * Holds the list of benchmarks and runs a choice of them one after the other. Print checks the
 * names first, picks the benchmarks, then calls Print on each, which does its own set-up and
 * measuring. Progress and complaints go to the error stream, apart from the figures that
 * Benchmark.Print writes to standard output.
 */
using System.Diagnostics;

namespace Groundwork.Benchmarks;

internal static class AllBenchmarks
{
    /// <summary>
    /// All are constructed when this class is first used, even if one is run, so costly preparation
    /// belongs in SetUp. Each Garbage wraps an instance of its own and shares no fields with the
    /// plain entry.
    /// </summary>
    private static readonly Benchmark[] all =
    [
        new GameStart("start", patience: 0),
        new GameStart("start-unhurried", patience: 4),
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
        new MissionStart(),
        new RunningMission(),
        new Garbage(new RunningMission()),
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
        new OfficePages(),
        new CardList(),
        new Garbage(new CardList()),
        new Traffic(),
        new Garbage(new Traffic()),
        new TileMaking(),
        new Streaming(),
        new Hitches(),
        new MapFrame(),
        new CityFrame(),
        new Garbage(new CityFrame()),
        new SubmittedFrame(),
    ];

    /// <summary>Prints a line for each benchmark, or for those named. False when a name is unknown: then nothing is measured.</summary>
    public static bool Print(IReadOnlyCollection<string> names)
    {
        // With no names this is empty, and the run goes on.
        string[] unknown = [.. names.Except(all.Select(static benchmark => benchmark.Name))];
        if (unknown.Length > 0)
        {
            Console.Error.WriteLine($"There is no benchmark {string.Join(", ", unknown)}. These are: {NamesOf(all)}");
            return false;
        }
        // The order is that of the list, not of the names, and a name given twice runs its
        // benchmark once. Those with IsAlone are left out of a run without names, but run when
        // named, even together with others.
        Benchmark[] wanted = Array.FindAll(all, benchmark => names.Count == 0 ? !benchmark.IsAlone : names.Contains(benchmark.Name));
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < wanted.Length; i++)
        {
            Console.Error.WriteLine($"{i + 1} of {wanted.Length}, {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s: {wanted[i].Name} …");
            wanted[i].Print();
        }
        if (names.Count == 0) Console.Error.WriteLine($"By name only: {NamesOf(all.Where(static benchmark => benchmark.IsAlone))}");
        return true;
    }

    private static string NamesOf(IEnumerable<Benchmark> some) => string.Join(' ', some.Select(static benchmark => benchmark.Name));
}
