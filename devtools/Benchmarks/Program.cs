using Groundwork.Benchmarks;
using Kr.Engine;

Folders.UsePlayers(); // models that were baked before are found again
Folders.Persistent = Path.Combine(Folders.Temporary, "Benchmark");
return AllBenchmarks.Print(args) ? 0 : 2;
