/*
 * Opens a dialogue window and holds the mission's coroutine until that window reports that it was
 * closed. DoAction hands over a callback that sets a flag, and looks at this flag once a frame.
 * Header and lines are either ready text, a custom text ID or an ID built from TranslationID.
 * GetUsedLocaKeys makes the same choices to collect the keys in use.
 */
using System.Collections;
using Kr.Localization;
using Kr.UI;
using Line = Kr.UI.KrUIDialogueWindow.KrUIDialogueWindowDataItem;

namespace Kr.Mission;

/// <summary>Somebody talks to the player. The mission waits until the player has heard it out.</summary>
public sealed class KrActionShowDialogue : KrMissionAction
{
    /// <summary>The title stands in this object.</summary>
    [Unused] public bool preTranslated;
    [Unused] public string dialogueHeader = "";
    public bool useCustomHeaderID;
    public KrText customHeaderID;

    /// <summary>What is said, bubble by bubble.</summary>
    public Line[] dialogueData = [];

    /// <summary>
    /// The first keeps a repeated DoAction from opening a second window: it waits for the one
    /// already open, or ends at once if that was closed.
    /// </summary>
    private bool dialogueOpend, closed;

    /// <summary>
    /// Ready text wins over a custom ID, and a custom ID over the action's own key.
    /// </summary>
    public string Header => preTranslated ? dialogueHeader : useCustomHeaderID ? customHeaderID.Translate() : OwnText("_h");

    public override string InfoText => Header;

    public override bool ShowLanguageDropdown => true;

    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => true;

    [Unused]
    public string GetTranslationForItem(int index)
    {
        Line line = dialogueData[index];
        return line.preTranslated
            ? line.text
            : KrTextManager.GetTranslation(line.useCustomID ? line.translationID : GetTranslationIDForItem(index));
    }

    /// <summary>
    /// Counts from 0: the third line under a TranslationID of "m1" gets "m1_d2". Moving or
    /// inserting lines shifts these IDs, and the translations then belong to other lines.
    /// </summary>
    public string GetTranslationIDForItem(int index) => $"{TranslationID}_d{index}";

    /// <summary>
    /// Has to follow the same choices as Header and GetTranslationForItem, or keys in use would go
    /// unlisted. Ready text has no key and is left out.
    /// </summary>
    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (!preTranslated)
        {
            if (useCustomHeaderID) NoteText(map, customHeaderID);
            else NoteText(map, TranslationID + "_h");
        }
        for (int i = 0; i < dialogueData.Length; i++)
            if (!dialogueData[i].preTranslated)
                NoteText(map, dialogueData[i].useCustomID ? dialogueData[i].translationID : GetTranslationIDForItem(i));
    }

    public override IEnumerator DoAction()
    {
        if (!dialogueOpend)
        {
            dialogueOpend = true;
            KrUIWindowController.ShowDialogueWindow(Header, dialogueData, () => closed = true);
        }
        while (!closed) yield return null;
    }

    public override void OnResetAction()
    {
        // Both flags go back together: if closed stayed true, the next run would open the window
        // and not wait for it.
        dialogueOpend = false;
        closed = false;
    }
}
