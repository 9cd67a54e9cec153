using SkiaSharp;

namespace Kr.Engine;

/// <summary>Looks at every text of the canvases: is it cut off, off the screen, or hard to read on what lies behind it?</summary>
public sealed class TextCheck : ITextWatcher
{
    /// <summary>Least contrast for text, and for large text: 24 pixels, or 19 when bold.</summary>
    private const float Normal = 4.5f, Large = 3;

    private readonly SKSurface surface;
    private readonly bool acceptsScrolling;
    private readonly List<string> faults = [];

    private TextCheck(SKSurface surface, bool acceptsScrolling)
    {
        this.surface = surface;
        this.acceptsScrolling = acceptsScrolling;
    }

    /// <summary>Number of texts seen by the last check.</summary>
    public static int Count { get; private set; }

    /// <summary>Paints all canvases over a picture of the world, or over black, and gives a line for each fault.</summary>
    /// <param name="behind">The picture of the world.</param>
    /// <param name="acceptsScrolling">Lines that are too long and scroll are no fault.</param>
    public static List<string> Run(Sprite? behind = null, bool acceptsScrolling = false)
    {
        Count = 0;
        TextCheck? check = null;
        using SKSurface surface = CanvasPictures.Paint(behind, s => check = new(s, acceptsScrolling));
        foreach (Canvas canvas in Canvas.Roots) foreach (PaintItem item in canvas.Items.Items) check!.LookForLost(item);
        return check!.faults;
    }

    /// <summary>Texts beyond the screen's edge are never painted.</summary>
    private void LookForLost(PaintItem item)
    {
        if (item.Graphic is Text { Content.Length: > 0, Color.A: > 0 } text && item.Alpha > 0 && item.Clip == null && item.Bounds.IsEmpty)
            faults.Add($"outside the screen: '{text.Content}'");
    }

    void ITextWatcher.CutOff(string text, float needed, float available, bool scrolls)
    {
        if (!scrolls || !acceptsScrolling) faults.Add($"cut off: '{text}' needs {needed:0} of {available:0}");
    }

    void ITextWatcher.Look(Pen pen, string text, Area area, float size, bool bold, Color color)
    {
        Count++;
        if (color.A * pen.Alpha <= 0 || IsFaintOnPurpose(pen) || IsOfDisabledControl(pen.Graphic)) return;
        SKMatrix matrix = pen.Canvas.TotalMatrix;
        SKRectI place = SKRectI.Ceiling(matrix.MapRect(Pen.ToSkia(area)));
        using SKPixmap pixels = surface.PeekPixels();
        if (!place.IntersectsWith(pixels.Rect)) return;
        if (!SKRectI.Intersect(place, pen.Canvas.DeviceClipBounds).Equals(place)) return; // scrolled half out of sight
        float worst = WorstContrast(pixels, place, color with { A = color.A * pen.Alpha }), height = size * matrix.ScaleY;
        bool isLarge = height >= 24 || bold && height >= 18.66f;
        if (worst < (isLarge ? Large : Normal)) faults.Add($"contrast {worst:0.0}: '{text}' ({height:0} px)");
    }

    private static bool IsFaintOnPurpose(Pen pen)
    {
        if (pen.Alpha == 1 || !pen.Graphic) return false;
        for (UiRect? rect = pen.Graphic.UiRect; rect is not null; rect = rect.ParentRect)
            if (rect.Group && rect.Group.GivesWay) return true;
        return false;
    }

    private static bool IsOfDisabledControl(Graphic? graphic)
    {
        Selectable? control = graphic ? graphic.GetInParents<Selectable>() : null;
        return control && !control.IsInteractable;
    }

    /// <summary>Leaves out the worst twentieth, so that single pixels don't count.</summary>
    private static float WorstContrast(SKPixmap pixels, SKRectI place, Color color)
    {
        place = SKRectI.Intersect(place, pixels.Rect);
        var found = new List<float>();
        for (int y = place.Top; y < place.Bottom; y += 3)
            for (int x = place.Left; x < place.Right; x += 3) found.Add(Contrast(color, pixels.GetPixelColor(x, y)));
        if (found.Count == 0) return float.MaxValue;
        found.Sort();
        return found[found.Count / 20];
    }

    private static float Contrast(Color text, SKColor behind)
    {
        Color back = new(behind.Red / 255f, behind.Green / 255f, behind.Blue / 255f);
        float front = Light(Color.Mix(back, text with { A = 1 }, text.A)), ground = Light(back);
        return (MathF.Max(front, ground) + 0.05f) / (MathF.Min(front, ground) + 0.05f);
    }

    private static float Light(Color c) => 0.2126f * Linear(c.R) + 0.7152f * Linear(c.G) + 0.0722f * Linear(c.B);

    private static float Linear(float v) => v <= 0.04045f ? v / 12.92f : MathF.Pow((v + 0.055f) / 1.055f, 2.4f);
}
