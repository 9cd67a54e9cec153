using System.Numerics;

namespace Kr.Engine;

/// <summary>The usual way in which mouse and fingers press, click, drag and scroll.</summary>
public abstract class PointerInputModule : InputModule
{
    /// <summary>Seconds within which a second press on the same object counts as a double click.</summary>
    private const double DoubleClick = 0.3;

    private readonly Dictionary<int, PointerEvent> pointers = [];

    /// <summary>The pointer's event with this number; it lives until the pointer is gone.</summary>
    public PointerEvent Pointer(int pointerId)
    {
        if (pointers.TryGetValue(pointerId, out PointerEvent? known)) return known;
        return pointers[pointerId] = new() { PointerId = pointerId };
    }

    internal bool IsOverSomething(int pointerId) => pointers.TryGetValue(pointerId, out PointerEvent? e) && e.Over != null;

    /// <summary>Finds what lies under a pointer and tells objects that it came or went.</summary>
    protected void MovePointer(PointerEvent e, Vector2 position)
    {
        e.Delta = position - e.Position;
        e.Position = position;
        e.Over = EventSystem.TopObjectAt(position);
        Hover(e, e.Over);
    }

    /// <summary>The pointer is over an object and all its parents: those it left are told first, then those it came to.</summary>
    protected static void Hover(PointerEvent e, SceneObject? over)
    {
        bool wasOverSomething = e.Hovered.Count > 0;
        if (e.Entered == over && wasOverSomething == (over != null)) return;
        for (int i = 0; i < e.Hovered.Count; i++)
        {
            SceneObject old = e.Hovered[i];
            if (old != null && over != null && over.Transform.IsChildOf(old.Transform)) continue;
            e.Hovered.RemoveAt(i--);
            Dispatch.Exit(old, e);
        }
        e.Entered = over;
        if (e.PointerId == PointerEvent.Mouse) Mouse.IsOnButton = IsPressable(over);
        int known = 0;
        for (SceneObject? o = over; o && !e.Hovered.Contains(o); o = o.Parent)
        {
            e.Hovered.Insert(known++, o);
            Dispatch.Enter(o, e);
        }
    }

    private static bool IsPressable(SceneObject? over)
    {
        SceneObject? pressed = Dispatch.HandlerOf<IPointerDownHook>(over);
        return pressed && pressed.Get<Selectable>() is not { Interactable: false };
    }

    protected void Press(PointerEvent e)
    {
        e.CanClick = true;
        e.IsDragging = false;
        e.HasDragThreshold = true;
        e.PressPosition = e.Position;
        e.Delta = Vector2.Zero;
        e.Reset();
        if (Dispatch.HandlerOf<ISelectHook>(e.Over) != System.Selected) System.Select(null, e);

        SceneObject? pressed = Dispatch.HandlerOf<IPointerDownHook>(e.Over);
        if (!pressed) pressed = Dispatch.HandlerOf<IPointerClickHook>(e.Over);
        bool isAgain = pressed != null && pressed == e.LastPressed && Clock.UnscaledNow - e.PressTime < DoubleClick;
        e.ClickCount = isAgain ? e.ClickCount + 1 : 1;
        e.Pressed = pressed;
        e.LastPressed = pressed;
        e.PressTime = Clock.UnscaledNow;
        Dispatch.Down(pressed, e);

        e.Dragged = Dispatch.HandlerOf<IDragHook>(e.Over);
        Dispatch.PotentialDrag(e.Dragged, e);
    }

    protected void Release(PointerEvent e)
    {
        e.Reset();
        Dispatch.Up(e.Pressed, e);
        SceneObject? clicked = Dispatch.HandlerOf<IPointerClickHook>(e.Over);
        if (e.CanClick && clicked != null && clicked == e.Pressed) Dispatch.Click(clicked, e);
        else if (e.IsDragging && e.Dragged != null) Dispatch.Drop(Dispatch.HandlerOf<IDropHook>(e.Over), e);
        if (e.IsDragging) Dispatch.EndDrag(e.Dragged, e);
        e.CanClick = false;
        e.IsDragging = false;
        e.Pressed = null;
        e.Dragged = null;
    }

    /// <summary>Begins or goes on with a drag after the pointer has moved.</summary>
    protected void Drag(PointerEvent e)
    {
        if (e.Delta == Vector2.Zero || e.Dragged == null) return;
        if (!e.IsDragging)
        {
            if (e.HasDragThreshold && Vector2.Distance(e.PressPosition, e.Position) < System.DragThreshold) return;
            e.IsDragging = true;
            Dispatch.BeginDrag(e.Dragged, e);
        }
        // What was pressed is let go when something else is dragged: a button in a list that is scrolled.
        if (e.Pressed != e.Dragged && e.Pressed != null)
        {
            Dispatch.Up(e.Pressed, e);
            e.CanClick = false;
            e.Pressed = null;
        }
        Dispatch.Drag(e.Dragged, e);
    }

    /// <summary>Tells everything under the pointer that it is gone, and forgets it.</summary>
    protected void RemovePointer(PointerEvent e)
    {
        Hover(e, null);
        pointers.Remove(e.PointerId);
    }

    /// <summary>Lets go of all pointers and selects nothing.</summary>
    protected void ClearSelection()
    {
        foreach (PointerEvent e in pointers.Values) Hover(e, null);
        pointers.Clear();
        System.Select(null);
    }

    public override void DeactivateModule() => ClearSelection();
}
