using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// A machine that lies on its side tells its driver how to get up.
public abstract partial class KrMachine
{
    private const int FallenMessageID = -81;

    /// <summary>Seconds that it has to lie there, and until it says so again.</summary>
    private const float FallenPatience = 1.5f, FallenReminder = 10;

    private double tellsFallenAt;

    private void TellHowToGetUp()
    {
        if (!HasFallenOver || KrMachineManager.CurrentMachine != this)
        {
            tellsFallenAt = Clock.Now + FallenPatience;
            return;
        }
        if (Clock.Now < tellsFallenAt) return;
        tellsFallenAt = Clock.Now + FallenReminder;
        string key = KrInputManager.IsControllerActive ? "X" : Keyboard.NameOf(KrInputManager.KeyMachineMenu);
        KrUIWindowController.ShowMessageWindow(KrText.hud_FallenOver.Translate(key, KrText.resetMachine.Translate()), 5, FallenMessageID);
    }
}
