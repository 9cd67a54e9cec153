/*
 * Opens a brief message or a confirm window with a header, and takes the texts from this object,
 * from custom translation ids or from its own translated texts. The first DoAction shows the
 * window, notes the time and ends at once, so the mission isn't held up. actionStartTime doubles
 * as the mark that the window was shown: a later DoAction only waits until a plain message is
 * closed or has run out. OnResetAction sets it back to 0, and then the window can be shown again.
 */
using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Shows a short message, or a letter that waits to be confirmed. The mission goes on meanwhile.</summary>
public sealed class KrActionShowMessage : KrMissionAction
{
    /// <summary>Seconds that a message stays.</summary>
    public int duration = 2;

    /// <summary>A letter with a title.</summary>
    public bool showConfirmWindow;

    /// <summary>The texts stand in this object.</summary>
    public bool preTranslated = true;
    public string message = "";
    public string header = "";
    public bool customTranslationIDs;
    public KrText customMessageID;
    public KrText customHeaderID;

    private double actionStartTime;
    private bool windowClosed;

    public string Message => preTranslated ? message : customTranslationIDs ? customMessageID.Translate() : OwnText("_m");

    public string Header => preTranslated ? header : customTranslationIDs ? customHeaderID.Translate() : OwnText("_h");

    public override string InfoText => Message;

    public override bool ShowLanguageDropdown => true;

    public override bool ExecuteOnSkipOverride => false;

    /// <summary>
    /// Texts that stand in the object have no keys to note. The action's own header counts only
    /// with a confirm window, as a plain message never shows it.
    /// </summary>
    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (preTranslated) return;
        if (customTranslationIDs)
        {
            NoteText(map, customMessageID);
            NoteText(map, customHeaderID);
            return;
        }
        NoteText(map, TranslationID + "_m");
        if (showConfirmWindow) NoteText(map, TranslationID + "_h");
    }

    public override IEnumerator DoAction()
    {
        if (actionStartTime == 0)
        {
            windowClosed = false;
            if (showConfirmWindow) KrUIWindowController.ShowConfirmWindow(Header, Message, OnClose);
            else KrUIWindowController.ShowMessageWindow(Message, OnClose, duration, 0);
            actionStartTime = Clock.UnscaledNow;
            yield break;
        }
        while (!showConfirmWindow && !windowClosed && Clock.UnscaledNow < actionStartTime + duration) yield return null;
    }

    private void OnClose() => windowClosed = true;

    public override void OnResetAction() => actionStartTime = 0;

    protected override bool RunsAgainAfterLoading => IsParentActive;
}
