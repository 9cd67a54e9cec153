/*
 * Puts the springs into the driver's menu as one item that switches them over through
 * ToggleSuspension.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// The springs in the machine's menu.
public partial class KrMachineLowriderComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? springsItem;

    public int ContextMenuRank => 1;

    /// <summary>
    /// Only the first call makes the item; its text and function are lambdas over isActivated, so
    /// they aren't fixed at that moment.
    /// </summary>
    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.Offer(springsItem ??= menu.New(3, KrSprite.x50_Inputs_RotateUp,
            () => (isActivated ? KrText.lowerSuspension : KrText.raiseSuspension).Translate(),
            () => isActivated ? Function.Machine_DisableAutoInput : Function.Machine_EnableAutoInput, ContextMenuItemToggleSuspension));

    public void ContextMenuItemToggleSuspension() => ToggleSuspension(!isActivated);
}
