/*
 * Passes requests for message and confirm windows on to KrProfileLinks.Notices. The overloads that
 * take KrText translate it and call their string counterparts, so a change to how windows are
 * shown belongs in the string versions.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The way for the whole program to show a window.</summary>
public partial class KrUIWindowController
{
    /// <summary>
    /// The text is translated at the moment of the call; a later change of language doesn't reach
    /// it.
    /// </summary>
    public static void ShowMessageWindow(KrText text, float msgDuration, int windowID, bool soundOnOpen) =>
        ShowMessageWindow(text.Translate(), msgDuration, windowID, soundOnOpen);

    public static void ShowMessageWindow(string text, float msgDuration, int windowID, bool soundOnOpen) =>
        KrProfileLinks.Notices.ShowMessageWindow(text, msgDuration, windowID);

    /// <summary>One button that closes the window.</summary>
    public static void ShowConfirmWindow(KrText header, KrText text, Action? actionAccept) =>
        ShowConfirmWindow(header.Translate(), text.Translate(), actionAccept);

    /// <summary>
    /// Goes straight to Notices with null as the cancel action, and labels the accepting button
    /// with the translated okay.
    /// </summary>
    public static void ShowConfirmWindow(string header, string text, Action? actionAccept) =>
        KrProfileLinks.Notices.ShowConfirmWindow(header, text, actionAccept, null, KrText.okay.Translate(), "");

    /// <summary>Two buttons.</summary>
    public static void ShowConfirmWindow(KrText header, KrText text, Action? actionAccept, Action? actionCancel, string textAccept, string textCancel) =>
        ShowConfirmWindow(header.Translate(), text.Translate(), actionAccept, actionCancel, textAccept, textCancel);

    /// <summary>
    /// The button texts are shown as they come, also when called through the KrText overload, so
    /// callers translate them first.
    /// </summary>
    public static void ShowConfirmWindow(string header, string text, Action? actionAccept, Action? actionCancel, string textAccept, string textCancel) =>
        KrProfileLinks.Notices.ShowConfirmWindow(header, text, actionAccept, actionCancel, textAccept, textCancel);

    public static void PrepareContextMenu(Vector2 screenPosition, bool showLoadingAnimation) { }

    public static void OpenContextMenu(IKrContextMenu contextMenu) { }

    /// <summary>Windows that wait may come when a state ends, and some close when one begins.</summary>
    public static void NotifyWindowQueues(KrAdministration.State state, bool active) { }
}
