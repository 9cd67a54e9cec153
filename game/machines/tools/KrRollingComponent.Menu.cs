/*
 * Offers the driver a menu entry that switches the drum's compacting on or off through
 * ToggleRolling.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// Soil compacting in the machine's menu.
public partial class KrRollingComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? rollItem;

    public int ContextMenuRank => 2;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        rollItem ??= menu.New(2, KrSprite.x50_Icons_CompactingSoil, KrText.toggleCompacting,
            () => IsEnabled ? Function.Machine_DisableCompacting : Function.Machine_EnableCompacting, ContextMenuItemToggleRolling);
        // CanBeEnabled dates from the last UpdateComponent, which also ends rolling once the drum
        // has left the site's terrain.
        menu.Offer(rollItem, CanBeEnabled);
    }

    public void ContextMenuItemToggleRolling() => ToggleRolling();
}
