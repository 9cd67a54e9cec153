using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// A machine that lies on its side, doesn't come out of a pit or pushes against a fence tells its driver what helps.
public abstract partial class KrMachine
{
    private const int FallenMessageID = -81;

    /// <summary>Seconds that it has to lie there, and until it says so again.</summary>
    private const float FallenPatience = 1.5f, FallenReminder = 10;

    /// <summary>Km/h at which it has got away.</summary>
    private const float Drives = 3;

    /// <summary>Seconds for which a player who follows the advice isn't asked whether he means it.</summary>
    private const float AdviceHolds = 15;

    /// <summary>Seconds for which the advice holds once the driver has let go.</summary>
    private const float LetsGo = 0.5f;

    private double lastUpright, lastHelpless = double.NegativeInfinity, tellsAgainAt;
    private KrUIMessageWindow.KrUIMessageWindowData? advice;

    /// <summary>That is what the advice is for.</summary>
    private bool tellsFallen;

    /// <summary>The driver has just been told to set the machine upright.</summary>
    public bool IsToBeReset => Clock.Now < lastHelpless + AdviceHolds;

    private void TellWhatHelps()
    {
        bool isStuck = machineController && machineController.IsStuck;
        if (!HasFallenOver) lastUpright = Clock.Now;
        bool lies = Clock.Now > lastUpright + FallenPatience;
        if (!lies && !isStuck || KrMachineManager.CurrentMachine != this)
        {
            if (advice is not null && (tellsFallen ? !HasFallenOver : AbsCurrentSpeed > Drives)) TakeAdviceBack();
            return;
        }
        lastHelpless = Clock.Now;
        bool isTold = Clock.Now < tellsAgainAt || advice is not null && KrUIWindowController.Has(advice);
        if (isTold && tellsFallen == lies) return;
        tellsAgainAt = Clock.Now + FallenReminder;
        string key = KrInputManager.IsControllerActive ? "X" : Keyboard.NameOf(KrInputManager.KeyMachineMenu);
        tellsFallen = lies;
        KrText help = tellsFallen ? KrText.hud_FallenOver
            : machineController!.MissesRamps ? KrText.hud_MissesRamps
            : machineController.IsBarred ? KrText.hud_InTheWay
            : HasBladeInGround ? KrText.hud_BladeHolds
            : KrText.hud_Stuck;
        advice = new(help.Translate(key, KrText.resetMachine.Translate()), 5, FallenMessageID)
        {
            isStillSo = () => Clock.Now < lastHelpless + LetsGo,
        };
        KrUIWindowController.ShowMessageWindow(advice);
    }

    private bool HasBladeInGround =>
        Array.Exists(machineComponents, static part => part is KrFlattenComponent { holdsLevel: true, CanMove: true, Height: < 0 });

    private void TakeAdviceBack()
    {
        KrUIWindowController.TakeBack(advice!);
        advice = null;
        tellsAgainAt = 0;
    }
}
