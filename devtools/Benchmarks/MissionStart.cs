using Kr;
using Kr.Engine;
using Kr.Mission;

namespace Groundwork.Benchmarks;

/// <summary>
/// What a player waits for a mission, from the contract to its first task: its site is fenced, its ground and machines are brought. Frames
/// last a sixtieth of a second, or as long as the processor needs for the game in them. Measured once.
/// </summary>
internal sealed class MissionStart : Benchmark
{
    private const string Trial = "Test_Ground_01";

    private const double FrameLength = 1 / 60.0;

    public override string Name => "mission-start";

    public override string Unit => "s";

    public override void SetUp()
    {
        new GameFrame().SetUp();
        Buttons.Release(KeyCode.W);
        Buttons.Release(KeyCode.D);
        Await(static () => KrMissionManager.IsMissionActive);
        KrMissionManager.CurrentMission!.AbortMission(isReturnToHomescreen: false, null);
        Await(static () => !KrMissionManager.CurrentMission && !KrAdministration.GameLoading);
    }

    protected override void Run() => Frame((float)FrameLength);

    public override void Print()
    {
        GameLoop.Reset();
        KrAdministration.CurrentState = KrAdministration.State.None;
        SetUp();
        if (!KrMissionManager.StartMission(Trial)) throw new InvalidOperationException("The mission is refused.");
        (double seconds, double longest) = Await(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading);
        GameLoop.Reset();
        Console.WriteLine($"{Name} {seconds:0.00} {seconds:0.00} {Unit}, the longest frame {longest * 1000:0} ms");
    }

    private (double Seconds, double Longest) Await(Func<bool> condition)
    {
        double seconds = 0, longest = 0;
        while (!condition())
        {
            double start = ThreadTime.Milliseconds;
            Run();
            double length = (ThreadTime.Milliseconds - start) / 1000;
            seconds += Math.Max(FrameLength, length);
            longest = Math.Max(longest, length);
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, FrameLength - length))); // other threads load pictures meanwhile
            if (seconds > 120) throw new TimeoutException("The mission does not begin, or does not end.");
        }
        return (seconds, longest);
    }
}
