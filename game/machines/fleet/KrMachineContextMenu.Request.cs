using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// What the machine offers as it stands now; a new entry begins and ends here. Of two entries in one place the later one is shown, so the
// order matters where neither can go elsewhere.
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
        else if (machine.IsInTransportMode) OfferDeck();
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
    private bool IsTaken(int place, Item? by = null) => contextItems.Exists(other => other != by && other.itemIndex == place);

    /// <summary>Adds an entry to the menu that is being opened. A disabled one is shown, but cannot be chosen.</summary>
    /// <param name="isEnabled">It can be chosen now.</param>
    /// <param name="obstacle">Tells the player why not.</param>
    public void Offer(Item item, bool isEnabled = true, KrText obstacle = KrText.Undefined)
    {
        item.Enable(isEnabled, obstacle);
        contextItems.Add(item);
    }

    /// <summary>An entry that goes to another place while something else needs this one.</summary>
    public void OfferWhereFree(Item item)
    {
        item.itemIndex = item.preferredIndex ??= item.itemIndex;
        Offer(item);
    }

    private void OfferFromOutside()
    {
        OfferSeat();
        if (Leader is not null) OfferHelper();
        OfferCoupling(machineCouplingPassiv, ref machineCouplingPassiveItem, ContextMenuItemToggleCouplingPassive);
        foreach (IKrContextMenuPart tool in tools) tool.OfferFromOutside(this);
    }

    private void OfferToDriver()
    {
        Offer(resetMachineItem ??= Entry(
            4, KrSprite.x50_Icons_ResetMachine, KrText.resetMachine, Function.Machine_ResetMachine, ContextMenuItemResetMachine));
        if (machine.IsInAutoPilotMode)
        {
            OfferHelper();
            OfferSeat();
            return;
        }
        OfferOtherState();
        OfferCoupling(machineCoupling, ref machineCouplingItem, ContextMenuItemToggleCoupling);
        OfferCoupling(machineCouplingPassiv, ref machineCouplingPassiveItem, ContextMenuItemToggleCouplingPassive);
        OfferHeadLights();
        if (machine.MachineType == KrMachineType.Stationary && TowerCraneWay.Find(machine.data) is not null)
            OfferWhereFree(Entry(2, KrSprite.x50_Icons_Crane, KrText.setupCrane, Function.None, TellCraneWay));
        if (machine.IsOnTransportArea) OfferDeck();
        else OfferRoadWork();
        foreach (IKrContextMenuPart tool in tools) tool.OfferToDriver(this);
        // A bucket on a crane's hook came later than the menu.
        foreach (KrConcretePouringComponent outlet in machine.concretePouringComponents)
            if (!tools.Contains(outlet)) outlet.OfferToDriver(this);
    }

    private void OfferAlways()
    {
        OfferToGiveUp();
        if (KrSkillSystem.SkillProperties.IsVirtualAssistantWorkerEnabled) OfferHelpWithLoad();
        OfferDeckInfo();
        OfferToTieCargo();
        Offer(machineInfoItem ??= Entry(
            7, KrSprite.x50_Icons_Info, KrText.Information, Function.Machine_ShowMachineInfo, ContextMenuItemShowMachineInfo));
    }
}
