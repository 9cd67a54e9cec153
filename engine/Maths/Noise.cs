/*
 * Gradient noise on a grid of whole numbers: each corner of a cell gets a hashed direction, and
 * Perlin blends the four corners' slopes. At whole coordinates the result is 0.5.
 */
namespace Kr.Engine;

/// <summary>Smooth two-dimensional noise between 0 and 1, the same on every computer.</summary>
public static class Noise
{
    public static float Perlin(float x, float y)
    {
        // Floor, not a bare cast, keeps cells even below zero: -0.25 lies in cell -1 at 0.75.
        int xi = (int)MathF.Floor(x), yi = (int)MathF.Floor(y);
        float fx = x - xi, fy = y - yi, u = Fade(fx), v = Fade(fy);
        float low = Mix(Slope(xi, yi, fx, fy), Slope(xi + 1, yi, fx - 1, fy), u);
        float high = Mix(Slope(xi, yi + 1, fx, fy - 1), Slope(xi + 1, yi + 1, fx - 1, fy - 1), u);
        return Math.Clamp(Mix(low, high, v) * 0.7072f + 0.5f, 0, 1);
    }

    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static float Mix(float a, float b, float t) => a + (b - a) * t;

    private static float Slope(int x, int y, float dx, float dy)
    {
        uint h = (uint)x * 0x8DA6B343u ^ (uint)y * 0xD8163841u;
        h = (h ^ h >> 13) * 0x5BD1E995u;
        h ^= h >> 15;
        // The low ten bits pick one of 1024 directions around the circle.
        var (sin, cos) = MathF.SinCos((h & 1023) * (MathF.Tau / 1024));
        return (dx * cos + dy * sin) * 1.4142135f;
    }
}
