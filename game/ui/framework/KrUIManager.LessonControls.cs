/*
 * Marks a control of the machine on the HUD, with a sound and if wanted a text, and takes the mark
 * away again. The two switches choose the control from the lesson's InputElement and the player's
 * settings, and the two methods at the end act on the control itself. Enabling follows the present
 * way of accelerating, while disabling clears the controls of both ways.
 */
using Kr.Localization;
using Kr.Sound;
using InputElement = Kr.UI.KrUIVirtualInput.InputElement;

namespace Kr.UI;

// Draws a player's attention to a control of the machine.
public partial class KrUIManager
{
    /// <summary>False when the control isn't there: without the HUD, or because the player accelerates in another way.</summary>
    public static bool EnableVirtualInputHighlight(InputElement inputElement, bool showOverlayText)
    {
        // Comes first because all the controls below belong to the HUD.
        if (!KrUIHUDController.HUDActive) return false;
        bool hasPedals = KrGameSettings.AccelerationModel == KrGameSettings.KrAccelerationModel.Buttons;
        switch (inputElement)
        {
            case InputElement.Button_Accelerate when hasPedals:
                HighlightVirtualInput(Hud.vInputAccelerate, KrText.highlightButtonAccelerate, showOverlayText);
                return true;
            // Reached by Button_Accelerate only when there are no pedals, as the guarded case
            // above takes it otherwise. A lesson that asks for the accelerator thus gets the
            // slider instead.
            case InputElement.Button_Accelerate or InputElement.Slider_Throttle:
                HighlightVirtualInput(Hud.throttleSlider, KrText.highlightSliderThrottle, showOverlayText);
                return true;
            case InputElement.Button_Brake:
                if (hasPedals) HighlightVirtualInput(Hud.vInputBrake, KrText.highlightButtonBrake, showOverlayText);
                // Without pedals nothing is marked and the result is false: braking has no
                // substitute here, unlike accelerating.
                return hasPedals;
            case InputElement.Slider_Steer:
                // Only the text depends on the way of steering; the same slider is marked in both.
                KrText text = KrGameSettings.IsSteeredByTilting ? KrText.highlightTiltSteer : KrText.highlightSliderSteer;
                HighlightVirtualInput(Hud.steerSlider, text, showOverlayText);
                return true;
            default:
                // No text exists for these controls, so the overlay stays off even if the caller
                // asked for one, and Undefined is never shown.
                HighlightVirtualInput(Hud.FindControl(inputElement), KrText.Undefined, showOverlayText: false);
                return true;
        }
    }

    public static void DisableVirtualInputHighlight(InputElement inputElement, bool closeOverlay)
    {
        if (!Instance) return;
        switch (inputElement)
        {
            // The setting isn't asked, since it may have changed after the control was marked. The
            // slider is cleared in all three cases, the accelerator unless the brake was named,
            // and the brake unless the accelerator was. Slider_Throttle therefore clears all three
            // controls.
            case InputElement.Button_Accelerate or InputElement.Button_Brake or InputElement.Slider_Throttle:
                if (inputElement != InputElement.Button_Brake) ClearHighlightVirtualInput(Hud.vInputAccelerate, closeOverlay);
                if (inputElement != InputElement.Button_Accelerate) ClearHighlightVirtualInput(Hud.vInputBrake, closeOverlay);
                ClearHighlightVirtualInput(Hud.throttleSlider, closeOverlay);
                break;
            case InputElement.Slider_Steer:
                ClearHighlightVirtualInput(Hud.steerSlider, closeOverlay);
                break;
            default:
                // Marking such a control opened no overlay, so one that is open now belongs to
                // something else and must stay.
                ClearHighlightVirtualInput(Hud.FindControl(inputElement), closeOverlay: false);
                break;
        }
    }

    public static void HighlightVirtualInput(KrUIVirtualInput? control, KrText text, bool showOverlayText)
    {
        // Without a control there is neither text nor sound, so no overlay explains something that
        // can't be seen.
        if (!control) return;
        control.EnableHighlighting(true);
        if (showOverlayText) KrUIWindowController.ShowOverlayWindow(text);
        KrSoundManager.PlayUISound(KrUISoundId.UI_HIGHLIGHT);
    }

    public static void ClearHighlightVirtualInput(KrUIVirtualInput? control, bool closeOverlay)
    {
        if (!control) return;
        control.EnableHighlighting(false);
        if (closeOverlay) KrUIWindowController.CloseOverlayWindow();
    }
}
