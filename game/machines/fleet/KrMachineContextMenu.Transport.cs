/*
 * Offers the ring entries for holding a machine on a deck, asking whether one fits there, tying
 * cargo and toggling a coupling. InitComponent has FindTransportParts look up the parts, and an
 * Offer method that needs a missing part returns without an entry. Entries are built at their
 * first offer and then reused, so whatever changes with the machine's state is read through
 * callbacks. The public methods are the actions behind the entries, and several rely on the checks
 * made while offering.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries for trailers, low loaders and what lies on them.
public partial class KrMachineContextMenu
{
    private const int TransportMessageID = 83;

    /// <summary>
    /// Null on a machine without such a part, so test before use.
    /// </summary>
    private KrMachineTransportArea? machineTransportArea;
    private KrMachineCouplingActive? machineCoupling;
    private KrMachineCouplingPassive? machineCouplingPassiv;
    private KrCargoAreaMobile? cargoAreaComponent;

    private Item? cargoAreaItem, machineAreaItem, machineTransportAreaInfoItem, machineCouplingItem, machineCouplingPassiveItem;

    /// <summary>
    /// Searches inactive children too, so a part that is switched off at this moment is still
    /// found.
    /// </summary>
    private void FindTransportParts()
    {
        machineTransportArea = Part<KrMachineTransportArea>();
        machineCoupling = Part<KrMachineCouplingActive>();
        machineCouplingPassiv = Part<KrMachineCouplingPassive>();
        cargoAreaComponent = Part<KrCargoAreaMobile>();
    }

    /// <summary>Holds this machine on the deck of another.</summary>
    private void OfferDeck() => Offer(machineAreaItem ??= Entry(3, KrSprite.x50_Icons_Fixate,
        () => (machine.IsInTransportMode ? KrText.detachMachine : KrText.attachMachine).Translate(),
        HoldOnDeck, ContextMenuItemPrepareMachine));

    /// <summary>Tells whether the driven machine fits on this one's deck.</summary>
    private void OfferDeckInfo()
    {
        if (!machineTransportArea) return;
        KrMachine? driven = KrMachineManager.CurrentMachine;
        Offer(machineTransportAreaInfoItem ??= Entry(3, KrSprite.x50_Icons_TransportMachineInfo, KrText.showTransportInfo,
            Function.Machine_ShowTransportInfo, ContextMenuItemMachineTransportInfo),
            !driven || driven.ConnectedPassiveMachine != machine, KrText.ring_pullsIt);
    }

    private void OfferToTieCargo()
    {
        // An empty cargo area gets no entry, as there is nothing to tie.
        if (!cargoAreaComponent || cargoAreaComponent.cargoObjects.Count == 0) return;
        // Place 2 belongs to the coupling entry, so a machine with a passive coupling has its
        // cargo entry at 5.
        Offer(cargoAreaItem ??= Entry(machineCouplingPassiv ? 5 : 2, KrSprite.x50_Icons_Fixate, KrText.toggleCargoFixation,
            () => cargoAreaComponent.CargosFixated ? Function.Machine_ReleaseCargo : Function.Machine_FixateCargo,
            ContextMenuItemFixateCargos));
    }

    /// <summary>It can be used when there is something to let go or to take, and the machine stands.</summary>
    private void OfferCoupling(KrMachineCoupling? coupling, ref Item? item, Action toggle)
    {
        if (!coupling) return;
        // The first obstacle that applies is the one told: driving with nothing coupled or in
        // reach gives hud_NothingToCouple, driving while coupled gives hud_StopFirst. Undefined
        // means that nothing stands in the way.
        KrText obstacle = !coupling.IsConnected && !coupling.IsTriggered ? KrText.hud_NothingToCouple
            : machine.IsDriving ? KrText.hud_StopFirst
            : machine.IsOnTransportArea ? KrText.ring_onTrailer
            : KrText.Undefined;
        // The callback keeps the coupling of the first call, so an item must be passed with the
        // same coupling each time.
        Offer(item ??= Entry(2, KrSprite.x50_Icons_Coupling, KrText.toggleCoupling,
            () => coupling.IsConnected ? Function.Machine_DisconnectCoupling : Function.Machine_ConnectCoupling, toggle),
            obstacle == KrText.Undefined, obstacle);
    }

    private Function HoldOnDeck()
    {
        KrMachineTransportArea? deck = machine.OtherTransportArea;
        if (deck == null) return Function.None;
        // Asked before the trigger, so that a machine already held is offered its release even if
        // it still touches the deck.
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
        // Without a driven machine the deck isn't asked, and the answer is that transport isn't
        // possible.
        bool isPossible = driven && machineTransportArea!.CanBeTransported(driven);
        KrUIWindowController.ShowMessageWindow(
            isPossible ? KrText.machineTransportPossible : KrText.machineTransportNotPossible, 3, TransportMessageID, true);
    }

    public void ContextMenuItemToggleCoupling() => machineCoupling!.ToggleMachineConnection();

    public void ContextMenuItemToggleCouplingPassive()
    {
        // Letting go comes first; with neither a connection nor a coupling in reach, nothing
        // happens.
        if (machineCouplingPassiv!.IsConnected) machineCouplingPassiv.DisconnectCoupling(skipChecks: false);
        else if (machineCouplingPassiv.IsTriggered) machineCouplingPassiv.ConnectCoupling(machineCouplingPassiv.TriggeredCoupling);
    }

    public void ContextMenuItemFixateCargos() => cargoAreaComponent!.FixateCargosToggle();
}
