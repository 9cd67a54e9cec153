using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    /// <summary>
    /// The fleet's records: which machines are in the world, in store or lent. A new handler is made at every start and restart.
    /// </summary>
    public partial class MachineHandler(KrMachine.MachineData[] allMachines)
    {
        /// <summary>Machines in the world, in the order in which they came.</summary>
        public readonly List<KrMachine.MachineData> activeMachines = [];
        public readonly List<KrMachine.MachineData> storedMachines = [];

        /// <summary>The catalogue itself.</summary>
        public readonly KrMachine.MachineData[] allMachines = allMachines;
        public KrMachine? currentMachine;

        /// <summary>An id without an entry gives a new one that belongs to no catalogue.</summary>
        public KrMachine.MachineData GetMachineData(KrMachine.MachineID machineID)
        {
            if (machineID == KrMachine.MachineID.Undefined) Log.Error("MACHINE WAS NOT CORRECTLY'SET UP'-ed");
            return Find(machineID) ?? new KrMachine.MachineData { machineID = machineID };
        }

        private KrMachine.MachineData? Find(KrMachine.MachineID machineID) =>
            Array.Find(allMachines, entry => entry.machineID == machineID);

        [Unused]
        public KrMachine? GetActiveMachine(KrMachine.MachineID machineID) =>
            activeMachines.Find(entry => entry.machineID == machineID)?.machineInstance;

        public int ActiveMachinesCount() => allMachines.Count(static entry => entry.IsInstantiated);

        /// <summary>There is room in the world for one more.</summary>
        public bool CanSpawnNewMachine(bool showMessage)
        {
            if (ActiveMachinesCount() < MAX_MACHINE_COUNT) return true;
            if (showMessage)
                KrUIWindowController.ShowConfirmWindow(
                    KrText.maxMachinesExceededHeader.Translate(), KrText.maxMachinesExceededText.Translate(MAX_MACHINE_COUNT), null);
            return false;
        }

        /// <summary>Gives the player all models of a stage, for tests of the game. None stands for all stages.</summary>
        public void BuyAllMachines(KrEVOStage stage)
        {
            foreach (KrMachine.MachineData entry in allMachines)
                if (entry.machineExistence == KrMachineExistence.None && !entry.locationBoundMachine && !entry.isHidden
                    && (stage == KrEVOStage.None || entry.unlockStage == stage)) KeepInStore(entry);
        }

        private void KeepInStore(KrMachine.MachineData entry)
        {
            entry.machineInstance = null;
            entry.machineExistence = KrMachineExistence.Stored;
            storedMachines.AddIfNotContained(entry);
        }
    }
}
