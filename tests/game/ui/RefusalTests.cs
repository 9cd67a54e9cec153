using Kr;
using Kr.Localization;
using Kr.UI;

namespace Game.Tests;

public sealed class RefusalTests : UiFixture
{
    private readonly Refusals refusals = new();

    [Fact]
    public void Each_reason_is_told_once_in_a_while_and_none_hides_another()
    {
        KrUIWindowController.Requested += Note;
        for (int i = 0; i < 80; i++)
        {
            refusals.Tell(KrText.hud_LiftToSwing);
            refusals.Tell(KrText.hud_ArmBlocked);
            Pass(0.2f);
        }
        KrUIWindowController.Requested -= Note;
        string[] reasons = [KrText.hud_LiftToSwing.Translate(), KrText.hud_ArmBlocked.Translate()];
        Assert.Equal([.. reasons, .. reasons], Told);

        // The window would drop what comes while the one before is shown.
        void Note(KrUIWindowData notice)
        {
            Assert.False(KrUIWindowController.Instance.messageWindow.IsOpen);
            Told.Add(((KrUIMessageWindow.KrUIMessageWindowData)notice).messageText);
        }
    }

    /// <summary>A notice in Chinese was gone after two seconds: its few signs say as much as a whole line of letters.</summary>
    [Theory, InlineData("没有任务。按住M选择。"), InlineData("No mission. Hold M to choose one.")]
    public void A_notice_stays_long_enough_in_each_script(string text) =>
        Assert.InRange(KrUIMessageWindow.KrUIMessageWindowData.TimeToRead(text), 3, 6);
}
