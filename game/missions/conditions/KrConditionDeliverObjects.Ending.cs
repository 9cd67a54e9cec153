using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

// Whoever skips a delivery finds the pieces where they were wanted, and pays for those that were still to be bought.
public sealed partial class KrConditionDeliverObjects
{
    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        bool isSubmissionSkip = operation == KrMissionOperation.AbortSubmission;
        bool staysLonger = isSubmissionSkip
            ? lifespan > KrMissionObjectLifespan.SubmissionEnd
            : lifespan != KrMissionObjectLifespan.ConditionFulfill;
        if (staysLonger && (isSubmissionSkip || operation == KrMissionOperation.AbortCondition))
        {
            if (HasSlots) FulfillPosition();
            else FulfillPlace();
        }
        if (operation == KrMissionOperation.FinishCondition && objectSource == ObjectSource.Bought)
            KrAchievementManager.IncreaseAchievement(KrAchievements.CargosTransported, TotalAmount);
        if (lifespan == KrMissionObjectLifespan.ConditionFulfill) DestroyObjects();
    }

    private void FulfillPosition()
    {
        int[] open = State == KrMissionConditionState.Inactive || triggers.Count == 0 && connectedObjects.Count == 0
            ? [.. Enumerable.Range(0, cargoIDs.Count)] : [.. triggers.Select(static slot => slot.Index)];
        CloseSlots();
        foreach (int slot in open)
        {
            if (Submission.IsChosen && !RemoveCargo(cargoIDs[slot], objectSource)) Replace(cargoIDs[slot]);
            PlaceCopy(slot);
        }
    }

    private void Replace(string cargoID)
    {
        if (objectSource == ObjectSource.Loaded)
        {
            Log.Error(
                $"{DebugHeader}Could not find cargo object with id '{cargoID}' on ObjectSource '{objectSource}'. "
                + "This could be an error in the mission.");
            return;
        }
        Log.Info($"{DebugHeader}Buying cargo with id: {cargoID}");
        if (KrMissionCargo.FindEntry(cargoID) is { } entry)
            KrCargoManager.Instance.ChargePlayer(entry, 1, KrCargoManager.BuyCargoOption.ToWorldPosition, toGo: false);
    }

    /// <summary>Puts what was delivered into its slot. It costs nothing.</summary>
    private void PlaceCopy(int slot)
    {
        if (KrCargoManager.Instance.GetStaticObject(cargoIDs[slot]) is not { } copy || !copy) return;
        KrPoint pose = PoseOf(slot);
        copy.Transform.SetPose(pose.position, pose.rotation);
        KeepCopy(copy, guids[slot]);
    }

    internal void KeepCopy(SceneObject copy, string guid)
    {
        connectedObjects.AddIfNotContained(copy);
        Mission.AddObjectConnection(copy, guid);
        setPieces.Add(guid);
    }

    private void FulfillPlace()
    {
        if (cargoCounts.Length != cargoAmounts.Count) cargoCounts = new int[cargoAmounts.Count];
        KrLocation? place = location
            ?? (deliverMethod == DeliverMethod.Location ? KrMissionHelper.GetLocation(locationID, Mission) : Mission.location);
        for (int i = 0; i < cargoIDs.Count; i++)
        {
            int missing = cargoAmounts[i] - cargoCounts[i];
            if (missing <= 0) continue;
            if (objectSource == ObjectSource.Bought) Buy(cargoIDs[i], missing, place);
            else ReplaceLost(cargoIDs[i], BringOwn(cargoIDs[i], missing, place), place);
        }
        // What has just been bought lives as long as what the player would have brought.
        foreach (string uid in KrCargoManager.Instance.GetMissionCargos(UID, MissionID)) connectedCargoObjects.AddIfNotContained(uid);
    }

    /// <summary>The mission's pieces, wherever they are. Gives how many are still missing.</summary>
    private int BringOwn(string cargoID, int missing, KrLocation? place)
    {
        foreach (KrCargoManager.CargoRef cargo in KrCargoManager.Instance.GetAllMissionCargos(MissionID))
        {
            if (missing == 0) return 0;
            if (cargo.data.cargoID != cargoID || connectedCargoObjects.Contains(cargo.data.cargoUID)) continue;
            missing--;
            if (cargo.obj) cargo.obj.ForceDisconnect();
            cargo.ResetToLocation(place);
            connectedCargoObjects.Add(cargo.data.cargoUID);
        }
        return missing;
    }

    /// <summary>An area gets new ones for those that the mission no longer has. The player didn't order them and doesn't pay.</summary>
    private void ReplaceLost(string cargoID, int missing, KrLocation? place)
    {
        if (missing == 0 || deliverMethod != DeliverMethod.Area || place is null) return;
        KrCargoManager.Instance.BuyCargos(cargoID, missing, KrCargoManager.BuyCargoOption.ToLocation, place.uid, missionID: MissionID,
            missionActionUID: UID, calculateCosts: false);
    }

    /// <summary>
    /// To where they are wanted or, if there is no room, to the company's yard, to the merchant, or simply onto the site.
    /// </summary>
    private void Buy(string cargoID, int missing, KrLocation? place)
    {
        KrEVOStage stage = KrMissionHelper.GetEvoStage(Mission);
        string[] places = [place?.uid ?? "", KrLocationManager.GetHomebaseID(stage), KrLocationManager.GetMerchantID(stage)];
        foreach (string uid in places.Distinct())
        {
            if (uid.Length == 0) continue;
            missing -= KrCargoManager.Instance.BuyCargos(
                cargoID, missing, KrCargoManager.BuyCargoOption.ToLocation, uid, missionID: MissionID, missionActionUID: UID).bought;
            if (missing <= 0) return;
        }
        missing -= KrCargoManager.Instance.BuyCargos(cargoID, missing, KrCargoManager.BuyCargoOption.ToWorldPosition, missionID: MissionID,
            missionActionUID: UID, worldPos: Mission.Transform.Position, worldRotation: Quaternion.Identity).bought;
        if (missing > 0) Log.Error("No Global Spawnpoint for Cargo was found... this is a massiv problem! Definitly should not happen!");
    }

    /// <summary>Takes away all that was delivered.</summary>
    public void DestroyObjects()
    {
        foreach (string uid in connectedCargoObjects.ToArray()) KrCargoManager.Instance.DestroyCargoObject(uid);
        connectedCargoObjects.Clear();
        foreach (SceneObject copy in connectedObjects)
            if (copy) Mission.RemoveObjectConnection(copy, removeObject: true, deleteObject: true, isEditorDelete: false);
        connectedObjects.Clear();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.ConditionEnd) DestroyObjects();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        if (Mission.EndsForNothing(operation) && objectSource == ObjectSource.Bought) GiveBack();
        if (lifespan == KrMissionObjectLifespan.SubmissionEnd || operation == KrMissionOperation.RestartSubmission) DestroyObjects();
        yield break;
    }

    /// <summary>What the player has bought and set goes to his warehouse: nobody has paid him for it.</summary>
    private void GiveBack()
    {
        foreach (string guid in setPieces) KrCargoManager.Instance.AddCargoToStorage(cargoIDs[guids.IndexOf(guid)], 1);
        setPieces.Clear();
        foreach (string uid in connectedCargoObjects.ToArray())
        {
            if (KrCargoManager.Instance.GetCargoByUID(uid) is not { } piece) continue;
            Mark(piece, isCounted: false);
            if (piece.obj) piece.obj.ForceDisconnect();
            if (KrCargoManager.Instance.StoreCargo(piece)) connectedCargoObjects.Remove(uid);
        }
    }

    /// <summary>A mission that is only put aside finds its pieces again.</summary>
    public override void OnMissionEnd(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.MissionEnd && !Mission.IsPutAside) DestroyObjects();
    }

    /// <summary>Done already: the pieces come back as they were, and nobody pays again.</summary>
    public override void OnRestoreCondition(KrMissionConditionRestoreData data)
    {
        RecallCrew(data as KrMissionConditionRestoreDataDeliverObjects);
        if (!HasSlots)
        {
            connectedCargoObjects.Clear();
            connectedCargoObjects.AddRange(KrCargoManager.Instance.GetMissionCargos(UID, MissionID));
            return;
        }
        bool isGone = lifespan == KrMissionObjectLifespan.ConditionFulfill
            || lifespan == KrMissionObjectLifespan.ConditionEnd && State != KrMissionConditionState.Fulfilled
            || lifespan == KrMissionObjectLifespan.SubmissionEnd && Submission.IsOver;
        if (isGone) return;
        for (int i = 0; i < cargoIDs.Count; i++) PlaceCopy(i);
    }

    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataDeliverObjects();
        base.GetRestoreData(record);
        record.piecesOfCrew = piecesOfCrew;
        record.costsOfCrew = costsOfCrew;
        if (HasSlots)
            record.fulfilledCargos.AddRange(
                Enumerable.Range(0, cargoIDs.Count).Select(slot => !triggers.Exists(open => open.Index == slot)));
        return record;
    }
}
