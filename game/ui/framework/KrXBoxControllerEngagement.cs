/*
 * Shows a full-screen prompt that holds the game until a press, then tells whoever opened it.
 * Create builds the canvas, Init prepares the fade and hides the object, and Open, which needs
 * both done, pauses the game and registers for updates. OnUpdate waits for the press, and Close
 * hands the rest to a routine spread over two frames. The static isOpen stays true until just
 * before the callback.
 */
using System.Collections;
using Kr.Localization;

namespace Kr.UI;

/// <summary>Covers the game and pauses it until the player presses any button or key: the gamepad that was in use has gone.</summary>
public sealed class KrXBoxControllerEngagement : KrUIRootElement
{
    public enum SignInState { Engaging = 0, RequestingUser = 1, Warning = 2, WaitForStorage = 3 }

    public KrUIAnimationControl animationController = null!;
    public KrUIText engagementText = null!;
    public SignInState state;
    public Action? closeCallback;

    /// <summary>Somebody else had paused the game before: it stays so.</summary>
    public bool wasPaused;

    private bool isClosing;

    public static bool isOpen { get; private set; }

    /// <summary>The gamepad that took over. Only a console's port tells them apart.</summary>
    [Unused] public uint ActiveGameepadIndex { get; private set; }

    internal static KrXBoxControllerEngagement Create()
    {
        SceneObject canvas = NewCanvas("Any button", KrUILayer.LoadingScreen);
        return canvas.Add<KrXBoxControllerEngagement>(screen => screen.Build(canvas));
    }

    private void Build(SceneObject canvas)
    {
        Image dark = canvas.AddChild<Image>("Dark");
        dark.UiRect.Stretch();
        dark.Color = Palette.DarkGlass;
        Kit page = Kit.On(canvas);
        Area place = Kit.Frame.Center(1200, 200);
        page.Label<KrUIText>(place.CutTop(90), "", Lettering.Heading, Palette.Text, TextAlign.Center).SetLocaKey(KrText.hud_GamepadLost);
        engagementText = page.Label<KrUIText>(place.CutTop(70), "", Lettering.Body, Palette.Yellow, TextAlign.Center);
        // Init takes the present look as that of Default, so alpha 0 here makes Default the hidden
        // state and Highlight the shown one.
        CanvasGroup all = canvas.Add<CanvasGroup>(group => group.Alpha = 0);
        animationController = canvas.Add<KrUIAnimationControl>(c =>
        {
            c.canvasAnimations = [new() { cGroup = all }];
            c.duration = Motion.Hud;
        });
    }

    public override void Init()
    {
        engagementText.SetLocaKey(KrText.STartScreen_StartUpMsg);
        animationController.Init();
        animationController.InstantTransition(KrUIAnimation.State.Default);
        Object.SetActive(false);
    }

    public void Open(Action? callback)
    {
        // A call while the screen is open, or in its closing frames, is dropped along with its
        // callback.
        if (isOpen) return;
        isOpen = true;
        // SetGamePaused returns true only if it changed something: in a game already paused it
        // gives false, wasPaused becomes true, and closing leaves the pause alone.
        wasPaused = !KrAdministration.SetGamePaused(true);
        closeCallback = callback;
        Object.SetActive(true);
        animationController.StartAnimation(KrUIAnimation.State.Highlight, null, instant: false);
        state = SignInState.Engaging;
        RegisterForUpdate(KrUIManager.Instance);
    }

    /// <summary>Consoles sign in whoever pressed the button.</summary>
    [Unused] public void SignInDoneCallback(bool success, int userId) { }

    public override void OnUpdate()
    {
        // Updates go on until CloseLater unregisters a frame later; isClosing keeps another press
        // in between from starting a second routine.
        if (Buttons.AnyWentDown && !isClosing) Close();
    }

    public void Close()
    {
        isClosing = true;
        KrAdministration.Instance.StartRoutine(CloseLater());
    }

    /// <summary>The button that closes the screen does nothing else.</summary>
    private IEnumerator CloseLater()
    {
        yield return null;
        if (!wasPaused) KrAdministration.SetGamePaused(false);
        UnregisterFromUpdate();
        animationController.StartAnimation(KrUIAnimation.State.Default, () => Object.SetActive(false), instant: false);
        yield return null;
        isOpen = isClosing = false;
        Action? callback = closeCallback;
        // Emptied before the call, so a callback that opens the screen again keeps the new
        // callback it passes.
        closeCallback = null;
        callback?.Invoke();
    }
}
