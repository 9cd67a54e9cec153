using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// The place on a truck or trailer where cargo stands, in a grid of cells: columns around the middle, rows from here to the rear, levels
/// upwards. Its object has a trigger over the whole grid.
/// </summary>
public partial class KrCargoAreaMobile : KrMachineComponent, IKrLoadComponent, ITriggerEnter, ITriggerExit
{
    private const int RefusalMessageID = 97;
    private const int DrivingMessageID = -23;

    /// <summary>Cosine of the lean at which loose cargo slips off: 50 degrees.</summary>
    private const float SlipsBelow = 0.64f;

    /// <summary>Cells across, up and along.</summary>
    public Int3 loadingDimensions = new(1, 1, 1);

    public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

    public readonly KrComponentSoundDataHodler soundData = new();

    /// <summary>In the order of loading.</summary>
    public readonly List<KrCargoObject?> cargoObjects = [];

    /// <summary>The cells that each of them takes.</summary>
    private readonly List<Int3[]> cargoLoadingIndices = [];

    private KrCargoObject? triggeredCargo;

    /// <summary>Told whenever the cargo is strapped down or released.</summary>
    public event Action<bool>? OnCargoFixated;

    /// <summary>Asked before parked cells are used. The truck's body may have to be switched for that.</summary>
    public Func<bool>? RequestActivation { get; set; }

    public bool CargosFixated { get; private set; }

    /// <summary>Something stands here or is about to.</summary>
    public bool InUse => HasCargoObjects || triggeredCargo;

    public bool HasCargoObjects => cargoObjects.Count > 0;

    private static KrCargoManager? Manager => KrCargoManager.Instance;

    /// <summary>The body switcher has parked the cells.</summary>
    private bool IsParked => machineState == KrMachineState.Off;

    public override void InitComponent()
    {
        cargoObjects.Clear();
        cargoLoadingIndices.Clear();
        BuildGrid();
        CargosFixated = false;
    }

    public override void UpdateComponent()
    {
        if (!CargosFixated && Transform.Up.Y < SlipsBelow) LetFall();
        KrMachine? driving = machine.HasConnectedActiveCoupling ? machine.ConnectedActiveMachine : machine;
        bool isLoose = driving && driving.IsDriving && HasCargoObjects && !CargosFixated;
        if (isLoose) KrUIWindowController.ShowMessageWindow(KrText.fixateCargosWhileDriving, 2, DrivingMessageID, true);
        ClampSpeed(isLoose);
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    public override void ResetComponent(ResetObjectType setType) => ClearClampSpeed();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => ClearClampSpeed();

    public void ClearClampSpeed()
    {
        if (IsMachineActive) ClampSpeed(false);
    }

    private void ClampSpeed(bool isClamped)
    {
        KrMachine? driving = machine.HasConnectedActiveCoupling ? machine.ConnectedActiveMachine : machine;
        if (driving) driving.ClampSpeedSetActive(isClamped, this);
    }

    /// <summary>Straps everything down, or releases it.</summary>
    public void FixateCargosToggle()
    {
        CargosFixated = !CargosFixated;
        foreach (KrCargoObject? cargo in cargoObjects) if (cargo) cargo.IsFixated = CargosFixated;
        KrUIWindowController.ShowMessageWindow(CargosFixated ? KrText.cargosFixated : KrText.cargosReleased, 2);
        soundData.DispatchSoundEvent(CargosFixated ? SoundEvent.On : SoundEvent.Off);
        soundData.soundState = 1;
        OnCargoFixated?.Invoke(CargosFixated);
    }

    /// <summary>What stands on a machine that leaves the world stays there.</summary>
    public override void OnSelfDestruct()
    {
        ForgetMarked();
        LetFall();
    }

    private void LetFall()
    {
        for (int i = cargoObjects.Count - 1; i >= 0; i--) ForceDisconnect(cargoObjects[i]);
    }
}
