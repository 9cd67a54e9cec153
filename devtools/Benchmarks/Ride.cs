using System.Diagnostics;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>Carries the player's machine on the roads through all three stages of the open world and back.</summary>
/// <param name="draw">Shows each frame.</param>
internal sealed class Ride(Action draw)
{
    public const float FrameLength = 1f / 60;

    /// <summary>Metres between two places of the route.</summary>
    private const float Spacing = 2;

    private static readonly string[] stations = ["HomebaseEVO1", "HomebaseEVO2", "HomebaseEVO3", "HomebaseEVO1"];

    private readonly List<Vector3> route = FindRoute(Layout.Shared);

    /// <summary>In metres.</summary>
    public float Length => route.Count * Spacing;

    private static List<Vector3> FindRoute(Layout layout)
    {
        var found = new List<Vector3>();
        for (int i = 1; i < stations.Length; i++)
            found.AddRange(layout.Network.Route(layout[stations[i - 1]].At(0, 5), layout[stations[i]].At(0, 5)));
        return found;
    }

    /// <summary>From the choice of a company to the driver's seat. Returns the seconds that it took.</summary>
    public double TakeTheSeat(Action<KrProfile> prepare)
    {
        Await(static () => KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfileManager.ActiveProfile.profileName = "Benchmark";
        prepare(KrProfileManager.ActiveProfile);
        KrAdministration.Instance.LoadGameSceneAsync();
        double seconds = Await(static () => KrAdministration.GameStarted);
        return seconds + Await(static () => !KrAdministration.GameLoading);
    }

    /// <summary>Puts the machine so many metres from the beginning. False at the end of the route.</summary>
    public bool Advance(KrMachine machine, float along)
    {
        int index = (int)(along / Spacing);
        if (index >= route.Count - 4) return false;
        Vector3 here = Vector3.Lerp(route[index], route[index + 1], along / Spacing - index), ahead = route[index + 3] - route[index];
        if (ahead.LengthSquared() < 0.01f) return true;
        Transform body = machine.MainTransform!;
        body.SetPose(here + new Vector3(0, 0.3f, 0), Turn.Look(ahead));
        return true;
    }

    /// <summary>Plays in real time until something is so. Returns the seconds that it took.</summary>
    public double Await(Func<bool> condition)
    {
        long start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            if (seconds > 120) throw new TimeoutException("The game did not get that far.");
            long frame = Stopwatch.GetTimestamp();
            GameLoop.Frame(FrameLength);
            draw();
            GameLoop.EndFrame();
            Rest(frame);
        }
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Leaves the rest of a frame to other threads, as the game does.</summary>
    public static void Rest(long frameStart)
    {
        double left = FrameLength * 1000 - Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds;
        if (left > 1) Thread.Sleep((int)left);
    }
}
