using System.Numerics;

namespace Kr.Engine;

public enum SelectableState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>A control that can be pointed at, selected and switched off.</summary>
public class Selectable : UiComponent,
    IPointerEnterHook, IPointerExitHook, IPointerDownHook, IPointerUpHook, ISelectHook, IDeselectHook, IMoveHook
{
    private static readonly List<Selectable> all = [];

    private bool interactable = true, isPointerInside, isPointerDown, isSelected;

    /// <summary>All that are active, in no particular order.</summary>
    public static IReadOnlyList<Selectable> All => all;

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            if (!value) GiveUpSelection();
            Refresh();
        }
    }

    /// <summary>Switched on, and not switched off by a group above.</summary>
    public virtual bool IsInteractable => interactable && CanvasGroup.IsInteractableAt(UiRect);

    /// <summary>Keys and a gamepad may come to it. What they can't reach, a click doesn't select either.</summary>
    public bool IsReachedByKeys => Navigation.Mode != NavigationMode.None && IsInteractable;

    public SelectableState State { get; private set; }

    /// <summary>Told the new state, and whether it must show at once.</summary>
    public Signal<(SelectableState State, bool Instant)> StateChanged { get; } = new();

    /// <summary>Makes it the selected object.</summary>
    public virtual void Select() => TakeSelection(null);

    private void TakeSelection(UiEvent? e)
    {
        EventSystem? system = EventSystem.Current;
        if (system && !system.IsSelecting) system.Select(Object, e);
    }

    private void GiveUpSelection()
    {
        EventSystem? system = EventSystem.Current;
        if (system && !system.IsSelecting && system.Selected == Object) system.Select(null);
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        isPointerInside = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        isPointerInside = false;
        Refresh();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) return;
        if (IsReachedByKeys) TakeSelection(e);
        isPointerDown = true;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) return;
        isPointerDown = false;
        Refresh();
    }

    public virtual void OnSelect(UiEvent e)
    {
        isSelected = true;
        Refresh();
    }

    public virtual void OnDeselect(UiEvent e)
    {
        isSelected = false;
        Refresh();
    }

    /// <summary>Shows a state.</summary>
    protected virtual void ChangeState(SelectableState state, bool instant)
    {
        State = state;
        StateChanged.Invoke((state, instant));
    }

    private protected void Refresh(bool instant = false, bool force = false)
    {
        if (!IsLive) return;
        SelectableState now = !IsInteractable ? SelectableState.Disabled
            : isPointerDown ? SelectableState.Pressed
            : isSelected ? SelectableState.Selected
            : isPointerInside ? SelectableState.Highlighted
            : SelectableState.Normal;
        if (now != State || instant || force) ChangeState(now, instant);
    }

    internal static void GroupChanged(UiRect rect)
    {
        for (int i = 0; i < all.Count; i++) if (all[i].UiRect.IsChildOf(rect)) all[i].Refresh();
    }

    protected internal override void OnEnable()
    {
        all.Add(this);
        isSelected = EventSystem.Current && EventSystem.Current.Selected == Object;
        Refresh(instant: true);
    }

    protected internal override void OnDisable()
    {
        all.Remove(this);
        isPointerInside = false;
        isPointerDown = false;
        isSelected = false;
        GiveUpSelection();
    }

    public Navigation Navigation { get; set; } = Navigation.Automatic;

    public virtual Selectable? FindUp() => Neighbour(Navigation.Up, NavigationMode.Vertical, Vector2.UnitY);

    public virtual Selectable? FindDown() => Neighbour(Navigation.Down, NavigationMode.Vertical, -Vector2.UnitY);

    public virtual Selectable? FindLeft() => Neighbour(Navigation.Left, NavigationMode.Horizontal, -Vector2.UnitX);

    public virtual Selectable? FindRight() => EndsRow ? null : Neighbour(Navigation.Right, NavigationMode.Horizontal, Vector2.UnitX);

    /// <summary>Nothing follows to the right. Whoever pushes on stays here, instead of going to what stands above or below.</summary>
    public bool EndsRow { get; set; }

    /// <summary>The main control of the row in which this one stands: whoever comes from elsewhere arrives there first.</summary>
    public Selectable? Entrance { get; set; }

    /// <summary>
    /// What is selected when keys or a gamepad come here from another control: one of a group may send them to the one that is in use.
    /// </summary>
    protected virtual Selectable Receive(Selectable from)
    {
        bool canEnter = Entrance is { } main && main && main.IsActiveAndEnabled && main.IsInteractable;
        return canEnter && from != Entrance && from.Entrance != Entrance ? Entrance! : this;
    }

    /// <summary>
    /// The part of the screen that counts when keys look for a control in a direction. One of a row may stand for the whole of it.
    /// </summary>
    protected virtual Rect ReachTowards(Vector2 direction) => UiRect.OnScreen;

    private Selectable? Neighbour(Selectable? chosen, NavigationMode along, Vector2 direction) => Navigation.Mode switch
    {
        NavigationMode.Explicit => chosen,
        NavigationMode.Automatic => Find(direction),
        var mode when mode == along => Find(direction),
        _ => null,
    };

    /// <summary>
    /// The nearest control in a direction. One straight ahead is preferred to a nearer one off to the side; to the left and right, the rest
    /// of the row comes before everything else, and a menu beside the page only after all that stands on that side.
    /// </summary>
    public Selectable? Find(Vector2 direction)
    {
        var own = new Span(UiRect.OnScreen, direction);
        SideMenu? home = GetInParents<SideMenu>();
        Nearest found = new(), beside = new(), inMenu = new();
        EventSystem? system = EventSystem.Current;
        foreach (Selectable other in all)
        {
            if (other == this || !other.IsReachedByKeys) continue;
            if (system && !system.IsInScope(other)) continue;
            var way = new Span(other.ReachTowards(direction), direction);
            if (way.Middle <= own.Middle || way.Near < own.Middle - 1 || !IsInSight(other)) continue;
            float aside = MathF.Max(0, MathF.Max(way.Low - own.High, own.Low - way.High));
            float cost = MathF.Max(0, way.Near - own.Far) + 3 * aside + 0.05f * MathF.Abs(way.Low + way.High - own.Low - own.High);
            if (direction.X != 0 && aside > 0) cost += Display.Width;
            if (other.GetInParents<SideMenu>() != home)
            {
                if (direction.X != 0) inMenu.Offer(other, cost);
                continue;
            }
            found.Offer(other, cost);
            if ((aside <= 0 || way.Near >= own.Far - 1) && !other.UiRect.IsChildOf(UiRect)) beside.Offer(other, cost);
        }
        // What stands above or below and is only shorter keeps nobody from leaving the page.
        if (!inMenu.Control) return found.Control;
        return beside.Control ? beside.Control : inMenu.Control;
    }

    private struct Nearest()
    {
        private float least = float.MaxValue;

        public Selectable? Control { get; private set; }

        public void Offer(Selectable other, float cost)
        {
            if (cost >= least) return;
            Control = other;
            least = cost;
        }
    }

    /// <summary>A rectangle as seen on the way: its near and far edge, and its reach to both sides.</summary>
    private readonly struct Span(Rect rect, Vector2 direction)
    {
        private readonly bool isAcross = direction.X != 0;

        public float Near => direction.X + direction.Y > 0 ? isAcross ? rect.X : rect.Y : isAcross ? -rect.XMax : -rect.YMax;

        public float Far => direction.X + direction.Y > 0 ? isAcross ? rect.XMax : rect.YMax : isAcross ? -rect.X : -rect.Y;

        public float Middle => (Near + Far) / 2;

        public float Low => isAcross ? rect.Y : rect.X;

        public float High => isAcross ? rect.YMax : rect.XMax;
    }

    /// <summary>Rows that are scrolled out of sight are only reached from their own list.</summary>
    private bool IsInSight(Selectable other)
    {
        for (UiRect? rect = other.UiRect.ParentRect; rect is not null; rect = rect.ParentRect)
            if (rect.Mask && !UiRect.IsChildOf(rect) && !rect.Contains(other.UiRect.OnScreen.Center)) return false;
        return true;
    }

    public virtual void OnMove(MoveEvent e)
    {
        Selectable? next = e.Direction switch
        {
            MoveDirection.Left => FindLeft(),
            MoveDirection.Right => FindRight(),
            MoveDirection.Up => FindUp(),
            MoveDirection.Down => FindDown(),
            _ => null,
        };
        if (next == null || !next.IsActiveAndEnabled) return;
        if (EventSystem.Current) EventSystem.Current.Select(next.Receive(this).Object, e);
        e.Use();
    }

    // The tab key goes from one control to the next.

    /// <summary>Goes on along the row, and at its end to the next one.</summary>
    internal bool Tab(bool isBack)
    {
        Selectable? next = isBack ? FindLeft() : FindRight();
        if (!next) next = isBack ? FindUp() : FindDown();
        return GoTo(next ? next.Receive(this) : null);
    }

    /// <summary>In a text field the player can type at once.</summary>
    private protected static bool GoTo(Selectable? next)
    {
        if (!next) return false;
        next.Select();
        if (next is InputField field) field.Focus();
        return true;
    }
}
