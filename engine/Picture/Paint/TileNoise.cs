namespace Kr.Engine;

/// <summary>Smooth noise that repeats every few cells, so that what is painted with it can be tiled.</summary>
internal static class TileNoise
{
    /// <summary>0 to 1, the same for the same numbers.</summary>
    public static float At(int x, int y, int z = 0)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u + (uint)z * 2246822519u;
        h = (h ^ h >> 13) * 1274126177u;
        return (h ^ h >> 16) / (float)uint.MaxValue;
    }

    public static float Smooth(float x, float y, int period, int seed)
    {
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y);
        float fx = x - ix, fy = y - iy;
        float u = fx * fx * fx * (fx * (fx * 6 - 15) + 10), v = fy * fy * fy * (fy * (fy * 6 - 15) + 10);
        float low = Slope(0, 0) * (1 - u) + Slope(1, 0) * u, high = Slope(0, 1) * (1 - u) + Slope(1, 1) * u;
        return 0.5f + 0.75f * (low * (1 - v) + high * v);

        float Slope(int a, int b)
        {
            var (sin, cos) = MathF.SinCos(At(Wrap(ix + a, period), Wrap(iy + b, period), seed) * MathF.Tau);
            return cos * (fx - a) + sin * (fy - b);
        }
    }

    /// <summary>Several layers of <see cref="Smooth"/>, each twice as fine and half as strong: 0 to 1 around 0.5.</summary>
    public static float Rough(float x, float y, int octaves, int period, int seed)
    {
        float sum = 0, weight = 0, w = 1;
        for (int i = 0; i < octaves; i++, w *= 0.5f, x *= 2, y *= 2, period *= 2)
        {
            sum += w * Smooth(x, y, period, seed + i);
            weight += w;
        }
        return sum / weight;
    }

    public static int Wrap(int i, int n) => (i % n + n) % n;

    /// <summary>A block of billowing noise for the clouds.</summary>
    public static byte[] Block(int size)
    {
        var block = new byte[size * size * size];
        Parallel.For(0, size, z =>
        {
            for (int y = 0; y < size; y++)
                for (int x = 0; x < size; x++)
                {
                    float a = x / (float)size, b = y / (float)size, c = z / (float)size;
                    float lumps = Lumps(a, b, c, 4) * 0.55f + Lumps(a, b, c, 8) * 0.28f + Lumps(a, b, c, 16) * 0.17f;
                    block[(z * size + y) * size + x] = (byte)(255 * Math.Clamp(lumps * 1.35f - 0.1f, 0, 1));
                }
        });
        return block;
    }

    /// <summary>1 at scattered centres, less with the distance from them.</summary>
    private static float Lumps(float x, float y, float z, int n)
    {
        x = x * n;
        y = y * n;
        z = z * n;
        int ix = (int)x, iy = (int)y, iz = (int)z;
        float nearest = 9;
        for (int c = -1; c <= 1; c++)
            for (int b = -1; b <= 1; b++)
                for (int a = -1; a <= 1; a++)
                {
                    int px = ix + a, py = iy + b, pz = iz + c, cell = (Wrap(pz, n) * n + Wrap(py, n)) * n + Wrap(px, n);
                    float dx = x - px - At(cell, 1), dy = y - py - At(cell, 2), dz = z - pz - At(cell, 3);
                    nearest = MathF.Min(nearest, dx * dx + dy * dy + dz * dz);
                }
        return 1 - MathF.Min(1, MathF.Sqrt(nearest));
    }
}
