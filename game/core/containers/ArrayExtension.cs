namespace Kr;

public static class ArrayExtension
{
    /// <summary>The present elements in their order.</summary>
    public static T[]? RemoveNulls<T>(this T?[]? array) where T : class =>
        array is null ? null : [.. array.Where(static e => e is not (null or EngineObject { IsDestroyed: true }))!];

    /// <summary>The elements' texts, joined by ", "; "null" for no array.</summary>
    public static string ToStringContent<T>(this T[]? array) => array is null ? "null" : string.Join(", ", array);
}
