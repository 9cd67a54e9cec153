namespace Kr.UI;

/// <summary>
/// Shows that a pedal or lever also steers: by arrows at its sides, and while the mouse holds it by a steering wheel under the pointer,
/// on a rail as long as its way.
/// </summary>
internal sealed class SteeringRail : Graphic
{
    private const float WheelRadius = 40, RailRadius = 30, IconSize = 44;

    /// <summary>From the end of the way to the arrow behind it.</summary>
    private const float Beyond = 70;

    /// <summary>Of an arrow at rest: how far from the control it begins, its length, and half its height.</summary>
    private const float Gap = 7, Length = 17, HalfHeight = 17;

    private const float MostTurn = 100;

    private bool isHeld;

    // In units from the control's middle.
    private float start, height, left, right;

    /// <summary>From -1 for left to 1 for right.</summary>
    private float side;

    protected override float Overhang => isHeld ? left + right + Beyond + RailRadius : Gap + Length;

    public static SteeringRail Put(Component control)
    {
        Kit kit = Kit.In(control.Object);
        return kit.Place("Steering", kit.Area).Add<SteeringRail>(static rail => rail.IsPointerTarget = false);
    }

    /// <param name="start">Where the mouse has taken hold, from the control's middle to the right.</param>
    /// <param name="height">Of the pointer above the control's middle.</param>
    /// <param name="left">How far the mouse can pull to that side.</param>
    /// <param name="right">The same for the other side.</param>
    /// <param name="side">How far it pulls now, from -1 to 1.</param>
    public void Show(float start, float height, float left, float right, float side)
    {
        isHeld = true;
        this.start = start;
        this.height = Math.Clamp(height, -UiRect.Size.Y / 2, UiRect.Size.Y / 2);
        this.left = left;
        this.right = right;
        this.side = side;
        MarkChanged();
    }

    public void Hide()
    {
        isHeld = false;
        MarkChanged();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
    }

    protected override void OnDisable()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        base.OnDisable();
    }

    private void OnDeviceChanged(UsedDevice device) => MarkChanged();

    protected override void OnPaint(Pen pen)
    {
        if (isHeld) PaintRail(pen, pen.Area.MiddleX + start, pen.Area.MiddleY - height);
        else if (EventSystem.Device != UsedDevice.Gamepad && KrDeviceSpecs.deviceType != DeviceKind.Handheld) PaintArrows(pen);
    }

    private static void PaintArrows(Pen pen)
    {
        Area all = pen.Area;
        PaintArrow(pen, all.X - Gap, -Length, all.MiddleY);
        PaintArrow(pen, all.Right + Gap, Length, all.MiddleY);
    }

    private static void PaintArrow(Pen pen, float x, float length, float y) =>
        pen.Polygon([new(x, y - HalfHeight), new(x + length, y), new(x, y + HalfHeight)], Palette.Text);

    private void PaintRail(Pen pen, float x, float y)
    {
        var rail = new Area(x - left - Beyond - RailRadius, y - RailRadius, left + right + 2 * (Beyond + RailRadius), 2 * RailRadius);
        pen.Fill(rail, Palette.DarkGlass, RailRadius);
        pen.Outline(rail, Palette.Text.WithAlpha(0.7f), 3, RailRadius);
        pen.Icon(Icons.Find("x64_Inputs_RotateLeft"), x - left - Beyond, y, IconSize, side < 0 ? Palette.Yellow : Palette.Text);
        pen.Icon(Icons.Find("x64_Inputs_RotateRight"), x + right + Beyond, y, IconSize, side > 0 ? Palette.Yellow : Palette.Text);
        float wheel = x + side * (side < 0 ? left : right);
        pen.Disc(wheel, y, WheelRadius, Palette.Text);
        pen.Icon(Icons.Find("x64_Icons_SteeringWheel"), wheel, y, 1.4f * WheelRadius, Palette.OnYellow, side * MostTurn);
    }
}
