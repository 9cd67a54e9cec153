namespace Kr;

/// <summary>Adds to rectangles of the map and of the interface.</summary>
public static class UIRectExtension
{
    /// <summary>
    /// The upper left corner in the parent's frame, or in that of a rectangle further up. No turn or scale on the way counts.
    /// </summary>
    [Unused]
    public static Vector3 GetTopLeftLocalPosition(this UiRect rect, UiRect? referenceRect = null)
    {
        Vector3 corner = rect.LocalPosition + new Vector3(-rect.Pivot.X * rect.Width, (1 - rect.Pivot.Y) * rect.Height, 0);
        if (referenceRect is null) return corner;
        for (UiRect? up = rect.ParentRect; up is not null && up != referenceRect; up = up.ParentRect) corner += up.LocalPosition;
        return corner;
    }

    /// <summary>Whether a place lies in a rectangle of the map; its lower edges count, its upper ones do not.</summary>
    public static bool ContainsTopView(this Rect rect, Vector3 point) => rect.Contains(new Vector2(point.X, point.Z));

    /// <summary>The smallest rectangle around both.</summary>
    [Unused]
    public static Rect Encapsulate(this Rect rect, Rect other)
    {
        float x = MathF.Min(rect.X, other.X), y = MathF.Min(rect.Y, other.Y);
        return new(x, y, MathF.Max(rect.XMax, other.XMax) - x, MathF.Max(rect.YMax, other.YMax) - y);
    }
}
