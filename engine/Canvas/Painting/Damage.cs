using SkiaSharp;

namespace Kr.Engine;

/// <summary>The parts of the picture that must be painted again, as a few rectangles of whole pixels.</summary>
internal sealed class Damage
{
    private const int Most = 8;

    private readonly List<SKRectI> parts = [];

    /// <summary>A plain list: walking it in each frame allocates nothing.</summary>
    public List<SKRectI> Parts => parts;

    public bool IsEmpty => parts.Count == 0;

    public void Clear() => parts.Clear();

    public void Add(SKRect area)
    {
        if (area.IsEmpty) return;
        Add(SKRectI.Ceiling(area, outwards: true));
    }

    public void Add(SKRectI part)
    {
        // Two rectangles become one where that costs little more than painting both.
        for (int i = parts.Count - 1; i >= 0; i--)
        {
            SKRectI both = SKRectI.Union(parts[i], part);
            if (Size(both) > Size(parts[i]) + Size(part) + 4096) continue;
            part = both;
            parts.RemoveAt(i);
            i = parts.Count;
        }
        parts.Add(part);
        if (parts.Count > Most) MergeCheapest();
    }

    private void MergeCheapest()
    {
        long best = long.MaxValue;
        int first = 0;
        int second = 1;
        for (int i = 0; i < parts.Count; i++)
            for (int j = i + 1; j < parts.Count; j++)
            {
                long cost = Size(SKRectI.Union(parts[i], parts[j])) - Size(parts[i]) - Size(parts[j]);
                if (cost < best)
                {
                    best = cost;
                    first = i;
                    second = j;
                }
            }
        SKRectI both = SKRectI.Union(parts[first], parts[second]);
        parts.RemoveAt(second);
        parts.RemoveAt(first);
        Add(both);
    }

    private static long Size(SKRectI r) => (long)r.Width * r.Height;
}
