namespace Kr.UI;

// Pictures reach to the edges of every screen; only what stands on them keeps to the page.
public readonly partial struct Kit
{
    /// <summary>Fills the canvas with a picture, or with darkness until there is one.</summary>
    public static Image Backdrop(SceneObject canvas, Sprite? sprite = null)
    {
        Image back = canvas.AddChild<Image>("Backdrop");
        back.UiRect.Stretch();
        back.CoversArea = true;
        back.Show(sprite);
        return back;
    }

    /// <summary>Darkens a picture downwards: from a height of the page where it is clear to one where it is as dark as asked.</summary>
    public static Drawing ShadeBelow(SceneObject canvas, float clear, float dark, float alpha) => Shade(canvas, pen =>
        pen.Fade(pen.Area.Below((pen.Area.Height - Frame.Height) / 2 + clear), Color.Clear, Color.Black.WithAlpha(alpha),
            length: dark - clear));

    /// <summary>The same for what hangs at the lower edge of the screen.</summary>
    public static Drawing ShadeAtEdge(SceneObject canvas, float clear, float dark, float alpha) => Shade(canvas, pen =>
        pen.Fade(pen.Area.Below(pen.Area.Height - Frame.Height + clear), Color.Clear, Color.Black.WithAlpha(alpha), length: dark - clear));

    /// <summary>Darkens the left side of a picture, up to a place of the page where it is clear.</summary>
    public static Drawing ShadeLeft(SceneObject canvas, float clear, float alpha) => Shade(canvas, pen =>
        pen.Fade(pen.Area with { Width = (pen.Area.Width - Frame.Width) / 2 + clear }, Color.Black.WithAlpha(alpha), Color.Clear,
            across: true));

    private static Drawing Shade(SceneObject canvas, Action<Pen> draw)
    {
        Drawing shade = canvas.AddChild<Drawing>("Shade");
        shade.UiRect.Stretch();
        shade.Draw = draw;
        shade.IsPointerTarget = false;
        return shade;
    }
}
