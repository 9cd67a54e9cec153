using System.Numerics;

namespace Kr.Engine;

/// <summary>One square of colour and height under work. Everything wraps round at its edges; sizes are those of a sheet of 512.</summary>
internal sealed class PaintSheet(int size, int seed)
{
    public readonly Vector3[] Color = new Vector3[size * size];
    public readonly float[] Height = new float[size * size];
    private readonly Random random = new(seed);
    private readonly float scale = size / 512f;

    public int Size => size;

    public float Any(float from = 0, float to = 1) => from + (to - from) * random.NextSingle();

    public static Vector3 Rgb(int c) => new(c >> 16 & 255, c >> 8 & 255, c & 255);

    public void Fill(Func<float, float, (Vector3, float)> at)
    {
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
                (Color[y * size + x], Height[y * size + x]) = at(x / (float)size, y / (float)size);
    }

    /// <summary>Scatters lumps, big ones first; each shows where it stands higher than what lies there.</summary>
    public void Stones(int count, float small, float big, float flat, float lift, params Vector3[] colors)
    {
        for (int i = 0; i < count; i++)
        {
            float r = big * MathF.Pow(small / big, MathF.Sqrt(i / (float)count));
            float cx = Any(0, size);
            float cy = Any(0, size);
            float angle = Any(0, 3.14f);
            float squash = Any(0.6f, 1);
            float top = lift + r / big * (1 - lift) * 0.8f;
            Vector3 color = colors[(int)Any(0, colors.Length - 0.01f)] * Any(0.8f, 1.2f);
            Stone(cx, cy, r * scale, angle, squash, top, flat, color, Any(0, 6.28f), Any(0, 6.28f));
        }
    }

    private void Stone(float cx, float cy, float r, float angle, float squash, float top, float flat, Vector3 color, float k1, float k2)
    {
        var (s, c) = MathF.SinCos(angle);
        for (int y = (int)(cy - r * 1.3f); y <= cy + r * 1.3f; y++)
            for (int x = (int)(cx - r * 1.3f); x <= cx + r * 1.3f; x++)
            {
                float dx = (x - cx) * c + (y - cy) * s, dy = ((y - cy) * c - (x - cx) * s) / squash, a = MathF.Atan2(dy, dx);
                float d = MathF.Sqrt(dx * dx + dy * dy) / (r * (1 + 0.13f * MathF.Sin(3 * a + k1) + 0.08f * MathF.Sin(5 * a + k2)));
                if (d >= 1) continue;
                float h = top * MathF.Pow(1 - MathF.Pow(d, flat), 0.6f);
                int p = At(x, y);
                if (h > Height[p])
                {
                    Height[p] = h;
                    Color[p] = color * (0.55f + 0.45f * MathF.Sqrt(h / top));
                }
            }
    }

    /// <summary>Scatters crumbs with ragged outlines that hardly differ in colour from what they lie on; big ones first.</summary>
    public void Crumbs(int count, float small, float big, float lift, Vector3 dark, Vector3 light)
    {
        for (int i = 0; i < count; i++)
        {
            float r = big * MathF.Pow(small / big, MathF.Pow(i / (float)count, 0.4f));
            float cx = Any(0, size);
            float cy = Any(0, size);
            float slant = Any(0, 6.28f);
            Crumb(cx, cy, r * scale, lift + Any(0.4f, 1) * MathF.Sqrt(r / big) * (1 - lift), slant, Vector3.Lerp(dark, light, Any()));
        }
    }

    private void Crumb(float cx, float cy, float r, float top, float slant, Vector3 color)
    {
        var (sin, cos) = MathF.SinCos(slant);
        float grain = 5 / MathF.Max(r, 2);
        for (int y = (int)(cy - r * 1.4f); y <= cy + r * 1.4f; y++)
            for (int x = (int)(cx - r * 1.4f); x <= cx + r * 1.4f; x++)
            {
                float dx = (x - cx) / r, dy = (y - cy) / r, ragged = TileNoise.Smooth(x * grain * 0.3f, y * grain * 0.3f, 4096, 5) - 0.5f;
                float d = MathF.Sqrt(dx * dx + dy * dy) + ragged * 1.1f;
                if (d >= 1) continue;
                // A broken face looks up at a slant; the rest falls off to its edge.
                float h = top * MathF.Min(MathF.Sqrt((1 - d) * 1.5f), 0.7f + 0.3f * (dx * cos + dy * sin));
                float blend = Math.Clamp((1 - d) * 4, 0, 1);
                int p = At(x, y);
                if (h > Height[p])
                {
                    Height[p] = h;
                    Color[p] = Vector3.Lerp(Color[p] * 0.8f, color, blend);
                }
            }
    }

    /// <summary>Strokes like blades of grass lying over each other.</summary>
    public void Blades(int count, float length, float width, params Vector3[] colors)
    {
        for (int i = 0; i < count; i++)
        {
            float x = Any(0, size), y = Any(0, size), a = Any(0, 6.28f), bend = Any(-0.05f, 0.05f), l = length * Any(0.5f, 1.2f);
            float h = 0.15f + 0.85f * i / count;
            Vector3 c = colors[(int)Any(0, colors.Length - 0.01f)] * Any(0.75f, 1.15f) * (0.45f + 0.55f * h);
            for (float s = 0, step = 0.7f / scale; s < l; s += step, a += bend * step / 0.7f)
            {
                x += MathF.Cos(a) * 0.7f;
                y += MathF.Sin(a) * 0.7f;
                float w = width * scale * (1 - s / l);
                for (float o = -w; o <= w; o += 0.7f)
                {
                    int p = At((int)(x - MathF.Sin(a) * o + size), (int)(y + MathF.Cos(a) * o + size));
                    Color[p] = c * (0.8f + 0.35f * s / l);
                    Height[p] = h * (0.6f + 0.4f * s / l);
                }
            }
        }
    }

    /// <summary>A leaf with a rib; its height is 1, so that the rest can be cut away.</summary>
    public void Leaf(float cx, float cy, float angle, float length, float tone)
    {
        length *= scale;
        var (sin, cos) = MathF.SinCos(angle);
        for (int y = (int)(cy - length); y <= cy + length; y++)
            for (int x = (int)(cx - length); x <= cx + length; x++)
            {
                if (x < 2 || y < 2 || x >= size - 2 || y >= size - 2) continue;
                float t = ((x - cx) * cos + (y - cy) * sin) / length + 0.5f, w = ((y - cy) * cos - (x - cx) * sin) / length;
                if (t <= 0 || t >= 1 || MathF.Abs(w) > 0.30f * MathF.Sin(MathF.PI * MathF.Pow(t, 0.8f))) continue;
                int p = y * size + x;
                Height[p] = 1;
                Color[p] = new Vector3(118, 122, 108) * tone * (MathF.Abs(w) < 0.018f ? 1.18f : w > 0 ? 1.04f : 0.94f);
            }
    }

    private int At(int x, int y) => (y & size - 1) * size + (x & size - 1);
}
