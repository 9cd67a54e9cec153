/*
 * Draws only the graphic's shadow, through a filter that the base class applies to a layer.
 */
using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

/// <summary>A shadow in the graphic's shape.</summary>
public sealed class Shadow : GraphicEffect
{
    private Vector2 offset = new(0, -2);
    private float blur;

    public Vector2 Offset { get => offset; set => Set(ref offset, value); }

    /// <summary>0 gives a sharp shadow.</summary>
    public float Blur { get => blur; set => Set(ref blur, value); }

    /// <summary>
    /// Blur spreads about three times its value: offset (0, -2) with blur 4 reaches 2 + 12 = 14.
    /// </summary>
    internal override float Reach => MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y)) + blur * 3;

    /// <summary>
    /// Y is negated because the canvas counts downwards.
    /// </summary>
    private protected override SKImageFilter MakeFilter(SKColor color) =>
        SKImageFilter.CreateDropShadowOnly(offset.X, -offset.Y, blur, blur, color);
}
