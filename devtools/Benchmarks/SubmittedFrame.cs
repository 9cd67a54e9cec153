using Kr;
using Kr.Content;
using Kr.Engine;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// The processor's part of drawing the evening of <see cref="CityFrame"/>: finding, sorting and sending what is seen, interface included.
/// </summary>
internal sealed class SubmittedFrame : Benchmark
{
    private readonly CityFrame city = new();
    private GameWindow window = null!;

    public override string Name => "submit";

    public override bool IsAlone => true;

    public override int Samples => city.Samples;

    public override void SetUp()
    {
        AllScenes.PlaysOnTestTrack = false;
        Game.Begin();
        city.Build();
        PictureSettings.AssumesGpu = true;
        PictureSettings.Apply(PictureLevel.High);
        // It draws the country from above every now and then, and that is a picture of its own.
        foreach (KrUIMinimap map in Scenes.FindAll<KrUIMinimap>(includeInactive: true)) map.UnregisterFromUpdate();
        for (int i = 0; i < 60 || PictureStatistics.Waiting > 0 && i < 2000; i++) Measure();
        Console.Error.WriteLine($"{PictureStatistics.DrawCalls} draws, {PictureStatistics.Triangles} triangles");
    }

    protected override void Run() => window.Draw();

    public override double Measure()
    {
        city.Work();
        GameLoop.Frame(1f / 60);
        double start = ThreadTime.Milliseconds;
        Run();
        double sent = ThreadTime.Milliseconds - start;
        GameLoop.EndFrame();
        return sent;
    }

    public override void Print()
    {
        using var files = new TemporaryFolder();
        Folders.UseRoot(files.Path);
        NoDrawing.Ask();
        using (window = Game.OpenWindow()) base.Print();
    }
}
