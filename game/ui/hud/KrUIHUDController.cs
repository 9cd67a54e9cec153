using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>What the player sees over the world while driving and working.</summary>
public partial class KrUIHUDController : KrUIRootElement
{
    public KrUIMinimap? minimap;
    public KrUISpeed? speedDisplay;

    public static KrUIHUDController? Instance { get; private set; }

    /// <summary>Shows the gamepad's sign, bright while a gamepad is in use.</summary>
    public void SetControllerIndicator(bool imageActive, bool controllerActive) { }

    public void FadeHUD(bool visible, bool instant) { }

    /// <summary>Shows on the camera's button which view is in use.</summary>
    public void UpdateCameraIcon(KrCameraTarget target) { }

    /// <summary>Leaves only the sticks that move a free camera.</summary>
    public void SetupFPSCameraControl() { }

    /// <summary>Shows on the touch controls that an axis has no effect now.</summary>
    public void BlockAxis(string axisName, bool block) { }

    /// <summary>False when no such line was shown.</summary>
    public static bool RemoveHelpItem(KrUIHUDHelpController.HelpType type) => false;

    /// <summary>Tells the player of the location on which the machine stands.</summary>
    public static void CheckLocationHelpItem(KrMachine.MachineData machineData, KrUIHUDHelpController.HelpType helpType, KrMenuControllerButtons button) { }

    /// <summary>Shows the controls of the machine as it is driven now.</summary>
    public static void RefreshControls() { }
}
