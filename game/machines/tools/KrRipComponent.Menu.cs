/*
 * Offers the driver a menu entry that lowers or lifts the ripper through ToggleRipper.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// The ripper in the machine's menu.
public partial class KrRipComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? ripItem;

    public int ContextMenuRank => 1;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        // Made only at the first offer; the lambda reads IsRipping whenever it is called, so the
        // kept item still follows the ripper.
        ripItem ??= menu.New(2, KrSprite.x50_Icons_ToggleRipper, KrText.toggleRipper,
            () => IsRipping ? Function.Machine_DisableRipping : Function.Machine_EnableRipping, ContextMenuItemToggleRipper);
        menu.Offer(ripItem, CanMove);
    }

    public void ContextMenuItemToggleRipper() => ToggleRipper();
}
