using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

// Changes between driving and working. A machine that still rolls does it as soon as it stands.
public partial class KrUIHUDController
{
    /// <summary>Seconds after which who still rolls is told to stop, and for which his wish is remembered.</summary>
    private const double RollingOut = 0.5, Remembered = 4;

    /// <summary>The machine that is to change as soon as it stands, and since when.</summary>
    private KrMachine? rollingMachine;
    private double wishedAt;
    private bool isToldToStop;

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
        wishedAt = Clock.Now;
        isToldToStop = false;
    }

    private void SwitchWhenStopped()
    {
        if (!rollingMachine) return;
        KrMachine machine = rollingMachine;
        bool isPast = Clock.Now > wishedAt + Remembered || KrUIWindowController.IsBlack;
        if (isPast || machine != KrMachineManager.CurrentMachine) rollingMachine = null;
        else if (!machine.IsDriving)
        {
            rollingMachine = null;
            machine.CycleThroughMachineStates();
        }
        else if (!isToldToStop && Clock.Now > wishedAt + RollingOut)
        {
            isToldToStop = true;
            KrUIWindowController.ShowMessageWindow(KrText.hud_StopFirst, 2, StopFirstMessageID);
        }
    }
}
