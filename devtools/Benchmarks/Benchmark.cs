using System.Diagnostics;
using Kr;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>One figure of the program's speed. Add yours to the list in <see cref="AllBenchmarks"/>.</summary>
internal abstract class Benchmark
{
    /// <summary>One word, as printed.</summary>
    public abstract string Name { get; }

    public virtual string Unit => "ms";

    /// <summary>Needs a program of its own: runs only when it is asked for by name.</summary>
    public virtual bool IsAlone => false;

    /// <summary>How many measurements the median and the 99th percentile are taken from.</summary>
    public virtual int Samples => 1000;

    /// <summary>Builds what is measured, in an empty world.</summary>
    public abstract void SetUp();

    /// <summary>The work of one measurement.</summary>
    protected abstract void Run();

    protected static void Frame(float seconds = Clock.Step)
    {
        GameLoop.Frame(seconds);
        GameLoop.EndFrame();
    }

    /// <summary>One measurement, in <see cref="Unit"/>.</summary>
    public virtual double Measure()
    {
        long start = Stopwatch.GetTimestamp();
        Run();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Prints name, median, 99th percentile and unit.</summary>
    public virtual void Print()
    {
        GameLoop.Reset();
        KrAdministration.CurrentState = KrAdministration.State.None; // the benchmark before may have been in a game
        SetUp();
        for (int round = 0; round < 3; round++) // the compiler improves a busy method twice, each time after a pause
        {
            for (int i = 0; i < Samples / 5; i++) Measure();
            Thread.Sleep(150);
        }
        var figures = new double[Samples];
        for (int i = 0; i < Samples; i++) figures[i] = Measure();
        GameLoop.Reset();
        Array.Sort(figures);
        Console.WriteLine($"{Name} {figures[Samples / 2]:0.0000} {figures[Samples * 99 / 100]:0.0000} {Unit}");
    }
}
