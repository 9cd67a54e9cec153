/*
 * Creates the HUD and turns it on and off. Create puts the controller and its minimap on a new
 * canvas and returns the controller, which is from then on reached through Instance.
 * EnableController records the new state, switches the scene object and then fires the event that
 * tells listeners about it.
 */
using Kr.MachineSystem;

namespace Kr.UI;

// What the interface manager brings to the HUD.
public partial class KrUIHUDController
{
    /// <summary>The HUD is shown.</summary>
    public static bool HUDActive { get; private set; }

    public static KrUIHUDController Create()
    {
        SceneObject canvas = NewCanvas("HUD", KrUILayer.Hud, followsPlayersScale: true);
        Instance = canvas.Add<KrUIHUDController>();
        // Goes through Instance, so the line above must come first. The minimap has to be set
        // before Init, which calls it without a null check.
        Instance.minimap = canvas.AddChild<KrUIMinimap>("Minimap");
        return Instance;
    }

    public void EnableController(bool enable)
    {
        // Set before the event is fired, so a listener that reads it gets the new value.
        HUDActive = enable;
        Object.SetActive(enable);
        KrEvents.UIEvent.Fire(this, new(enable ? KrUIEventArgs.KrUIEventType.HUD_Enable : KrUIEventArgs.KrUIEventType.HUD_Disable));
    }

    public void StopController() { }

    public void InputModeChanged(bool controllerActive) { }

    public void OnMachineModeSwitched(KrMachineModeSwitchedArgs args) { }

    public void OnMachineConnected(KrMachineConnectedArgs args) { }

    public void RegisterFillState(IKrFillState provider, Transform target) { }

    public void UnregisterFillState(IKrFillState provider) { }

    public void RegisterMachineCondition(KrMachine machine, Transform target) { }

    public void UnregisterMachineCondition(KrMachine machine) { }

    public void RegisterProgress(int id, Transform target, float progress, KrSprite sprite, float backgroundAlpha, float iconAlpha, float progressAlpha) { }

    public void UnregisterProgress(int id) { }

    public void UpdateProfileProgress(float currentProgress, int level) { }

    public void UpdateParagonProgress(float currentProgress) { }
}
