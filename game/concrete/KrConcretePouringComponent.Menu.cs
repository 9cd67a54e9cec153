/*
 * Offers the driver an entry for pouring and one for the extension. Their functions are given as
 * lambdas that look at the present state, so a running flow gives the one that disables it.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// Pouring concrete, and folding out what is needed for it, in the machine's menu.
public partial class KrConcretePouringComponent : IKrContextMenuPart
{
    public int ContextMenuRank => 3;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        if (IsStateActive)
            menu.Offer(menu.Entry(2, KrSprite.x50_Icons_ConcretePump, KrText.toggleConcretePouring,
                () => IsPouring ? Function.Machine_DisableConcretePouring : Function.Machine_EnableConcretePouring,
                ContextMenuItemToggleConcrete), !machine.IsOnTransportArea, KrText.ring_onTrailer);
        // The extension is offered even when the state isn't active or the machine stands on a
        // transport area; only pouring depends on those.
        if (Extension.IsAlive()) OfferExtension(menu, Extension);
    }

    public void ContextMenuItemToggleConcrete() => TogglePouring();

    internal static void OfferExtension(KrMachineContextMenu menu, IKrPouringExtension extension) =>
        menu.Offer(menu.Entry(3, KrSprite.x50_Icons_Filter, extension.ContextMenuText,
            () => extension.State == 1 ? Function.Machine_RetractConcreteExtension : Function.Machine_ExtendConcreteExtension,
            extension.ToggleExtension));
}
