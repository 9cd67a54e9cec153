using System.Collections;
using Kr.FileSystem;
using Kr.Persistence;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// Owns the fleet: the catalogue of models, the machines in the world and in store, and the one that the player controls.
/// </summary>
public partial class KrMachineManager : KrManager<KrMachineManager>, IKrSavedSection
{
    /// <summary>Most machines in the world at once.</summary>
    public const int MAX_MACHINE_COUNT = 10;

    /// <summary>Metres. A change to a nearer machine needs no loading screen.</summary>
    public const float SKIP_LOADING_SCREEN_DISTANCE = 150;

    /// <summary>Start machines of a new company, and those of the test track.</summary>
    public InitialMachineData[] defaultMachineData = [], testTrackMachineData = [];

    /// <summary>The catalogue, one entry for each model.</summary>
    public KrMachine.MachineData[] machineData = [];

    /// <summary>Loads in the background what a machine looks like, before it comes into the world.</summary>
    public Func<KrMachine.MachineID, Task>? loadModelAhead;

    /// <summary>All machines in the world hang below it.</summary>
    public SceneObject? machineParent;

    public MachineHandler machineHandler = new([]);

    private readonly DarkDriving darkDriving = new();

    /// <summary>Null before the start machines stand.</summary>
    [AliveOrNull] public static KrMachine? CurrentMachine => Instance ? Instance.machineHandler.currentMachine.OrNull() : null;

    /// <summary>Undefined while the player controls none.</summary>
    public static KrMachine.MachineID CurrentMachineID => CurrentMachine ? CurrentMachine.data.machineID : KrMachine.MachineID.Undefined;

    public static KrMachine.MachineData? CurrentMachineData => CurrentMachine ? CurrentMachine.data : null;

    public static KrMachineState CurrentMachineState => CurrentMachine!.currentMachineState;

    public static SceneObject? MachineParent => Instance ? Instance.machineParent : null;

    public KrMachine.MachineData[] AllMachineData => machineHandler.allMachines;

    public List<KrMachine.MachineData> ActiveMachineData => machineHandler.activeMachines;

    public List<KrMachine.MachineData> StoredMachineData => machineHandler.storedMachines;

    public List<KrMachine.MachineData> ActiveMachineDataCopy => [.. ActiveMachineData];

    public List<KrMachine.MachineData> StoredMachineDataCopy => [.. StoredMachineData];

    public KrMachine.MachineData GetMachineData(KrMachine.MachineID machineID) => machineHandler.GetMachineData(machineID);

    [AliveOrNull] public KrMachine? GetMachine(KrMachine.MachineID machineID) => GetMachineData(machineID).machineInstance.OrNull();

    /// <summary>The player has such a machine in any way.</summary>
    public bool IsMachineInMotorpool(KrMachine.MachineID machineID) =>
        Array.Exists(AllMachineData, machine => machine.machineID == machineID && machine.IsInCompany);

    [Unused] public void SortMachineData() => Array.Sort(machineData, new MachineDataComparer());

    public override IEnumerator Init()
    {
        KrEvents.EcoCycleEnded += OnEcoCycleEnded;
        KrEvents.GamePaused += OnGamePaused;
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        machineHandler = new MachineHandler(machineData);
        passiveCouplingComponents.Clear();
        if (!machineParent) machineParent = new SceneObject("Machines", Object);
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.RegisterForDaytimeChange(darkDriving.OnDaytimeChange);
        if (!KrEvents.GameStarted.IsSubscribed(OnGameStarted)) KrEvents.GameStarted += OnGameStarted;
        yield return null;
    }

    /// <summary>Empties the world for another company, over a few frames.</summary>
    public override IEnumerator Stop()
    {
        passiveCouplingComponents.Clear();
        DrawPassivCouplings = false;
        KrMachine? last = machineHandler.currentMachine;
        if (last) last.DeactivateMachine();
        machineHandler.currentMachine = null;
        KrEvents.GameStarted -= OnGameStarted;
        StopStatistics();
        yield return null;
        machineHandler.UnloadAllMachines();
        yield return null;
        if (machineParent) machineParent.Destroy();
        machineParent = null;
    }

    protected override void OnDestroy()
    {
        KrEvents.EcoCycleEnded -= OnEcoCycleEnded;
        KrEvents.GamePaused -= OnGamePaused;
        KrEvents.GameStarted -= OnGameStarted;
    }

    private static void OnGamePaused(KrGamePausedArgs args)
    {
        if (args.gamePaused) LeavePedals();
    }

    /// <summary>Something takes the player's attention: a machine that rolls stops by itself, unless he drives on afterwards.</summary>
    public static void LeavePedals()
    {
        if (CurrentMachine is { } machine && machine.machineInput) machine.machineInput.LeavePedals();
    }

    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        foreach (KrMachine.MachineData machine in AllMachineData)
        {
            if (!machine.BeStoredInProfile()) continue;
            machine.OnStore();
            file.VehicleData.Add(machine.persistenceData);
        }
    }

    /// <summary>The light maps have been laid out anew.</summary>
    public void UpdateLightMapOnAllMachines()
    {
        foreach (KrMachine.MachineData machine in ActiveMachineData)
            if (machine.machineInstance) machine.machineInstance.OnLightMapUpdate();
    }
}
