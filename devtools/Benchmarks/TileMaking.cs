using System.Diagnostics;
using Kr;
using Kr.Content;
using Kr.Content.World;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>
/// The tiles of a large town, as a jump there needs them: when nobody has been there yet, so that the models of all that stands there have
/// to be made, too, and once more. Processor time on one thread.
/// </summary>
internal sealed class TileMaking : Benchmark
{
    /// <summary>Tiles from the middle to the edge of what is loaded round a machine.</summary>
    private const int Reach = 2;

    public override string Name => "tiles";

    public override bool IsAlone => true;

    public override void SetUp() { }

    protected override void Run() { }

    public override void Print()
    {
        AllModels.Register();
        long start = Stopwatch.GetTimestamp();
        Layout layout = Layout.Shared;
        Console.WriteLine($"tiles-layout {Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s");
        Int2 middle = Tile.IndexOf(layout["HomebaseEVO3"].Area.Middle.At(0));
        Int2[] wanted = [.. from x in Enumerable.Range(-Reach, 2 * Reach + 1) from z in Enumerable.Range(-Reach, 2 * Reach + 1)
            where Math.Abs(x) + Math.Abs(z) <= Reach select middle + new Int2(x, z)];
        Print("tiles-new", wanted, layout);
        Print("tiles", wanted, layout);
    }

    private static void Print(string name, Int2[] tiles, Layout layout)
    {
        List<double> figures = [];
        foreach (Int2 tile in tiles)
        {
            double before = ThreadTime.Milliseconds;
            _ = Tile.Bake(layout, tile);
            figures.Add(ThreadTime.Milliseconds - before);
        }
        figures.Sort();
        Console.WriteLine($"{name} {figures[figures.Count / 2]:0} {figures[^1]:0} ms a tile, {figures.Sum():0} ms for {figures.Count}");
    }
}
