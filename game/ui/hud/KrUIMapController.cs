/*
 * Creates the map's canvas and passes on the wishes to open or close it. OpenMap and CloseMap only
 * fire UI events and change nothing here themselves, while the gamepad's back button calls
 * KrUIManager.CloseMap directly.
 */
namespace Kr.UI;

/// <summary>The map screen.</summary>
public partial class KrUIMapController : KrUIRootElement
{
    public static KrUIMapController Create() => NewCanvas("Map", KrUILayer.Map).Add<KrUIMapController>();

    public KrUIButton? buttonClose;

    public KrUIButton? CloseButton => buttonClose;

    /// <summary>True if the map has a page to show.</summary>
    public bool HasPage => Object.UiRect.ChildCount > 0;

    public void OpenMap() => KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.Map_Open));

    public void CloseMap() => KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.Map_Close));

    public void OnControllerBackButton(KrInputManager.ButtonState state)
    {
        // Acts on release only, so one press closes the map once.
        if (state == KrInputManager.ButtonState.Up) KrUIManager.CloseMap(fadeToBlack: true, counterEnableHUD: true, playSound: true);
    }

    public void OnControllerFilterButton() { }
}
