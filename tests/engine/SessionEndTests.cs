using System.Runtime.InteropServices;
using Kr.Engine;

namespace Engine.Tests;

public sealed class SessionEndTests : EngineTest
{
    private readonly IDesktop desktop = Desktop.Current;

    public override void Dispose()
    {
        App.ShutDown(); // the next test finds a game that nobody has asked to quit
        Desktop.Current = desktop;
        base.Dispose();
    }

    /// <summary>Saves, and the screen goes meanwhile.</summary>
    private sealed class Saver : Component, IQuitHook
    {
        public int Saves { get; private set; }

        public void OnQuit()
        {
            Saves++;
            SessionEnd.Save();
        }
    }

    [Theory]
    [InlineData(PosixSignal.SIGTERM, true)]
    [InlineData(PosixSignal.SIGHUP, true)]
    [InlineData(PosixSignal.SIGINT, false)]
    [InlineData(PosixSignal.SIGQUIT, false)]
    public void Only_a_key_that_is_pressed_again_cuts_the_save_off(PosixSignal again, bool isSaved)
    {
        SessionEnd.OnSignal(new PosixSignalContext(PosixSignal.SIGTERM));
        var asked = new PosixSignalContext(again);
        SessionEnd.OnSignal(asked);
        Assert.Equal((true, isSaved), (App.IsQuitting, asked.Cancel));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_loses_its_screen_is_saved_once(bool wasAskedToQuit)
    {
        Saver saver = new SceneObject("saver").Add<Saver>();
        if (wasAskedToQuit) App.Quit();
        SessionEnd.Save();
        Assert.Equal(1, saver.Saves);
    }
}
