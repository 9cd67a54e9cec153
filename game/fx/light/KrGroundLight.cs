using System.Buffers;

namespace Kr.VisualFx;

/// <summary>
/// Paints the light map of a square of ground from the things that stand there: red is the sunlight that they take from it, green the light
/// of its lamps, blue the sky that is hidden. Any thread may paint one.
/// </summary>
public sealed class KrGroundLight : IDisposable
{
    /// <summary>Share of the light that walls and leaves keep from the ground.</summary>
    public const float SOLID = 1, LEAVES = 0.75f;

    /// <summary>Texels beyond each edge, so that neighbours still agree when their edges have been softened.</summary>
    private const int Margin = 16;

    /// <summary>Metres over which shadows and the dark at the foot of walls fade.</summary>
    private const float SoftShadow = 0.3f, SoftFoot = 1.3f;

    /// <summary>Metres: how high street lamps hang, and how far they shine.</summary>
    private const float LampHeight = 5.5f, LampRange = 20;

    /// <summary>Metres that a shadow moves away for each metre of height.</summary>
    private static readonly Vector2 away = Away(Turn.Euler(KrVisualFxSystem.bakingLightRotation));

    private readonly int resolution, side;
    private readonly Vector2 corner;
    private readonly float texel;
    private readonly float[] shade, cover, glow, work;
    private Vector3[] places = new Vector3[256];

    public KrGroundLight(int resolution, Vector2 corner, float metres)
    {
        this.resolution = resolution;
        texel = metres / resolution;
        side = resolution + 2 * Margin;
        this.corner = corner - new Vector2(Margin * texel);
        shade = Rent();
        cover = Rent();
        glow = Rent();
        work = Rent();
    }

    /// <summary>Adds a thing.</summary>
    /// <param name="density">Share of the light that it keeps from the ground.</param>
    public void Stand(Mesh mesh, in Matrix4x4 place, float density)
    {
        if (places.Length < mesh.Vertices.Length) places = new Vector3[mesh.Vertices.Length];
        for (int i = 0; i < mesh.Vertices.Length; i++) places[i] = Vector3.Transform(mesh.Vertices[i], place);
        float foot = place.Translation.Y;
        for (int i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            Vector3 a = places[mesh.Indices[i]], b = places[mesh.Indices[i + 1]], c = places[mesh.Indices[i + 2]];
            Fill(shade, Shadow(a, foot), Shadow(b, foot), Shadow(c, foot), density);
            Fill(cover, Below(a), Below(b), Below(c), density);
        }
    }

    /// <summary>Adds a lamp. The ground straight below a common one has a full 1.</summary>
    public void Shine(Vector3 lamp, float strength, float range)
    {
        const float Height = LampHeight * LampHeight;
        float reach = LampRange * range;
        Vector2 middle = Below(lamp);
        int radius = (int)(reach / texel);
        for (int y = Math.Max(0, (int)middle.Y - radius); y < Math.Min(side, (int)middle.Y + radius); y++)
            for (int x = Math.Max(0, (int)middle.X - radius); x < Math.Min(side, (int)middle.X + radius); x++)
            {
                float far = Height + Vector2.DistanceSquared(middle, new(x + 0.5f, y + 0.5f)) * texel * texel;
                float edge = 1 - far * far / (reach * reach * reach * reach);
                if (edge > 0) glow[y * side + x] += strength * edge * edge * (Height + 1) / (far + 1) * LampHeight / MathF.Sqrt(far);
            }
    }

    /// <summary>Adds a thing that is smaller than a texel, by the square metres that it shades, hides or lights.</summary>
    public void Dab(Vector3 place, float height, float shadow, float light)
    {
        Add(cover, Below(place), shadow);
        Add(shade, Below(place) + away * (height / 2 / texel), shadow * 1.5f);
        Add(glow, Below(place), light);
    }

    /// <summary>Writes red, green, blue and alpha of each texel, row by row from south to north.</summary>
    public void Write(Span<byte> into)
    {
        Soften(shade, SoftShadow);
        Soften(cover, SoftFoot);
        for (int y = 0; y < resolution; y++)
            for (int x = 0; x < resolution; x++)
            {
                int from = (y + Margin) * side + x + Margin, to = (y * resolution + x) * 4;
                into[to] = Byte(shade[from]);
                into[to + 1] = Byte(glow[from]);
                into[to + 2] = Byte(cover[from]);
                into[to + 3] = KrVisualFxSystem.neutralTexel.A;
            }
    }

    public void Dispose()
    {
        foreach (float[] rented in new[] { shade, cover, glow, work }) ArrayPool<float>.Shared.Return(rented);
    }

    private static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255);

    private static Vector2 Away(Quaternion sun)
    {
        Vector3 way = Vector3.Transform(Vector3.UnitZ, sun);
        return new Vector2(way.X, way.Z) / -way.Y;
    }

    private float[] Rent()
    {
        float[] rented = ArrayPool<float>.Shared.Rent(side * side);
        Array.Clear(rented);
        return rented;
    }

    private Vector2 Below(Vector3 place) => (new Vector2(place.X, place.Z) - corner) / texel;

    private Vector2 Shadow(Vector3 place, float foot) => Below(place) + away * (MathF.Max(0, place.Y - foot) / texel);

    private void Add(float[] into, Vector2 at, float squareMetres)
    {
        int x = (int)at.X, y = (int)at.Y;
        if (x >= 0 && y >= 0 && x < side && y < side) into[y * side + x] += squareMetres / (texel * texel);
    }

    /// <summary>Fills a triangle, whichever way round it is; a texel belongs to it when its middle does.</summary>
    private void Fill(float[] into, Vector2 a, Vector2 b, Vector2 c, float value)
    {
        Vector2 low = Vector2.Min(a, Vector2.Min(b, c)), high = Vector2.Max(a, Vector2.Max(b, c));
        int left = Math.Max(0, (int)MathF.Ceiling(low.X - 0.5f)), right = Math.Min(side - 1, (int)MathF.Floor(high.X - 0.5f));
        int bottom = Math.Max(0, (int)MathF.Ceiling(low.Y - 0.5f)), top = Math.Min(side - 1, (int)MathF.Floor(high.Y - 0.5f));
        if (left > right || bottom > top) return;
        if (Cross(b - a, c - a) < 0) (b, c) = (c, b);
        for (int y = bottom; y <= top; y++)
            for (int x = left; x <= right; x++)
            {
                var p = new Vector2(x + 0.5f, y + 0.5f);
                bool isInside = Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
                if (isInside && into[y * side + x] < value) into[y * side + x] = value;
            }
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Twice the mean of the neighbours along each axis comes close to a lens out of focus.</summary>
    private void Soften(float[] picture, float metres)
    {
        int radius = Math.Min(Margin / 2, (int)MathF.Round(metres / texel));
        for (int pass = 0; pass < 2 && radius > 0; pass++)
        {
            Mean(picture, work, radius, step: 1, next: side);
            Mean(work, picture, radius, step: side, next: 1);
        }
    }

    private void Mean(float[] from, float[] to, int radius, int step, int next)
    {
        float share = 1f / (2 * radius + 1);
        for (int line = 0; line < side; line++)
        {
            int start = line * next;
            float sum = from[start] * (radius + 1);
            for (int i = 1; i <= radius; i++) sum += from[start + i * step];
            for (int i = 0; i < side; i++)
            {
                to[start + i * step] = sum * share;
                sum += from[start + Math.Min(side - 1, i + radius + 1) * step] - from[start + Math.Max(0, i - radius) * step];
            }
        }
    }
}
