using System.Collections;
using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Covers the view in black, perhaps with a text, while the mission changes the world behind it.</summary>
public sealed class KrActionFadeToBlack : KrLastingMissionAction
{
    /// <summary>Real time between fulfilling a condition and the black, so that the player sees what was done.</summary>
    private const float SecondsBefore = 3;

    /// <summary>Nobody is left in the dark for longer.</summary>
    private const float LongestSeconds = 10;

    public bool showText = true;
    [Unused] public bool useCustomText;
    public string customText = "";
    public bool useCustomKey;
    public KrText customKey;

    /// <summary>Without effect.</summary>
    [Unused] public int secondsToClose;
    [Unused] public bool closeOnFulfillActionFinished;
    public bool playTransmisionSound;

    /// <summary>The black was asked for and not taken back since.</summary>
    private bool isWanted;
    private bool openedFadeToBlack;
    private Routine? emergencyCloseRoutine;

    public override string InfoText => useCustomText ? customText : useCustomKey ? customKey.Translate() : OwnText("_m");

    public override bool ExecuteOnSkipOverride => false;

    public override bool UpdateOnGamePausedOverride => true;

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (!showText || useCustomText) return;
        if (useCustomKey) NoteText(map, customKey);
        else NoteText(map, TranslationID + "_m");
    }

    public override IEnumerator DoAction()
    {
        isWanted = true;
        if (IsFulFilllAction) yield return Wait.RealSeconds(SecondsBefore);
        // The acts behind the black stand still behind an open menu, and nobody could close it in the dark.
        while (isWanted && KrAdministration.GamePaused && !KrAdministration.GameLoading) yield return null;
        if (!isWanted) yield break; // the step was skipped meanwhile, and nobody else would give the screen back
        KrUIWindowController.ShowFadeToBlackWindow(showText ? InfoText : "", OnOpenWindow, OnCloseWindow);
        if (playTransmisionSound) KrSoundManager.PlayUISound(KrUISoundId.AFTER_SOME_TIME);
        while (isWanted && !openedFadeToBlack) yield return null;
        emergencyCloseRoutine = StartRoutine(EmegencyCloseFadeToBlack());
    }

    public override void OnFulfillActionsFinished()
    {
        if (closeOnFulfillActionFinished) Undo();
    }

    protected override void Undo()
    {
        if (openedFadeToBlack) KrUIWindowController.CloseFadeToBlackWindow();
        openedFadeToBlack = false;
        isWanted = false;
    }

    /// <summary>The mission may have ended while the screen was on its way to black, and nobody else would give it back.</summary>
    private void OnOpenWindow()
    {
        if (isWanted) openedFadeToBlack = true;
        else KrUIWindowController.CloseFadeToBlackWindow();
    }

    /// <summary>Whoever has closed it: from now on the black belongs to somebody else.</summary>
    private void OnCloseWindow()
    {
        openedFadeToBlack = false;
        isWanted = false;
        StopRoutine(emergencyCloseRoutine);
    }

    private IEnumerator EmegencyCloseFadeToBlack()
    {
        yield return Wait.RealSeconds(LongestSeconds);
        if (!openedFadeToBlack) yield break;
        Log.Error(DebugHeader + "EMERGENCY CLOSE of fade to black action. Check the settings!!!");
        Undo();
    }
}
