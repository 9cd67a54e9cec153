/*
 * Highlights one on-screen control when the action runs and takes the highlight back in Undo. Both
 * calls pass the same element and text flag, so neither field may change while the highlight is
 * on. The result of switching on is kept, and Undo switches off only what this action really
 * switched on.
 */
using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Draws attention to one of the machine's controls on the screen.</summary>
public sealed class KrActionHighlightUI : KrLastingMissionAction
{
    public KrUIVirtualInput.InputElement inputElement = KrUIVirtualInput.InputElement.None;

    /// <summary>Tells what the control does.</summary>
    public bool showOverlayText;

    private bool enabledHighlighting;

    public override string InfoText => inputElement.ToString();

    public override bool ExecuteOnSkipOverride => false;

    public override bool UpdateOnGamePausedOverride => true;

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (!showOverlayText) return;
        switch (inputElement)
        {
            case KrUIVirtualInput.InputElement.Button_Accelerate: NoteText(map, KrText.highlightButtonAccelerate); break;
            case KrUIVirtualInput.InputElement.Button_Brake: NoteText(map, KrText.highlightButtonBrake); break;
            case KrUIVirtualInput.InputElement.Slider_Throttle: NoteText(map, KrText.highlightSliderThrottle); break;
            // Steering notes two texts, one for the slider and one for tilting. An element without
            // a case here notes none, even with showOverlayText set.
            case KrUIVirtualInput.InputElement.Slider_Steer:
                NoteText(map, KrText.highlightSliderSteer);
                NoteText(map, KrText.highlightTiltSteer);
                break;
        }
    }

    public override IEnumerator DoAction()
    {
        enabledHighlighting = KrUIManager.EnableVirtualInputHighlight(inputElement, showOverlayText);
        yield break;
    }

    protected override void Undo()
    {
        if (enabledHighlighting) KrUIManager.DisableVirtualInputHighlight(inputElement, showOverlayText);
        // Cleared so that a second Undo does nothing.
        enabledHighlighting = false;
    }

    protected override bool RunsAgainAfterLoading => IsParentActive;
}
