using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// Names the machine in which the player sits, what it does now and what it carries, and offers to change between driving and working.
/// </summary>
public sealed class HudMachineIcon : KrBehaviour
{
    public KrUIText labelName = null!, labelState = null!;
    public KrUIInteriorInfoDisplay loadDisplay = null!;
    public KrUIButton buttonSwitchState = null!;
    public HudName nextState = null!;

    private HudBlade? bladeDisplay;
    private KrMachine? machine;
    private KrMachineState state;
    private KrText activity;

    /// <summary>The machine's list when it was last looked at. A coupler that changes tools replaces it.</summary>
    private IKrFillState[] known = [];

    /// <summary>Goods stand on the bed, or on that of the trailer: "0 m³" would be wrong.</summary>
    private bool hasGoods;

    public void Show(KrMachine current, KrMachineState state)
    {
        machine = current;
        labelName.Content = current.data.GetTechnicalName();
        bool drives = state == KrMachineState.Drive;
        ShowState(current, drives);
        buttonSwitchState.SetActive(current.HasMultipleStates());
        buttonSwitchState.SetSpriteIcon(drives ? KrUIMachineFunctionsItem.IconOf(current.data.mainFunction) : KrSprite.x50_Icons_Drive);
        nextState.Tell(new(drives ? KrText.hud_ToWork : KrText.hud_ToDrive));
        this.state = state;
        ShowHolders(current);
        if (!bladeDisplay) bladeDisplay = HudBlade.Build(loadDisplay.Object);
        bladeDisplay.Show(current);
    }

    /// <summary>
    /// Planers, pavers, rollers and compactors work while they drive, as long as they are switched on. Whoever waits for legs sees it here.
    /// </summary>
    private static KrText FindActivity(KrMachine machine, bool drives) =>
        machine.StabilizersMoving ? machine.StabilizersComeOut ? KrText.legsGoOut : KrText.legsComeIn
        : drives && !machine.IsSwitchedOn ? KrText.hud_Driving : KrText.hud_Working;

    private void ShowState(KrMachine current, bool drives)
    {
        activity = FindActivity(current, drives);
        labelState.SetLocaKey(activity);
        labelState.Color = current.IsSwitchedOn || current.StabilizersMoving ? Palette.Yellow : Palette.SoftText;
    }

    private void ShowHolders(KrMachine current)
    {
        known = current.fillStateProvider;
        hasGoods = HasGoods(current);
        loadDisplay.RegisterFillStateProvider(FindHolders(current, state));
        loadDisplay.Activate();
    }

    private static bool HasGoods(KrMachine machine) => machine.CargoArea is var bed && bed && bed.HasCargoObjects
        || machine.HasConnectedPassiveCoupling && machine.ConnectedPassiveMachine!.CargoArea is var towed && towed && towed.HasCargoObjects;

    /// <summary>Finds the containers of the machine and of what it tows. Of two buckets only the one in use counts.</summary>
    private static IKrFillState[] FindHolders(KrMachine machine, KrMachineState state)
    {
        IEnumerable<IKrFillState> all = machine.fillStateProvider;
        if (machine.HasConnectedPassiveCoupling) all = all.Concat(machine.ConnectedPassiveMachine!.fillStateProvider);
        if (HasGoods(machine)) all = all.Where(static holder => holder is not KrBulkCargoComponent);
        IKrFillState[] shown = [.. all.Where(static holder => holder.ShowInHUD)];
        IKrFillState[] used = Array.FindAll(shown, holder => holder is not KrMachineComponent part || (part.machineState & state) != 0);
        return used.Length > 0 ? used : shown;
    }

    /// <summary>Updates the display of the load. Called several times a second.</summary>
    public void ShowLoad()
    {
        if (!machine) return;
        bool drives = state == KrMachineState.Drive;
        if (activity != FindActivity(machine, drives)) ShowState(machine, drives);
        if (known != machine.fillStateProvider || hasGoods != HasGoods(machine)) ShowHolders(machine);
        loadDisplay.ShowAmount();
        if (bladeDisplay) bladeDisplay.Refresh();
    }
}
