/*
 * Matches the controls on screen to what the hook can do: let go of its load, take the cargo it
 * has triggered, or neither. Connect and Release call UpdateInputMode once their state is set; it
 * then updates help lines on consoles, and a slider and an action button elsewhere.
 */
using Kr.Localization;
using Kr.UI;
using HelpType = Kr.UI.KrUIHUDHelpController.HelpType;

namespace Kr.MachineSystem;

// The controls that the hook needs now, and on consoles the lines that tell of them.
public partial class KrHookComponent
{
    public void ShowAction() => UpdateInputMode();

    /// <summary>Shows the controls that fit what the hook does now.</summary>
    public virtual void UpdateInputMode()
    {
        // A hook that isn't in use leaves the display as it is, since another part may be using
        // it.
        if (!machine.IsActive || !IsStateActive) return;
        bool isTriggered = triggeredCargo && triggeredCargo.IsTriggered;
        if (KrAdministration.IsConsole) UpdateHelp(isTriggered);
        else if (KrUIHUDController.Instance is { } hud)
        {
            if (rotateableHook) hud.SetupHorizontalSlider(HasConnectedCargo, setEnabled: HasConnectedCargo);
            // One button both takes and lets go, so either state is enough to enable it.
            bool isUsable = isTriggered || HasConnectedCargo;
            hud.SetupSpecialActionButton(isUsable, isUsable, KrMachineCategory.Hook);
        }
    }

    /// <summary>
    /// Each of the three cases removes the lines of the other two. Connecting, disconnecting and
    /// the location menu are all given button A, so a line left behind would promise a second
    /// action for it.
    /// </summary>
    private void UpdateHelp(bool isTriggered)
    {
        if (HasConnectedCargo)
        {
            KrUIHUDController.RemoveHelpItem(HelpType.ConnectCargo);
            KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
            KrUIHUDController.AddHelpItem(HelpType.DisconnectCargo, KrText.HUDHelpItems_Disconnect, KrMenuControllerButtons.A);
            KrUIHUDController.AddHelpItem(HelpType.RotateCargo, KrText.Controls_HookRotate, KrMenuControllerButtons.B,
                KrMenuControllerButtons.RightStick);
            return;
        }
        KrUIHUDController.RemoveHelpItem(HelpType.DisconnectCargo);
        KrUIHUDController.RemoveHelpItem(HelpType.RotateCargo);
        if (isTriggered)
        {
            KrUIHUDController.AddHelpItem(HelpType.ConnectCargo, KrText.HUDHelpItems_Connect, KrMenuControllerButtons.A);
            KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
            return;
        }
        KrUIHUDController.RemoveHelpItem(HelpType.ConnectCargo);
        KrUIHUDController.CheckLocationHelpItem(machine.data, HelpType.LocationMenu, KrMenuControllerButtons.A);
    }
}
