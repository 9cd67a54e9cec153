using Kr.Localization;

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

    /// <summary>What an axis moves, as a pair of icons: first the left or upper one.</summary>
    public enum IconType
    {
        None = 0,
        Hook_Move_Up_Down = 1,
        Hook_Rotate_Left_Right = 2,
        Bucket_Close_Open = 3,
        Joint_Rotate_Up_Down = 4,
        Joint_Rotate_Left_Right = 5,
        Joint_Move_Backward_Forward = 6,
        Bucket_Close_Dump = 7,
        Boom_Raise_Lower = 8,
        Swing_Left_Right = 9,
        Stick_Out_In = 10,
        Blade_Up_Down = 11,
        Blade_Backward_Foward = 12,
        Loader_Close_Open = 13,
        Fork_Up_Down = 14,
        Fork_Backward_Forward = 15,
        Joint_Move_Forward_Backward = 16,
        DrillingRig_Up_Down = 17,
        DrillingJoint_Up_Down = 18,
        DrillingRig_Tracks_Left_Right = 19,
        Beam_In_Out = 20,
        Ripper_Up_Down = 21,
        Bed_Up_Down = 22,
    }

    /// <summary>The name of what the icons show.</summary>
    public static KrText NameOf(IconType type) => type switch
    {
        IconType.None => KrText.Undefined,
        IconType.Swing_Left_Right or IconType.Hook_Rotate_Left_Right => KrText.hud_MovesTurn,
        IconType.Stick_Out_In or IconType.Beam_In_Out => KrText.hud_MovesReach,
        IconType.Bucket_Close_Open or IconType.Bucket_Close_Dump or IconType.Loader_Close_Open => KrText.hud_MovesBucket,
        IconType.Joint_Rotate_Up_Down or IconType.Joint_Rotate_Left_Right or IconType.Bed_Up_Down => KrText.hud_MovesTilt,
        IconType.Joint_Move_Backward_Forward or IconType.Joint_Move_Forward_Backward or IconType.Blade_Backward_Foward
            or IconType.Fork_Backward_Forward => KrText.hud_MovesPush,
        IconType.DrillingRig_Tracks_Left_Right => KrText.hud_MovesTracks,
        IconType.Ripper_Up_Down => KrText.toggleRipper,
        _ => KrText.hud_MovesLift,
    };
}
