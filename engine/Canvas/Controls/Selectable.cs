using System.Numerics;

namespace Kr.Engine;

public enum SelectableState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>A control that can be pointed at, selected and switched off.</summary>
public class Selectable : UiComponent, IPointerEnterHook, IPointerExitHook, IPointerDownHook, IPointerUpHook, ISelectHook, IDeselectHook, IMoveHook
{
    /// <summary>All that are active, in no particular order.</summary>
    public static IReadOnlyList<Selectable> All => throw new NotImplementedException();

    public bool Interactable { get; set; } = true;

    /// <summary>Switched on, and not switched off by a group above.</summary>
    public virtual bool IsInteractable => throw new NotImplementedException();

    public Navigation Navigation { get; set; } = Navigation.Automatic;

    /// <summary>The graphic that shows the state, where the control has no other look.</summary>
    public Graphic? Target { get; set; }

    public SelectableState State { get; private set; }

    /// <summary>Told the new state, and whether it must show at once.</summary>
    public Signal<(SelectableState State, bool Instant)> StateChanged { get; } = new();

    /// <summary>Makes it the selected object.</summary>
    public virtual void Select() => throw new NotImplementedException();

    public virtual Selectable? FindUp() => throw new NotImplementedException();

    public virtual Selectable? FindDown() => throw new NotImplementedException();

    public virtual Selectable? FindLeft() => throw new NotImplementedException();

    public virtual Selectable? FindRight() => throw new NotImplementedException();

    /// <summary>The nearest control in a direction.</summary>
    public Selectable? Find(Vector2 direction) => throw new NotImplementedException();

    public virtual void OnPointerEnter(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnPointerExit(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnPointerDown(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnPointerUp(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnSelect(UiEvent e) => throw new NotImplementedException();

    public virtual void OnDeselect(UiEvent e) => throw new NotImplementedException();

    public virtual void OnMove(MoveEvent e) => throw new NotImplementedException();

    /// <summary>Shows a state.</summary>
    protected virtual void ChangeState(SelectableState state, bool instant) => throw new NotImplementedException();

    internal static void GroupChanged(UiRect rect) { }
}
