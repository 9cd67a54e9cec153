namespace Kr;

[Unused]
public static class ArrayExtension
{
    /// <summary>The present elements in their order.</summary>
    public static T[]? RemoveNulls<T>(this T?[]? array) where T : class =>
        array is null ? null : [.. array.Where(static e => !e.IsNull())!];

    /// <summary>Puts the present elements in an array of the given type in place of the caller's.</summary>
    public static void RemoveNulls(ref Array? array, Type elementType)
    {
        if (array is null) return;
        object[] present = [.. array.Cast<object?>().Where(static e => !e.IsNull())!];
        array = Array.CreateInstance(elementType, present.Length);
        present.CopyTo(array, 0);
    }

    public static T GetLast<T>(this T[] array) => array[^1];

    public static bool ArrayEquals<T>(this T[] a, T[] b) => a.AsSpan().SequenceEqual(b);

    /// <summary>Compares members without boxing them one by one.</summary>
    public static bool EnumArrayEquals<T>(this T[] a, T[] b) where T : struct, Enum =>
        a.AsSpan().SequenceEqual(b, EqualityComparer<T>.Default);

    /// <summary>The elements' texts, joined by ", "; "null" for no array.</summary>
    public static string ToStringContent<T>(this T[]? array) => array is null ? "null" : string.Join(", ", array);
}
