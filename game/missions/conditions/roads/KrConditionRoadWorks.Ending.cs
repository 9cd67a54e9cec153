/*
 * Handles how a roadworks section ends, is cleared away and is saved. On fulfilment the section is
 * brought to its target state and, if a finished road can be created from its template, replaced
 * by it, with the machines set on top. The finished road and the location outlast the condition
 * and go when the submission ends. The flag hasOptimizedRoad links these steps:
 * CreateOptimizedRoad sets it, and OnConditionEnd reads it to decide whether the built section is
 * removed.
 */
using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

// When the work is done, the rest of the section becomes what it was to be, or a finished road takes its place.
public sealed partial class KrConditionRoadWorks
{
    /// <summary>Metres above a machine from which the new road is looked for, and how far down.</summary>
    private const float LOOK_FROM = 1, LOOK_DOWN = 2;

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (roadParent) roadParent.SetMeshToState(targetRoadState);
        if (CreateOptimizedRoad())
        {
            ClearRoadInstance();
            if (location is { } place) PutMachinesOnRoad(place);
        }
        // Reached with a parent only if no finished road was created, since ClearRoadInstance has
        // set it to null otherwise.
        if (roadParent) roadParent.Clear();
    }

    private bool CreateOptimizedRoad()
    {
        // Says that the template exists, not that the road was created: if creating fails, the
        // flag stays true while the method returns false.
        hasOptimizedRoad = optimizedRoadPath.Length > 0 && Resources.Exists<Template>(optimizedRoadPath);
        if (!hasOptimizedRoad) return false;
        // A road from an earlier call is removed first, so that two never lie on top of each
        // other.
        if (optimizedRoadObject) optimizedRoadObject.Destroy();
        optimizedRoadObject = Resources.Create(optimizedRoadPath, parent: Object);
        if (optimizedRoadObject) PutInPlace(optimizedRoadObject);
        return optimizedRoadObject;
    }

    private void PutMachinesOnRoad(KrLocation place)
    {
        Collider? road = optimizedRoadObject!.GetInChildren<Collider>();
        if (!road) return;
        // Walks a copy, so the location's list may change while machines are being moved.
        foreach (KrMachine.MachineData data in place.Machines.ToArray())
        {
            if (!data.IsInstantiated || KrMachineManager.Instance.GetMachine(data.machineID) is not { } machine || !machine) continue;
            Transform body = machine.MainTransform!;
            // With a machine at height 10 the ray starts at 11 and ends at 9, so a road surface up
            // to one metre above or below it is found. Without a hit the machine stays where it
            // is.
            Vector3 above = body.Position + new Vector3(0, LOOK_FROM, 0);
            // Only the new road's collider is tested, so other ground or machines in between do
            // not matter.
            if (road.Raycast(above, -Vector3.UnitY, out RayHit hit, LOOK_DOWN))
                machine.SetObject(hit.Point, body.Rotation, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        }
    }

    public void ClearRoadInstance()
    {
        if (roadParent) roadParent.Clear();
        roadParent = null;
        if (roadInstance) Mission.RemoveObjectConnection(roadInstance, removeObject: true, deleteObject: true, isEditorDelete: false);
        // Both references are null afterwards, so the method can be called again without effect.
        roadInstance = null;
    }

    public void ClearLocation()
    {
        if (location is not null && KrLocationManager.Instance) KrLocationManager.UnregisterLocation(location.uid);
        // Forgotten even when the manager is already gone and nothing can be unregistered.
        location = null;
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        // A restart removes the built section in any case. Otherwise it goes here only if there
        // was no template, as a created road has already replaced it on fulfilment.
        if (operation == KrMissionOperation.RestartSubmission || !hasOptimizedRoad) ClearRoadInstance();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        ClearLocation();
        ClearOptimizedRoad();
        yield return null;
    }

    private void ClearOptimizedRoad()
    {
        if (optimizedRoadObject) optimizedRoadObject.Destroy();
        optimizedRoadObject = null;
        hasOptimizedRoad = false;
    }

    public override void OnResetCondition()
    {
        if (roadParent) roadParent.ResetRoadParent();
    }

    /// <summary>Done when the game was saved: only the finished road comes back.</summary>
    public override void OnRestoreCondition(KrMissionConditionRestoreData data)
    {
        hasOptimizedRoad = false;
        // Outside an active submission no road is created and the flag stays false. Unlike on
        // fulfilment, the machines are not set on the road.
        if (Submission.State == KrSubmissionState.Active && CreateOptimizedRoad()) ClearRoadInstance();
    }

    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataRoadWorks();
        base.GetRestoreData(record);
        // The vertex states are saved only while the section still exists; after ClearRoadInstance
        // the record keeps its initial value.
        if (roadParent) record.vertexStates = roadParent.VertexState;
        return record;
    }
}
