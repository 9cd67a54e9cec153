using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

// Menus of machines.
public abstract partial class Journey
{
    /// <summary>Opens the machine's menu by its key and chooses an entry with those that steer.</summary>
    protected void ChooseByKeys(KrText entry)
    {
        Tap(KeyCode.G);
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 4);
        Pass(0.3f);
        KrUIContextMenu.KrUIContextMenuItem[] items = [.. KrMachineManager.CurrentMachine!.ContextMenu!.ContextItems];
        KrUIContextMenu.KrUIContextMenuItem? item = Array.Find(items, item => item.ToolTip == entry.Translate());
        Check(item is not null, $"the menu has \"{entry.Translate()}\", not only {string.Join(", ", items.Select(item => item.ToolTip))}");
        var (sin, cos) = MathF.SinCos(item!.itemIndex * MathF.PI / 4);
        List<KeyCode> keys = [];
        if (MathF.Abs(cos) > 0.1f) keys.Add(cos > 0 ? KeyCode.UpArrow : KeyCode.DownArrow);
        if (MathF.Abs(sin) > 0.1f) keys.Add(sin > 0 ? KeyCode.RightArrow : KeyCode.LeftArrow);
        keys.ForEach(Press);
        Pass(0.2f);
        keys.ForEach(Release);
        Tap(KeyCode.Return);
        Pass(0.3f);
    }
}
