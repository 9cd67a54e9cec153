using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// Changes the player's machine between driving and working. One that rolls out does it as soon as it stands; who drives on is told to
/// stop, and has to ask again.
/// </summary>
public sealed class StateSwitch
{
    /// <summary>Seconds for which a wish waits for the machine to stand.</summary>
    private const double RollingOut = 1;

    /// <summary>Seconds after such a change in which another press means the same: the player hasn't seen that he was heard.</summary>
    private const double SameWish = 1;

    private const int StopFirstMessageID = -21;

    private KrMachine? rolling, changed;
    private double wishedAt, changedAt = double.MinValue;

    /// <summary>The player has pressed the key or the button.</summary>
    public void Press()
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !machine.HasMultipleStates()) return;
        if (machine.IsDriving)
        {
            rolling = machine;
            wishedAt = Clock.Now;
        }
        else if (machine != changed || Clock.Now > changedAt + SameWish) machine.CycleThroughMachineStates();
    }

    /// <summary>To be called in each frame.</summary>
    public void Update()
    {
        if (!rolling) return;
        KrMachine machine = rolling;
        bool isTooLate = Clock.Now > wishedAt + RollingOut;
        if (machine.IsDriving && !isTooLate) return;
        rolling = null;
        if (machine != KrMachineManager.CurrentMachine || KrUIWindowController.IsBlack) return;
        if (machine.IsDriving)
        {
            KrUIWindowController.ShowMessageWindow(KrText.hud_StopFirst, 2, StopFirstMessageID);
            return;
        }
        changed = machine;
        changedAt = Clock.Now;
        machine.CycleThroughMachineStates();
    }
}
