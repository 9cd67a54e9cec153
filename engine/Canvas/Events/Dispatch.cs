/*
 * Delivers an interface event to a single object by calling one hook method on its components.
 * Each public sender only picks a hook interface and a static lambda; Send does the walk over the
 * components. Nothing climbs to parents here: callers such as PointerInputModule first find the
 * target with HandlerOf, which asks Handles about each object on the way up. The answer tells
 * whether a component had the hook, while whether the event was used is read from the event
 * itself.
 */
namespace Kr.Engine;

/// <summary>
/// Sends interface events to objects; game code uses it too, for instance to click a button. Each call tells all enabled components of the
/// object that have the hook and answers whether there was one. One that throws is logged and the others still hear of it.
/// </summary>
public static class Dispatch
{
    /// <summary>
    /// Reaches this object alone; Hover calls it once for each parent that the pointer has come to.
    /// </summary>
    public static bool Enter(SceneObject? target, PointerEvent e) =>
        Send<IPointerEnterHook, PointerEvent>(target, e, static (h, e) => h.OnPointerEnter(e));

    public static bool Exit(SceneObject? target, PointerEvent e) =>
        Send<IPointerExitHook, PointerEvent>(target, e, static (h, e) => h.OnPointerExit(e));

    /// <summary>
    /// Press may pass an object that has only a click hook; the answer is then false and nothing is
    /// called.
    /// </summary>
    public static bool Down(SceneObject? target, PointerEvent e) =>
        Send<IPointerDownHook, PointerEvent>(target, e, static (h, e) => h.OnPointerDown(e));

    public static bool Up(SceneObject? target, PointerEvent e) =>
        Send<IPointerUpHook, PointerEvent>(target, e, static (h, e) => h.OnPointerUp(e));

    public static bool Click(SceneObject? target, PointerEvent e) =>
        Send<IPointerClickHook, PointerEvent>(target, e, static (h, e) => h.OnPointerClick(e));

    public static bool PotentialDrag(SceneObject? target, PointerEvent e) =>
        Send<IPotentialDragHook, PointerEvent>(target, e, static (h, e) => h.OnPotentialDrag(e));

    public static bool BeginDrag(SceneObject? target, PointerEvent e) =>
        Send<IBeginDragHook, PointerEvent>(target, e, static (h, e) => h.OnBeginDrag(e));

    public static bool Drag(SceneObject? target, PointerEvent e) => Send<IDragHook, PointerEvent>(target, e, static (h, e) => h.OnDrag(e));

    public static bool EndDrag(SceneObject? target, PointerEvent e) =>
        Send<IEndDragHook, PointerEvent>(target, e, static (h, e) => h.OnEndDrag(e));

    public static bool Drop(SceneObject? target, PointerEvent e) => Send<IDropHook, PointerEvent>(target, e, static (h, e) => h.OnDrop(e));

    public static bool Scroll(SceneObject? target, PointerEvent e) =>
        Send<IScrollHook, PointerEvent>(target, e, static (h, e) => h.OnScroll(e));

    public static bool Select(SceneObject? target, UiEvent e) => Send<ISelectHook, UiEvent>(target, e, static (h, e) => h.OnSelect(e));

    public static bool Deselect(SceneObject? target, UiEvent e) =>
        Send<IDeselectHook, UiEvent>(target, e, static (h, e) => h.OnDeselect(e));

    public static bool UpdateSelected(SceneObject? target, UiEvent e) =>
        Send<IUpdateSelectedHook, UiEvent>(target, e, static (h, e) => h.OnUpdateSelected(e));

    public static bool Move(SceneObject? target, MoveEvent e) => Send<IMoveHook, MoveEvent>(target, e, static (h, e) => h.OnMove(e));

    public static bool Submit(SceneObject? target, UiEvent e) => Send<ISubmitHook, UiEvent>(target, e, static (h, e) => h.OnSubmit(e));

    public static bool Cancel(SceneObject? target, UiEvent e) => Send<ICancelHook, UiEvent>(target, e, static (h, e) => h.OnCancel(e));

    /// <summary>The object itself or its nearest parent that has the hook.</summary>
    public static SceneObject? HandlerOf<THook>(SceneObject? start) where THook : class
    {
        // What was destroyed under the pointer still has its place below the button that it belonged to.
        for (SceneObject? o = start; !ReferenceEquals(o, null); o = o.Parent)
            if (Handles<THook>(o)) return o;
        return null;
    }

    /// <summary>
    /// Asks for the same conditions as Send, so a target found through it gets the event unless a
    /// hook changes something in between.
    /// </summary>
    public static bool Handles<THook>(SceneObject? target) where THook : class
    {
        // A destroyed object equals null here although its reference is still set, so HandlerOf
        // goes on to its parent.
        if (target == null || !target.ActiveInHierarchy) return false;
        foreach (Component c in target.ComponentList) if (c is THook && c.IsActiveAndEnabled) return true;
        return false;
    }

    private static bool Send<THook, TEvent>(SceneObject? target, TEvent e, Action<THook, TEvent> call) where THook : class
    {
        if (target == null || !target.ActiveInHierarchy) return false;
        bool found = false;
        List<Component> components = target.ComponentList;
        // By index, because a hook may add or remove components, and a foreach over a changed list
        // throws.
        for (int i = 0; i < components.Count; i++)
        {
            // Checked at each one's turn: a component that an earlier hook has switched off is
            // passed over.
            if (components[i] is not THook hook || !components[i].IsActiveAndEnabled) continue;
            // Set before the call, so a hook that throws still counts as found.
            found = true;
            // Catching here also lets callers finish their work: EventSystem.Select must get as
            // far as setting IsSelecting back to false.
            try { call(hook, e); }
            catch (Exception x) { Log.Exception(x, target); }
        }
        return found;
    }
}
