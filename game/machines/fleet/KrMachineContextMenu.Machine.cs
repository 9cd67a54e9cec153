using Kr.Localization;
using Kr.Mission;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries about the machine as a whole.
public partial class KrMachineContextMenu
{
    // Each is described when it is first offered.
    private Item? autoPilotToggleItem, switchMachineItem, storeMachineItem, returnMachineItem, resetMachineItem, machineInfoItem,
        switchMachineStateItem;

    private void OfferSeat()
    {
        if (machine.MachineType != KrMachineType.Trailer)
            Offer(switchMachineItem ??= Entry(0, KrSprite.x50_Icons_SwitchMachine, () => KrText.enterMachine.Translate(MenuName),
                static () => Function.Machine_SwitchMachine, ContextMenuItemSwitchMachine));
    }

    private void OfferHelper()
    {
        if (machine.HasAutoPilot)
            Offer(autoPilotToggleItem ??= Entry(3, KrSprite.x50_Icons_Credits,
                () => (machine.IsInAutoPilotMode ? KrText.DeactivateHelper : KrText.ActivateHelper).Translate(),
                () => machine.IsInAutoPilotMode ? Function.Machine_DisableAutoPilot : Function.Machine_EnableAutoPilot,
                ContextMenuItemToggleAutoPilot));
    }

    private void OfferOtherState()
    {
        if (!machine.HasMultipleStates()) return;
        switchMachineStateItem ??= Entry(
            0, KrSprite.x50_Icons_Settings, KrText.switchMachineState, NextState, ContextMenuItemSwitchMachineState);
        bool isReadyToDrive = machine.currentMachineState == KrMachineState.Drive;
        switchMachineStateItem.spriteName = isReadyToDrive ? KrSprite.x50_Icons_Settings : KrSprite.x50_Icons_Drive;
        Offer(switchMachineStateItem, !machine.IsDriving, KrText.hud_StopFirst);
    }

    /// <summary>Stores it, or gives it back to whom it belongs.</summary>
    private void OfferToGiveUp()
    {
        if (machine.data.LocationBoundMachine)
        {
            Offer(returnMachineItem ??= Entry(
                1, KrSprite.x50_Icons_Power, KrText.restitute, Function.Machine_ReturnMachine, ContextMenuItemReturnMachine));
            return;
        }
        if (machine.data.machineExistence is not (KrMachineExistence.Purchased or KrMachineExistence.Rented)) return;
        storeMachineItem ??= Entry(1, KrSprite.x50_Icons_VehicleHallStore,
            () => (IsRented ? KrText.restitute : KrText.storeMachine).Translate(), WayToGiveUp, ContextMenuItemStoreMachine);
        storeMachineItem.spriteName = IsRented ? KrSprite.x50_Icons_RentMachine : KrSprite.x50_Icons_VehicleHallStore;
        Offer(storeMachineItem, !machine.IsInAutoPilotMode, KrText.ring_helperFirst);
    }

    private Function WayToGiveUp() => machine.data.machineExistence switch
    {
        KrMachineExistence.Purchased => Function.Machine_StoreMachine,
        KrMachineExistence.Rented => Function.Machine_ReturnMachine,
        _ => Function.None,
    };

    private Function NextState()
    {
        if (machine.currentMachineState != KrMachineState.Drive) return Function.Machine_SwitchToDrivingMode;
        return machine.StabilizersMoving ? Function.Deactivated : Function.Machine_SwitchToFunctionMode;
    }

    /// <summary>
    /// What a helper would follow: the machine that the player drives. Nothing while this one stands on a low loader, or has been left at
    /// work: it would go on with that.
    /// </summary>
    private KrMachineAutoPilot.Target? Leader => !machine.IsInTransportMode
        && machine.lastActiveState is not (KrMachineState.Function1 or KrMachineState.Function2)
        && KrMachineManager.CurrentMachine is { } driven ? driven.AutoPilotTarget : null;

    public void ContextMenuItemToggleAutoPilot()
    {
        if (machine.IsInAutoPilotMode) machine.DeactivateAutoPilot();
        else if (Leader is { } leader) machine.ActivateAutoPilot(leader);
    }

    /// <summary>Brings a helper that stands awkwardly round before the machine that it follows.</summary>
    [Unused]
    public void ContextMenuItemRealignAutoPilot()
    {
        if (machine.IsInAutoPilotMode) machine.AutoPilot!.Realign();
    }

    public void ContextMenuItemSwitchMachine()
    {
        if (!machine.IsDriving) KrMachineManager.Instance.SwitchMachine(machine, skipExitCheck: false, skipLoadingscreen: false, null);
    }

    public void ContextMenuItemReturnMachine() => Unload(MachineUnloadMode.Destroy);

    private void Unload(MachineUnloadMode mode) =>
        KrMachineManager.Instance.UnloadMachine(machine.data.machineID, mode, out _, KrMachine.UnloadTime.Instant);

    /// <summary>Asks first if nothing is wrong with the machine: the entry is easily hit instead of its neighbour.</summary>
    public void ContextMenuItemResetMachine()
    {
        if (machine.StandsUpright && !machine.IsToBeReset)
            KrUIWindowController.ShowConfirmWindow(KrText.resetMachine, KrText.resetMachine_ask, machine.ResetObject, null,
                KrText.yes.Translate(), KrText.no.Translate());
        else machine.ResetObject();
    }

    /// <summary>The next thing to do is to take the seat of a machine that drives.</summary>
    private void TellCraneWay()
    {
        if (TowerCraneWay.Find(machine.data) is { } way)
            KrUIWindowController.ShowConfirmWindow(KrText.setupCrane.Translate(), way,
                static () => KrUIHUDController.Instance!.ShowMachineQuickSelection(), null,
                KrText.vehicles.Translate(), KrText.cancel.Translate());
    }

    public void ContextMenuItemShowMachineInfo() => machine.ShowMachineInfo();

    public void ContextMenuItemSwitchMachineState() => machine.CycleThroughMachineStates();
}
