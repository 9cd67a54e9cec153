namespace Kr.UI;

public partial class KrUIWindowController
{
    public KrUIControllerOverviewWindow controllerOverviewWindow = null!;

    public static bool IsControllerOverviewActive => Instance && Instance.controllerOverviewWindow.IsOpen;

    /// <summary>The player is teaching a gamepad, whose buttons have no other use meanwhile.</summary>
    internal static bool IsGamepadTaught => IsControllerOverviewActive && Instance.controllerOverviewWindow.IsWizardActive
        && !Instance.controllerOverviewWindow.Wizard.AllStepsFinished();

    /// <summary>The player tries out his gamepad: a press only lights up, and keys and buttons choose nothing.</summary>
    internal static bool IsGamepadTried => IsControllerOverviewActive && !Instance.controllerOverviewWindow.IsWizardActive
        && KrControllerInputBehaviour.ConnectedDeviceID.Length > 0;

    /// <summary>Shows the player's gamepad, and lets an unknown one be taught.</summary>
    public static void ShowControllerOverviewWindow() => Queue(static windows => windows.controllerOverviewWindow, new());
}
