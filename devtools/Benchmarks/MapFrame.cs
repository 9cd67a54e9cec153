/*
 * Starts the real game with a new company, opens its stages, discovers the static locations and
 * shows the map with many extra icons. Measure then runs a whole frame with keys held down to move
 * the map, and times only one further late update of the map controller on this thread. The waits
 * in SetUp keep the steps in order, since each needs the screen, scene or map that the one before
 * brings up.
 */
using Kr;
using Kr.Content;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// The map's part of a frame while it is moved about: all stages are open, every place is known, and every machine stands somewhere.
/// </summary>
internal sealed class MapFrame : Benchmark
{
    /// <summary>
    /// Counts calls of Measure, to decide when the keys change.
    /// </summary>
    private int frame;

    public override string Name => "map";

    public override bool IsAlone => true;

    public override void SetUp()
    {
        AllScenes.PlaysOnTestTrack = false;
        Folders.Persistent = Path.Combine(Folders.Temporary, "Benchmark of the map");
        // Removes the company that an earlier run left, so that each run starts from the same
        // state.
        if (Directory.Exists(Folders.Persistent)) Directory.Delete(Folders.Persistent, recursive: true);
        Game.Begin();
        Await(static () => KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfile company = KrProfileManager.ActiveProfile;
        company.profileName = "Benchmark";
        // Level and stages are set before the game scene is loaded, so that it loads with them.
        company.Data.Level = 20;
        company.PlayerUnlockedEVOStage = company.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        for (int i = 1; i <= 4; i++) company.IncreaseFinishedMission($"EVOI_GameStart_25x25_0{i}", 300, isTutorial: false);
        KrAdministration.Instance.LoadGameSceneAsync();
        Await(static () => KrAdministration.GameStarted && !KrAdministration.GameLoading);
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values) place.Discover(showNotification: false);
        KrMissionGenerator.GenerateMissions();
        KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: false, fadeToBlack: false);
        // Hints are added only after the map has items of its own.
        Await(static () => KrUIMapController.Instance.MapItems.Count > 0);
        for (int i = 0; i < 200; i++) Hint(i);
        KrCameraManager.Instance.ZoomDistance = KrCameraManager.Instance.mapCamConfiguration.zoomMax;
        Console.WriteLine($"map-icons {KrUIMapController.Instance.MapItemHolders.Count}");
    }

    /// <summary>More icons than any company has.</summary>
    private static void Hint(int number)
    {
        // Reads the number as radians and uses it for the distance too, so the icons form a
        // spiral: number 0 lies at the centre, number 10 at 50 from it, and number 199 at 995.
        var (sin, cos) = MathF.SinCos(number);
        KrUIMapController.Instance.Show(new(new(sin * number * 5, 20, cos * number * 5), "", ""));
    }

    /// <summary>
    /// Runs frames until the condition holds, and throws after 120 seconds of real time instead of
    /// hanging. The condition is checked first, so no frame runs if it already holds.
    /// </summary>
    private static void Await(Func<bool> condition)
    {
        for (double end = Clock.RealNow + 120; !condition(); Thread.Sleep(1))
        {
            if (Clock.RealNow > end) throw new TimeoutException("The game did not get that far.");
            Frame(1f / 60);
        }
    }

    protected override void Run() => KrUIMapController.Instance.OnLateUpdate();

    public override double Measure()
    {
        // The counter has gone up by one when the keys are chosen. Call 1 sees 1, releases A and
        // presses D; call 121 sees 121, releases D and presses A. Each key is thus held for 120
        // frames, and the map goes back and forth.
        if (frame++ % 120 == 0)
        {
            Buttons.Release(frame % 240 < 120 ? KeyCode.A : KeyCode.D);
            Buttons.Press(frame % 240 < 120 ? KeyCode.D : KeyCode.A);
        }
        Frame(1f / 60);
        // Starts after the whole frame, whose cost is therefore not in the result.
        double start = ThreadTime.Milliseconds;
        Run();
        return ThreadTime.Milliseconds - start;
    }
}
