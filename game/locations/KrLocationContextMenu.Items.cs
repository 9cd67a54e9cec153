/*
 * Makes the buttons of a location's ring and decides at each request which of them to offer.
 * MakeItems runs at the end of Init, creates the items that suit the location's type and keeps in
 * fields those whose offer varies. GetContextItems then brings the shared contextItems list up to
 * date from these fields, by way of OfferHomebase or OfferFilling where they apply, and returns
 * that same list, not a copy. The item for a lent machine is made only on request, as it needs
 * KrMachineManager.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr;

// The entries of each kind of location, made once and offered when they make sense.
public partial class KrLocationContextMenu
{
    private Item? locationInfoItem, homebaseOpenMenuItem, homebaseCoffeeBreakItem, homebaseSignLeaseItem;
    /// <summary>
    /// Null means that the item does not apply here: GetContextItems tests these fields for null
    /// instead of asking for the type again.
    /// </summary>
    private Item? gravelPlantUnloadItem, locationBoundMachineItem;

    private static KrProfile Profile => KrProfileManager.ActiveProfile;

    private KrMachine.MachineID BoundMachine =>
        locationBoundMachines.Length == 1 ? locationBoundMachines[0] : KrMachine.MachineID.Undefined;

    private void MakeItems()
    {
        contextItems.Clear();
        // Made for each type, but it reaches the ring only where a case below or OfferHomebase
        // adds it.
        Item open = New(0, KrSprite.x50_Icons_Enter, KrText.enterLocation, Function.Location_OpenLocation, OpenLocationMenu);
        switch (Location!.type)
        {
            case KrLocationType.Homebase:
                // The homebase items are not added here, because OfferHomebase chooses between
                // leasing and opening at each request.
                homebaseSignLeaseItem = New(0, KrSprite.x50_Icons_Bank, KrText.signLease, Function.Location_SignLease, SignLease);
                homebaseOpenMenuItem = open;
                homebaseCoffeeBreakItem = New(4, KrSprite.x50_Icons_CoffeeBreak, KrText.coffeeBreak,
                    Function.Location_CoffeeBreak, CoffeeBreak);
                break;
            case KrLocationType.GravelPlant or KrLocationType.TutorialArea:
                gravelPlantUnloadItem = New(4, KrSprite.x50_Icons_FillMachine, KrText.fillMachine, Function.Location_GravelPlantUnloader,
                    StartGravelPlantUnloader);
                break;
            case KrLocationType.BuildingMerchant or KrLocationType.VehicleTrader or KrLocationType.SteelFactory or KrLocationType.Bank:
                contextItems.Add(open);
                break;
            case KrLocationType.CraneArea:
                contextItems.Add(New(0, KrSprite.x50_Icons_Crane, KrText.setupCrane, Function.CraneArea_OpenCraneSelection,
                    OpenSpawnCraneSelection));
                break;
        }
        locationInfoItem = New(7, KrSprite.x50_Icons_Info, KrText.Information, Function.Location_Information, ShowLocationInfo);
        // Without a camera behaviour the item stays disabled, and GetContextItems then leaves it
        // out altogether.
        locationInfoItem.itemEnabled = Location.CameraBehaviour;
    }

    /// <summary>The catalogue of machines is known only when the game runs.</summary>
    private void MakeBoundMachineItem()
    {
        KrMachine.MachineID id = BoundMachine;
        // While there is no manager, or no data that marks the machine as bound to a location, the
        // field stays null and the next request tries again.
        bool isLent = id != KrMachine.MachineID.Undefined && KrMachineManager.Instance
            && Array.Exists(KrMachineManager.Instance.AllMachineData, data => data.machineID == id && data.LocationBoundMachine);
        if (!isLent) return;
        locationBoundMachineItem = new Item(SpawnLocationBoundMachine, () => KrTextManager.GetTranslation(id),
            Function.Location_SpawnLocationBoundMachine)
        {
            itemIndex = 1,
            spriteName = KrMachineManager.Instance.GetMachineData(id).machineClass == KrMachine.MachineClass.Civil
                ? KrSprite.x50_Icons_Vehicle : KrSprite.x50_Icons_ForkLift,
            ContextMenu = this,
        };
        contextItems.Add(locationBoundMachineItem);
    }

    /// <summary>
    /// The tooltip is handed over as a function, so it is translated when it is asked for and not
    /// when the item is made.
    /// </summary>
    private Item New(int slot, KrSprite icon, KrText tooltip, Function function,
        Action action) => new(action, () => tooltip.Translate(), function)
        {
            itemIndex = slot,
            spriteName = icon,
            ContextMenu = this,
        };

    public List<Item> GetContextItems()
    {
        if (Location is null) return contextItems;
        if (locationBoundMachineItem is null) MakeBoundMachineItem();
        if (Location.type == KrLocationType.Homebase) OfferHomebase();
        else if (gravelPlantUnloadItem is not null) OfferFilling(gravelPlantUnloadItem);
        if (locationBoundMachineItem is not null)
        {
            // Worked out anew at each request, since the player may have changed machine or
            // mission. Sitting in the machine comes before the early missions when the text is
            // chosen.
            bool isDriven = KrMachineManager.CurrentMachineID == BoundMachine;
            locationBoundMachineItem.Enable(!isDriven && !IsBeginning, isDriven ? KrText.ring_inIt : KrText.ring_notYet);
        }
        // Merchants and crane areas keep their list between requests, so a plain Add would repeat
        // the button each time.
        if (locationInfoItem is { itemEnabled: true }) contextItems.AddIfNotContained(locationInfoItem);
        return contextItems;
    }

    /// <summary>Only the next one can be leased.</summary>
    private void OfferHomebase()
    {
        contextItems.Clear();
        KrEVOStage reached = Profile.PlayerUnlockedEVOStage;
        if (reached < Location!.evoStage)
        {
            // With EVO1 reached, the homebase of EVO2 can be leased, while that of EVO3 gets the
            // same item disabled. Neither can be opened yet.
            homebaseSignLeaseItem!.Enable(Location.evoStage == reached + 1, KrText.ring_leaseFirst);
            contextItems.Add(homebaseSignLeaseItem);
            return;
        }
        contextItems.Add(homebaseOpenMenuItem!);
        contextItems.Add(homebaseCoffeeBreakItem!);
        if (locationBoundMachineItem is not null) contextItems.Add(locationBoundMachineItem);
    }

    private void OfferFilling(Item fill)
    {
        contextItems.Clear();
        KrGravelPlantUnloader? active = KrGravelPlantUnloader.ActiveUnloader;
        // Enabled also while something is unloading, even if the active unloader cannot start;
        // without an active unloader it is disabled.
        fill.Enable(active && (active.CanUnload || KrGravelPlantUnloader.IsAnyUnloading), KrText.ring_chuteFirst);
        contextItems.Add(fill);
    }

    /// <summary>The company's first missions lend nothing.</summary>
    private static bool IsBeginning =>
        KrMissionManager.IsMissionActive && KrMissionManager.CurrentMission is { } mission && mission.IsStartTutorial;
}
