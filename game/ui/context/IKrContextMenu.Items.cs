namespace Kr.UI;

public partial interface IKrContextMenu
{
    KrUIContextMenu.ContextMenuType MenuType { get; }

    /// <summary>The title over the ring.</summary>
    string MenuName { get; }

    /// <summary>True while this object's menu is open.</summary>
    bool IsSelected { get; set; }

    /// <summary>The entries that make sense now. The same list is refilled at each call.</summary>
    List<KrUIContextMenu.KrUIContextMenuItem> GetContextItems();

    /// <summary>Tells the game that one of its entries was chosen.</summary>
    void FireEvent(KrUIContextMenu.ContextMenuFunction function);
}
