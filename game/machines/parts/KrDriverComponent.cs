namespace Kr.MachineSystem;

/// <summary>The driver, who is seen only while the machine is in use. On consoles he stays as the template has him.</summary>
public partial class KrDriverComponent : KrMachineComponent
{
    private MeshRenderer? rend;

    public override void InitComponent()
    {
        rend = Get<MeshRenderer>();
        ShowDriver(false);
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) =>
        ShowDriver((newState & machineState) != 0);

    public void ShowDriver(bool value)
    {
        if (rend && !KrAdministration.IsConsole) rend.Enabled = value;
    }
}
