using System.Diagnostics;
using Kr;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// What a player waits for, in a real window and with everything drawn: from the start of the program to its start menu, and from there
/// into the driver's seat of a new company. Each is measured once, with all that earlier starts have baked and kept.
/// </summary>
/// <param name="name">One word.</param>
/// <param name="patience">Seconds for which the player looks at the list of companies before choosing one.</param>
internal sealed class GameStart(string name, double patience) : Benchmark
{
    public override string Name => name;

    public override string Unit => "s";

    public override bool IsAlone => true;

    public override void SetUp() { }

    protected override void Run() { }

    public override void Print()
    {
        _ = Models.Folder; // stays the player's: only the very first start finds nothing baked
        using var files = new TemporaryFolder();
        Folders.UseRoot(files.Path);
        using GameWindow window = Game.OpenWindow();
        new SceneObject("Stopwatch") { KeepAcrossScenes = true }.Add<Stopwatch>(watch => watch.Patience = patience);
        Game.Begin();
        window.Run();
    }

    private sealed class Stopwatch : Component, IFrameHook
    {
        private readonly DateTime programStart = Process.GetCurrentProcess().StartTime;
        private DateTime asked, chosen;
        private bool hasMenu;

        public double Patience { get; set; }

        public void OnFrame()
        {
            if (!hasMenu && KrAdministration.StartMenuActive)
            {
                hasMenu = true;
                Tell("start", programStart);
            }
            if (asked == default && KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection) asked = DateTime.Now;
            if (chosen == default && asked != default && (DateTime.Now - asked).TotalSeconds >= Patience) Choose();
            if (!KrAdministration.GameStarted || KrAdministration.GameLoading) return;
            Tell("seat", chosen);
            Enabled = false;
            App.Quit();
        }

        private void Choose()
        {
            chosen = DateTime.Now;
            KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
            KrProfileManager.ActiveProfile.profileName = "Benchmark";
            KrAdministration.Instance.LoadGameSceneAsync();
        }

        private static void Tell(string what, DateTime since)
        {
            double seconds = (DateTime.Now - since).TotalSeconds;
            Console.WriteLine($"{what} {seconds:0.00} {seconds:0.00} s");
        }
    }
}
