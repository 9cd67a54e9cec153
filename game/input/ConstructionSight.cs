/*
 * Drives the mode in which the player steps through highlighted things nearby and opens the menu
 * of one. Open switches the highlights on and, if there are any, takes over camera, legend and
 * HUD; Update is meant for each frame after that and either moves the choice or opens the menu;
 * Leave gives everything back. The highlights themselves belong to KrVisualFxSystem, which this
 * class keeps alive through keepHighlightAlive.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>All things nearby that have a menu, one after the other, by gamepad.</summary>
internal sealed class ConstructionSight(KrInputManager input)
{
    /// <summary>
    /// Handed to KrVisualFxSystem at the start of each Update, so a change made later in Update
    /// arrives there with the next call.
    /// </summary>
    private bool keepHighlightAlive;

    /// <summary>The view and the HUD belong to the construction sight.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>What the view looks at while the player chooses among the things nearby.</summary>
    public Vector3 Target { get; private set; }

    public static bool IsHighlightActive => KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.IsHighlightActive;

    /// <summary>
    /// To be asked before Open, which uses both instances without testing them.
    /// </summary>
    public static bool CanOpen => KrVisualFxSystem.Instance && KrCameraManager.Instance
        && !(KrMachineManager.CurrentMachine && KrMachineManager.CurrentMachine.IsDriving);

    public void Open()
    {
        KrVisualFxSystem.Instance.ActivateMeshHighlighting();
        KrVisualFxSystem.Instance.ActivateTerrainHighlighting();
        // Only after both activations is it known whether anything is highlighted. Returning here
        // leaves IsOpen false and the camera and HUD untouched.
        if (!IsHighlightActive) return; // nothing nearby
        IsOpen = true;
        KrUILegend? legend = KrUIManager.LegendPanel;
        if (IsControllerActive && legend)
        {
            legend.ClearLegend();
            legend.AddEntry(KrMenuControllerButtons.A, KrMenuControllerButtons.X, KrUILegend.Seperator.SLASH, KrText.UILegend_Confirm);
            legend.AddEntry(KrMenuControllerButtons.Y, KrMenuControllerButtons.B, KrUILegend.Seperator.SLASH,
                KrText.UILegend_DisableConstructionSight);
            legend.AddEntry(KrMenuControllerButtons.ShoulderLeft, KrMenuControllerButtons.ShoulderRight, KrUILegend.Seperator.SLASH,
                KrText.UILegend_ChangePOI);
            legend.EnableLegend(useDarkSkin: false);
        }
        FadeHUD(visible: false);
        keepHighlightAlive = true;
        KrCameraTarget? view = KrCameraManager.Instance.CurrentTarget;
        // Starts the glide in Choose from where the camera looks now, so the view doesn't jump. It
        // is read before the highlight camera takes over.
        if (view) Target = view.Transform.Position;
        KrCameraManager.Instance.HighlightViewCameraSetActive(true);
    }

    public void Update(bool opensMenu, bool leaves)
    {
        KrVisualFxSystem sight = KrVisualFxSystem.Instance;
        KrVisualFxSystem.KeepHighlightActive = keepHighlightAlive;
        if (!sight.IsMeshHighlightActive) return;
        // Opening a menu goes before choosing: in a frame with opensMenu the selection stays put,
        // and a ring that is already open isn't opened twice.
        if (!opensMenu) Choose(sight);
        else if (!KrUIWindowController.IsRingOpen)
        {
            sight.OpenContextMenuForSelectedItem();
            keepHighlightAlive = false;
            if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        }
        if (leaves) Leave();
    }

    private void Choose(KrVisualFxSystem sight)
    {
        bool toPrevious = VirtualInput.GetButtonUp(InputData.BUTTON_BUMPER_LEFT);
        // When both bumpers are let go in one frame, the left one wins and the selection moves one
        // step only.
        bool toNext = !toPrevious && VirtualInput.GetButtonUp(InputData.BUTTON_BUMPER_RIGHT);
        if (toPrevious) sight.DecreaseSelectedItem();
        if (toNext) sight.IncreaseSelectedItem();
        Vector3 chosen = sight.GetCurrentSelectedItemPosition();
        // Uses unscaled time, so the view follows the choice whatever the pace of the game clock.
        Target = KrGlide.Lerp(Target, chosen, Clock.UnscaledDelta * input.highlightFocusSpeed);
        sight.UpdateSelectedContextItems();
        KrUIConstructionSightObjectLabel? label = KrUIManager.ConstructionSightLabel;
        // The label appears only when the selection was moved, not in each frame.
        if ((toPrevious || toNext) && label) label.ShowLabel(chosen, sight.GetCurrentSelectedItemMenuName());
    }

    /// <summary>False when it was not open.</summary>
    public bool Leave()
    {
        // Remembered because highlights and legend are cleared in either case, but the camera and
        // the HUD are given back only if Open had taken them.
        bool wasOpen = IsOpen;
        IsOpen = false;
        if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        keepHighlightAlive = false;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.ResetKeepHighlightActive();
        if (!wasOpen) return false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
        FadeHUD(visible: true);
        return true;
    }

    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: true);
    }
}
