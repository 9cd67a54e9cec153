using Kr.MachineSystem;

namespace Kr;

/// <summary>The menu of a location.</summary>
public partial class KrLocationContextMenu : KrBehaviour
{
    public string locationUID = "";

    /// <summary>Machines that are lent out only on this location.</summary>
    public List<KrMachine.MachineID> LocationBoundMachines { get; } = [];
}
