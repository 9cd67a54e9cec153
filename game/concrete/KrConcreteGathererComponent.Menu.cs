using Kr.UI;

namespace Kr.MachineSystem;

// The drum's chute in the machine's menu. A part that pours concrete offers its own instead.
public partial class KrConcreteGathererComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? extensionItem;

    public int ContextMenuRank => 3;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        if (!Extension.IsAlive()) return;
        var pouring = machine.GetInChildren<KrConcretePouringComponent>(includeInactive: true);
        if (pouring && pouring.Extension.IsAlive()) return;
        menu.Offer(extensionItem ??= KrConcretePouringComponent.MakeExtensionItem(menu, Extension));
    }
}
