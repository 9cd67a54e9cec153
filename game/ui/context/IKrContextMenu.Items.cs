namespace Kr.UI;

public partial interface IKrContextMenu
{
    KrUIContextMenu.ContextMenuType MenuType { get; }

    /// <summary>The title over the ring.</summary>
    string MenuName { get; }

    /// <summary>Its menu is the one that is open.</summary>
    bool IsSelected { get; set; }

    /// <summary>What it offers now. The list is filled anew at each call.</summary>
    List<KrUIContextMenu.KrUIContextMenuItem> GetContextItems();

    /// <summary>Tells the game that one of its entries was chosen.</summary>
    void FireEvent(KrUIContextMenu.ContextMenuFunction function);
}
