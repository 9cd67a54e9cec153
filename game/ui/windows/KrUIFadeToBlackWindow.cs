using System.Collections;
using Kr.Localization;

namespace Kr.UI;

/// <summary>Darkens the whole screen, so that time can pass unseen, and gives it back when it is closed.</summary>
public sealed class KrUIFadeToBlackWindow : KrUIWindow<KrUIFadeToBlackWindow.KrUIFadeToBlackWindowData>
{
    /// <param name="messageText">Stands on the black screen.</param>
    /// <param name="actionOnOpen">Runs once the screen is black.</param>
    /// <param name="actionOnClose">Runs once the screen is back.</param>
    public sealed class KrUIFadeToBlackWindowData(string messageText = "", Action? actionOnOpen = null, Action? actionOnClose = null)
        : KrUIWindowData
    {
        public string messageText = messageText;
        public Action? actionOnOpen = actionOnOpen, actionOnClose = actionOnClose;
    }

    public KrUIText label = null!;

    private Action? actionOnFinishOpenWindow;

    public override bool HoldsUpOthers => false;

    public override bool CountsAsOpen => false;

    internal override void Build()
    {
        Image black = AddContent().AddChild<Image>("Black");
        black.UiRect.Stretch();
        black.Color = Color.Black;
        Kit page = Kit.On(groupContent);
        label = page.Paragraph<KrUIText>(Kit.Frame.Center(1000, 300), "", Lettering.Heading, Palette.Text, TextAlign.Center);
        label.Place = TextPlace.Middle;
        FadeContent(Motion.LoadingScreen / 2);
        groupContent.Get<CanvasGroup>()!.Alpha = 0.5f; // the default state lies halfway to black
    }

    protected override void OpenWindow(KrUIFadeToBlackWindowData data)
    {
        label.Content = data.messageText;
        actionOnFinishOpenWindow = data.actionOnOpen;
        actionOnDeactivate = data.actionOnClose;
        aniControl.StartAnimation(KrUIAnimation.State.Default, FadeToBlack, instant: false);
    }

    private void FadeToBlack() => aniControl.StartAnimation(KrUIAnimation.State.Highlight, OnFinishOpenWindow, instant: false);

    /// <summary>Whoever looks at a black screen for long wonders whether the game still runs.</summary>
    private IEnumerator AskForPatience()
    {
        const float Unnoticed = 0.8f;
        yield return Wait.RealSeconds(Unnoticed);
        if (label.Content.Length == 0) label.Content = KrText.hud_OneMoment.Translate();
    }

    private void OnFinishOpenWindow()
    {
        StartRoutine(AskForPatience());
        Action? action = actionOnFinishOpenWindow;
        actionOnFinishOpenWindow = null;
        action?.Invoke();
    }

    /// <summary>Also turns back halfway, when it is closed before the screen is black.</summary>
    protected override void CloseWindow()
    {
        StopAllRoutines();
        actionOnFinishOpenWindow = null;
        if (aniControl.TargetState == KrUIAnimation.State.Highlight)
            aniControl.StartAnimation(KrUIAnimation.State.Default, FadeOut, instant: false);
        else FadeOut();
    }

    private void FadeOut() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, BringOthers, instant: false);

    private void BringOthers()
    {
        DeactivateWindow();
        KrUIWindowController.Instance.RestartPendingWindows();
    }

    /// <summary>The back button does nothing: only the game ends this window.</summary>
    public override void OnBackButton(KrInputManager.ButtonState state) { }
}
