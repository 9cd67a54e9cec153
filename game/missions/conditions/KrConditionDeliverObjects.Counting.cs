namespace Kr.Mission;

// Which pieces count at a location or in an area: each for one entry of the list, and none more than are wanted.
public sealed partial class KrConditionDeliverObjects
{
    /// <summary>The pieces that are there, for each entry of the list.</summary>
    private int[] cargoCounts = [];
    private bool areCountsOld;

    /// <summary>How many pieces of a kind are still needed.</summary>
    public int NeedCargo(string cargoID) =>
        HasSlots ? triggers.Count(slot => slot.CargoID == cargoID) : GetRequiredCargoObjects().GetValueOrDefault(cargoID);

    public override Dictionary<string, int> GetRequiredCargoObjects()
    {
        var needed = new Dictionary<string, int>();
        if (objectSource == ObjectSource.Loaded) return needed;
        bool hasOpenSlots = HasSlots && State == KrMissionConditionState.Active;
        IEnumerable<(string Cargo, int Amount)> wanted = hasOpenSlots ? triggers.Select(static slot => (slot.CargoID, 1))
            : HasSlots ? cargoIDs.Select(static id => (id, 1))
            : cargoIDs.Select((id, i) => (id, cargoAmounts[i] - (i < cargoCounts.Length ? cargoCounts[i] : 0)));
        foreach ((string cargo, int amount) in wanted)
            if (amount > 0) needed[cargo] = needed.GetValueOrDefault(cargo) + amount;
        return needed;
    }

    private void OnCargoLocationToggle(KrCargoLocationToggleArgs args)
    {
        if (args.location != location) return;
        areCountsOld = true;
        if (args.value && IsComplete(args.cargoRef.data.cargoID))
            Log.Info("Player brought more objects than needed. Should this be handled?");
    }

    /// <summary>Pieces of this kind are wanted, and all of them are there.</summary>
    private bool IsComplete(string cargoID)
    {
        bool isWanted = false;
        for (int i = 0; i < cargoIDs.Count; i++)
        {
            if (cargoIDs[i] != cargoID) continue;
            if (cargoCounts[i] < cargoAmounts[i]) return false;
            isWanted = true;
        }
        return isWanted;
    }

    /// <summary>A piece that hung on a hook when it came counts as soon as it is set down.</summary>
    private void OnCargoConnected(KrCargoConnectedArgs args) => areCountsOld = true;

    /// <summary>Counts all anew. Pieces that counted already come first and may be lifted again, as long as they stay there.</summary>
    private void Count()
    {
        areCountsOld = false;
        Array.Clear(cargoCounts);
        List<KrCargoManager.CargoRef> there = location?.Cargos ?? [];
        string[] before = [.. connectedCargoObjects];
        connectedCargoObjects.Clear();
        foreach (KrCargoManager.CargoRef cargo in there)
            if (before.Contains(cargo.data.cargoUID)) TryCount(cargo);
        foreach (KrCargoManager.CargoRef cargo in there)
            if (!before.Contains(cargo.data.cargoUID) && IsSetDown(cargo)) TryCount(cargo);
        foreach (string uid in before)
            if (!connectedCargoObjects.Contains(uid) && KrCargoManager.Instance.GetCargoByUID(uid) is { } gone)
                Mark(gone, isCounted: false);
    }

    private bool IsSetDown(KrCargoManager.CargoRef cargo) =>
        !cargo.obj || cargo.obj.IsFree && (!cargo.obj.IsLoaded || triggerLoadedObjects);

    private void TryCount(KrCargoManager.CargoRef cargo)
    {
        for (int i = 0; i < cargoIDs.Count; i++)
        {
            if (cargoIDs[i] != cargo.data.cargoID || cargoCounts[i] >= cargoAmounts[i]) continue;
            cargoCounts[i]++;
            connectedCargoObjects.Add(cargo.data.cargoUID);
            Mark(cargo, isCounted: true);
            return;
        }
    }

    /// <summary>While a piece counts, it belongs to the mission. What the mission has laid out itself always does.</summary>
    private void Mark(KrCargoManager.CargoRef cargo, bool isCounted)
    {
        if (objectSource == ObjectSource.Loaded) return;
        cargo.data.isMissionObject = isCounted;
        cargo.data.missionID = isCounted ? MissionID : "";
        cargo.data.missionStructureUID = isCounted ? UID : "";
    }
}
