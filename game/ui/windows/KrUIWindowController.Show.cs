using System.Collections;
using Kr.Localization;
using ConfirmData = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;
using FadeData = Kr.UI.KrUIFadeToBlackWindow.KrUIFadeToBlackWindowData;

namespace Kr.UI;

// Texts are translated at the call, not when the window opens.
public partial class KrUIWindowController
{
    /// <summary>Called with each message and question for the player, also while there is no interface that could show it.</summary>
    public static event Action<KrUIWindowData>? Requested;

    private static void Queue<T>(Func<KrUIWindowController, KrUIWindow<T>> window, T data) where T : KrUIWindowData
    {
        Requested?.Invoke(data);
        if (Instance) window(Instance).QueueWindow(data);
    }

    /// <summary>A notice that goes by itself after some seconds.</summary>
    public static void ShowMessageWindow(KrText text, float msgDuration = 3, int windowID = 0, bool soundOnOpen = true, float delay = 0)
    {
        if (delay > 0 && Instance)
            Instance.StartRoutine(ShowDelayedMessageWindow(text.Translate(), msgDuration, windowID, soundOnOpen, delay));
        else ShowMessageWindow(text.Translate(), msgDuration, windowID, soundOnOpen);
    }

    private static IEnumerator ShowDelayedMessageWindow(string text, float msgDuration, int windowID, bool soundOnOpen, float delay)
    {
        yield return Wait.RealSeconds(delay);
        ShowMessageWindow(text, msgDuration, windowID, soundOnOpen);
    }

    public static void ShowMessageWindow(string text, float msgDuration = 3, int windowID = 0, bool soundOnOpen = true)
    {
        Queue(static windows => windows.messageWindow,
            new KrUIMessageWindow.KrUIMessageWindowData(text, msgDuration, windowID, soundOnOpen));
    }

    public static void ShowMessageWindow(string text, Action? actionClose, float msgDuration, int windowID)
    {
        Queue(static windows => windows.messageWindow,
            new KrUIMessageWindow.KrUIMessageWindowData(text, msgDuration, windowID, actionClose));
    }

    /// <summary>The same for whoever may have to take the notice back.</summary>
    internal static void ShowMessageWindow(KrUIMessageWindow.KrUIMessageWindowData notice) =>
        Queue(static windows => windows.messageWindow, notice);

    /// <summary>The notice is on the screen, or waits for its turn.</summary>
    internal static bool Has(KrUIMessageWindow.KrUIMessageWindowData notice) => Instance && Instance.messageWindow.Has(notice);

    /// <summary>The notice would be wrong from now on. Others stay.</summary>
    internal static void TakeBack(KrUIMessageWindow.KrUIMessageWindowData notice)
    {
        if (Instance) Instance.messageWindow.Drop(notice);
    }

    /// <summary>A plain text that a press closes.</summary>
    public static void ShowConfirmWindow(KrText text) => ShowConfirmWindow(text.Translate());

    public static void ShowConfirmWindow(string text) => ShowConfirmWindow(new ConfirmData(text));

    /// <summary>Shows a window with a single button.</summary>
    public static void ShowConfirmWindow(KrText header, KrText text, Action? actionAccept) =>
        ShowConfirmWindow(header.Translate(), text.Translate(), actionAccept);

    public static void ShowConfirmWindow(string header, string text, Action? actionAccept) =>
        ShowConfirmWindow(header, text, actionAccept, KrText.okay.Translate());

    public static void ShowConfirmWindow(string header, string text, Action? actionAccept, string textAccept) =>
        ShowConfirmWindow(new ConfirmData(header, text, actionAccept, textAccept));

    /// <summary>Two buttons.</summary>
    public static void ShowConfirmWindow(KrText header, KrText text, Action? actionAccept, Action? actionCancel) =>
        ShowConfirmWindow(header.Translate(), text.Translate(), actionAccept, actionCancel);

    public static void ShowConfirmWindow(string header, string text, Action? actionAccept, Action? actionCancel) =>
        ShowConfirmWindow(header, text, actionAccept, actionCancel, KrText.confirm.Translate(), KrText.cancel.Translate());

    public static void ShowConfirmWindow(KrText header, KrText text, Action? actionAccept, Action? actionCancel, string textAccept,
        string textCancel) =>
        ShowConfirmWindow(header.Translate(), text.Translate(), actionAccept, actionCancel, textAccept, textCancel);

    public static void ShowConfirmWindow(string header, string text, Action? actionAccept, Action? actionCancel, string textAccept,
        string textCancel, int windowID = 0) =>
        ShowConfirmWindow(new ConfirmData(header, text, actionAccept, actionCancel, textAccept, textCancel, windowID));

    public static void ShowConfirmWindow(ConfirmData data) => Queue(static windows => windows.confirmWindow, data);

    /// <summary>Asks for a code of six digits.</summary>
    public static void ShowInputConfirmWindow(string header, string text, Action? actionAccept, Action? actionCancel) =>
        Instance.inputConfirmWindow.QueueWindow(
            new(header, text, actionAccept, actionCancel, KrText.confirm.Translate(), KrText.cancel.Translate()));

    /// <summary>Asks for the code under which a company or a refund is kept at the service, and passes it on.</summary>
    internal static void AskForSupportCode(Action<string> use) => ShowInputConfirmWindow(
        KrText.enterTANConfirmHeader.Translate(), KrText.enterTANConfirmText.Translate(), () => use(InputConfirmWindowInputValue()), null);

    /// <summary>The code typed last.</summary>
    public static string InputConfirmWindowInputValue() => Instance.inputConfirmWindow.CurrentToken;

    public static void ShowDialogueWindow(string header, KrUIDialogueWindow.KrUIDialogueWindowDataItem[] dataItems, Action? callback)
    {
        CloseQuickSelection();
        Instance.dialogueWindow.QueueWindow(new(header, dataItems, callback));
    }

    /// <summary>A banner that stays until it is closed or replaced.</summary>
    public static void ShowOverlayWindow(KrText locaKey, bool belongsToMenu = false) =>
        ShowOverlayWindow(new KrUIOverlayWindow.KrUIOverlayWindowData(() => locaKey.Translate())
        {
            belongsToMenu = belongsToMenu,
            controls = locaKey.Controls,
        });

    /// <param name="words">Asked again when the player changes the language.</param>
    /// <param name="belongsToMenu">It explains the menu that is open. Others wait until menus have closed.</param>
    public static void ShowOverlayWindow(
        Func<string> words, KrUIVerticalAlignment vAlign = KrUIVerticalAlignment.Top, bool belongsToMenu = false) =>
        ShowOverlayWindow(new KrUIOverlayWindow.KrUIOverlayWindowData(words, vAlign) { belongsToMenu = belongsToMenu });

    /// <summary>The same for whoever wants to know what becomes of it.</summary>
    internal static void ShowOverlayWindow(KrUIOverlayWindow.KrUIOverlayWindowData banner)
    {
        if (Instance) Instance.overlayWindow.QueueWindow(banner);
    }

    internal static bool HasOverlayWindow(KrUIOverlayWindow.KrUIOverlayWindowData banner) =>
        Instance && Instance.overlayWindow.Has(banner);

    /// <summary>Another banner that has taken its place stays.</summary>
    internal static void CloseOverlayWindow(KrUIOverlayWindow.KrUIOverlayWindowData banner)
    {
        if (Instance) Instance.overlayWindow.Drop(banner);
    }

    public static void CloseOverlayWindow() { if (Instance) Instance.overlayWindow.Close(requeue: false); }

    public static void ShowFadeToBlackWindow(string text, Action? actionOpen = null, Action? actionClose = null) =>
        Instance.fadeToBlackWindow.QueueWindow(new FadeData(text, actionOpen, actionClose));

    /// <summary>The screen is black, or on its way there or back. Whatever the player opened now would be unseen.</summary>
    public static bool IsBlack => Instance && Instance.fadeToBlackWindow.IsOpen;

    public static void CloseFadeToBlackWindow() => Instance.fadeToBlackWindow.Close(requeue: false);
}
