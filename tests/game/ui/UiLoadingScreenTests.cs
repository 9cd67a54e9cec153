/*
 * Tests how the loading screen runs work and callbacks when requests overlap, arrive while it
 * fades out, meet an open question, or fail. Ask opens the screen with a routine that writes its
 * name to Told when it starts and a callback that writes "over" after it, so the list shows the
 * order of everything. The tests then let time pass and compare the list with the screen's static
 * and instance state.
 */
using System.Collections;
using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUILoadingScreenController;

namespace Game.Tests;

/// <summary>Requests made while the loading screen is shown share it, and every callback runs.</summary>
public sealed class UiLoadingScreenTests : UiFixture
{
    /// <summary>
    /// The name is written when the routine is first advanced, not when it is created, so Told
    /// shows when work really began. After that it keeps the screen busy for the given number of
    /// frames.
    /// </summary>
    private IEnumerator Work(string what, int frames = 3)
    {
        Told.Add(what);
        for (; frames > 0; frames--) yield return null;
    }

    private void Ask(string what, int frames = 3) =>
        OpenLoadingScreen(Work(what, frames), Tell($"{what} over"), null, false, ScreenType.Black, false);

    [Fact]
    public void Requests_of_one_frame_share_the_loading_screen()
    {
        Ask("A");
        Ask("B");
        Assert.True(KrAdministration.GameLoading);
        // By now both routines have started, but the screen is still fully opaque and no callback
        // has run. The callbacks follow in the order of the requests.
        Pass(1.5f);
        Assert.Equal(["A", "B"], Told);
        Assert.Equal(1, Instance.cGroup.Alpha);
        Pass(3);
        Assert.Equal(["A", "B", "A over", "B over"], Told);
        Assert.Equal((false, ScreenState.InActive, false),
            (KrAdministration.GameLoading, Instance.CurrentState, Instance.cGroup.Object.ActiveInHierarchy));
    }

    [Fact]
    public void A_request_while_the_loading_screen_fades_out_brings_it_back()
    {
        // Both start as false, so a covered world later on can be put down to the loading screen.
        KrAdministration.StartMenuActive = WorldPicture.IsCovered = false;
        Ask("A");
        // Waits for the fade-out but gives up after 500 frames, so a screen that never gets there
        // fails the test instead of hanging it.
        for (int i = 0; i < 500 && Instance.CurrentState != ScreenState.FadeOut; i++) Frames();
        Pass(0.3f);
        // Fifty frames are one second of work, so B is still busy when the state is checked two
        // frames later. A's callback has not run by then either.
        Ask("B", frames: 50);
        Frames(2);
        Assert.Equal((1, true), (Instance.cGroup.Alpha, WorldPicture.IsCovered));
        Assert.Equal(["A", "B"], Told);
        Pass(5);
        Assert.Equal(["A", "B", "A over", "B over"], Told);
        Assert.Equal((false, false), (KrAdministration.GameLoading, WorldPicture.IsCovered));
    }

    /// <summary>Behind the loading screen a question held the game, and nobody could answer it: the screen stayed for ever.</summary>
    [Fact]
    public void A_question_that_is_open_comes_back_after_the_loading_screen()
    {
        KrAdministration.StartMenuActive = false;
        KrAdministration.GameStarted = true;
        KrUIConfirmWindow question = KrUIWindowController.Instance.confirmWindow;
        KrUIWindowController.ShowConfirmWindow("Sell it?", "For good.", Tell("sold"), Tell("kept"));
        Pass(1);
        Assert.True(question.IsOpen && KrAdministration.GamePaused);
        OpenLoadingScreen(Travel(), Tell("arrived"), null, false, ScreenType.Black, false);
        Pass(6);
        // Neither "sold" nor "kept" is in the list: the loading screen may put the question aside
        // but not answer it.
        Assert.Equal(["arrived"], Told);
        Assert.Equal((false, true), (KrAdministration.GameLoading, question.IsOpen));

        static IEnumerator Travel() { yield return Wait.Seconds(1); }
    }

    [Fact]
    public void A_callback_may_ask_again_and_work_that_fails_does_not_hold_the_player()
    {
        // The routine throws on its second step. Its callback must run all the same, and the
        // request it makes from inside must get its own work and callback.
        OpenLoadingScreen(Fail(), () => Ask("B"), null, false, ScreenType.Tip, true);
        Pass(8);
        Assert.Equal(["B", "B over"], Told);
        Assert.False(KrAdministration.GameLoading);

        static IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }
    }
}
