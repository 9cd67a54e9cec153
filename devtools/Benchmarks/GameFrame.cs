using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// Game time of a whole frame, drawing excluded: the real game in the yard, with its fleet, HUD and weather, while the player drives.
/// </summary>
internal sealed class GameFrame : Benchmark
{
    public override string Name => "frame";

    public override void SetUp()
    {
        Folders.Persistent = Path.Combine(Folders.Temporary, "Benchmark of a frame");
        if (Directory.Exists(Folders.Persistent)) Directory.Delete(Folders.Persistent, recursive: true); // a new company each time
        Game.Begin();
        Await(static () => KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfileManager.ActiveProfile.profileName = "Benchmark";
        KrAdministration.Instance.LoadGameSceneAsync();
        Await(static () => KrAdministration.GameStarted && !KrAdministration.GameLoading);
        Buttons.Press(KeyCode.W);
        Buttons.Press(KeyCode.D);
    }

    private void Await(Func<bool> condition)
    {
        for (double end = Clock.RealNow + 120; !condition(); Thread.Sleep(1))
        {
            if (Clock.RealNow > end) throw new TimeoutException("The game did not come into the driver's seat.");
            Run();
        }
    }

    protected override void Run() => Frame(1f / 60);
}
