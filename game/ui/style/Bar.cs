namespace Kr.UI;

/// <summary>How much there is of something; a mark shows a limit or an earlier value. New values glide in.</summary>
public sealed class Bar : Graphic
{
    private Color track = Palette.Control;
    private float shown, value;
    private float? mark;
    private float gain;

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

    public Color Track { get => track; set => Set(ref track, value); }

    /// <summary>A white stroke at this share of the bar.</summary>
    public float? Mark { get => mark; set => Set(ref mark, value); }

    /// <summary>What has just been added, in white behind the value; a share of the whole bar.</summary>
    public float Gain { get => gain; set => Set(ref gain, Math.Clamp(value, 0, 1)); }

    /// <summary>Sets the value without a motion.</summary>
    public void Jump(float to)
    {
        Motion.Stop(this, "value");
        value = Math.Clamp(to, 0, 1);
        Set(ref shown, value);
    }

    protected override float Overhang => mark is null ? 0 : 6;

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        float round = all.Height / 2;
        pen.Fill(all, track with { A = track.A * pen.Color.A }, round);
        if (gain > 0) FillTo(shown + gain, Palette.Text);
        if (shown > 0) FillTo(shown, pen.Color);
        if (mark is { } at) pen.Fill(new(all.Width * at - 2, -5, 4, all.Height + 10), Palette.Text, 2);

        void FillTo(float share, Color color) =>
            pen.Fill(all with { Width = MathF.Max(all.Height, all.Width * MathF.Min(1, share)) }, color, round);
    }
}
