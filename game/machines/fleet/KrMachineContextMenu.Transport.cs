using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries for trailers, low loaders and what lies on them.
public partial class KrMachineContextMenu
{
    private const int TransportMessageID = 83;

    private KrMachineTransportArea? machineTransportArea;
    private KrMachineCouplingActive? machineCoupling;
    private KrMachineCouplingPassive? machineCouplingPassiv;
    private KrCargoAreaMobile? cargoAreaComponent;

    /// <summary>Holds this machine on the deck of another.</summary>
    private Item? machineAreaItem;

    /// <summary>Tells whether the driven machine fits on this one's deck.</summary>
    private Item? machineTransportAreaInfoItem;
    private Item? machineCouplingItem;
    private Item? machineCouplingPassiveItem;
    private Item? cargoAreaItem;

    private void MakeTransportItems()
    {
        machineTransportArea = Part<KrMachineTransportArea>();
        machineCoupling = Part<KrMachineCouplingActive>();
        machineCouplingPassiv = Part<KrMachineCouplingPassive>();
        cargoAreaComponent = Part<KrCargoAreaMobile>();

        machineAreaItem = New(3, KrSprite.x50_Icons_Fixate,
            () => (machine.IsInTransportMode ? KrText.detachMachine : KrText.attachMachine).Translate(),
            HoldOnDeck, ContextMenuItemPrepareMachine);
        if (machineTransportArea)
            machineTransportAreaInfoItem = New(3, KrSprite.x50_Icons_TransportMachineInfo, KrText.showTransportInfo,
                Function.Machine_ShowTransportInfo, ContextMenuItemMachineTransportInfo);
        if (machineCoupling) machineCouplingItem = NewCouplingItem(machineCoupling, ContextMenuItemToggleCoupling);
        if (machineCouplingPassiv)
            machineCouplingPassiveItem = NewCouplingItem(machineCouplingPassiv, ContextMenuItemToggleCouplingPassive);
        if (cargoAreaComponent)
            cargoAreaItem = New(machineCouplingPassiveItem is null ? 2 : 5, KrSprite.x50_Icons_Fixate, KrText.toggleCargoFixation,
                () => cargoAreaComponent.CargosFixated ? Function.Machine_ReleaseCargo : Function.Machine_FixateCargo,
                ContextMenuItemFixateCargos);
    }

    private Item NewCouplingItem(KrMachineCoupling coupling, Action action) => New(2, KrSprite.x50_Icons_Coupling,
        KrText.toggleCoupling,
        () => coupling.IsConnected ? Function.Machine_DisconnectCoupling : Function.Machine_ConnectCoupling, action);

    /// <summary>It can be used when there is something to let go or to take, and the machine stands.</summary>
    private void OfferCoupling(Item? item, KrMachineCoupling? coupling)
    {
        if (!coupling) return;
        KrText obstacle = !coupling.IsConnected && !coupling.IsTriggered ? KrText.hud_NothingToCouple
            : machine.IsDriving ? KrText.hud_StopFirst
            : machine.IsOnTransportArea ? KrText.ring_onTrailer
            : KrText.Undefined;
        Offer(item, obstacle == KrText.Undefined, obstacle);
    }

    private Function HoldOnDeck()
    {
        KrMachineTransportArea? deck = machine.OtherTransportArea;
        if (deck == null) return Function.None;
        if (deck.ContainsFixatedMachine(machine)) return Function.Machine_ReleaseMachine;
        return deck.ContainsTriggeredMachine(machine) ? Function.Machine_FixateMachine : Function.None;
    }

    public void ContextMenuItemPrepareMachine()
    {
        if (machine.OtherTransportArea) machine.OtherTransportArea.FixateMachineToggle(machine);
    }

    public void ContextMenuItemMachineTransportInfo()
    {
        KrMachine? driven = KrMachineManager.CurrentMachine;
        bool isPossible = driven && machineTransportArea!.CanBeTransported(driven);
        KrUIWindowController.ShowMessageWindow(
            isPossible ? KrText.machineTransportPossible : KrText.machineTransportNotPossible, 3, TransportMessageID, true);
    }

    public void ContextMenuItemToggleCoupling() => machineCoupling!.ToggleMachineConnection();

    public void ContextMenuItemToggleCouplingPassive()
    {
        if (machineCouplingPassiv!.IsConnected) machineCouplingPassiv.DisconnectCoupling(skipChecks: false);
        else if (machineCouplingPassiv.IsTriggered) machineCouplingPassiv.ConnectCoupling(machineCouplingPassiv.TriggeredCoupling);
    }

    public void ContextMenuItemFixateCargos() => cargoAreaComponent!.FixateCargosToggle();
}
