using SkiaSharp;

namespace Kr.Engine;

/// <summary>A mask with a soft band across it: what lies below fades out to both sides of the band.</summary>
public sealed class SoftMask : Mask
{
    private float offset, alpha = 1, width = 1;

    /// <summary>Where the band stands: at 0 just beyond the left edge, at 1 just beyond the right one.</summary>
    public float Offset
    {
        get => offset;
        set
        {
            offset = value;
            MarkBranch();
        }
    }

    public float AlphaMultiplier
    {
        get => alpha;
        set
        {
            alpha = value;
            MarkBranch();
        }
    }

    /// <summary>Width of the band as a share of the rectangle.</summary>
    public float WidthFactor
    {
        get => width;
        set
        {
            width = value;
            MarkBranch();
        }
    }

    internal override void Begin(SKCanvas sheet, Canvas canvas)
    {
        base.Begin(sheet, canvas);
        sheet.SaveLayer();
    }

    internal override void End(SKCanvas sheet, Canvas canvas)
    {
        if (PaintItem.Project(canvas, UiRect, out SKMatrix matrix))
        {
            float half = UiRect.Size.X * width / 2, middle = -half + offset * (UiRect.Size.X + 2 * half);
            SKColorF clear = new(0, 0, 0, 0), full = new(0, 0, 0, Math.Clamp(alpha, 0, 1));
            using var band = SKShader.CreateLinearGradient(new(middle - half, 0), new(middle + half, 0), [clear, full, clear], null,
                SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = band, BlendMode = SKBlendMode.DstIn };
            sheet.Concat(matrix);
            sheet.DrawRect(Inside, paint);
        }
        sheet.Restore();
        base.End(sheet, canvas);
    }
}
