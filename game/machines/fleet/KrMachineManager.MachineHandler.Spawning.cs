using System.Collections;
using Kr.Persistence;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    // Machines come into the world.
    public partial class MachineHandler
    {
        /// <summary>
        /// Makes a machine of its model's template. The middle of its footprint lies on the position unless the offset is ignored.
        /// Null, and a line in the log, when the model is unknown, has no template, or stands in the world already.
        /// </summary>
        public KrMachine.MachineData? SpawnMachine(KrMachine.MachineID id, Vector3 position, Quaternion rotation,
            KrMachineExistence existence, KrMachinePersistence? record, bool ignoreOffset)
        {
            if (Find(id) is not { } entry || entry.machineInstance)
            {
                Log.Error($"The machine {id} is not in the catalogue, or in the world already.");
                return null;
            }
            if (!ignoreOffset) position -= Vector3.Transform(new Vector3(0, 0, entry.triggerCenter.Z), rotation);
            KrMachine? machine = CreateFromTemplate(id, position, rotation);
            if (!machine) return null;

            storedMachines.Remove(entry);
            entry.machineExistence = existence;
            entry.machineInstance = machine;
            activeMachines.Add(entry);
            machine.data = entry;
            try { machine.Init(record); }
            catch (Exception e) { Log.Exception(e, machine); } // the fleet goes on with a machine that does not work fully
            return entry;
        }

        public KrMachine.MachineData? SpawnMachine(KrMachinePersistence record, bool ignoreOffset) =>
            SpawnMachine(record.machineID, record.mainPosition, record.mainRotation, record.existence, record, ignoreOffset);

        private static string PathOf(KrMachine.MachineID id) => "KrVehicles/" + id;

        private static KrMachine? CreateFromTemplate(KrMachine.MachineID id, Vector3 position, Quaternion rotation)
        {
            SceneObject? created = Resources.Create(PathOf(id), position, rotation, MachineParent);
            if (!created) return null;
            if (created.Get<KrMachine>() is { } machine) return machine;
            Log.Error($"The template of {id} has no machine at its root.", created);
            created.Destroy();
            return null;
        }

        /// <summary>Goes through machines that are to be made, while the model of the next one is being loaded.</summary>
        private static IEnumerable<T> WithModelsAhead<T>(IReadOnlyList<T> machines, Func<T, KrMachine.MachineID> idOf,
            Func<T, bool> isStored)
        {
            for (int i = 0; i < machines.Count; i++)
            {
                if (i + 1 < machines.Count && !isStored(machines[i + 1])) Instance.loadModelAhead?.Invoke(idOf(machines[i + 1]));
                yield return machines[i];
            }
        }

        /// <summary>The first machines of a company, one in each frame.</summary>
        public IEnumerator DelayedSpawnFromMachineData(InitialMachineData[] initialMachineData)
        {
            foreach (InitialMachineData start in WithModelsAhead(initialMachineData, static start => start.machineID,
                static start => start.posType == PositionType.Storage))
            {
                if (start.posType != PositionType.Storage) PlaceStartMachine(start);
                else if (Find(start.machineID) is { machineExistence: KrMachineExistence.None } entry) KeepInStore(entry);
                yield return null;
            }
            currentMachine = (activeMachines.Find(static entry => entry.IsDrivable) ?? activeMachines.FirstOrDefault())?.machineInstance;
        }

        /// <summary>A machine without a place waits in store.</summary>
        private void PlaceStartMachine(InitialMachineData start)
        {
            if (Find(start.machineID) is not { } entry || !Resources.Exists<Template>(PathOf(start.machineID))) return;
            var footprint = new KrBounds(entry.triggerSize, entry.triggerCenter);
            bool isPlaced = start.posType switch
            {
                PositionType.Location => PutOnLocation(entry, KrMachineExistence.Purchased, start.locationID),
                PositionType.NextJumpPointToPosition => PutAt(entry, KrMachineExistence.Purchased,
                    KrLocationManager.Instance.GetFreeGlobalJumpPoint(footprint, start.machineID, start.pos), SetObjectParams.None),
                _ => PutAt(entry, KrMachineExistence.Purchased, new KrPoint(start.pos, Turn.Euler(start.rot)), SetObjectParams.None),
            };
            if (!isPlaced && !entry.machineInstance) KeepInStore(entry);
        }

        /// <summary>The company's machines as they were saved, one in each frame. The player sits in the one left last.</summary>
        public IEnumerator DelayedSpawnFromMachineData(List<KrMachinePersistence> records)
        {
            KrMachine.MachineData? current = null;
            bool isActiveFound = false;
            foreach (KrMachinePersistence record in WithModelsAhead(records, static record => record.machineID,
                static record => record.existence == KrMachineExistence.Stored))
            {
                if (record.existence == KrMachineExistence.None) continue;
                if (Find(record.machineID) is not { machineExistence: KrMachineExistence.None } entry)
                {
                    Log.Warning($"The saved machine {record.machineID} is unknown or there already, and is left out.");
                    continue;
                }
                if (record.existence == KrMachineExistence.Stored || !Restore(record))
                {
                    if (record.existence is not (KrMachineExistence.Stored or KrMachineExistence.Purchased))
                    {
                        Log.Warning($"The machine {record.machineID} was only lent and cannot be made: it has gone back.");
                        continue;
                    }
                    entry.OnRestore(record);
                    KeepInStore(entry);
                    continue;
                }
                if (entry.IsDrivable && (record.isActive || !isActiveFound))
                {
                    current = entry;
                    isActiveFound = record.isActive;
                }
                yield return null;
            }
            currentMachine = current?.machineInstance;
            records.ForEach(WarnOfLostCouplings);
        }

        /// <summary>Of two coupled machines the last one back joins both: only when all are back it shows who is missing.</summary>
        private void WarnOfLostCouplings(KrMachinePersistence record)
        {
            KrMachine? machine = Find(record.machineID)?.machineInstance;
            foreach ((uint uid, KrMachineComponentPersistence part) in record.componentsData)
            {
                if (part is not KrMachineCouplingPersistence { connectedMachineID: not KrMachine.MachineID.Undefined } saved) continue;
                if (machine && machine.GetMachineComponent(uid) is KrMachineCoupling { IsConnected: true }) continue;
                Log.Warning($"{record.machineID} was saved coupled to {saved.connectedMachineID}, but now its coupling holds nothing.");
            }
        }

        /// <summary>False when the machine cannot be made: then it waits in store instead of being lost.</summary>
        private bool Restore(KrMachinePersistence record)
        {
            if (record.mainPosition.IsNaN())
            {
                Log.Warning("MachineData.MainPosition isNaN. Will be set to a valid value");
                record.mainPosition = Vector3.Zero;
            }
            if (!(record.mainRotation.LengthSquared() > 0.5f)) record.mainRotation = Quaternion.Identity;
            if (SpawnMachine(record, ignoreOffset: true) is not { } entry) return false;
            if (record.mainPosition.IsZero()) entry.machineInstance!.ResetToHomebase();
            return true;
        }
    }
}
