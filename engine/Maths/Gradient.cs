namespace Kr.Engine;

/// <summary>Colours at times from 0 to 1, mixed in between; an empty one is white.</summary>
public sealed class Gradient
{
    private readonly List<(float Time, Color Color)> keys = [];

    public Gradient(params ReadOnlySpan<(float Time, Color Color)> points) => Set(points);

    /// <summary>Replaces all keys; they come in rising order.</summary>
    public void Set(params ReadOnlySpan<(float Time, Color Color)> points)
    {
        keys.Clear();
        keys.AddRange(points);
    }

    public Color At(float time)
    {
        if (keys.Count == 0) return Color.White;
        if (time <= keys[0].Time) return keys[0].Color;
        for (int i = 1; i < keys.Count; i++)
        {
            (float Time, Color Color) from = keys[i - 1];
            (float Time, Color Color) to = keys[i];
            if (time <= to.Time)
                return Color.Mix(from.Color, to.Color, to.Time > from.Time ? (time - from.Time) / (to.Time - from.Time) : 1);
        }
        return keys[^1].Color;
    }
}
