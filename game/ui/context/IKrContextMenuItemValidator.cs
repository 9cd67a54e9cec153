namespace Kr.UI;

/// <summary>A lesson or mission that says which entries of a context menu can be used now.</summary>
public interface IKrContextMenuItemValidator
{
    KrUIContextMenu.ContextMenuState CheckContextMenuItemState(KrUIContextMenu.KrUIContextMenuItem item);

    /// <summary>The player has chosen an entry that was highlighted.</summary>
    void ExecuteContextMenuItem(KrUIContextMenu.KrUIContextMenuItem item);
}
