/*
 * Builds a row with a machine's name and nine buttons, and enables those that its instance, type
 * and existence allow. Init reads that state once, so the row is a snapshot. Actions that change
 * what is possible are therefore followed by the screen's RefreshInPlace, while Reset and Home
 * leave the list as it is.
 */
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>One machine of the catalogue and all that can be done with it now.</summary>
public sealed class KrUIDebugMachineItem : KrBehaviour
{
    private const string Trader = "VehicleTraderEVO1";
    private const string Homebase = "HomebaseEVO1";
    private const float NameWidth = 420;

    public KrUIText labelMachineName = null!;
    public KrUIButton buttonSwitch = null!, buttonReset = null!, buttonToHomebase = null!, buttonBuy = null!, buttonSell = null!;
    public KrUIButton buttonRent = null!, buttonRestitute = null!, buttonStore = null!, buttonRestore = null!;

    private KrUIDebugScreenMachines screen = null!;

    public void Init(KrUIDebugScreenMachines screen, KrMachine.MachineData machineData, Kit row)
    {
        // Must come before the buttons, because Button reads screen to attach the refresh.
        this.screen = screen;
        Area place = row.Area;
        labelMachineName = row.Label<KrUIText>(place.CutLeft(NameWidth, 12), machineData.machineID.ToString(), Lettering.Small,
            Palette.Text);
        // The name has already been cut off, so the nine columns share the rest.
        Area[] places = place.Columns(9, 6);
        KrMachineManager manager = KrMachineManager.Instance;
        KrMachine.MachineID id = machineData.machineID;
        KrMachine? machine = machineData.machineInstance;
        KrMachineExistence existence = machineData.machineExistence;
        // isDriven includes isHere, which is why the actions of Enter, Reset and Home may use the
        // instance without a null check. A trailer gets none of the three.
        bool isHere = machine, isDriven = isHere && machineData.type != KrMachineType.Trailer;

        buttonSwitch = Button(row, places[0], "Enter", isDriven, () =>
            manager.SwitchMachine(machine!, skipExitCheck: false, skipLoadingscreen: false, null));
        // The && reads the machine's object only once isDriven holds, so a missing instance is not
        // touched.
        buttonReset = Button(row, places[1], "Reset", isDriven && machine!.Object.ActiveInHierarchy, () => machine!.ResetObject(),
            refreshes: false);
        buttonToHomebase = Button(row, places[2], "Home", isDriven, () => machine!.ResetToHomebase(), refreshes: false);
        // The conditions from here on go by ownership. A purchased trailer with an instance gets
        // Sell and Store alone; a stored machine without an instance gets only Take out.
        buttonBuy = Button(row, places[3], "Buy", existence is not (Rented or Purchased or Stored), () => manager.BuyVehicle(id, Trader));
        buttonSell = Button(row, places[4], "Sell", existence == Purchased, () =>
            manager.UnloadMachine(id, MachineUnloadMode.Sell, out _, KrMachine.UnloadTime.Instant));
        buttonRent = Button(row, places[5], "Rent", !isHere && existence != Stored, () => manager.RentVehicle(id, Trader));
        buttonRestitute = Button(row, places[6], "Return", existence == Rented, () =>
            manager.UnloadMachine(id, MachineUnloadMode.Restitute, out _, KrMachine.UnloadTime.EndOfFrame));
        buttonStore = Button(row, places[7], "Store", isHere && existence != Rented, () =>
            manager.UnloadMachine(id, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.EndOfFrame));
        buttonRestore = Button(row, places[8], "Take out", existence == Stored, () =>
            manager.SpawnStoredMachine(id, Homebase, overrideMaxMachineCounter: false, instant: false));
    }

    private KrUIButton Button(Kit row, Area at, string text, bool isPossible, Action act, bool refreshes = true)
    {
        KrUIButton button = row.Button<KrUIButton>(at, text);
        button.textLabel!.Size = Lettering.Small.Size;
        button.SetEnabled(isPossible);
        // An impossible button gets no handler at all, so its action cannot run with a machine
        // that is null.
        if (!isPossible) return button;
        button.onClick += act;
        // Added after the action, so that the refresh already finds the changed state.
        if (refreshes) button.onClick += screen.RefreshInPlace;
        return button;
    }
}
