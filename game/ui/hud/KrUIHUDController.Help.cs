using Kr.MachineSystem;

namespace Kr.UI;

// Lines that tell which gamepad button does what now; only consoles show them.
public partial class KrUIHUDController
{
    /// <summary>False when no such line was shown.</summary>
    public static bool RemoveHelpItem(KrUIHUDHelpController.HelpType type) => false;

    /// <summary>Tells the player of the location on which the machine stands.</summary>
    public static void CheckLocationHelpItem(KrMachine.MachineData machineData, KrUIHUDHelpController.HelpType helpType, KrMenuControllerButtons button) { }
}
