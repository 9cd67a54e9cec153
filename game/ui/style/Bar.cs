namespace Kr.UI;

/// <summary>A bar from left to right; a mark shows a limit or an earlier value.</summary>
public sealed class Bar : LevelGraphic
{
    private float? mark;
    private float gain;

    /// <summary>A white stroke at this share of the bar.</summary>
    public float? Mark { get => mark; set => Set(ref mark, value); }

    /// <summary>What has just been added, in white behind the value; a share of the whole bar.</summary>
    public float Gain { get => gain; set => Set(ref gain, Math.Clamp(value, 0, 1)); }

    protected override float Overhang => mark is null ? 0 : 6;

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        float round = all.Height / 2;
        pen.Fill(all, Track with { A = Track.A * pen.Color.A }, round);
        if (gain > 0) FillTo(Shown + gain, Palette.Text);
        if (Shown > 0) FillTo(Shown, pen.Color);
        if (mark is { } at) pen.Fill(new(all.Width * at - 2, -5, 4, all.Height + 10), Palette.Text, 2);

        void FillTo(float share, Color color) =>
            pen.Fill(all with { Width = MathF.Max(all.Height, all.Width * MathF.Min(1, share)) }, color, round);
    }
}
