using System.Collections;

namespace Kr.MachineSystem;

/// <summary>Owns the fleet: the catalogue of models, the machines in the world and in store, and the one that the player controls.</summary>
public partial class KrMachineManager : KrManager<KrMachineManager>
{
    /// <summary>Most machines in the world at once.</summary>
    public const int MAX_MACHINE_COUNT = 10;

    /// <summary>Metres. A change to a nearer machine needs no loading screen.</summary>
    public const float SKIP_LOADING_SCREEN_DISTANCE = 150;

    /// <summary>Start machines of a new company, and those of the test track.</summary>
    public InitialMachineData[] defaultMachineData = [], testTrackMachineData = [];

    /// <summary>The catalogue, one entry for each model.</summary>
    public KrMachine.MachineData[] machineData = [];

    /// <summary>All machines in the world hang below it.</summary>
    public SceneObject? machineParent;

    /// <summary>Seconds.</summary>
    public float machineUpdateInterval = 10;

    public Mesh? couplingMeshDefault, couplingMeshTriggered;
    public Material? couplingMaterial;

    public MachineHandler machineHandler = new([]);

    /// <summary>Null before the start machines stand.</summary>
    public static KrMachine? CurrentMachine => Instance ? Instance.machineHandler.currentMachine : null;

    /// <summary>Undefined while the player controls none.</summary>
    public static KrMachine.MachineID CurrentMachineID => CurrentMachine ? CurrentMachine.data.machineID : KrMachine.MachineID.Undefined;

    public static KrMachine.MachineData? CurrentMachineData => CurrentMachine ? CurrentMachine.data : null;

    public static KrMachineState CurrentMachineState => CurrentMachine!.currentMachineState;

    public static SceneObject? MachineParent => Instance ? Instance.machineParent : null;

    /// <summary>Marks over the couplings that are free.</summary>
    public static bool DrawPassivCouplings { get; set; }

    public KrMachine.MachineData[] AllMachineData => machineHandler.allMachines;

    public List<KrMachine.MachineData> ActiveMachineData => machineHandler.activeMachines;

    public List<KrMachine.MachineData> StoredMachineData => machineHandler.storedMachines;

    public List<KrMachine.MachineData> ActiveMachineDataCopy => [.. ActiveMachineData];

    public List<KrMachine.MachineData> StoredMachineDataCopy => [.. StoredMachineData];

    public KrMachine.MachineData GetMachineData(KrMachine.MachineID machineID) => machineHandler.GetMachineData(machineID);

    public KrMachine? GetMachine(KrMachine.MachineID machineID) => GetMachineData(machineID).machineInstance;

    public bool IsMachineInMotorpool(KrMachine.MachineID machineID) => throw new NotImplementedException();

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        machineHandler = new MachineHandler(machineData);
        yield return null;
    }

    public IEnumerator SpawnStartMachines() => throw new NotImplementedException();

    public bool BuyVehicle(KrMachine.MachineID machineID, string locationUID) => throw new NotImplementedException();

    public bool RentVehicle(KrMachine.MachineID machineID, string locationUID) => throw new NotImplementedException();

    public bool GetTemporaryVehicle(KrMachine.MachineID machineID, string locationUID, bool skipMaxMachineCountCheck) =>
        throw new NotImplementedException();

    public bool GetLocationBoundMachine(KrMachine.MachineID machineID, string locationID) => throw new NotImplementedException();

    public bool SpawnStoredMachine(KrMachine.MachineID machineID, string locationID, bool overrideMaxMachineCounter, bool instant) =>
        throw new NotImplementedException();

    public void BuyAllMachinesDebug(KrEVOStage stage) => throw new NotImplementedException();

    public bool SwitchMachine(KrMachine nextMachine, bool skipExitCheck, bool skipLoadingscreen, Action? unloadMachineCallback) =>
        throw new NotImplementedException();

    public void SwitchMachineInstant(KrMachine nextMachine) => throw new NotImplementedException();

    public void SwitchToNextMachine(bool skipExitCheck, bool skipLoadingscreen) => throw new NotImplementedException();

    public int GetNextMachineIndex(int currentMachineIndex) => throw new NotImplementedException();

    private readonly List<KrMachineCouplingPassive> passiveCouplings = [];

    public void RegisterPassiveCoupling(KrMachineCouplingPassive component) => passiveCouplings.Add(component);

    public void UnregisterPassiveCoupling(KrMachineCouplingPassive component) => passiveCouplings.Remove(component);

    public void RegisterNotification() => throw new NotImplementedException();

    public void UpdateLightMapOnAllMachines() => throw new NotImplementedException();

    public void SortMachineData() => throw new NotImplementedException();

    public bool UnloadMachine(KrMachine.MachineID machineID, MachineUnloadMode mode, out bool showLoadingScreen, KrMachine.UnloadTime unloadTime) =>
        throw new NotImplementedException();

    public void RepairMachine(KrMachine.MachineID machineID, float amount) => throw new NotImplementedException();
}
