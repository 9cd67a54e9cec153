using static Kr.UI.KrUIMapItemHolder;

namespace Kr.UI;

/// <summary>
/// An icon on the map: a pin whose tip stands on its place, or that points beyond the edge. It carries the map's menu while it was pressed.
/// </summary>
public sealed class KrUIMapItem : KrBehaviour, IScrollHook
{
    /// <summary>How an icon looks that is held at the edge.</summary>
    private const float offScreenAlpha = 0.85f, offScreenScale = 0.7f;

    /// <summary>Distance of the menu from the middle of the pin's head.</summary>
    private const float MenuBeside = 78, MenuBehind = 62;

    public KrUIButton buttonItem = null!;
    public MapPin pin = null!;
    public CanvasGroup canvasGroup = null!;

    private Action? clickHandler;
    private UiRect? contextMenu;
    private Direction contextMenuDirection = Direction.RIGHT | Direction.BOTTOM;

    public KrUIMapItemHolder Holder { get; private set; } = null!;

    public UiRect Place => Object.UiRect;

    public Vector2 Position => Place.AnchoredPosition;

    public bool HasContextMenu => contextMenu is not null;

    internal static KrUIMapItem Build(UiRect map)
    {
        MapPin pin = map.Object.AddChild<MapPin>("Pin");
        pin.UiRect.Pin(new(0.5f), MapPin.Head, Vector2.Zero, new(MapPin.Width, MapPin.Height));
        CanvasGroup group = pin.Object.Add<CanvasGroup>();
        KrUIButton button = pin.Object.Add<KrUIButton>(static b => b.Navigation = Navigation.None);
        return pin.Object.Add<KrUIMapItem>(item =>
        {
            item.pin = pin;
            item.canvasGroup = group;
            item.buttonItem = button;
            button.onClick += () => item.clickHandler?.Invoke();
            button.StateChanged.Add(change => item.ShowState(change.State));
        });
    }

    private void ShowState(SelectableState state)
    {
        pin.IsPointedAt = state is SelectableState.Highlighted or SelectableState.Pressed
            || state == SelectableState.Selected && EventSystem.ShowsFocus;
    }

    public void SetupItem(KrUIMapItemHolder dataHolder)
    {
        Holder = dataHolder;
        clickHandler = dataHolder.clickHandler ?? ToggleMenu;
        SetupSprites();
    }

    private void ToggleMenu() => KrUIMapController.Instance.OnEnableContextMenu(!HasContextMenu, this, Holder.LinkedObject);

    public void SetupSprites()
    {
        pin.Color = Holder.itemType switch
        {
            MapItemType.LOCATION => Palette.Blue, MapItemType.MACHINE => Palette.Yellow, MapItemType.SITE => Palette.Green,
            MapItemType.INFO => Palette.Text, _ => pin.Color,
        };
        pin.IsTarget = Holder.itemIsActive;
        pin.Icon = KrUIManager.GetIcon(Holder.itemIcon);
        pin.Count = Holder.subItems.Count;
    }

    public void RefreshItem()
    {
        Holder.RefreshItem();
        SetupSprites();
    }

    /// <summary>Called in each frame in which the icon is shown.</summary>
    public void UpdatePosition(Vector2 targetPosition)
    {
        Direction held = Holder.blockDirection;
        bool isFree = held == Direction.FREE;
        Place.AnchoredPosition = isFree ? targetPosition + KrUIMapController.Instance.pinOfset : targetPosition;
        pin.PointsAway = !isFree;
        pin.Heading = held switch { Direction.RIGHT => -90, Direction.LEFT => 90, Direction.TOP => 180, _ => 0 };
        Place.LocalScale = new(isFree ? 1 : offScreenScale);
        canvasGroup.Alpha = isFree ? 1 : offScreenAlpha;
        if (contextMenu is not null) PlaceMenu(contextMenu);
    }

    /// <summary>Takes the map's menu with it from now on, or leaves it.</summary>
    public void SetContextMenu(UiRect? menu)
    {
        contextMenu = menu;
        if (menu is null) return;
        contextMenuDirection = Direction.RIGHT | Direction.BOTTOM;
        Place.SetAsLast();
        PlaceMenu(menu);
    }

    /// <summary>The menu lies beside the pin, on the sides where there is room for it.</summary>
    private void PlaceMenu(UiRect menu)
    {
        Rect map = Place.ParentRect!.Local;
        float below = Position.Y + MenuBehind, above = Position.Y - MenuBehind + menu.Height;
        float lowest = map.Y + KrUIMapController.FootHeight + menu.Height;
        bool isBelow = contextMenuDirection.HasFlag(Direction.BOTTOM);
        if (isBelow ? below < lowest && above <= map.YMax : above > map.YMax)
        {
            contextMenuDirection ^= Direction.TOP | Direction.BOTTOM;
            isBelow = !isBelow;
        }
        float top = isBelow ? MathF.Max(below, lowest) : above; // a long one fits on neither side
        Vector2 filters = KrUIMapController.Instance.FilterCorner;
        float rightEdge = top > map.YMax - filters.Y ? map.XMax - filters.X : map.XMax;
        if (contextMenuDirection.HasFlag(Direction.RIGHT) && Position.X + MenuBeside + menu.Width > rightEdge)
            contextMenuDirection ^= Direction.RIGHT | Direction.LEFT;
        else if (contextMenuDirection.HasFlag(Direction.LEFT) && Position.X - MenuBeside - menu.Width < map.X)
            contextMenuDirection ^= Direction.RIGHT | Direction.LEFT;
        bool isRight = contextMenuDirection.HasFlag(Direction.RIGHT);
        menu.Pin(new(0.5f), new(isRight ? 0 : 1, 1), new(Position.X + (isRight ? MenuBeside : -MenuBeside), top), menu.Size);
    }

    /// <summary>Before the icon waits for its next use.</summary>
    public void ResetRotation() => pin.Heading = 0;

    /// <summary>The wheel zooms the map, also where an icon lies under the mouse.</summary>
    public void OnScroll(PointerEvent e)
    {
        KrCameraManager.Instance.ZoomMapByWheel(e.Scroll.Y);
        e.Use();
    }
}
