namespace Kr.UI;

/// <summary>Turns colours into hue, saturation and value, each from 0 to 1, and back.</summary>
public static class Hsv
{
    /// <summary>With the colour's alpha as the fourth number.</summary>
    public static Vector4 From(Color color)
    {
        float max = MathF.Max(color.R, MathF.Max(color.G, color.B)), min = MathF.Min(color.R, MathF.Min(color.G, color.B));
        float range = max - min;
        if (range <= 0) return new(0, 0, max, color.A);
        float sixth = max == color.R ? (color.G - color.B) / range
            : max == color.G ? 2 + (color.B - color.R) / range
            : 4 + (color.R - color.G) / range;
        return new((sixth + 6) % 6 / 6, range / max, max, color.A);
    }

    public static Color ToColor(float hue, float saturation, float value)
    {
        return new(Part(5), Part(3), Part(1));

        float Part(float offset)
        {
            float sixth = (offset + hue * 6) % 6;
            return value - value * saturation * Math.Clamp(MathF.Min(sixth, 4 - sixth), 0, 1);
        }
    }
}
