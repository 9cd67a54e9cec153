namespace Kr.UI;

/// <summary>
/// A control on the screen. It writes its value where keyboard and gamepad write theirs, so machines need not know it; switched off, it
/// returns to rest and leaves the player's input.
/// </summary>
public partial class KrUIVirtualInput : KrBehaviour
{
    public InputElement inputElement;

    /// <summary>The control's rectangle, which the HUD places.</summary>
    public UiRect rTrans = null!;

    /// <summary>Draws the player's attention to the control.</summary>
    public KrUIAnimationControl? highlightAnimationControl;

    /// <summary>Tells the mouse's owner what the control moves.</summary>
    public HudName? help;

    protected static KrInputBehaviour Input => KrInputManager.VirtualInput;

    public virtual void Reset(bool instant) { }

    public virtual void SetActive(bool active, bool routeEnabled)
    {
        Init();
        Object.SetActive(active);
        if (routeEnabled) SetEnabled(active);
    }

    public virtual void SetEnabled(bool enable) => Enabled = enable;

    public virtual void EnableHighlighting(bool enable)
    {
        if (!highlightAnimationControl) return;
        if (enable) highlightAnimationControl.StartPingPong();
        else highlightAnimationControl.StopPingPong();
    }
}
