using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// What the machine offers as it stands now. Of two entries in one place the later one is shown, so the order matters.
public partial class KrMachineContextMenu
{
    private bool IsRented => machine.data.machineExistence == KrMachineExistence.Rented;

    public List<Item> GetContextItems()
    {
        contextItems.Clear();
        if (!machine.IsActive) OfferFromOutside();
        else if (machine.IsInTransportMode) Offer(machineAreaItem);
        else OfferToDriver();
        OfferAlways();
        return contextItems;
    }

    private void Offer(Item? item, bool isEnabled = true)
    {
        if (item is null) return;
        item.itemEnabled = isEnabled;
        contextItems.Add(item);
    }

    private void OfferFromOutside()
    {
        Offer(switchMachineItem);
        Offer(autoPilotToggleItem);
        Offer(machineCouplingPassiveItem, CanToggle(machineCouplingPassiv));
        if (switcherComponentItem is not null) switcherComponentItem.itemIndex = 4;
        Offer(switcherComponentItem);
    }

    private void OfferToDriver()
    {
        Offer(resetMachineItem);
        if (machine.IsInAutoPilotMode)
        {
            Offer(autoPilotToggleItem);
            Offer(switchMachineItem);
            return;
        }
        bool isOnDeck = machine.IsOnTransportArea;
        if (switchMachineStateItem is not null)
            switchMachineStateItem.spriteName = machine.currentMachineState == KrMachineState.Drive ? KrSprite.x50_Icons_Settings : KrSprite.x50_Icons_Drive;
        Offer(switchMachineStateItem, !machine.IsDriving);
        Offer(machineCouplingItem, CanToggle(machineCoupling));
        Offer(machineCouplingPassiveItem, CanToggle(machineCouplingPassiv));
        Offer(lightFlareComponentItem);
        if (!isOnDeck) OfferRoadWork();
        OfferFolding();
        if (ripComponent) Offer(ripComponentItem, ripComponent.CanMove);
        if (rollingComponent) Offer(rollingComponentItem, rollingComponent.CanBeEnabled);
        if (isOnDeck) Offer(machineAreaItem);
        if (concreteComponent && concreteComponent.IsStateActive) Offer(concreteComponentItem, !isOnDeck);
        Offer(concreteExtensionItem);
        Offer(autoInputComponentItem);
        if (switcherComponentItem is not null) switcherComponentItem.itemIndex = 3;
        Offer(switcherComponentItem);
        if (drillingComponent)
            Offer(drillingComponentItem, drillingComponent.IsStateActive && drillingComponent.CanUnload && drillingComponent.CanUnloadBeTriggered(update: false));
    }

    /// <summary>There is something to let go or to take, and the machine stands.</summary>
    private bool CanToggle(KrMachineCoupling? coupling) =>
        coupling && (coupling.IsConnected || coupling.IsTriggered) && !machine.IsDriving && !machine.IsOnTransportArea;

    private void OfferRoadWork()
    {
        if (rotatingLightItem is not null) rotatingLightItem.itemIndex = paveComponentItem is null ? 3 : 0;
        Offer(rotatingLightItem);
        Offer(paveComponentItem, paveComponentPrerequisiteItem is null || Array.TrueForAll(paveComponents, static part => part.PrerequisitesComplied));
        Offer(paveComponentPrerequisiteItem);
    }

    private void OfferFolding()
    {
        if (!prepareTransportComponent || prepareTransportComponent.machineState != machine.currentMachineState) return;
        machinePrepareTransport!.spriteName = prepareTransportComponent.Retract
            ? KrSprite.x64_Inputs_Drilling_Rig_Transport_Down : KrSprite.x64_Inputs_Drilling_Rig_Transport_Up;
        Offer(machinePrepareTransport);
    }

    private void OfferAlways()
    {
        Offer(returnMachineItem);
        if (machine.data.machineExistence is KrMachineExistence.Purchased or KrMachineExistence.Rented && storeMachineItem is not null)
        {
            storeMachineItem.spriteName = IsRented ? KrSprite.x50_Icons_RentMachine : KrSprite.x50_Icons_VehicleHallStore;
            Offer(storeMachineItem, !machine.IsInAutoPilotMode);
        }
        if (KrSkillSystem.SkillProperties.IsVirtualAssistantWorkerEnabled) OfferHelpWithLoad();
        KrMachine? driven = KrMachineManager.CurrentMachine;
        Offer(machineTransportAreaInfoItem, !driven || driven.ConnectedPassiveMachine != machine);
        if (cargoAreaComponent && cargoAreaComponent.cargoObjects.Count > 0) Offer(cargoAreaItem);
        Offer(machineInfoItem);
    }

    private void OfferHelpWithLoad()
    {
        if (bulkCargoWrapperComponent)
            Offer(bulkCargoWrapperComponentItem, bulkCargoWrapperComponent.CurrentFillAmount
                < bulkCargoWrapperComponent.MaxFillAmount * bulkCargoWrapperComponent.bulkComponents.Length);
        else if (bulkCargoComponents.Length > 0)
        {
            KrBulkCargoComponent bed = bulkCargoComponents[0];
            bool takesAsphalt = fillAsphaltItem is not null && (!bed.InUse || bed.ContainedMaterial == GroundType.ASPHALT_HOT_CARGO);
            if (takesAsphalt) Offer(fillAsphaltItem, bed.FillState < 1);
            else Offer(bulkCargoComponentItem, bed.FillState > 0 && !IsExplainedNow);
        }
        Offer(concreteGathererComponentItem);
    }

    private bool IsExplainedNow => KrMissionManager.CurrentMission is { } mission && mission
        && mission.metaData.tutorialMachine == machine.data.machineID;
}
