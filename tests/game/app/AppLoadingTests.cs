using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

public sealed class AppLoadingTests : SaveFixture
{
    [Fact]
    public void A_world_that_cannot_be_loaded_leads_back_to_the_companies()
    {
        Scenes.Register("02-Game", static () => throw new InvalidOperationException("on purpose"));
        var root = new SceneObject("Managers") { KeepAcrossScenes = true };
        new SceneObject("UI", root).Add<KrUIManager>();
        KrAdministration.DevelopmentBuild = false;
        KrAdministration.Instance.Wake();
        Pass(5, until: static () => KrUIManager.ActiveMenu is { } menu && menu && menu.CurrentScreen is { } screen && screen
            && screen.screenType == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);

        KrAdministration.Instance.LoadGameSceneAsync();
        Assert.True(KrAdministration.GameLoading);
        Pass(20, until: static () => KrUIWindowController.Instance.confirmWindow.IsOpen);

        Assert.Contains(Logged, static text => text.Contains("on purpose"));
        Assert.Equal((false, false, true), (KrAdministration.GameLoading, KrAdministration.GameStarted, KrAdministration.StartMenuActive));
        Assert.True(KrUIManager.ActiveMenu is KrUIStartMenu);
    }

    private static void Pass(float seconds, Func<bool> until)
    {
        for (double end = Clock.UnscaledNow + seconds; !until(); GameLoop.EndFrame())
        {
            Assert.True(Clock.UnscaledNow < end, "waited in vain");
            GameLoop.Frame(0.02f);
            Thread.Sleep(0);
        }
    }
}
