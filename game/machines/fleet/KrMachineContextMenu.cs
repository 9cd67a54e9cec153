using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>What the player can do with a machine, as a ring of buttons around it.</summary>
public partial class KrMachineContextMenu : KrMachineComponent, IKrContextMenu
{
    public Collider[] ContextColliders => machine.contextColliders;
}
