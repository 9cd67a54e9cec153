using System.Diagnostics;
using Kr;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// What a player waits for, in a real window and with everything drawn: from the start of the program to its start menu, and from there
/// into the driver's seat of a new company. Each is measured once, with the models that earlier starts have baked.
/// </summary>
internal sealed class GameStart : Benchmark
{
    public override string Name => "start";

    public override string Unit => "s";

    public override bool IsAlone => true;

    public override void SetUp() { }

    protected override void Run() { }

    public override void Print()
    {
        _ = Models.Folder; // stays the player's: only the very first start finds no baked models
        DirectoryInfo files = Directory.CreateTempSubdirectory("groundwork-bench");
        Folders.UseRoot(files.FullName);
        try
        {
            using GameWindow window = Game.OpenWindow();
            new SceneObject("Stopwatch") { KeepAcrossScenes = true }.Add<Stopwatch>();
            Game.Begin();
            window.Run();
        }
        finally
        {
            try { files.Delete(recursive: true); }
            catch (IOException) { } // models are still being baked into it
        }
    }

    private sealed class Stopwatch : Component, IFrameHook
    {
        private readonly DateTime programStart = Process.GetCurrentProcess().StartTime;
        private DateTime chosen;
        private bool hasMenu;

        public void OnFrame()
        {
            if (!hasMenu && KrAdministration.StartMenuActive)
            {
                hasMenu = true;
                Tell("start", programStart);
            }
            if (chosen == default && KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection) Choose();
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
