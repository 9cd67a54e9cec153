using System.Numerics;

namespace Kr.Engine;

/// <summary>Sunlight and sky light through clear air, as clouds.frag.glsl paints them.</summary>
internal static class Atmosphere
{
    private const float Earth = 6360e3f, Air = 6460e3f;
    private static readonly Vector3 blue = new(5.802e-6f, 13.558e-6f, 33.1e-6f), ozone = new(0.65e-6f, 1.881e-6f, 0.085e-6f);

    /// <summary>The share of each colour that reaches a height in metres; nothing comes through the earth.</summary>
    public static Vector3 SunAt(float height, Vector3 sun)
    {
        var p = new Vector3(0, Earth + height, 0);
        float b = Vector3.Dot(p, sun), inner = b * b - (Vector3.Dot(p, p) - (Earth - 9000) * (Earth - 9000));
        if (inner > 0 && -b - MathF.Sqrt(inner) > 0) return Vector3.Zero;
        float length = Exit(p, sun);
        Vector3 met = Vector3.Zero;
        for (int i = 0; i < 16; i++) met += Thickness((p + sun * length * (i + 0.5f) / 16).Length() - Earth) * (length / 16);
        return Left(met);
    }

    /// <summary>Sunlight on the ground; fades while the disc sinks below the horizon.</summary>
    public static Vector3 SunOnGround(Vector3 sun) => SunAt(200, sun) * Math.Clamp((sun.Y + 0.01f) / 0.03f, 0, 1);

    public static Vector3 Sky(Vector3 direction, Vector3 sun)
    {
        var p = new Vector3(0, Earth + 200, 0);
        Vector3 met = Vector3.Zero, sum = Vector3.Zero;
        float length = Exit(p, direction), m = Vector3.Dot(direction, sun), last = 0;
        const float g = 0.76f;
        float ray = 3 / (16 * MathF.PI) * (1 + m * m);
        float haze = 3 / (8 * MathF.PI) * (1 - g * g) * (1 + m * m) / ((2 + g * g) * MathF.Pow(1 + g * g - 2 * g * m, 1.5f));
        for (int i = 1; i <= 12; i++)
        {
            float t = length * MathF.Pow(i / 12f, 2), step = t - last;
            Vector3 q = p + direction * (t - step / 2), k = Thickness(q.Length() - Earth);
            last = t;
            met += k * step;
            Vector3 light = SunAt(q.Length() - Earth, sun);
            float glow = 0.07f * Math.Clamp((sun.Y + 0.2f) / 0.3f, 0, 1);
            sum += Left(met) * step * (light * (blue * k.X * ray + new Vector3(4e-6f * k.Y * haze))
                + (light * 0.6f + new Vector3(glow)) * (blue * k.X + new Vector3(4e-6f * k.Y)) * 0.055f);
        }
        return sum * 20;
    }

    private static float Exit(Vector3 p, Vector3 d)
    {
        float b = Vector3.Dot(p, d);
        return -b + MathF.Sqrt(MathF.Max(0, b * b - Vector3.Dot(p, p) + Air * Air));
    }

    private static Vector3 Thickness(float height) =>
        new(MathF.Exp(-height / 8000), MathF.Exp(-height / 1200), Math.Max(0, 1 - MathF.Abs(height - 25000) / 15000));

    private static Vector3 Left(Vector3 met)
    {
        Vector3 t = blue * met.X + new Vector3(6e-6f) * met.Y + ozone * met.Z;
        return new(MathF.Exp(-t.X), MathF.Exp(-t.Y), MathF.Exp(-t.Z));
    }
}
