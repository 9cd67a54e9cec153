/*
 * Opens a line of instruction or closes the one that is open, and ends at once, so the line
 * outlasts the action. DoAction remembers in openedOverlay whether it opened one, and Undo closes
 * the overlay only in that case.
 */
using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Shows a line of instruction over the view, or closes it.</summary>
public sealed class KrActionShowOverlay : KrLastingMissionAction
{
    /// <summary>Closes whatever line is shown.</summary>
    [Unused] public bool closeOverlay;
    [Unused] public bool useCustomText;
    public string customText = "";
    public bool useCustomID;
    public KrText customID;

    private bool openedOverlay;

    /// <summary>
    /// The custom text wins over the custom id if both are set; DoAction and GetUsedLocaKeys keep
    /// the same order.
    /// </summary>
    public string Message => useCustomText ? customText : useCustomID ? customID.Translate() : OwnText("_m");

    public override string InfoText => closeOverlay ? "Close Overlay" : Message;

    public override bool ShowLanguageDropdown => true;

    public override bool ExecuteOnSkipOverride => false;

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (closeOverlay || useCustomText) return;
        if (useCustomID) NoteText(map, customID);
        else NoteText(map, TranslationID + "_m");
    }

    public override IEnumerator DoAction()
    {
        openedOverlay = !closeOverlay;
        // The last case passes a function and not a finished text, so Message is worked out
        // whenever the window calls it.
        if (closeOverlay) KrUIWindowController.CloseOverlayWindow();
        else if (useCustomID && !useCustomText) KrUIWindowController.ShowOverlayWindow(customID);
        else KrUIWindowController.ShowOverlayWindow(() => Message);
        yield break;
    }

    protected override void Undo()
    {
        if (openedOverlay) KrUIWindowController.CloseOverlayWindow();
        openedOverlay = false;
    }

    protected override bool RunsAgainAfterLoading => IsParentActive;
}
