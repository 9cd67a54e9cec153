using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Pouring concrete, and folding out what is needed for it, in the machine's menu.
public partial class KrConcretePouringComponent : IKrContextMenuPart
{
    private Item? pourItem;
    private Item? extensionItem;

    public int ContextMenuRank => 3;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        pourItem ??= menu.New(2, KrSprite.x50_Icons_ConcretePump, KrText.toggleConcretePouring,
            () => IsPouring ? Function.Machine_DisableConcretePouring : Function.Machine_EnableConcretePouring,
            ContextMenuItemToggleConcrete);
        if (IsStateActive) menu.Offer(pourItem, !machine.IsOnTransportArea, KrText.ring_onTrailer);
        if (Extension.IsAlive()) menu.Offer(extensionItem ??= MakeExtensionItem(menu, Extension));
    }

    public void ContextMenuItemToggleConcrete() => TogglePouring();

    internal static Item MakeExtensionItem(KrMachineContextMenu menu, IKrPouringExtension extension) =>
        menu.New(3, KrSprite.x50_Icons_Filter, extension.ContextMenuText,
            () => extension.State == 1 ? Function.Machine_RetractConcreteExtension : Function.Machine_ExtendConcreteExtension,
            extension.ToggleExtension);
}
