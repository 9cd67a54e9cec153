/*
 * Offers the change of the truck's body to the driver and to someone outside, both through Offer,
 * which keeps one entry for the two menus.
 */
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// The change of the truck's body in the machine's menu, which also someone beside the truck can ask for.
public partial class KrSwitcherComponent : IKrContextMenuPart
{
    private const int DriversPlace = 3;
    private const int PlaceFromOutside = 4;

    private KrUIContextMenu.KrUIContextMenuItem? switchItem;

    public int ContextMenuRank => 5;

    public void OfferToDriver(KrMachineContextMenu menu) => Offer(menu, DriversPlace);

    public void OfferFromOutside(KrMachineContextMenu menu) => Offer(menu, PlaceFromOutside);

    private void Offer(KrMachineContextMenu menu, int place)
    {
        switchItem ??= menu.New(place, KrSprite.x50_Inputs_RotateUp, contextMenuText, NextBody, ContexMenuItemSwitcherInput);
        // The entry may have been made for the other menu, so its place is set anew each time.
        switchItem.itemIndex = place;
        menu.Offer(switchItem);
    }

    private Function NextBody()
    {
        // IsCargoState has already flipped when the animation starts, so until it ends no function
        // is named.
        if (IsAnimating) return Function.None;
        return IsCargoState ? Function.Machine_SwitchToBulkMode : Function.Machine_SwitchToCargoMode;
    }

    public void ContexMenuItemSwitcherInput() => SwitchComponents(instant: false);
}
