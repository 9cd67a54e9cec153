using System.Collections;
using Kr.UI;

namespace Kr.MachineSystem;

// Going from one machine to another.
public partial class KrMachineManager
{
    private const int SwitchMessageID = -2;

    /// <summary>
    /// False when the player may not leave the present machine or enter the next one, and then tells why. A far machine is reached behind
    /// the loading screen. The callback runs after the change.
    /// </summary>
    public bool SwitchMachine(KrMachine nextMachine, bool skipExitCheck, bool skipLoadingscreen, Action? unloadMachineCallback)
    {
        KrMachine? current = machineHandler.currentMachine;
        if (!nextMachine || nextMachine == current) return false; // a lent one may have gone while the list was open
        if (!skipExitCheck && !MaySwitch(current, nextMachine)) return false;
        if (skipLoadingscreen || !current || DistanceTo(nextMachine) < SKIP_LOADING_SCREEN_DISTANCE)
        {
            SwitchMachineInstant(nextMachine);
            unloadMachineCallback?.Invoke();
            return true;
        }
        if (nextMachine.MachineType != KrMachineType.Stationary) nextMachine.GenerateFallBarrier();
        KrUILoadingScreenController.OpenLoadingScreen(SwitchBehindLoadingScreen(nextMachine, unloadMachineCallback),
            nextMachine.ClearfallBarrier, failedCallback: null, waitForTileLoading: true,
            KrUILoadingScreenController.ScreenType.Tip | KrUILoadingScreenController.ScreenType.Black, instantBlack: false);
        return true;
    }

    /// <summary>In a menu nobody can brake or wait for legs, so the machine that is left comes to rest by itself.</summary>
    private static bool MaySwitch(KrMachine? current, KrMachine next)
    {
        if (!next.CanEnterMachine()) return Refuse(next);
        if (!current) return true;
        current.TakeLegsIn();
        if (!current.CanExitOnceHalted()) return Refuse(current);
        current.Halt();
        return true;

        static bool Refuse(KrMachine machine)
        {
            KrUIWindowController.ShowMessageWindow(machine.ErrorMessageMachineSwitch, 2, SwitchMessageID, true);
            return false;
        }
    }

    /// <summary>Metres from the player's machine.</summary>
    private float DistanceTo(KrMachine machine) =>
        machineHandler.currentMachine is { } current && current ? Vector3.Distance(current.GetPosition(), machine.GetPosition()) : 0;

    private IEnumerator SwitchBehindLoadingScreen(KrMachine nextMachine, Action? unloadMachineCallback)
    {
        if (nextMachine) SwitchMachineInstant(nextMachine);
        unloadMachineCallback?.Invoke();
        yield return null;
    }

    public void SwitchMachineInstant(KrMachine nextMachine)
    {
        if (nextMachine.IsInAutoPilotMode) nextMachine.DeactivateAutoPilot();
        KrMachine? previous = machineHandler.currentMachine;
        if (previous) previous.DeactivateMachine();
        machineHandler.currentMachine = nextMachine;
        nextMachine.ActivateMachine();
        KrEvents.MachineSwitched.Fire(this, new KrMachineSwitchedArgs(previous, nextMachine));
    }

    /// <summary>To the player's next machine. Trailers are passed over.</summary>
    public void SwitchToNextMachine(bool skipExitCheck, bool skipLoadingscreen)
    {
        int current = ActiveMachineData.FindIndex(machine => machine.machineInstance == machineHandler.currentMachine);
        int next = GetNextMachineIndex(current);
        if (next != current) SwitchMachine(ActiveMachineData[next].machineInstance!, skipExitCheck, skipLoadingscreen, null);
    }

    /// <summary>The present one when there is no other.</summary>
    public int GetNextMachineIndex(int currentMachineIndex)
    {
        for (int step = 1; step <= ActiveMachineData.Count; step++)
        {
            int next = (currentMachineIndex + step) % ActiveMachineData.Count;
            if (IsInTurn(ActiveMachineData[next])) return next;
        }
        return currentMachineIndex;
    }

    private static bool IsInTurn(KrMachine.MachineData machine) =>
        machine.IsDrivable && machine.machineInstance && !machine.machineInstance.disabled;
}
