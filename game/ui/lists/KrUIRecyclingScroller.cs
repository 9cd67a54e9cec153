namespace Kr.UI;

/// <summary>
/// A list of any length that keeps only the cells in sight. It may go round for ever, and come to rest on a cell. Lengths and positions
/// are in canvas units from the start of the list.
/// </summary>
public sealed partial class KrUIRecyclingScroller : KrBehaviour
{
    public enum ScrollDirectionEnum { Vertical = 0, Horizontal = 1 }

    /// <summary>The start or the end of a cell.</summary>
    public enum CellViewPositionEnum { Before = 0, After = 1 }

    public enum ScrollbarVisibilityEnum { OnlyIfNeeded = 0, Always = 1, Never = 2 }

    public ScrollDirectionEnum scrollDirection;
    public float spacing;
    public Padding padding;

    /// <summary>Cells beyond each edge that exist although nobody sees them, so that keys find a way to them.</summary>
    public int spareCells;

    [Unused] public Action<KrUIRecyclingScrollerCellView>? cellViewVisibilityChanged, cellViewWillRecycle;
    [Unused] public Action<KrUIRecyclingScroller, Vector2, float>? scrollerScrolled;
    public Action<KrUIRecyclingScroller, bool>? scrollerScrollingChanged, scrollerTweeningChanged;

    private IKrUIRecyclingScrollerDelegate? source;
    private UiRect container = null!, recycledHome = null!;
    private float scrollPosition, lastLength;
    private bool reloads, refreshes;

    public ScrollView ScrollRect { get; private set; } = null!;

    public bool IsScrolling { get; private set; }

    /// <summary>The list is filled anew with the next frame, unless its owner does so before.</summary>
    public IKrUIRecyclingScrollerDelegate? Delegate
    {
        get => source;
        set
        {
            source = value;
            reloads = true;
        }
    }

    public int NumberOfCells => source.IsAlive() ? source.GetNumberOfCells(this) : 0;

    /// <summary>How much of the list is seen.</summary>
    public float ScrollRectSize => IsUpright ? ScrollRect.UiRect.Height : ScrollRect.UiRect.Width;

    public ScrollbarVisibilityEnum ScrollbarVisibility
    {
        get;
        set
        {
            field = value;
            ShowScrollbar();
        }
    }

    [Unused] public Vector2 Velocity { get => ScrollRect.Velocity; set => ScrollRect.Velocity = value; }

    /// <summary>Where the scrollbar stands, 0 to 1; 0 without one.</summary>
    [Unused] public float ScrollBarValue => Bar is { } bar && bar ? bar.Value : 0;

    public float LinearVelocity
    {
        get => IsUpright ? ScrollRect.Velocity.Y : ScrollRect.Velocity.X;
        set => ScrollRect.Velocity = IsUpright ? new(0, value) : new(value, 0);
    }

    /// <summary>Ends at the start of the last cell.</summary>
    public float ScrollPosition
    {
        get => scrollPosition;
        set
        {
            value = Math.Clamp(value, 0, LastPosition);
            if (scrollPosition == value) return;
            scrollPosition = value;
            container.AnchoredPosition = IsUpright ? new(0, value) : new(-value, 0);
            refreshes = true;
        }
    }

    private bool IsUpright => scrollDirection == ScrollDirectionEnum.Vertical;

    private float LeadingPadding => IsUpright ? padding.Top : padding.Left;

    private float LastPosition => GetScrollPositionForCellViewIndex(offsets.Count - 1, CellViewPositionEnum.Before);

    private Scrollbar? Bar => IsUpright ? ScrollRect.VerticalBar : ScrollRect.HorizontalBar;

    /// <summary>Sets the list up. Called once by its owner, on the object of a scroll view.</summary>
    public override void Init()
    {
        ScrollRect = Get<ScrollView>()!;
        if (ScrollRect.Content is { } old) old.Object.DestroyNow();
        container = Object.AddChild("Container").UiRect;
        container.Pin(new(0, 1), new(0, 1), Vector2.Zero, Object.UiRect.Size);
        recycledHome = Object.AddChild("Recycled cells").UiRect;
        recycledHome.Object.SetActive(false);
        ScrollRect.Content = container;
        ScrollRect.Horizontal = !IsUpright;
        ScrollRect.Vertical = IsUpright;
        lastLength = ScrollRectSize;
    }

    /// <summary>Shows the list from a share of its way on, 0 at its start.</summary>
    public void ReloadData(float scrollPositionFactor = 0)
    {
        reloads = false;
        _RecycleAllCells();
        if (!source.IsAlive()) return;
        Resize(keepPosition: false);
        if (scrollPositionFactor > 0) ScrollPosition = scrollPositionFactor * MathF.Max(0, Length - ScrollRectSize);
        RefreshActive();
    }

    /// <summary>Screens switch their lists on when they open and off when they close.</summary>
    public void SetActive(bool enable)
    {
        ScrollRect.Changed.Remove(OnScrolled);
        if (enable)
        {
            ScrollRect.Changed.Add(OnScrolled);
            RegisterForUpdate(KrUIManager.Instance);
            RegisterForLateUpdate(KrUIManager.Instance);
        }
        else
        {
            UnregisterFromUpdate();
            UnregisterFromLateUpdate();
            _RecycleAllCells();
        }
    }

    private void OnScrolled(Vector2 value)
    {
        scrollPosition = MathF.Max(0, IsUpright ? container.AnchoredPosition.Y : -container.AnchoredPosition.X);
        scrollerScrolled?.Invoke(this, value, scrollPosition);
        if (snapping && !isSnapping && !IsAtRest && !ScrollRect.IsDragged && MathF.Abs(LinearVelocity) <= snapVelocityThreshold) Snap();
        RefreshActive();
    }

    public override void OnUpdate()
    {
        if (reloads) ReloadData();
        if (lastLength != ScrollRectSize)
        {
            lastLength = ScrollRectSize;
            Resize(keepPosition: true);
        }
        bool isMoving = LinearVelocity != 0;
        if (isMoving == IsScrolling) return;
        IsScrolling = isMoving;
        scrollerScrollingChanged?.Invoke(this, isMoving);
    }

    public override void OnLateUpdate() { if (refreshes) RefreshActive(); }

    private void ShowScrollbar()
    {
        if (Bar is not { } bar || !bar) return;
        bool isNeeded = Length > ScrollRectSize && !loop;
        bar.Object.SetActive(ScrollbarVisibility switch
        {
            ScrollbarVisibilityEnum.Always => true,
            ScrollbarVisibilityEnum.Never => false,
            _ => isNeeded,
        });
    }
}
