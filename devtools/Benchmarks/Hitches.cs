using System.Diagnostics;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.VisualFx;

namespace Groundwork.Benchmarks;

/// <summary>
/// Looks for frames that take longer than the others, on a ride through all three stages at 80 km/h, with traffic, people and rain: the
/// game's part and the processor's part of drawing. Prints the longest with what may have been the reason.
/// </summary>
internal sealed class Hitches : Benchmark
{
    private const float Speed = 80 / 3.6f;

    private const float Afternoon = 0.62f;

    private const int HeavyRain = 3;

    /// <summary>Frames after which it begins to rain.</summary>
    private const int Dry = 60 * 60;

    /// <summary>Milliseconds that a frame has, and from which on it stands out.</summary>
    private const double Whole = 1000 / 60.0, Long = Whole / 2;

    /// <summary>How many of the longest frames are printed.</summary>
    private const int Told = 20;

    private readonly List<RideFrame> frames = [];
    private GameWindow window = null!;

    public override string Name => "hitches";

    public override bool IsAlone => true;

    public override void SetUp() { }

    protected override void Run() { }

    public override void Print()
    {
        using var files = new TemporaryFolder();
        Folders.Persistent = files.Path; // a new company, but models that were baked before are found again
        NoDrawing.Ask();
        using (window = Game.OpenWindow())
        {
            Game.Begin();
            var ride = new Ride(window.Draw);
            ride.TakeTheSeat(OpenTheWorld);
            Drive(ride);
        }
        Tell();
    }

    private static void OpenTheWorld(KrProfile company)
    {
        PictureSettings.AssumesGpu = true;
        KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.High);
        company.Data.Level = 20;
        company.PlayerUnlockedEVOStage = company.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        for (int i = 1; i <= 4; i++) company.IncreaseFinishedMission($"EVOI_GameStart_25x25_0{i}", 300, isTutorial: false);
    }

    private void Drive(Ride ride)
    {
        KrVisualFxSystem.Instance.SetDaytime(Afternoon, instant: true);
        KrMachine machine = KrMachineManager.CurrentMachine!;
        machine.ActivateFreezeState(true);
        for (float along = 0; ride.Advance(machine, along); along += Speed * Ride.FrameLength)
        {
            if (frames.Count == Dry) KrVisualFxSystem.Instance.StartAtmosphereSequence(HeavyRain, 0.2f);
            long start = Stopwatch.GetTimestamp();
            frames.Add(Measure(machine.MainTransform!.Position));
            Ride.Rest(start);
        }
    }

    private RideFrame Measure(Vector3 place)
    {
        var frame = RideFrame.Begin(place);
        GameLoop.Frame(Ride.FrameLength);
        frame.EndGame();
        window.Draw();
        GameLoop.EndFrame();
        frame.End();
        return frame;
    }

    private void Tell()
    {
        double[] times = [.. frames.Select(static frame => frame.Busy).Order()];
        Console.WriteLine($"hitches {times[times.Length / 2]:0.00} {times[times.Length * 99 / 100]:0.00} {times[^1]:0.00} ms in a frame");
        Console.WriteLine($"hitches-long {times.Count(static time => time > Long)} {times.Count(static time => time > Whole)} of "
            + $"{times.Length} frames over {Long:0.0} and {Whole:0.0} ms");
        Console.WriteLine($"hitches-garbage {frames.Average(static frame => (double)frame.Bytes):0} bytes in a frame, collected "
            + $"{frames.Sum(static frame => frame.Collections)} times");
        foreach (RideFrame frame in frames.OrderByDescending(static frame => frame.Busy).Take(Told).OrderBy(static frame => frame.Number))
            Console.WriteLine(frame);
    }
}
