using Groundwork.Benchmarks;

return AllBenchmarks.Print(args) ? 0 : 2;
