using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using MachineData = Kr.MachineSystem.KrMachine.MachineData;

namespace Kr;

// Cranes come and go.
public partial class KrCraneArea
{
    private const string Store = "HomebaseEVO1";

    private static KrMachineManager Machines => KrMachineManager.Instance;

    /// <summary>Sets up one of the player's cranes, or removes the one that stands here.</summary>
    public void SpawnCrane(KrMachine.MachineID machineId)
    {
        if (Occupied)
        {
            ClearMachine();
            return;
        }
        if (Location is null || !IsEmpty(Location)) return;
        CalculatePossibleMachines();
        if (!AllowedMachines.Contains(machineId)) return;
        MachineData crane = Machines.GetMachineData(machineId);
        bool isStored = crane.machineExistence == KrMachineExistence.Stored;
        if (isStored && !Machines.SpawnStoredMachine(machineId, Store, overrideMaxMachineCounter: false, instant: true)) return;
        Place(Machines.GetMachineData(machineId));
    }

    /// <summary>Tells the player what is in the way.</summary>
    private static bool IsEmpty(KrLocation place)
    {
        if (place.Cargos.Count > 0) KrUIWindowController.ShowMessageWindow(KrText.clearCraneAreaCargos, 2);
        else if (place.Machines.Count > 0) KrUIWindowController.ShowMessageWindow(KrText.clearCraneAreaMachines, 2);
        else return true;
        return false;
    }

    /// <summary>Takes a crane that is in the world already. False when it does not fit.</summary>
    public bool AddMachineAsCraneAreaMachine(MachineData data)
    {
        if (!data.IsInstantiated || Occupied || Location is null || Location.Machines.Count > 0 || Location.Cargos.Count > 0) return false;
        CalculatePossibleMachines();
        if (!AllowedMachines.Contains(data.machineID)) return false;
        Place(data);
        return true;
    }

    private void Place(MachineData crane)
    {
        if (!crane.machineInstance) return;
        CurrentMachine = crane;
        crane.machineInstance.SetObject(CenterPoint, SetObjectParams.ClearResetStore, ResetObjectType.SetPosition);
    }

    /// <summary>What the crew has built between two steps may stand where the hook hung, so it is up at the jib again.</summary>
    private void FreeHook()
    {
        if (CurrentMachine is not { machineInstance: var crane } || !crane) return;
        KrHookComponent? hook = crane.GetInChildren<KrHookComponent>();
        if (hook && !hook.HasConnectedCargo) Place(CurrentMachine);
    }

    /// <summary>Removes the crane: a rented one goes back to the trader, a lent one vanishes, all others go into store.</summary>
    public void ClearMachine()
    {
        if (CurrentMachine is null) return;
        MachineData crane = Machines.GetMachineData(CurrentMachine.machineID);
        CurrentMachine = null;
        if (KrMachineManager.CurrentMachineID == crane.machineID) LeaveCrane(crane.machineID);
        MachineUnloadMode mode = crane.machineExistence switch
        {
            KrMachineExistence.Rented => MachineUnloadMode.Restitute,
            KrMachineExistence.Temporary => MachineUnloadMode.Destroy,
            _ => MachineUnloadMode.Store,
        };
        Machines.UnloadMachine(crane.machineID, mode, out _, KrMachine.UnloadTime.EndOfFrame);
    }

    /// <summary>Back to the machine with which the player began, if it is still there.</summary>
    private void LeaveCrane(KrMachine.MachineID crane)
    {
        KrMachine.MachineID first = mission ? mission.machineActiveOnStart : KrMachine.MachineID.Undefined;
        KrMachine? before = first == KrMachine.MachineID.Undefined || first == crane ? null : Machines.GetMachine(first);
        if (before) Machines.SwitchMachine(before, skipExitCheck: true, skipLoadingscreen: true, null);
        else Machines.SwitchToNextMachine(skipExitCheck: true, skipLoadingscreen: true);
    }
}
