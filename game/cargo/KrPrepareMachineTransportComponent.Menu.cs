/*
 * Offers folding and unfolding in the driver's menu while the component's machineState equals the
 * machine's current one, with a single entry that is made at the first offer and then reused.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// Folding the machine for its transport, in the machine's menu.
public partial class KrPrepareMachineTransportComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? foldItem;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        if (machineState != machine.currentMachineState) return;
        foldItem ??= menu.New(2, KrSprite.x64_Inputs_Drilling_Rig_Transport_Down, KrText.toggleExtension,
            () => Retract ? Function.Machine_DisableTransportState : Function.Machine_EnableTransportState,
            ContextMenuItemPrepareTransport);
        // The icon is a plain value and must be set at each offer; the function is a delegate that
        // reads Retract itself.
        foldItem.spriteName = Retract ? KrSprite.x64_Inputs_Drilling_Rig_Transport_Down : KrSprite.x64_Inputs_Drilling_Rig_Transport_Up;
        menu.Offer(foldItem);
    }

    public void ContextMenuItemPrepareTransport() => PrepareTransport();
}
