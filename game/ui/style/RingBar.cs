namespace Kr.UI;

/// <summary>A bar that runs round a disc, clockwise from the top.</summary>
public sealed class RingBar : LevelGraphic
{
    private float width = 10;

    public float Width { get => width; set => Set(ref width, value); }

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        if (Track.A > 0) pen.Ring(all.MiddleX, all.MiddleY, all.Width / 2, width, Track);
        pen.Ring(all.MiddleX, all.MiddleY, all.Width / 2, width, pen.Color, Shown);
    }
}
