using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

// Menus of machines, and lists in other menus.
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

    /// <summary>Goes along the cards of the open page by keys, until the one that is meant is selected.</summary>
    protected KrUICard<T> SelectCard<T>(Predicate<T> isMeant, string name) where T : class
    {
        KrUIRecyclingScroller row = KrUIManager.ActiveMenu!.Object.GetInChildren<KrUIRecyclingScroller>()!;
        Rect inSight = row.Object.UiRect.OnScreen;
        Focus(row.ActiveCellViews.Cast<KrUICard<T>>().First(card => inSight.Contains(LeftEdgeOf(card.Button))).Button);
        KeyCode way = KeyCode.RightArrow;
        for (int i = 0; i < 3 * row.NumberOfCells && !IsSelected(); i++)
        {
            if (KrUIManager.ActiveWindow) DismissWindows(0.5f); // a month may end meanwhile
            SceneObject? before = EventSystem.Current!.Selected;
            Tap(way);
            if (!Selected() || EventSystem.Current.Selected == before) way = KeyCode.LeftArrow; // that was the last card
        }
        Check(IsSelected(), $"{name} is among the cards");
        return Selected()!;

        bool IsSelected() => Selected() is var card && card && isMeant(card!.Item!);

        static KrUICard<T>? Selected()
        {
            SceneObject? selected = EventSystem.Current!.Selected;
            return selected ? selected.GetInParents<KrUICard<T>>() : null;
        }
    }

    /// <summary>Presses on a control and lets go beside it: keys go on from there, and nothing has been clicked.</summary>
    protected void Focus(Selectable control)
    {
        Vector2 edge = LeftEdgeOf(control);
        PointAt(edge);
        Press(KeyCode.MouseLeft);
        Step();
        PointAt(edge + new Vector2(0, control.UiRect.OnScreen.Height));
        Release(KeyCode.MouseLeft);
        Step();
    }

    /// <summary>Beside whatever stands on the control.</summary>
    private static Vector2 LeftEdgeOf(Selectable control)
    {
        const float Inside = 6;
        Rect place = control.UiRect.OnScreen;
        return new(place.X + Inside, place.Center.Y);
    }
}
