/*
 * Draws the icon from vector shapes at any pixel size and returns it as a PNG. Png maps the
 * 100-unit square to pixels and clips it to a rounded plate, and Draw then paints in units alone,
 * from the background up to the details. Small sizes go without hatching.
 */
using SkiaSharp;

namespace Journeys;

/// <summary>
/// The program's icon: an excavator's arm digs below the hatched ground line of the game's title. Drawn on a square of 100 units.
/// </summary>
internal static class AppIcon
{
    private const float Grid = 100, Corner = 20;

    /// <summary>Below this many pixels the hatching would only blur.</summary>
    private const int SmallestHatched = 40;

    /// <summary>
    /// The outline runs along the surface at 73, dips to 88.5 between x = 46 and 95 as the pit, and
    /// closes along the bottom edge.
    /// </summary>
    private const string Ground =
        "M0 73H46C50 73 51.5 75 53 78C57 85 64 88.5 72 88.5C81 88.5 87 84 89.5 77C90.5 74.2 91.5 73 95 73H100V100H0Z";
    /// <summary>
    /// Starts left of the square at x = -4, so the clip cuts it and the arm seems to come in from
    /// outside.
    /// </summary>
    private const string Boom = "M-4 56L31 17.5C36 12 42.5 10.8 48.5 13L60 17.5L55 31L46.5 28.2C44.5 27.6 42.5 28.2 41 30L7 74H-4Z";
    private const string Stick = "M50 24.5L63.5 15.8L84 47L73 53Z";
    private const string Bucket =
        "M84.5 46C91.5 51.5 93.5 62 89.5 70.5C85.5 79 76 83 65 81.5L57.5 79.8L56.5 75.5L61 75.8L60.5 71.5L65 71.5C70 70.5 72.5 67 72.5 "
            + "61V49Z";

    /// <summary>
    /// The pivots lie where boom and stick, and stick and bucket, overlap; move them along with
    /// those outlines.
    /// </summary>
    private static readonly SKPoint elbow = new(56.5f, 20), wrist = new(78.5f, 49.5f);
    private static readonly SKColor dark = new(0xFF161513), yellow = new(0xFFFFCC00), pale = new(0xFFFFDC4A), deep = new(0xFFF2AE00);

    /// <param name="size">Edge in pixels.</param>
    /// <param name="margin">Room around the plate, in units; macOS wants some.</param>
    public static byte[] Png(int size, float margin = 2)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        SKCanvas canvas = surface.Canvas;
        float scale = (Grid - 2 * margin) / Grid;
        // The last call acts first on a point. With size 128 and margin 2, x = 100 becomes 96,
        // then 98, then about 125 pixels.
        canvas.Scale(size / Grid);
        canvas.Translate(margin, margin);
        canvas.Scale(scale);
        // Set after the scaling, so the corner is in units and keeps its proportion at every size.
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, Grid, Grid), Corner), antialias: true);
        Draw(canvas, isHatched: size >= SmallestHatched);
        using SKImage picture = surface.Snapshot();
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    private static void Draw(SKCanvas canvas, bool isHatched)
    {
        using SKShader sky = SKShader.CreateLinearGradient(default, new(0, Grid), [pale, yellow, deep], [0, 0.45f, 1],
            SKShaderTileMode.Clamp);
        using var background = new SKPaint { Shader = sky };
        using var shape = new SKPaint { Color = dark, IsAntialias = true };
        using var detail = new SKPaint { Color = yellow, IsAntialias = true, StrokeWidth = 3.2f };

        canvas.DrawPaint(background);
        foreach (string part in (string[])[Ground, Boom, Stick, Bucket])
        {
            using SKPath path = SKPath.ParseSvgPathData(part);
            canvas.DrawPath(path, shape);
        }
        // The dark discs round off the joints of the arm, and the yellow pins must come after them
        // or they would be covered.
        canvas.DrawCircle(elbow, 8, shape);
        canvas.DrawCircle(wrist, 6.2f, shape);
        canvas.DrawCircle(elbow, 3, detail);
        canvas.DrawCircle(wrist, 2.6f, detail);
        if (!isHatched) return;
        // Five strokes, at x = 9 to 43, which stay in the ground left of the pit.
        for (float x = 9; x < 45; x += 8.5f) canvas.DrawLine(x + 4, 79, x - 3, 89, detail);
    }
}
