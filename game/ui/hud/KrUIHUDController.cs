using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>What the player sees over the world while driving and working.</summary>
public partial class KrUIHUDController : KrBehaviour
{
    public KrUIMinimap? minimap;

    public static KrUIHUDController? Instance { get; private set; }

    /// <summary>False when no such line was shown.</summary>
    public static bool RemoveHelpItem(KrUIHUDHelpController.HelpType type) => false;

    /// <summary>Tells the player of the location on which the machine stands.</summary>
    public static void CheckLocationHelpItem(KrMachine.MachineData machineData, KrUIHUDHelpController.HelpType helpType, KrMenuControllerButtons button) { }
}
