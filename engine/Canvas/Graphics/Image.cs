using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

public enum ImageKind
{
    Simple,
    /// <summary>Corners keep their size, edges stretch along their side.</summary>
    NineParts,
    /// <summary>Only the part given by the fill amount is shown.</summary>
    Filled,
}

public enum FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 }

/// <summary>The side where a fill begins. A quarter turns about the corner that comes next clockwise.</summary>
public enum FillOrigin { Bottom, Left, Top, Right }

/// <summary>A sprite, or without one a plate of plain colour.</summary>
public class Image : Graphic, ILayoutElement
{
    private Sprite? sprite;
    private ImageKind kind;
    private FillMethod fillMethod = FillMethod.Horizontal;
    private FillOrigin fillOrigin = FillOrigin.Left;
    private bool preservesAspect, coversArea;
    private float fillAmount = 1, corner, outline;
    private Vector2 focus = new(0.5f);

    /// <summary>A sprite that takes a colour is drawn in the image's colour; another one is multiplied with it.</summary>
    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    public ImageKind Kind { get => kind; set => Set(ref kind, value); }

    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    public FillOrigin FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value); }

    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>Shows the whole sprite undistorted in the middle of the rectangle.</summary>
    public bool PreservesAspect { get => preservesAspect; set => Set(ref preservesAspect, value); }

    /// <summary>Fills the rectangle with an undistorted sprite and cuts off what does not fit.</summary>
    public bool CoversArea { get => coversArea; set => Set(ref coversArea, value); }

    /// <summary>The point of the sprite, from the upper left corner, that stays in sight when it is cut.</summary>
    public Vector2 Focus { get => focus; set => Set(ref focus, value); }

    /// <summary>Radius of the corners.</summary>
    public float Corner { get => corner; set => Set(ref corner, value); }

    /// <summary>Width of a line along the inside of the edge, drawn instead of the filled plate; 0 fills it.</summary>
    public float Outline { get => outline; set => Set(ref outline, value); }

    public float PreferredWidth => NativeSize.X;

    public float PreferredHeight => NativeSize.Y;

    private Vector2 NativeSize
    {
        get
        {
            if (sprite == null) return default;
            Canvas? canvas = UiRect.RootCanvas;
            return sprite.Size * (canvas ? canvas.ReferencePixelsPerUnit : 100) / sprite.PixelsPerUnit;
        }
    }

    protected internal override void OnPaint(Pen pen)
    {
        bool isPartial = kind == ImageKind.Filled && fillAmount < 1;
        if (isPartial && fillAmount <= 0) return;
        if (isPartial)
        {
            pen.Push();
            ClipToFill(pen);
        }
        if (sprite == null) PaintPlate(pen);
        else if (kind == ImageKind.NineParts && !sprite.IsDrawing) PaintNineParts(pen, sprite);
        else PaintSprite(pen, sprite);
        if (isPartial) pen.Pop();
    }

    private void PaintPlate(Pen pen)
    {
        if (outline > 0) pen.Outline(pen.Area, pen.Color, outline, corner);
        else pen.Fill(pen.Area, pen.Color, corner);
    }

    private void PaintSprite(Pen pen, Sprite sprite)
    {
        Area area = pen.Area;
        if (preservesAspect || coversArea)
        {
            float across = area.Width / sprite.Size.X;
            float down = area.Height / sprite.Size.Y;
            float scale = coversArea ? MathF.Max(across, down) : MathF.Min(across, down);
            Vector2 size = sprite.Size * scale, rest = new Vector2(area.Width, area.Height) - size;
            area = new(rest.X * focus.X, rest.Y * focus.Y, size.X, size.Y);
        }
        bool isCut = coversArea || corner > 0;
        if (isCut)
        {
            pen.Push();
            pen.Clip(pen.Area, corner);
        }
        pen.Sprite(sprite, area, pen.Color);
        if (isCut) pen.Pop();
    }

    private void PaintNineParts(Pen pen, Sprite sprite)
    {
        if (sprite.Pixels is not { } pixels) return;
        Padding border = sprite.Border;
        SKRect whole = sprite.Region;
        float scale = 100 / sprite.PixelsPerUnit;
        // Too small a rectangle squeezes the corners rather than turning them inside out.
        scale = MathF.Min(scale, MathF.Min(pen.Area.Width / MathF.Max(1, border.Across), pen.Area.Height / MathF.Max(1, border.Down)));
        ReadOnlySpan<float> fromX = [whole.Left, whole.Left + border.Left, whole.Right - border.Right, whole.Right];
        ReadOnlySpan<float> fromY = [whole.Top, whole.Top + border.Top, whole.Bottom - border.Bottom, whole.Bottom];
        ReadOnlySpan<float> toX = [0, border.Left * scale, pen.Area.Width - border.Right * scale, pen.Area.Width];
        ReadOnlySpan<float> toY = [0, border.Top * scale, pen.Area.Height - border.Bottom * scale, pen.Area.Height];
        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
            {
                var part = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var area = new Area(toX[x], toY[y], toX[x + 1] - toX[x], toY[y + 1] - toY[y]);
                if (part.Width > 0 && part.Height > 0 && area.Width > 0 && area.Height > 0) pen.Picture(pixels, part, area, pen.Color);
            }
    }

    private void ClipToFill(Pen pen)
    {
        Area a = pen.Area;
        if (fillMethod <= FillMethod.Vertical)
        {
            bool fromEnd = fillOrigin is FillOrigin.Right or FillOrigin.Top;
            float length = (fillMethod == FillMethod.Horizontal ? a.Width : a.Height) * fillAmount;
            pen.Clip(fillMethod == FillMethod.Horizontal
                ? fromEnd ? a.CutRight(length) : a.CutLeft(length)
                : fromEnd ? a.CutTop(length) : a.CutBottom(length));
            return;
        }
        var (center, start, sweep) = Slice(a);
        float r = a.Width + a.Height;
        using var path = new SKPathBuilder();
        path.MoveTo(center);
        path.ArcTo(new SKRect(center.X - r, center.Y - r, center.X + r, center.Y + r), start, sweep * fillAmount, false);
        path.Close();
        using SKPath slice = path.Detach();
        pen.Canvas.ClipPath(slice, antialias: true);
    }

    /// <summary>
    /// The point that a radial fill turns about, the angle where it begins and how far it goes; clockwise from the right.
    /// </summary>
    private (SKPoint Center, float Start, float Sweep) Slice(Area a)
    {
        int side = (int)fillOrigin; // bottom, left, top, right: each a quarter turn on
        float middleX = a.MiddleX, middleY = a.MiddleY;
        var (center, start, sweep) = fillMethod switch
        {
            FillMethod.Radial90 => (side switch
            {
                0 => new SKPoint(0, a.Height), 1 => new(0, 0), 2 => new(a.Width, 0), _ => new(a.Width, a.Height),
            }, 270f, 90f),
            FillMethod.Radial180 => (side switch
            {
                0 => new SKPoint(middleX, a.Height), 1 => new(0, middleY), 2 => new(middleX, 0), _ => new(a.Width, middleY),
            }, 180f, 180f),
            _ => (new SKPoint(middleX, middleY), 90f, 360f),
        };
        start += side * 90;
        return (center, start, sweep);
    }
}
