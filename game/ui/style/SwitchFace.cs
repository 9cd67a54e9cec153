/*
 * Keeps one number between 0 for off and 1 for on, from which painting derives the knob's place
 * and both colours.
 */
namespace Kr.UI;

/// <summary>The picture of a switch, whose knob slides over.</summary>
public sealed class SwitchFace : Graphic
{
    private float shown;

    public void Show(bool on, bool instant)
    {
        // Starts from what is shown, so turning back at 0.4 runs from 0.4 to 0.
        float from = shown, to = on ? 1 : 0;
        if (from == to) return;
        Motion.Start(this, instant ? 0 : Motion.Focus, Ease.Out, t => Set(ref shown, float.Lerp(from, to, t)), key: "switch");
    }

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        float r = all.Height / 2;
        pen.Fill(all, Color.Mix(Palette.Control, Palette.Yellow, shown), r);
        pen.Disc(float.Lerp(r, all.Width - r, shown), all.MiddleY, r - 4, Color.Mix(pen.Color, Palette.Night, shown));
    }
}
