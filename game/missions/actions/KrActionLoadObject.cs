/*
 * Creates one thing for each entry of the parallel lists and removes it when its lifespan is over.
 * DoAction first clears what an earlier run left, then hands each entry to LoadCargo, which
 * remembers a uid, or to LoadObject, which remembers the scene object. The hooks for the end of
 * condition, step and mission compare the lifespan with their own stage and call DeleteObjects,
 * which empties both lists, so a later hook finds nothing left to do. On restore, cargo is only
 * looked up again, while static things are created anew.
 */
using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Puts things on the site: cargo that the player can move, or what only stands there.</summary>
public sealed class KrActionLoadObject : KrMissionAction
{
    /// <summary>
    /// The hooks compare this with &lt;= and &gt;=, so the numeric order of the enum's values
    /// matters, not just their names.
    /// </summary>
    public KrMissionObjectLifespan lifespan = KrMissionObjectLifespan.SubmissionEnd;

    /// <summary>The things are cargo.</summary>
    public bool dynamicObjects;

    /// <summary>The things show in red where all that can be used shows in colour.</summary>
    [Unused] public bool addToHighlightControl;

    /// <summary>How full the cargo is that can hold something.</summary>
    public float fillState;

    /// <summary>The poses are some in the world, not in this object's space.</summary>
    public bool useWorldPosition;
    public bool removeColliders;
    [Unused] public bool setCustomLayer;
    [Unused] public KrLayer customLayer;

    /// <summary>One entry for each thing in each of these. The uids are those by which the mission knows the things.</summary>
    public List<string> templatePaths = [];
    /// <summary>
    /// This list, positions and rotations are read at the index of templatePaths, so each needs at
    /// least as many entries; a shorter one throws while loading.
    /// </summary>
    public List<string> guids = [];
    public List<Vector3> positions = [];
    public List<Quaternion> rotations = [];

    private readonly List<SceneObject> loadedObjects = [];
    /// <summary>
    /// Not readonly, because OnRestore replaces it with the list from the cargo manager.
    /// </summary>
    private List<string> loadedCargoObjects = [];

    public override string InfoText => guids.Count + " Objects";

    public override IEnumerator DoAction()
    {
        // Without this a second run would create things under uids that are still in use.
        DeleteObjects();
        for (int i = 0; i < templatePaths.Count; i++)
        {
            KrPoint pose = PoseOf(i);
            if (dynamicObjects) LoadCargo(i, pose);
            else LoadObject(i, pose);
        }
        yield break;
    }

    /// <summary>
    /// For example, with this object at (10, 0, 0), unrotated and unscaled, a stored (2, 0, 0)
    /// becomes (12, 0, 0) in the world; with useWorldPosition it stays (2, 0, 0).
    /// </summary>
    internal KrPoint PoseOf(int thing) => useWorldPosition ? new(positions[thing], rotations[thing])
        : new(Transform.ToWorldPoint(positions[thing]), Transform.Rotation * rotations[thing]);

    private void LoadCargo(int i, KrPoint pose)
    {
        string cargoID = CargoOf(i);
        if (ParentCondition && KrRoomForWork.IsOnGround(pose.position))
            KrRoomForWork.Make(ParentCondition, [KrWorkAhead.AreaOf(cargoID, pose)]);
        KrCargoManager.Instance.InstantiateCargoObject(cargoID, pose.position, pose.rotation, guids[i], UID, MissionID, fillState);
        loadedCargoObjects.Add(guids[i]);
        Note("Loaded dynamic cargo object", i);
    }

    private void LoadObject(int i, KrPoint pose)
    {
        SceneObject? thing = Resources.Exists<Template>(templatePaths[i])
            ? Resources.Create(templatePaths[i], pose.position, pose.rotation)
            : null;
        // A missing template costs only its own entry: the error is logged and DoAction goes on
        // with the next.
        if (!thing)
        {
            Log.Error($"{DebugHeader}Could not find object '{templatePaths[i]}'.");
            return;
        }
        KrCargoObject? cargo = thing.Get<KrCargoObject>();
        // The manager's data for this cargoID comes first; the data on the object itself serves
        // only where the manager returns null.
        if (cargo) KrCargoManager.Instance.SetStaticObject(cargo, KrCargoManager.Instance.GetCargoData(cargo.cargoID) ?? cargo.data);
        // Needs the created thing, since its solids are measured, whereas LoadCargo can ask for
        // room beforehand from the cargo's ID and pose. Things that lose their colliders ask for
        // no room.
        if (!removeColliders && ParentCondition) KrRoomForWork.Make(ParentCondition, [.. KrRoomForWork.SolidsOf(thing)]);
        Mission.AddObjectConnection(thing, guids[i]);
        loadedObjects.Add(thing);
        // Triggers are kept; only colliders that would block something go.
        if (removeColliders)
            foreach (Collider collider in thing.GetAllInChildren<Collider>(includeInactive: true))
                if (!collider.IsTrigger) collider.Destroy();
        if (setCustomLayer)
            foreach (Transform part in thing.GetAllInChildren<Transform>(includeInactive: true)) part.Object.Layer = (int)customLayer;
        thing.Add<KrLoadActionObjectBlocker>();
        if (addToHighlightControl) Highlight(thing, isOn: true);
        Note("Loaded static object", i);
    }

    internal static void Highlight(SceneObject thing, bool isOn)
    {
        if (!KrVisualFxSystem.Instance) return;
        foreach (MeshRenderer part in thing.GetAllInChildren<MeshRenderer>(includeInactive: true))
            if (isOn) KrVisualFxSystem.Instance.RegisterHighlightMesh(part, KrHighlightControl.HighlightColor.Red);
            else KrVisualFxSystem.Instance.UnregisterHighlightMesh(part);
    }

    private void Note(string what, int i)
    {
        if (KrMissionManager.Instance.debugLoadDelete) Log.Info($"{DebugHeader}{what}. Path: '{templatePaths[i]}' | GUID {guids[i]}.");
    }

    private void DeleteObjects()
    {
        foreach (string uid in loadedCargoObjects)
        {
            // Only the connection is dropped here; the cargo manager destroys the cargo itself in
            // the next call.
            Mission.RemoveObjectConnection(uid, deleteObject: false);
            KrCargoManager.Instance.DestroyCargoObject(uid);
        }
        loadedCargoObjects.Clear();
        foreach (SceneObject thing in loadedObjects)
        {
            // Something else, such as KrActionDeleteObjects, may have removed the thing already.
            if (!thing) continue;
            if (addToHighlightControl) Highlight(thing, isOn: false);
            Mission.RemoveObjectConnection(thing, removeObject: true, deleteObject: true, isEditorDelete: false);
        }
        loadedObjects.Clear();
    }

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.ConditionFulfill) DeleteObjects();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (lifespan <= KrMissionObjectLifespan.ConditionEnd) DeleteObjects();
    }

    /// <summary>What is to stay for the mission is put there also when its step is skipped.</summary>
    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        // Must come before DeleteObjects: a piece counts as stored when its uid is no longer
        // found, and after the deletion that would hold for pieces still on the site, too.
        if (Mission.EndsForNothing(operation)) TakeBackStored();
        // The step was aborted before this action had its turn, so nothing has been loaded yet.
        bool isMissing = operation == KrMissionOperation.AbortSubmission && State == KrMissionActionState.Wait;
        if (isMissing && lifespan == KrMissionObjectLifespan.MissionEnd) yield return StartRoutine(DoAction());
        if (lifespan <= KrMissionObjectLifespan.SubmissionEnd) DeleteObjects();
    }

    /// <summary>Pieces that the player has put into his warehouse are the mission's until it is done.</summary>
    private void TakeBackStored()
    {
        if (!dynamicObjects || State != KrMissionActionState.Ended) return;
        for (int i = 0; i < guids.Count; i++)
        {
            string cargoID = CargoOf(i);
            KrCargoManager cargo = KrCargoManager.Instance;
            bool isStored = KrMissionManager.IsStorableMissionCargo(cargoID) && cargo.GetCargoByUID(guids[i]) is null;
            // The amount is read anew for each piece, so storage can't drop below zero: with two
            // pieces missing and one stored, the first takes it to 0 and the second is passed
            // over.
            if (isStored && cargo.GetStoredCargoAmount(cargoID) > 0) cargo.AddCargoToStorage(cargoID, -1);
        }
    }

    /// <summary>
    /// The part after the last slash: "a/b/Pipe" gives "Pipe". Without a slash LastIndexOf returns
    /// -1, so the whole path is taken.
    /// </summary>
    private string CargoOf(int thing) => templatePaths[thing][(templatePaths[thing].LastIndexOf('/') + 1)..];

    /// <summary>A mission that is only put aside finds its things again.</summary>
    public override void OnMissionEnd(KrMissionOperation operation)
    {
        if (lifespan != KrMissionObjectLifespan.KeepAlive && !Mission.IsPutAside) DeleteObjects();
    }

    /// <summary>
    /// Ignores the lifespan, so even KeepAlive things go.
    /// </summary>
    public override void OnResetAction() => DeleteObjects();

    public override IEnumerator OnRestore()
    {
        // Fetching the uids again lets DeleteObjects find this cargo later.
        if (dynamicObjects) loadedCargoObjects = KrCargoManager.Instance.GetMissionCargos(UID, MissionID);
        else if (IsStillThere) yield return StartRoutine(DoAction());
    }

    /// <summary>
    /// Once the step is over, only things meant to last until the mission's end or longer are put
    /// back. Before that it depends on the condition; ConditionEnd requires a parent condition.
    /// </summary>
    private bool IsStillThere => Submission.IsOver ? lifespan >= KrMissionObjectLifespan.MissionEnd : lifespan switch
    {
        KrMissionObjectLifespan.ConditionFulfill => IsParentActive,
        KrMissionObjectLifespan.ConditionEnd => !ParentCondition!.IsOver,
        _ => true,
    };
}
