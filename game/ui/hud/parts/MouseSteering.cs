namespace Kr.UI;

/// <summary>A mouse holds one control at a time. Moved to the side while it pushes a pedal or lever, it steers as well.</summary>
internal sealed class MouseSteering : UiComponent, IPointerDownHook, IPotentialDragHook, IDragHook, IPointerUpHook
{
    /// <summary>Canvas units to the side for a full turn, and the share of them that still drives straight on.</summary>
    private const float Way = 220, Still = 0.15f;

    /// <summary>Receives the steering, from -1 for left to 1 for right.</summary>
    private Action<float> steer = null!;

    public static void Of(Component control, Action<float> steer) => control.Object.Add<MouseSteering>(s => s.steer = steer);

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public void OnDrag(PointerEvent e)
    {
        if (e.PointerId != PointerEvent.Mouse) return;
        float side = Math.Clamp((UiRect.FromScreen(e.Position).X - UiRect.FromScreen(e.PressPosition).X) / Way, -1, 1);
        steer(MathF.Sign(side) * MathF.Max(0, MathF.Abs(side) - Still) / (1 - Still));
    }

    public void OnPointerUp(PointerEvent e) { if (e.PointerId == PointerEvent.Mouse) steer(0); }
}
