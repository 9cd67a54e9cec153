namespace Kr.UI;

/// <summary>Tells while the mouse holds a control, so that it can hold no other one.</summary>
internal sealed class MouseGrip : UiComponent, IPointerDownHook, IPointerUpHook
{
    private Action<bool> changed = null!;
    private bool isHeld;

    public static void Of(Component control, Action<bool> changed) => control.Object.Add<MouseGrip>(g => g.changed = changed);

    public void OnPointerDown(PointerEvent e) { if (e.PointerId == PointerEvent.Mouse) Set(true); }

    public void OnPointerUp(PointerEvent e) { if (e.PointerId == PointerEvent.Mouse) Set(false); }

    // A control that goes while the mouse holds it hears no more of the mouse.
    protected override void OnDisable() => Set(false);

    private void Set(bool held)
    {
        if (held == isHeld) return;
        isHeld = held;
        changed(held);
    }
}
