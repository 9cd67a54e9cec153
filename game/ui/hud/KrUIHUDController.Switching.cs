using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

// Changes between driving and working. A machine that still rolls out does it as soon as it stands.
public partial class KrUIHUDController
{
    /// <summary>Seconds for which the player's wish is remembered.</summary>
    private const double RollingOut = 2;

    /// <summary>The machine that is to change as soon as it stands.</summary>
    private KrMachine? rollingMachine;
    private double toldAt;

    private void SwitchState()
    {
        rollingMachine = null;
        if (KrMachineManager.CurrentMachine is not { } machine || !machine || !machine.HasMultipleStates()) return;
        if (!machine.IsDriving)
        {
            machine.CycleThroughMachineStates();
            return;
        }
        rollingMachine = machine;
        toldAt = Clock.Now + RollingOut;
    }

    private void SwitchWhenStopped()
    {
        if (!rollingMachine) return;
        KrMachine machine = rollingMachine;
        bool isLeft = machine != KrMachineManager.CurrentMachine;
        if (!isLeft && machine.IsDriving && Clock.Now < toldAt) return;
        rollingMachine = null;
        if (isLeft) return;
        if (machine.IsDriving) KrUIWindowController.ShowMessageWindow(KrText.hud_StopFirst, 2, StopFirstMessageID);
        else machine.CycleThroughMachineStates();
    }
}
