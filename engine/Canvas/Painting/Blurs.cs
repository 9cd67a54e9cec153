/*
 * Keeps one blur filter per sigma for repeated use.
 */
using SkiaSharp;

namespace Kr.Engine;

/// <summary>Blur filters by width, made once.</summary>
internal static class Blurs
{
    private static readonly Dictionary<float, SKMaskFilter> made = [];

    public static SKMaskFilter Of(float sigma)
    {
        if (made.TryGetValue(sigma, out SKMaskFilter? filter)) return filter;
        // Emptying the table here keeps ever-changing widths from growing it without end.
        if (made.Count > 64) made.Clear();
        return made[sigma] = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma);
    }
}
