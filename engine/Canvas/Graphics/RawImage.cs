/*
 * Paints a texture through an image that is kept between paints and made anew only when needed.
 * While live it is registered with LivePictures under its current texture, and disabling registers
 * null instead.
 */
using SkiaSharp;

namespace Kr.Engine;

/// <summary>A texture as it is, or a part of it. Follows the texture's changes.</summary>
public sealed class RawImage : Graphic
{
    private Texture? texture;
    private Rect part = new(0, 0, 1, 1);
    private SKImage? pixels;
    private (Texture?, int Version, bool IsOnGpu) made;

    public Texture? Texture
    {
        get => texture;
        set
        {
            Set(ref texture, value);
            if (IsLive) LivePictures.Show(this, value);
        }
    }

    /// <summary>The part shown, from (0, 0) lower left to (1, 1).</summary>
    public Rect Part { get => part; set => Set(ref part, value); }

    protected internal override void OnPaint(Pen pen)
    {
        if (texture == null) return;
        var wanted = (texture, texture.Version, pen.Canvas.Context is not null);
        // Another texture, a new version or a change between GPU and other canvases makes the kept
        // image stale.
        if (made != wanted)
        {
            pixels?.Dispose();
            pixels = TexturePixels.ToImage(texture, pen.Canvas);
            // Noted even when no image came back, so a failure is not retried until the key
            // changes.
            made = wanted;
        }
        if (pixels is null) return;
        // Part counts from the bottom, image rows from the top: Y 0.5 to 1 of 200 rows becomes
        // rows 0 to 100.
        var region = new SKRect(part.X * pixels.Width, (1 - part.YMax) * pixels.Height, part.XMax * pixels.Width,
            (1 - part.Y) * pixels.Height);
        pen.Picture(pixels, region, pen.Area, pen.Color);
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        LivePictures.Show(this, texture);
    }

    protected internal override void OnDisable()
    {
        LivePictures.Show(this, null);
        base.OnDisable();
    }
}
