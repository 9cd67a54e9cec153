namespace Kr.UI;

/// <summary>A mouse holds one control at a time. Moved to the side while it pushes a pedal or lever, it steers as well.</summary>
internal sealed class MouseSteering : UiComponent, IPointerDownHook, IPotentialDragHook, IDragHook, IPointerUpHook
{
    /// <summary>Canvas units to the side for a full turn, and the share of them that still drives straight on.</summary>
    private const float Way = 220, Still = 0.1f;

    /// <summary>A way that would leave the screen ends so far before its edge, but never becomes shorter than the other.</summary>
    private const float FromEdge = 6, LeastWay = 40;

    /// <summary>Receives the steering, from -1 for left to 1 for right.</summary>
    private Action<float> steer = null!;

    private SteeringRail rail = null!;

    /// <param name="control">Its pivot is its middle.</param>
    public static void Of(Component control, Action<float> steer)
    {
        SteeringRail rail = SteeringRail.Put(control);
        control.Object.Add<MouseSteering>(s =>
        {
            s.steer = steer;
            s.rail = rail;
        });
    }

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public void OnDrag(PointerEvent e)
    {
        if (e.PointerId != PointerEvent.Mouse) return;
        Vector2 now = UiRect.FromScreen(e.Position);
        float start = UiRect.FromScreen(e.PressPosition).X;
        float left = FindWay(start - UiRect.FromScreen(Vector2.Zero).X), right = FindWay(UiRect.FromScreen(Display.Size).X - start);
        float pulled = now.X - start, side = Math.Clamp(pulled / (pulled < 0 ? left : right), -1, 1);
        rail.Show(start, now.Y, left, right, side);
        steer(MathF.Sign(side) * MathF.Max(0, MathF.Abs(side) - Still) / (1 - Still));
    }

    private static float FindWay(float room) => Math.Clamp(room - FromEdge, LeastWay, Way);

    public void OnPointerUp(PointerEvent e) { if (e.PointerId == PointerEvent.Mouse) LetGo(); }

    // A control that goes while the mouse holds it hears no more of the mouse.
    protected override void OnDisable() => rail.Hide();

    private void LetGo()
    {
        rail.Hide();
        steer(0);
    }
}
