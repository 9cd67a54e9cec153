using System.Diagnostics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// The player's machine is carried through all three stages of the open world at 100 km/h, in real time, so that other threads have as long
/// for the next tiles as in the game. Of drawing, only the processor's part is told: finding, sorting and sending what is seen.
/// </summary>
internal sealed class Streaming : Benchmark
{
    private const float Speed = 100 / 3.6f;

    /// <summary>Only every so manieth frame is drawn.</summary>
    private const int DrawnEach = 600;

    private const int Laps = 5;

    private readonly List<double> frames = [], preparing = [], draws = [], triangles = [];
    private Ride ride = null!;
    private GameWindow window = null!;

    public override string Name => "streaming";

    public override bool IsAlone => true;

    public override void SetUp() { }

    protected override void Run() { }

    public override void Print()
    {
        using var files = new TemporaryFolder();
        Folders.UseRoot(files.Path);
        NoDrawing.Ask();
        using (window = Game.OpenWindow(320, 180))
        {
            Game.Begin();
            ride = new(static () => { });
            Tell("streaming-seat", ride.TakeTheSeat(static _ => { }), "s");
            StopTheMap();
            Drive();
        }
    }

    private void Drive()
    {
        PictureSettings.AssumesGpu = true;
        PictureSettings.Apply(PictureLevel.Medium);
        Layout layout = Layout.Shared;
        Tell("streaming-jump", Jump(layout["HomebaseEVO3"]), "s");
        Jump(layout["HomebaseEVO1"]);

        Console.WriteLine(
            $"streaming-route {ride.Length / 1000:0.0} km, {ride.Length / Speed / 60:0.0} minutes, and {Laps - 1} faster laps");
        Lap(Ride.FrameLength, isMeasured: true);
        Print("streaming", frames, "ms of game in a frame");
        Print("streaming-prepare", preparing, "ms of drawing in a frame, without the driver");
        Print("streaming-draws", draws, "");
        Print("streaming-triangles", triangles, "");
        double first = Megabytes();
        for (int lap = 1; lap < Laps; lap++) Lap(Ride.FrameLength * 8, isMeasured: false);
        Console.WriteLine($"streaming-memory {first:0} {Megabytes():0} MB after the first lap and after {Laps}; "
            + $"the process has {Process.GetCurrentProcess().WorkingSet64 >> 20} MB");
    }

    /// <summary>Carries the machine along the route. The frames are as far apart in real time as in the game.</summary>
    private void Lap(float step, bool isMeasured)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        machine.ActivateFreezeState(true);
        float along = 0;
        for (int frame = 0; ride.Advance(machine, along); frame++, along += Speed * step)
        {
            long start = Stopwatch.GetTimestamp();
            double before = ThreadTime.Milliseconds;
            GameLoop.Frame(Ride.FrameLength);
            double game = ThreadTime.Milliseconds - before;
            bool isDrawn = isMeasured && frame % DrawnEach == 0;
            if (isDrawn) Draw();
            GameLoop.EndFrame();
            if (isMeasured) frames.Add(game);
            Ride.Rest(start);
        }
    }

    /// <summary>
    /// Measures the second of two pictures: the first sends all that came since the last one, which a game spreads over many.
    /// </summary>
    private void Draw()
    {
        window.Draw();
        int drawn = PictureStatistics.DrawCalls;
        long shown = PictureStatistics.Triangles;
        window.Draw();
        preparing.Add(PictureStatistics.PrepareTime);
        draws.Add(PictureStatistics.DrawCalls - drawn); // both pictures belong to one frame
        triangles.Add(PictureStatistics.Triangles - shown);
    }

    /// <summary>The minimap draws the country from above every now and then, which takes a processor longer than all the rest.</summary>
    private static void StopTheMap()
    {
        foreach (KrUIMinimap map in Scenes.FindAll<KrUIMinimap>(includeInactive: true)) map.UnregisterFromUpdate();
    }

    /// <summary>From one homebase to another, until the loading screen has gone.</summary>
    private double Jump(Parcel to)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        machine.SetToLocation(KrLocationManager.Instance.GetLocation(to.Plan.Id), true, false, SetObjectParams.ClearResetStore,
            instant: false);
        Frame(Ride.FrameLength);
        return ride.Await(static () => !KrAdministration.GameLoading);
    }

    private static double Megabytes()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1048576.0;
    }

    private static void Tell(string name, double figure, string unit) => Console.WriteLine($"{name} {figure:0.00} {unit}");

    private static void Print(string name, List<double> figures, string unit)
    {
        figures.Sort();
        Console.WriteLine(
            $"{name} {figures[figures.Count / 2]:0.00} {figures[figures.Count * 99 / 100]:0.00} {figures[^1]:0.00} {unit}".TrimEnd());
    }
}
