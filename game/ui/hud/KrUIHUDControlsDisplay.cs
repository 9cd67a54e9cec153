using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>What the gamepad's buttons do in the present machine.</summary>
public sealed class KrUIHUDControlsDisplay : Component
{
    public void SetupMachineControls(KrMachine.MachineID id) { }
}
