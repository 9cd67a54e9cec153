using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Sound;
using static Kr.Events.KrUIEventArgs;

namespace Kr.UI;

/// <summary>The hall in which the player looks at the company's machines from all sides, reads about them and has them repaired.</summary>
public partial class KrUIVehicleHallController : KrUIRootElement
{
    private const float DragSpeed = 0.25f;
    private const float TurnSpeed = 120;

    private readonly List<KrMachine.MachineData> machines = [];
    private KrVehicleHallController? hall;
    private Action returning = static () => { };
    private bool pausedGame;
    private int shown;

    public static KrUIVehicleHallController? Instance { get; private set; }

    private KrMachine.MachineData Machine => machines[shown];

    public static KrUIVehicleHallController Create()
    {
        KrUIVehicleHallController made = NewCanvas("Vehicle hall", KrUILayer.VehicleHall).Add<KrUIVehicleHallController>();
        Instance = made;
        made.Build();
        made.Object.SetActive(false);
        return made;
    }

    /// <summary>Opens the hall with a machine, or with the first of the company's. The answer comes when it is open.</summary>
    public IKrPromise OpenVehicleHall(KrMachine.MachineData? machine)
    {
        var promise = new KrPromise();
        if (KrAdministration.VehicleHallActive) promise.Reject("Prefab already loaded.");
        else if (!FindMachines())
        {
            KrUIWindowController.ShowMessageWindow(KrText.fleet_nothing, 3);
            promise.Reject("There is no machine to show.");
        }
        else if (KrVehicleHallController.Open() is not { } opened || !opened) promise.Reject("VehicleHall Prefab could not be loaded.");
        else
        {
            hall = opened;
            Enter(machine);
            promise.Resolve();
        }
        return promise;
    }

    /// <summary>Stored machines come first, the most worn before all: they are the ones that can be repaired.</summary>
    private bool FindMachines()
    {
        machines.Clear();
        machines.AddRange(KrMachineManager.Instance.AllMachineData.Where(static machine => machine.ShowInMotorPool)
            .OrderByDescending(static machine => machine.machineExistence == KrMachineExistence.Stored)
            .ThenBy(static machine => machine.MachineCondition));
        return machines.Count > 0;
    }

    private void Enter(KrMachine.MachineData? machine)
    {
        returning = KrUIManager.WayToOpenPage();
        if (KrUIManager.ActiveMenu) KrUIManager.ActiveMenu.CloseMenu(enableHUD: false);
        KrUIManager.ShowHUD(false);
        pausedGame = KrAdministration.SetGamePaused(true);
        KrAdministration.VehicleHallActive = true;
        Object.SetActive(true);
        trader.SetActive(KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader) is not null);
        if (KrCameraManager.CurrentCamera is { } camera)
        {
            camera.SeesNoon = true;
            camera.NoonSun = KrVehicleHallController.KeyLight;
        }
        Show(machine is null ? 0 : Math.Max(0, machines.IndexOf(machine)));
        KrCameraManager.Instance.SetVehicleHallActive(true);
        SetSheet(true);
        SelectStart();
        KrEvents.UIEvent.Fire(this, new(KrUIEventType.VehicleHall_Open));
    }

    /// <summary>Leaves the hall at once, for whoever opens something else.</summary>
    public void CloseVehicleHall()
    {
        if (!KrAdministration.VehicleHallActive) return;
        KrAdministration.VehicleHallActive = false;
        SetSheet(false);
        if (KrCameraManager.CurrentCamera is { } camera)
        {
            camera.SeesNoon = false;
            camera.NoonSun = Camera.UsualNoonSun;
        }
        if (KrCameraManager.Instance) KrCameraManager.Instance.SetVehicleHallActive(false);
        if (hall) hall.Close();
        hall = null;
        if (pausedGame) KrAdministration.SetGamePaused(false);
        pausedGame = false;
        Object.SetActive(false);
        KrAdministration.SaveCompany();
        KrEvents.UIEvent.Fire(this, new(KrUIEventType.VehicleHall_Close));
    }

    /// <summary>Back to the page from which the hall was opened.</summary>
    public void ReturnToOffice()
    {
        CloseVehicleHall();
        returning();
    }

    /// <summary>The same behind the loading screen.</summary>
    private void Leave() => KrUILoadingScreenController.OpenLoadingScreen(
        LeaveUnseen(), null, null, waitForTileLoading: true,
        KrUILoadingScreenController.ScreenType.Loadingbar | KrUILoadingScreenController.ScreenType.Black, instantBlack: true);

    private IEnumerator LeaveUnseen()
    {
        CloseVehicleHall();
        yield return null;
        returning();
    }

    /// <summary>From the dealer the way leads back to the hall, and from there to where it led before.</summary>
    private void VisitTrader()
    {
        KrMachine.MachineData machine = Machine;
        Action before = returning;
        CloseVehicleHall();
        KrUIManager.VisitTrader(KrLocationType.VehicleTrader);
        KrUIManager.Instance.menuLocation.LeadBackTo(() =>
        {
            OpenVehicleHall(machine);
            returning = before;
        });
    }

    private void Step(int by) => Show((shown + by + machines.Count) % machines.Count);

    private void Show(int index)
    {
        shown = index;
        if (hall) hall.Show(Machine.machineID);
        ShowMachine(Machine);
    }

    private void Turn(float by)
    {
        if (hall) hall.TurnStage(by);
    }

    private void SetSheet(bool isOpen)
    {
        KrCameraManager.vehicleHallDataSheetActive = isOpen;
        ShowSheet(isOpen);
    }

    private void ToggleSheet() => SetSheet(!KrCameraManager.vehicleHallDataSheetActive);

    /// <summary>Only stored machines can be repaired. The price is that of a full repair.</summary>
    private void AskToRepair()
    {
        KrMachine.MachineData machine = Machine;
        if (!machine.IsWorn) return;
        if (machine.machineExistence != KrMachineExistence.Stored)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.hall_storeFirst, KrText.hall_storeFirstInfo, null);
            return;
        }
        int price = KrMoney.Round(KrEconomyManager.Instance.GetMachineRepairCosts(machine.machineID));
        if (!KrEconomyManager.CanPay(price)) return;
        string name = KrUIHelper.GetColoredMachineName(machine.machineID);
        KrUIWindowController.ShowConfirmWindow(
            KrText.hall_repairHeader.Translate(), KrText.hall_repairText.Translate(name, MoneyText.Paid(price)), () =>
            {
                KrMachineManager.Instance.RepairMachine(machine.machineID, 1);
                KrSoundManager.PlayUISound(KrUISoundId.REPAIR_VEHICLE);
                KrAnalytics.LogVehicleManualRepair(machine.machineID.ToString(), 1);
                ShowMachine(machine);
            }, null, KrText.hall_repair.Translate(), KrText.cancel.Translate());
    }

    // The selected button hears of A by itself.
    public void OnControllerConfirmButton(KrInputManager.ButtonState state) { }

    public void OnControllerBackButton() => Leave();

    public void OnControllerHelpButton() => ToggleSheet();

    public void OnControllerStartButton()
    {
        CloseVehicleHall();
        KrUIManager.ShowHUD(true);
    }

    public void OnControllerFilterButton() => AskToRepair();

    public void OnControllerLeftBumper(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) Step(-1);
    }

    public void OnControllerRightBumper(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) Step(1);
    }

    public void OnControllerRightStick(float x, float y) => Turn(-x * TurnSpeed * Clock.UnscaledDelta);

    public void InputModeChanged(bool controllerActive) { }
}
