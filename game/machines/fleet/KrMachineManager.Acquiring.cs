using System.Collections;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

// How the player comes by machines. Each operation tells whether the machine stands there now.
public partial class KrMachineManager
{
    /// <summary>Run while the game is loaded: afterwards the company's machines stand in the world.</summary>
    public IEnumerator SpawnStartMachines()
    {
        KrAdministration administration = KrAdministration.Instance;
        if (administration && administration.loadTestTrack && !administration.restoreMachinesOnTestTrack)
        {
            yield return machineHandler.DelayedSpawnFromMachineData(testTrackMachineData);
            yield break;
        }
        List<KrMachinePersistence> records = KrSerializableObjectManager.LoadMachineData();
        yield return machineHandler.DelayedSpawnFromMachineData(records);
        if (!CurrentMachine) BringBackAnyMachine();
        if (!CurrentMachine) yield return machineHandler.DelayedSpawnFromMachineData(defaultMachineData);
    }

    /// <summary>The player looks at a machine that may soon come into the world.</summary>
    /// <returns>Ends when its model is there.</returns>
    public Task LoadModelAhead(KrMachine.MachineData machine) =>
        machine.IsInstantiated || loadModelAhead is null ? Task.CompletedTask : loadModelAhead(machine.machineID);

    /// <summary>A company whose machines are all in store still needs one to drive.</summary>
    private void BringBackAnyMachine()
    {
        foreach (KrMachine.MachineData stored in StoredMachineDataCopy)
        {
            if (!stored.IsDrivable || stored.type == KrMachineType.Stationary) continue;
            if (!machineHandler.PutOnLocation(stored, KrMachineExistence.Purchased, KrLocationManager.GetHomebaseID(KrEVOStage.None)))
                continue;
            machineHandler.currentMachine = stored.machineInstance;
            return;
        }
    }

    public KrMachine.MachineData? INTERNAL_SpawnMachine(KrMachine.MachineID id, Vector3 position, Quaternion rotation,
        KrMachineExistence existence, KrMachinePersistence? record, bool ignoreOffset) =>
        machineHandler.SpawnMachine(id, position, rotation, existence, record, ignoreOffset);

    /// <param name="priceFactor">What is left of the price in a special offer.</param>
    public bool BuyVehicle(KrMachine.MachineID machineID, string locationUID, float priceFactor = 1) =>
        Acquire(machineID, KrMachineExistence.Purchased, locationUID, priceFactor);

    /// <summary>The rent is due when the machine is given back.</summary>
    public bool RentVehicle(KrMachine.MachineID machineID, string locationUID) =>
        Acquire(machineID, KrMachineExistence.Rented, locationUID);

    /// <summary>The rent is paid, and the machine stays where it is.</summary>
    /// <param name="machineID">One that the company has rented.</param>
    /// <param name="priceFactor">What is left of the price in a special offer.</param>
    public bool BuyRentedVehicle(KrMachine.MachineID machineID, float priceFactor = 1) =>
        machineHandler.BuyRented(machineID, priceFactor) && FinishAcquiring();

    private bool Acquire(KrMachine.MachineID machineID, KrMachineExistence existence, string locationUID, float priceFactor = 1)
    {
        if (!machineHandler.CanSpawnNewMachine(showMessage: true)) return false;
        return machineHandler.InternalBuyVehicle(machineID, existence, locationUID, priceFactor) && FinishAcquiring();
    }

    private static bool FinishAcquiring()
    {
        KrAdministration.SaveCompany();
        KrMissionGenerator.UpdateAvailableTutorials();
        return true;
    }

    /// <summary>Lends a machine for a mission.</summary>
    public bool GetTemporaryVehicle(KrMachine.MachineID machineID, string locationUID, bool skipMaxMachineCountCheck) =>
        (skipMaxMachineCountCheck || machineHandler.CanSpawnNewMachine(showMessage: true))
        && machineHandler.InternalBuyVehicle(machineID, KrMachineExistence.Temporary, locationUID);

    /// <summary>Lends a machine that belongs to a location, or brings it back there.</summary>
    public bool GetLocationBoundMachine(KrMachine.MachineID machineID, string locationID)
    {
        KrMachine.MachineData entry = GetMachineData(machineID);
        if (entry.machineExistence == KrMachineExistence.None)
            return machineHandler.InternalBuyVehicle(machineID, KrMachineExistence.PermanentRent, locationID);
        if (entry.machineExistence != KrMachineExistence.PermanentRent || !entry.machineInstance)
        {
            Log.Error("[Error]: LocationBoundMachines should have KrMachineExistence.PermanentRent || KrMachineExistence.None");
            return false;
        }
        if (KrLocationManager.Instance.GetLocation(locationID) is not { } location)
        {
            Log.Error("[Error]: Location not found! " + locationID);
            return false;
        }
        if (entry.machineInstance.SetToLocation(
            location, includeGlobalPoints: false, calcDeliveryCost: false, SetObjectParams.ClearResetStore, instant: false)) return true;
        Log.Warning("No Free Jumppoint found on location: " + locationID);
        return false;
    }

    /// <summary>Brings a machine out of store. As nobody drives it, it stands there at once in any case.</summary>
    /// <param name="isTold">The player reads where it is. Missions and pads have a place of their own for it.</param>
    public bool SpawnStoredMachine(KrMachine.MachineID machineID, string locationID, bool overrideMaxMachineCounter, bool instant,
        bool isTold = true)
    {
        KrMachine.MachineData entry = GetMachineData(machineID);
        if (entry.machineExistence != KrMachineExistence.Stored) return false;
        if (!overrideMaxMachineCounter && !machineHandler.CanSpawnNewMachine(showMessage: true)) return false;
        if (!machineHandler.PutOnLocation(entry, KrMachineExistence.Purchased, locationID)) return false;
        KrAnalytics.LogVehicleRetrieved(machineID.ToString());
        if (!isTold) return true;
        KrUIWindowController.ShowMessageWindow(KrText.spawnStoredMachine.Translate(KrTextManager.GetTranslation(machineID)), 2);
        return true;
    }

    public void BuyAllMachinesDebug(KrEVOStage stage) => machineHandler.BuyAllMachines(stage);

    public void RepairMachine(KrMachine.MachineID machineID, float amount) => machineHandler.InternalRepairMachine(machineID, amount);
}
