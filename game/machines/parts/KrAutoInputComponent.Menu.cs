/*
 * Gives the driver's menu one entry that extends or retracts the listed parts, and refuses with a
 * message while a load hangs on the hook.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// The automatic movement in the machine's menu.
public sealed partial class KrAutoInputComponent : IKrContextMenuPart
{
    private KrUIContextMenu.KrUIContextMenuItem? moveItem;

    public int ContextMenuRank => 4;

    /// <summary>
    /// The entry is built at the first offer and used again later; it receives NextMovement as a
    /// method, not as a finished result.
    /// </summary>
    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.Offer(moveItem ??= menu.New(contextMenuPlace, Sprite, ContextMenuText, NextMovement, ContextMenuItemAutoInput));

    private Function NextMovement()
    {
        if (movementComponents.Count == 0) return Function.None;
        // The first part speaks for the whole list.
        return movementComponents[0].IsAutoMovingExtended ? Function.Machine_DisableAutoInput : Function.Machine_EnableAutoInput;
    }

    /// <summary>A load on the hook would be drawn through the machine.</summary>
    public void ContextMenuItemAutoInput()
    {
        if (machine.hasConnectedHookCargo) KrUIWindowController.ShowMessageWindow(KrText.cantExitDisconnectCargo, 2, 0, true);
        else ToggleAutoInput();
    }
}
