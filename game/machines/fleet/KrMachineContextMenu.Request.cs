using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// What the machine offers as it stands now. Of two entries in one place the later one is shown, so the order matters where neither can
// go elsewhere.
public partial class KrMachineContextMenu
{
    private const int Places = 8;

    /// <summary>Parts with entries of their own, the first of each kind, in rising rank.</summary>
    private IKrContextMenuPart[] tools = [];

    private bool IsRented => machine.data.machineExistence == KrMachineExistence.Rented;

    private void FindTools() => tools =
        [.. Parts<IKrContextMenuPart>().DistinctBy(static tool => tool.GetType()).OrderBy(static tool => tool.ContextMenuRank)];

    public List<Item> GetContextItems()
    {
        contextItems.Clear();
        if (!machine.IsActive) OfferFromOutside();
        else if (machine.IsInTransportMode) Offer(machineAreaItem);
        else OfferToDriver();
        OfferAlways();
        FindPlaces();
        return contextItems;
    }

    /// <summary>Entries that only prefer a place leave it to those that need it, as long as the ring has room for them.</summary>
    private void FindPlaces()
    {
        foreach (Item item in contextItems)
        {
            if (item.preferredIndex is not { } preferred || !IsTaken(preferred, item)) continue;
            for (int step = 1; step < Places; step++)
            {
                int place = (preferred + step) % Places;
                if (IsTaken(place, item)) continue;
                item.itemIndex = place;
                break;
            }
        }
    }

    /// <summary>Another entry has the place already.</summary>
    private bool IsTaken(int? place, Item? by) => contextItems.Exists(other => other != by && other.itemIndex == place);

    /// <summary>Adds an entry to the menu that is being opened. A disabled one is shown, but cannot be chosen.</summary>
    /// <param name="item">None where the machine lacks the part.</param>
    /// <param name="isEnabled">It can be chosen now.</param>
    /// <param name="obstacle">Tells the player why not.</param>
    public void Offer(Item? item, bool isEnabled = true, KrText obstacle = KrText.Undefined)
    {
        if (item is null) return;
        item.Enable(isEnabled, obstacle);
        item.itemIndex = item.preferredIndex ?? item.itemIndex;
        contextItems.Add(item);
    }

    private void OfferFromOutside()
    {
        Offer(switchMachineItem);
        if (Leader is not null) Offer(autoPilotToggleItem);
        OfferCoupling(machineCouplingPassiveItem, machineCouplingPassiv);
        foreach (IKrContextMenuPart tool in tools) tool.OfferFromOutside(this);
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
            switchMachineStateItem.spriteName = machine.currentMachineState == KrMachineState.Drive
                ? KrSprite.x50_Icons_Settings
                : KrSprite.x50_Icons_Drive;
        Offer(switchMachineStateItem, !machine.IsDriving, KrText.hud_StopFirst);
        OfferCoupling(machineCouplingItem, machineCoupling);
        OfferCoupling(machineCouplingPassiveItem, machineCouplingPassiv);
        Offer(lightFlareComponentItem);
        if (craneWayItem is not null && TowerCraneWay.Find(machine.data) is not null) Offer(craneWayItem);
        if (isOnDeck) Offer(machineAreaItem);
        else OfferRoadWork();
        foreach (IKrContextMenuPart tool in tools) tool.OfferToDriver(this);
        // A bucket on a crane's hook came later than the menu.
        foreach (KrConcretePouringComponent outlet in machine.concretePouringComponents)
            if (!tools.Contains(outlet)) outlet.OfferToDriver(this);
    }

    private void OfferAlways()
    {
        Offer(returnMachineItem);
        if (machine.data.machineExistence is KrMachineExistence.Purchased or KrMachineExistence.Rented && storeMachineItem is not null)
        {
            storeMachineItem.spriteName = IsRented ? KrSprite.x50_Icons_RentMachine : KrSprite.x50_Icons_VehicleHallStore;
            Offer(storeMachineItem, !machine.IsInAutoPilotMode, KrText.ring_helperFirst);
        }
        if (KrSkillSystem.SkillProperties.IsVirtualAssistantWorkerEnabled) OfferHelpWithLoad();
        KrMachine? driven = KrMachineManager.CurrentMachine;
        Offer(machineTransportAreaInfoItem, !driven || driven.ConnectedPassiveMachine != machine, KrText.ring_pullsIt);
        if (cargoAreaComponent && cargoAreaComponent.cargoObjects.Count > 0) Offer(cargoAreaItem);
        Offer(machineInfoItem);
    }
}
