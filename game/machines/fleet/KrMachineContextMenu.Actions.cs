/*
 * Carries out the entry that the player picked, by handing it on to the menu's machine, to
 * KrMachineManager or to a component of the machine. Toggles look at the state at the moment of
 * the call, so one entry serves both directions. The components marked with ! are not checked at
 * run time, so such a method may be called only when its component is present; otherwise it
 * throws.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// What the entries do.
public partial class KrMachineContextMenu
{
    /// <summary>
    /// Both answers about transport are shown under this one ID.
    /// </summary>
    private const int TransportMessageID = 83;

    /// <summary>A helper follows the machine that the player drives.</summary>
    public void ContextMenuItemToggleAutoPilot()
    {
        // Switching off comes first and needs no driven machine. Switching on needs one with an
        // AutoPilotTarget, or else nothing happens.
        if (machine.IsInAutoPilotMode) machine.DeactivateAutoPilot();
        else if (KrMachineManager.CurrentMachine && KrMachineManager.CurrentMachine.AutoPilotTarget is { } target) machine.ActivateAutoPilot(target);
    }

    public void ContextMenuItemSwitchMachine()
    {
        if (!machine.IsDriving) KrMachineManager.Instance.SwitchMachine(machine, skipExitCheck: false, skipLoadingscreen: false, null);
    }

    public void ContextMenuItemReturnMachine() => Unload(MachineUnloadMode.Destroy);

    /// <summary>
    /// The machine is named by its model's ID, not by its instance. The out value is dropped, so
    /// the caller learns nothing from it.
    /// </summary>
    private void Unload(MachineUnloadMode mode) =>
        KrMachineManager.Instance.UnloadMachine(machine.data.machineID, mode, out _, KrMachine.UnloadTime.Instant);

    public void ContextMenuItemResetMachine() => machine.ResetObject();

    public void ContextMenuItemShowMachineInfo() => machine.ShowMachineInfo();

    public void ContextMenuItemSwitchMachineState() => machine.CycleThroughMachineStates();

    public void ContextMenuItemPrepareMachine()
    {
        if (machine.OtherTransportArea) machine.OtherTransportArea.FixateMachineToggle(machine);
    }

    public void ContextMenuItemMachineTransportInfo()
    {
        // Asks whether the driven machine fits on this one, not the reverse. Without a driven
        // machine the area is not consulted, and the player reads that transport is not possible.
        bool isPossible = KrMachineManager.CurrentMachine is { } driven && driven && machineTransportArea!.CanBeTransported(driven);
        KrUIWindowController.ShowMessageWindow(
            isPossible ? KrText.machineTransportPossible : KrText.machineTransportNotPossible, 3, TransportMessageID, true);
    }

    public void ContextMenuItemToggleCoupling() => machineCoupling!.ToggleMachineConnection();

    public void ContextMenuItemToggleCouplingPassive()
    {
        // The connection is tested before the trigger, so a connected coupling is released even
        // while another one triggers it. With neither, nothing happens.
        if (machineCouplingPassiv!.IsConnected) machineCouplingPassiv.DisconnectCoupling(skipChecks: false);
        else if (machineCouplingPassiv.IsTriggered) machineCouplingPassiv.ConnectCoupling(machineCouplingPassiv.TriggeredCoupling);
    }

    public void ContextMenuItemFixateCargos() => cargoAreaComponent!.FixateCargosToggle();

    public void ContextMenuItemTogglePaving()
    {
        // Parts are toggled one by one, without first being brought to a common state.
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePaving(skipAutoInput: false);
    }

    public void ContextMenuItemLTogglePavingPrerequisite()
    {
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePrerequisiteComponents();
    }

    public void ContextMenuItemLights() => machine.LightsWrapper!.ToggleHeadLights();

    public void ContextMenuItemRotatingLights() => machine.LightsWrapper!.ToggleRotatingLights();

    public void ContextMenuItemPrepareTransport() => prepareTransportComponent!.PrepareTransport();

    public void ContextMenuItemToggleRipper() => ripComponent!.ToggleRipper();

    public void ContextMenuItemToggleRolling() => rollingComponent!.ToggleRolling();

    public void ContextMenuItemToggleConcrete() => concreteComponent!.TogglePouring();

    public void ContextMenuItemToggleHinge() => concreteExtension!.ToggleExtension();

    public void ContextMenuItemAutoInput() => autoInputComponent!.ToggleAutoInput();

    /// <summary>
    /// The switch is requested as not instant, so code after this call should not count on it being
    /// finished.
    /// </summary>
    public void ContexMenuItemSwitcherInput() => switcherComponent!.SwitchComponents(instant: false);

    public void DrillingComponentInput() => drillingComponent!.Unload(true);
}
