using Groundwork.Benchmarks;

AllBenchmarks.Print(args);
