namespace Kr.UI;

/// <summary>A bar that runs round a disc, clockwise from the top.</summary>
public sealed class RingBar : Graphic
{
    private Color track = Palette.Control;
    private float width = 10, shown, value;

    /// <summary>The level, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            float from = shown;
            Motion.Start(this, Motion.Value, Ease.Out, t => Set(ref shown, float.Lerp(from, value, t)), key: "value");
        }
    }

    /// <summary>Clear for a ring without a ground.</summary>
    public Color Track { get => track; set => Set(ref track, value); }

    public float Width { get => width; set => Set(ref width, value); }

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        if (track.A > 0) pen.Ring(all.MiddleX, all.MiddleY, all.Width / 2, width, track);
        pen.Ring(all.MiddleX, all.MiddleY, all.Width / 2, width, pen.Color, shown);
    }
}
