using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// All that a machine can ever offer, made once. What it cannot do stays null.
public partial class KrMachineContextMenu
{
    private Item? autoPilotToggleItem, switchMachineItem, storeMachineItem, returnMachineItem, resetMachineItem, machineInfoItem;
    private Item? switchMachineStateItem, machineAreaItem, machineTransportAreaInfoItem, machineCouplingItem, machineCouplingPassiveItem;
    private Item? cargoAreaItem, bulkCargoWrapperComponentItem, fillAsphaltItem, bulkCargoComponentItem, concreteGathererComponentItem;
    private Item? paveComponentItem, paveComponentPrerequisiteItem, lightFlareComponentItem, rotatingLightItem, machinePrepareTransport;
    private Item? ripComponentItem, rollingComponentItem, concreteComponentItem, concreteExtensionItem, autoInputComponentItem;
    private Item? switcherComponentItem, drillingComponentItem;

    private KrMachineTransportArea? machineTransportArea;
    private KrMachineCouplingActive? machineCoupling;
    private KrMachineCouplingPassive? machineCouplingPassiv;
    private KrCargoAreaMobile? cargoAreaComponent;
    private KrBulkCargoComponent[] bulkCargoComponents = [];
    private KrBulkCargoWrapperComponent? bulkCargoWrapperComponent;
    private KrRoadPaveComponent[] paveComponents = [];
    private KrPrepareMachineTransportComponent? prepareTransportComponent;
    private KrRipComponent? ripComponent;
    private KrRollingComponent? rollingComponent;
    private KrConcretePouringComponent? concreteComponent;
    private KrConcreteGathererComponent? concreteGathererComponent;
    private IKrPouringExtension? concreteExtension;
    private KrAutoInputComponent? autoInputComponent;
    private KrSwitcherComponent? switcherComponent;
    private KrDrillingComponent? drillingComponent;

    private void MakeItems()
    {
        FindParts();
        MakeGeneralItems();
        MakeTransportItems();
        MakeBulkItems();
        MakeRoadItems();
        MakeLightItems();
        MakeToolItems();
    }

    private void FindParts()
    {
        machineTransportArea = Part<KrMachineTransportArea>();
        machineCoupling = Part<KrMachineCouplingActive>();
        machineCouplingPassiv = Part<KrMachineCouplingPassive>();
        cargoAreaComponent = Part<KrCargoAreaMobile>();
        prepareTransportComponent = Part<KrPrepareMachineTransportComponent>();
        bulkCargoComponents = Parts<KrBulkCargoComponent>();
        if (bulkCargoComponents.Length > 0) bulkCargoWrapperComponent = Part<KrBulkCargoWrapperComponent>();
        paveComponents = Parts<KrRoadPaveComponent>();
        ripComponent = Part<KrRipComponent>();
        rollingComponent = Part<KrRollingComponent>();
        concreteComponent = Part<KrConcretePouringComponent>();
        concreteGathererComponent = machine.concreteGatherer;
        concreteExtension = concreteComponent ? concreteComponent.Extension : null;
        if (concreteGathererComponent) concreteExtension ??= concreteGathererComponent.Extension;
        autoInputComponent = Part<KrAutoInputComponent>();
        switcherComponent = Part<KrSwitcherComponent>();
        drillingComponent = Part<KrDrillingComponent>();
    }

    /// <summary>The texts and functions of an entry follow the machine's state whenever they are read.</summary>
    private Item New(int slot, KrSprite icon, Func<string> tooltip, Func<Function> function, Action action) => new(action, tooltip, Function.None)
    {
        itemIndex = slot,
        spriteName = icon,
        getFunction = function,
        ContextMenu = this,
    };

    private Item New(int slot, KrSprite icon, KrText tooltip, Func<Function> function, Action action) =>
        New(slot, icon, () => tooltip.Translate(), function, action);

    private Item New(int slot, KrSprite icon, KrText tooltip, Function function, Action action) => New(slot, icon, tooltip, () => function, action);

    private T? Part<T>() where T : class => machine.GetInChildren<T>(includeInactive: true);

    private T[] Parts<T>() where T : class => [.. machine.Object.GetAllInChildren<T>(includeInactive: true)];

    private void MakeGeneralItems()
    {
        if (machine.HasAutoPilot)
            autoPilotToggleItem = New(3, KrSprite.x50_Icons_Credits,
                () => (machine.IsInAutoPilotMode ? KrText.DeactivateHelper : KrText.ActivateHelper).Translate(),
                () => machine.IsInAutoPilotMode ? Function.Machine_DisableAutoPilot : Function.Machine_EnableAutoPilot, ContextMenuItemToggleAutoPilot);
        if (machine.MachineType != KrMachineType.Trailer)
            switchMachineItem = New(0, KrSprite.x50_Icons_SwitchMachine,
                () => KrText.enterMachine.Translate(MenuName), () => Function.Machine_SwitchMachine, ContextMenuItemSwitchMachine);
        if (machine.data.LocationBoundMachine)
            returnMachineItem = New(1, KrSprite.x50_Icons_Power, KrText.restitute, Function.Machine_ReturnMachine, ContextMenuItemReturnMachine);
        else
            storeMachineItem = New(1, KrSprite.x50_Icons_VehicleHallStore, () => (IsRented ? KrText.restitute : KrText.storeMachine).Translate(),
                () => machine.data.machineExistence switch
                {
                    KrMachineExistence.Purchased => Function.Machine_StoreMachine,
                    KrMachineExistence.Rented => Function.Machine_ReturnMachine,
                    _ => Function.None,
                }, ContextMenuItemStoreMachine);
        resetMachineItem = New(4, KrSprite.x50_Icons_ResetMachine, KrText.resetMachine, Function.Machine_ResetMachine, ContextMenuItemResetMachine);
        machineInfoItem = New(7, KrSprite.x50_Icons_Info, KrText.Information, Function.Machine_ShowMachineInfo, ContextMenuItemShowMachineInfo);
        if (machine.HasMultipleStates())
            switchMachineStateItem = New(0, KrSprite.x50_Icons_Settings, KrText.switchMachineState, NextState, ContextMenuItemSwitchMachineState);
    }

    private Function NextState()
    {
        if (machine.currentMachineState != KrMachineState.Drive) return Function.Machine_SwitchToDrivingMode;
        return machine.StabilizersMoving ? Function.Deactivated : Function.Machine_SwitchToFunctionMode;
    }

    private void MakeTransportItems()
    {
        machineAreaItem = New(3, KrSprite.x50_Icons_Fixate,
            () => (machine.IsInTransportMode ? KrText.detachMachine : KrText.attachMachine).Translate(), () =>
            {
                if (machine.OtherTransportArea is not { } deck || !deck) return Function.None;
                if (deck.ContainsFixatedMachine(machine)) return Function.Machine_ReleaseMachine;
                return deck.ContainsTriggeredMachine(machine) ? Function.Machine_FixateMachine : Function.None;
            }, ContextMenuItemPrepareMachine);
        if (machineTransportArea)
            machineTransportAreaInfoItem = New(3, KrSprite.x50_Icons_TransportMachineInfo, KrText.showTransportInfo,
                Function.Machine_ShowTransportInfo, ContextMenuItemMachineTransportInfo);
        if (machineCoupling)
            machineCouplingItem = CouplingItem(machineCoupling, ContextMenuItemToggleCoupling);
        if (machineCouplingPassiv)
            machineCouplingPassiveItem = CouplingItem(machineCouplingPassiv, ContextMenuItemToggleCouplingPassive);
        if (cargoAreaComponent)
            cargoAreaItem = New(machineCouplingPassiveItem is null ? 2 : 5, KrSprite.x50_Icons_Fixate, KrText.toggleCargoFixation,
                () => cargoAreaComponent.CargosFixated ? Function.Machine_ReleaseCargo : Function.Machine_FixateCargo, ContextMenuItemFixateCargos);
        if (prepareTransportComponent)
            machinePrepareTransport = New(2, KrSprite.x64_Inputs_Drilling_Rig_Transport_Down, KrText.toggleExtension,
                () => prepareTransportComponent.Retract ? Function.Machine_DisableTransportState : Function.Machine_EnableTransportState, ContextMenuItemPrepareTransport);
    }

    private Item CouplingItem(KrMachineCoupling coupling, Action action) => New(2, KrSprite.x50_Icons_Coupling, KrText.toggleCoupling,
        () => coupling.IsConnected ? Function.Machine_DisconnectCoupling : Function.Machine_ConnectCoupling, action);

    private void MakeBulkItems()
    {
        if (bulkCargoWrapperComponent)
            bulkCargoWrapperComponentItem = New(5, KrSprite.x50_Icons_FillMachine, KrText.fillMachine, Function.Machine_FillBulkCargo,
                ContextMenuItemFillBulkCargoWrapper);
        else if (bulkCargoComponents.Length > 0)
        {
            if (bulkCargoComponents[0].canLoadMaterials is [GroundType.ASPHALT_HOT_CARGO, _] or [_, GroundType.ASPHALT_OLD_CARGO])
                fillAsphaltItem = New(5, KrSprite.x50_Icons_FillMachine, KrText.fillMachine, Function.Machine_FillBulkCargo,
                    () => ContextmenuItemFillBulkCargo(GroundType.ASPHALT_HOT_CARGO));
            bulkCargoComponentItem = New(5, KrSprite.x50_Icons_EmptyBulk, KrText.EmptyMachine, Function.Machine_SellBulkCargo, ContextmenuItemSellBulkCargo);
        }
        if (concreteGathererComponent)
            concreteGathererComponentItem = New(5, KrSprite.x50_Icons_FillMachine, KrText.fillMachine, Function.Machine_FillConcreteGatherer,
                ContextMenuItemFillConcreteGatherer);
    }

    private void MakeRoadItems()
    {
        if (paveComponents is not [{ } first, ..]) return;
        (KrSprite icon, KrText tooltip, Function on, Function off) = first.MachineCategory switch
        {
            KrMachineCategory.Milling =>
                (KrSprite.x50_Icons_Milling, KrText.toggleMilling, Function.Machine_DeactivateMilling, Function.Machine_ActivateMilling),
            KrMachineCategory.CompactingAsphalt => (KrSprite.x50_Icons_CompactingAsphalt, KrText.toggleCompacting,
                Function.Machine_DeactivateAshpaltCompacting, Function.Machine_ActivateAshpaltCompacting),
            _ => (KrSprite.x50_Icons_Paving, KrText.togglePaving, Function.Machine_DeactivatePaving, Function.Machine_ActivatePaving),
        };
        paveComponentItem = New(2, icon, tooltip, () => first.PavingActive ? on : off, ContextMenuItemTogglePaving);
        if (Array.Exists(paveComponents, static part => part.HasPrerequisiteComponents))
            paveComponentPrerequisiteItem = New(3, KrSprite.x50_Icons_ToggleHorizontalExtension, KrText.toggleExtension, () => first.PrerequisitesComplied
                ? Function.Machine_RetractPrerequisiteComponents : Function.Machine_ExtendPrerequisiteComponents, ContextMenuItemLTogglePavingPrerequisite);
    }

    private void MakeLightItems()
    {
        if (machine.MachineType == KrMachineType.Trailer || machine.LightsWrapper is not { } lights || !lights) return;
        lightFlareComponentItem = New(6, KrSprite.x50_Icons_HeadLights, KrText.toggleHeadLights, () => lights.LightIsEnabled(KrVehicleLights.MainLights)
            ? Function.Machine_DisabledLights : Function.Machine_EnableLights, ContextMenuItemLights);
        if (lights.HasRotatingLights)
            rotatingLightItem = New(3, KrSprite.x50_Icons_RotatingLights, KrText.toggleRotatingLights, () => lights.LightIsEnabled(KrVehicleLights.RotatingLight)
                ? Function.Machine_DisableRotatingLight : Function.Machine_EnableRotatingLight, ContextMenuItemRotatingLights);
    }

    private void MakeToolItems()
    {
        if (ripComponent)
            ripComponentItem = New(2, KrSprite.x50_Icons_ToggleRipper, KrText.toggleRipper,
                () => ripComponent.IsRipping ? Function.Machine_DisableRipping : Function.Machine_EnableRipping, ContextMenuItemToggleRipper);
        if (rollingComponent)
            rollingComponentItem = New(2, KrSprite.x50_Icons_CompactingSoil, KrText.toggleCompacting,
                () => rollingComponent.IsEnabled ? Function.Machine_DisableCompacting : Function.Machine_EnableCompacting, ContextMenuItemToggleRolling);
        if (concreteComponent)
            concreteComponentItem = New(2, KrSprite.x50_Icons_ConcretePump, KrText.toggleConcretePouring,
                () => concreteComponent.IsPouring ? Function.Machine_DisableConcretePouring : Function.Machine_EnableConcretePouring, ContextMenuItemToggleConcrete);
        if (concreteExtension is { } extension)
            concreteExtensionItem = New(3, KrSprite.x50_Icons_Filter, extension.ContextMenuText,
                () => extension.State == 1 ? Function.Machine_RetractConcreteExtension : Function.Machine_ExtendConcreteExtension, ContextMenuItemToggleHinge);
        if (autoInputComponent is { } moving)
            autoInputComponentItem = New(3, moving.Sprite, moving.ContextMenuText, () =>
            {
                if (moving.movementComponents.Count == 0) return Function.None;
                return moving.movementComponents[0].IsAutoMovingExtended ? Function.Machine_DisableAutoInput : Function.Machine_EnableAutoInput;
            }, ContextMenuItemAutoInput);
        if (switcherComponent is { } body)
            switcherComponentItem = New(3, KrSprite.x50_Inputs_RotateUp, body.contextMenuText, () =>
            {
                if (body.IsAnimating) return Function.None;
                return body.IsCargoState ? Function.Machine_SwitchToBulkMode : Function.Machine_SwitchToCargoMode;
            }, ContexMenuItemSwitcherInput);
        if (drillingComponent)
            drillingComponentItem = New(5, KrSprite.x64_Inputs_Drilling_Rig_Empty, KrText.rotaryDrillingUnload,
                Function.Machine_UnloadDrillingComponent, DrillingComponentInput);
    }
}
