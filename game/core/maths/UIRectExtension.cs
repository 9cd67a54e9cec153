namespace Kr;

/// <summary>Rectangles of the map and of the interface.</summary>
public static class UIRectExtension
{
    /// <summary>Whether a place lies in a rectangle of the map; its lower edges count, its upper ones do not.</summary>
    public static bool ContainsTopView(this Rect rect, Vector3 point) => rect.Contains(new Vector2(point.X, point.Z));

    /// <summary>The smallest rectangle around both.</summary>
    public static Rect Encapsulate(this Rect rect, Rect other)
    {
        float x = MathF.Min(rect.X, other.X), y = MathF.Min(rect.Y, other.Y);
        return new(x, y, MathF.Max(rect.XMax, other.XMax) - x, MathF.Max(rect.YMax, other.YMax) - y);
    }
}
