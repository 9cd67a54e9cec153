namespace Kr.UI;

// Shown or not, faded while something else is in front, blocked while a lesson leads the player.
public partial class KrUIHUDController
{
    [Flags]
    public enum State { None = 0, Active = 1, Faded = 2, Blocked = 4 }

    private State internalState;

    /// <summary>The HUD is shown; it may still be faded or blocked.</summary>
    public static bool HUDActive => Instance && Instance.internalState.Has(State.Active);

    /// <summary>The player can use it.</summary>
    internal bool IsFullyActive => internalState == State.Active;

    public void EnableController(bool enable)
    {
        if (enable) Show();
        else Hide();
        ResetInputElements();
    }

    private void Show()
    {
        internalState |= State.Active;
        lastPointer = Mouse.Position; // it was moved for something else
        Object.SetActive(true);
        RegisterForUpdate(KrUIManager.Instance);
        FadeHUD(visible: true, instant: false);
        if (minimap.MinimapState == KrUIMinimap.State.On) minimap.SetEnabled(true);
        UpdateMissionState();
        ShowHelpAsWanted();
        speedDisplay.UpdateSpeedUnit();
        if (KrCameraManager.Instance && KrCameraManager.Instance.CurrentTarget is { } view) UpdateCameraIcon(view);
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        KrEvents.MissionStateChanged += OnMissionStateChange;
        updateCounter = 0;
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.HUD_Enable));
    }

    private void Hide()
    {
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        if (minimap.MinimapState == KrUIMinimap.State.On) minimap.SetEnabled(false);
        FadeHUD(visible: false, instant: true);
        UnregisterFromUpdate();
        Object.SetActive(false);
        internalState &= ~State.Active;
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.HUD_Disable));
    }

    /// <summary>
    /// Fades the HUD out while something else is in front, and in again. An open list keeps it away, whatever else has gone.
    /// </summary>
    public void FadeHUD(bool visible, bool instant) =>
        Mark(State.Faded, !visible || KrUIWindowController.IsQuickSelectionActive(), instant);

    /// <summary>While blocked, the HUD is seen but cannot be used.</summary>
    public void BlockHUD(bool block, bool instant) => Mark(State.Blocked, block, instant);

    /// <summary>Faded and blocked are independent: the HUD can be used only when it is neither.</summary>
    private void Mark(State state, bool isSet, bool instant)
    {
        internalState = isSet ? internalState | state : internalState & ~state;
        bool isFaded = internalState.Has(State.Faded), isBlocked = internalState.Has(State.Blocked);
        cGroup.Interactable = cGroup.BlocksPointer = !isFaded && !isBlocked;
        animationControl.StartAnimation(
            isFaded ? KrUIAnimation.State.Disabled : isBlocked ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default, instant);
        ListenToCross(!isFaded && !isBlocked);
    }

    /// <summary>The game is left.</summary>
    public void StopController()
    {
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        UnregisterFromUpdate();
        DeactivateControls();
        stateController.Clear();
    }
}
