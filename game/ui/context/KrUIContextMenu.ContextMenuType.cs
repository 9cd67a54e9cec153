/*
 * Sorts context menus by the kind of object that offers them.
 */
namespace Kr.UI;

public partial class KrUIContextMenu
{
    public enum ContextMenuType { Undefined = 0, Machine = 1, Cargo = 2, Location = 3, CraneArea = 4, Collectable = 5 }
}
