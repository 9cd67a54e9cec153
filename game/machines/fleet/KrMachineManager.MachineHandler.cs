using System.Collections;
using Kr.Persistence;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    /// <summary>The books of the fleet; new ones at every start and restart.</summary>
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
            return Array.Find(allMachines, entry => entry.machineID == machineID) ?? new KrMachine.MachineData { machineID = machineID };
        }

        public KrMachine? GetActiveMachine(KrMachine.MachineID machineID) => throw new NotImplementedException();

        public int ActiveMachinesCount() => throw new NotImplementedException();

        public bool CanSpawnNewMachine(bool showMessage) => throw new NotImplementedException();

        public KrMachine.MachineData SpawnMachine(KrMachine.MachineID id, Vector3 position, Quaternion rotation, KrMachineExistence existence,
            KrMachinePersistence? record, bool ignoreOffset) => throw new NotImplementedException();

        public KrMachine.MachineData SpawnMachine(KrMachinePersistence record, bool ignoreOffset) => throw new NotImplementedException();

        public IEnumerator DelayedSpawnFromMachineData(InitialMachineData[] initialMachineData) => throw new NotImplementedException();

        public IEnumerator DelayedSpawnFromMachineData(List<KrMachinePersistence> records) => throw new NotImplementedException();

        public void BuyAllMachines(KrEVOStage stage) => throw new NotImplementedException();

        public void UnloadMachine(KrMachine.MachineID id, MachineUnloadMode mode) => throw new NotImplementedException();

        public void UnloadAllMachines() => throw new NotImplementedException();

        public bool HasLoadedCargos(KrMachine.MachineData entry) => throw new NotImplementedException();

        public void InternalRepairMachine(KrMachine.MachineID machineID, float amount) => throw new NotImplementedException();
    }
}
