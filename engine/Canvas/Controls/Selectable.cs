namespace Kr.Engine;

public enum SelectableState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>A control that can be pointed at, selected and switched off.</summary>
public partial class Selectable : UiComponent, IPointerEnterHook, IPointerExitHook, IPointerDownHook, IPointerUpHook, ISelectHook,
    IDeselectHook, IMoveHook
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
        if (IsInteractable && Navigation.Mode != NavigationMode.None) TakeSelection(e);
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
}
