/*
 * Checks the windows that reward the player, above all the order in which banners wait, give way
 * and return. Banners are requested through KrUIWindowController, time is moved by Pass, and
 * callbacks made with Tell leave their words in Told, so that list shows the order in which
 * mission banners ended. Interrupt takes the screen with a confirm window and answers it.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Game.Tests;

public sealed class UiSuccessWindowTests : UiFixture
{
    private static KrUIWindowController Windows => KrUIWindowController.Instance;

    private static KrUIAccomplishmentWindow Banner => Windows.accomplishmentWindow;

    private static readonly KrAchievement longHaul = new()
    {
        achievementID = KrAchievements.OverallDistance,
        title = [KrText.Achievement_OverallDistance],
        targetValue = [1],
    };

    /// <summary>Something that takes the screen, and is answered at once.</summary>
    private static void Interrupt()
    {
        KrUIWindowController.ShowConfirmWindow("", "Sell it?", actionAccept: null);
        Frames();
        Assert.False(Banner.IsOpen);
        Click(Windows.confirmWindow.sheet.buttonAccept);
        Pass(0.4f);
    }

    /// <summary>
    /// Interrupted after 0.6 s, the banner does not yet count as seen and returns; after 2.6 s it
    /// does, and is dropped.
    /// </summary>
    [Theory]
    [InlineData(0.6f, true)]
    [InlineData(2.6f, false)]
    public void An_achievement_comes_back_unless_its_name_was_seen(float interruptedAfter, bool comesBack)
    {
        KrUIWindowController.ShowAccomplishmentWindow(longHaul, 1);
        Pass(interruptedAfter);
        Assert.True(Banner.IsOpen);

        Interrupt();

        Assert.Equal(comesBack, Banner.IsOpen);
        Pass(5);
        Assert.False(Banner.IsOpen);
    }

    [Fact]
    public void A_banner_leaves_a_list_to_choose_from_free_and_comes_back()
    {
        KrUIWindowController.ShowAccomplishmentWindow(longHaul, 1);
        Pass(0.6f);
        Assert.True(Banner.IsOpen);
        KrUIWindowController.OpenQuickSelection([], KrUIQuickSelection.QuickSelectionType.Camera);
        Pass(1);
        Assert.False(Banner.IsOpen);

        KrUIWindowController.CloseQuickSelection();
        Pass(0.4f);

        Assert.True(Banner.IsOpen);
    }

    [Fact]
    public void A_banner_waits_until_the_ring_menu_is_closed()
    {
        KrUIContextMenu ring = Windows.contextMenu!;
        // The ring is set up before the banner is requested, so the banner must wait its turn
        // instead of giving way.
        ring.SetupMenu(0, 0, showLoadingAnimation: false);
        KrUIWindowController.ShowAccomplishmentWindow(longHaul, 1);
        Pass(1);
        Assert.False(Banner.IsOpen);

        ring.CloseMenu();
        Pass(0.4f);

        Assert.True(Banner.IsOpen);
    }

    [Fact]
    public void A_mission_hears_that_its_banner_has_gone_whatever_ended_it()
    {
        KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishSubmission, 12_500, Tell("paid step"));
        KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishCondition, 0, Tell("task"));
        // The money banner calls back between 3.4 and 3.8 s. The second banner follows, and the
        // interruption ends it for good: its callback runs once and, unlike an achievement that
        // was not yet seen, it does not return.
        Pass(3.4f);
        Assert.Empty(Told); // money is shown a second longer
        Pass(0.4f);
        Assert.Equal(["paid step"], Told);

        Interrupt();

        Assert.Equal(["paid step", "task"], Told);
        Assert.False(Banner.IsOpen);
    }

    [Fact]
    public void A_mission_does_not_wait_for_a_row_of_achievements()
    {
        for (int i = 0; i < 3; i++) KrUIWindowController.ShowAccomplishmentWindow(longHaul, 1);
        KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishCondition, 0, Tell("first task"));
        KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishCondition, 0, Tell("second task"));

        Pass(12);

        Assert.Equal(["first task", "second task"], Told);
        // A banner that is open after both tasks have ended can only be a waiting achievement, so
        // the tasks went ahead of the rest of the row.
        Assert.True(Banner.IsOpen);
        Pass(30);
        Assert.False(Banner.IsOpen);
    }

    [Fact]
    public void Each_level_has_its_own_window_and_closes_once()
    {
        KrUIWindowController.ShowLevelUpWindow(4, paragonLevelUp: false);
        KrUIWindowController.ShowLevelUpWindow(5, paragonLevelUp: false);
        foreach (string level in (string[])["4", "5"])
        {
            Pass(0.4f);
            Assert.Equal(level, Windows.levelUpWindow.labelLevel.Content);
            Click(Windows.levelUpWindow.buttonConfirm);
            // A second click must do nothing. If it confirmed again, it could take the window of
            // level 5 with it before the next round reads its label.
            Click(Windows.levelUpWindow.buttonConfirm);
            Pass(0.4f);
        }
        Assert.False(KrUIWindowController.IsAnyWindowOpen);
        // Levels 0 and 21 both get the text of level 20, while level 1 gets its own.
        Assert.Equal(
            [KrText.Player_Progress_Description_20, KrText.Player_Progress_Description_01, KrText.Player_Progress_Description_20],
            new[] { 0, 1, 21 }.Select(KrUILevelUpWindow.GetPlayerLevelText));
    }

    [Fact]
    public void A_rating_has_half_steps_and_must_be_touched_before_it_is_sent()
    {
        KrUIRatingWindow window = Windows.ratingWindow;
        window.QueueWindow(new() { textAccept = "Send", actionAccept = stars => Told.Add($"{stars}") });
        Pass(0.4f);
        Click(window.sheet.buttonAccept);
        Pass(0.4f);
        Assert.True(window.IsOpen);

        // Eleven half steps from 0 would reach 5.5, but the rating stops at 5, so one step back
        // gives 4.5.
        for (int i = 0; i < 11; i++) window.IncreaseRating();
        window.DecreaseRating();
        Click(window.sheet.buttonAccept);
        Pass(0.4f);

        // The single entry also shows that the first click sent nothing. Formatting 4.5f here
        // gives the same decimal sign as in the callback, whatever the culture.
        Assert.Equal([$"{4.5f}"], Told);
    }

    /// <summary>
    /// Hours appear only when there are any and are not turned into days. 425 s are 7 minutes and 5
    /// seconds, with only the seconds padded to two digits.
    /// </summary>
    [Theory]
    [InlineData(59, "0m:59s")]
    [InlineData(425, "7m:05s")]
    [InlineData(3600, "1h:00m:00s")]
    [InlineData(90_000, "25h:00m:00s")]
    public void Times_of_missions_are_short(int seconds, string expected) =>
        Assert.Equal(expected, KrUIMissionEndingWindow.ConvertToTimeFormat(seconds));

    [Fact]
    public void A_shine_passes_over_and_over_also_while_the_game_is_paused()
    {
        KrAdministration.SetGamePaused(true);
        SoftMask mask = null!;
        SoftMaskAnimation shine = Put<SoftMaskAnimation>(animation =>
        {
            mask = animation.Object.Add<SoftMask>();
            animation.softMask = mask;
        });
        shine.StartAnimation();
        var places = new List<float>();
        // Puts each sample in the middle of a second. At 1.5, 2.5 and 3.5 s the shine has done
        // 0.5/3, 1.5/3 and 2.5/3 of its way, rounded to 0.2, 0.5 and 0.8. The first wait is not
        // repeated: the next pass begins at 9 s, so 9.5 s gives 0.2 again.
        Pass(0.5f);
        for (int second = 0; second < 10; second++)
        {
            places.Add(MathF.Round(mask.Offset, 1));
            Pass(1);
        }
        // It waits for a second, passes in three, and rests for five.
        Assert.Equal([0, 0.2f, 0.5f, 0.8f, 0, 0, 0, 0, 0, 0.2f], places);
        KrAdministration.SetGamePaused(false);
    }
}
