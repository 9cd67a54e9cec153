namespace Kr.UI;

/// <summary>An object of the world that offers a context menu.</summary>
public interface IKrContextMenu
{
    /// <summary>Where several objects are tapped at once, the menu of the one with the highest priority opens.</summary>
    int Priority => 0;

    /// <summary>Taps on an object that is not active go to what lies behind it.</summary>
    bool IsActive => true;

    Vector3 Position => default;

    /// <summary>What the player taps to open it.</summary>
    Collider[] ContextColliders { get; }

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
