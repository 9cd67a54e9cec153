using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// A machine that lies on its side, doesn't come out of a pit or pushes against a fence tells its driver what helps.
public abstract partial class KrMachine
{
    private const int FallenMessageID = -81;

    /// <summary>Seconds that it has to lie there, and until it says so again.</summary>
    private const float FallenPatience = 1.5f, FallenReminder = 10;

    private double tellsFallenAt;

    private void TellWhatHelps()
    {
        bool isStuck = machineController && machineController.IsStuck;
        if (!HasFallenOver && !isStuck || KrMachineManager.CurrentMachine != this)
        {
            tellsFallenAt = Clock.Now + FallenPatience;
            return;
        }
        if (Clock.Now < tellsFallenAt) return;
        tellsFallenAt = Clock.Now + FallenReminder;
        string key = KrInputManager.IsControllerActive ? "X" : Keyboard.NameOf(KrInputManager.KeyMachineMenu);
        KrText advice = HasFallenOver ? KrText.hud_FallenOver
            : machineController!.MissesRamps ? KrText.hud_MissesRamps
            : machineController.IsBarred ? KrText.hud_InTheWay
            : KrText.hud_Stuck;
        KrUIWindowController.ShowMessageWindow(advice.Translate(key, KrText.resetMachine.Translate()), 5, FallenMessageID);
    }
}
