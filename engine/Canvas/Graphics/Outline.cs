/*
 * Lays a widened, one-coloured copy of the graphic's picture behind it, through the filter that
 * the base class applies to a layer.
 */
using SkiaSharp;

namespace Kr.Engine;

/// <summary>A line around the graphic's shape.</summary>
public sealed class Outline : GraphicEffect
{
    private float width = 2;

    public float Width { get => width; set => Set(ref width, value); }

    internal override float Reach => width;

    private protected override SKImageFilter MakeFilter(SKColor color)
    {
        using SKImageFilter wide = SKImageFilter.CreateDilate(width, width);
        // SrcIn keeps only the widened picture's alpha, so the graphic's own colours vanish.
        using var plain = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
        return SKImageFilter.CreateColorFilter(plain, wide);
    }
}
