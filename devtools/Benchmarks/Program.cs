using Groundwork.Benchmarks;
using Kr.Engine;

Folders.UsePlayers(); // models that were baked before are found again
Folders.Persistent = Path.Combine(Folders.Temporary, "Benchmark");
try
{
    return AllBenchmarks.Print(args) ? 0 : 2;
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})"); // "submit" opens a window
    return 1;
}
