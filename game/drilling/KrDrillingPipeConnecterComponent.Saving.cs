/*
 * Carries a drilling pipe held by the rig through saving and loading. OnStore copies the pipe's
 * identity, place and mission data into the component's record. OnRestore starts TakeAgain only if
 * that record says a pipe was held and a cargo manager exists. A frame later TakeAgain registers
 * the pipe with the manager, finds its object by UID and connects it again.
 */
using System.Collections;
using Kr.Persistence;

namespace Kr.MachineSystem;

// The pipe is saved with the rig that holds it.
public partial class KrDrillingPipeConnecterComponent
{
    public override void OnStore()
    {
        var record = new KrDrillingPipeConnecterComponentPersistence { isConnected = cargoConnected && ConnectedCargo };
        componentData = record;
        base.OnStore();
        // Without a pipe the record keeps isConnected false, and OnRestore then starts nothing.
        if (!record.isConnected) return;
        KrCargoObject pipe = ConnectedCargo!;
        record.cargoID = pipe.cargoID;
        record.cargoUID = pipe.CargoUID;
        record.worldPosition = pipe.Transform.Position;
        record.worldRotation = pipe.Transform.Rotation;
        // Mission ties come from the cargo's data, so the pipe registered after loading has the
        // same mission as before.
        KrCargoPersistence known = pipe.cargoRef.data;
        record.isMissionObject = known.isMissionObject;
        record.missionID = known.missionID;
        record.missionStructureUID = known.missionStructureUID;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is KrDrillingPipeConnecterComponentPersistence { isConnected: true } record && KrCargoManager.Instance)
            StartRoutine(TakeAgain(record));
    }

    /// <summary>By the next frame all parts of the rig have come back to where they were.</summary>
    private IEnumerator TakeAgain(KrDrillingPipeConnecterComponentPersistence record)
    {
        yield return null;
        KrCargoManager manager = KrCargoManager.Instance;
        manager.AddFromPersistence(new KrCargoPersistence
        {
            cargoID = record.cargoID,
            cargoUID = record.cargoUID,
            currentPosition = record.worldPosition,
            currentRotation = record.worldRotation,
            isInstantiated = true,
            isMissionObject = record.isMissionObject,
            missionID = record.missionID,
            missionStructureUID = record.missionStructureUID,
        }, manager.CargoParent, isLoaded: false);
        // Null if the manager knows no such UID or has no object for it; the rig then stays
        // without a pipe.
        KrCargoObject? pipe = manager.GetCargoByUID(record.cargoUID)?.obj;
        if (!pipe)
        {
            Log.Error($"The pipe {record.cargoUID} that hung on {machine.data.machineID} is gone.", Object);
            yield break;
        }
        pipe.SetForceStatic(true);
        SetTriggeredCargo(pipe);
        Internal_Connect(pipe);
        timeToCome = 0; // the drive is there already
    }
}
