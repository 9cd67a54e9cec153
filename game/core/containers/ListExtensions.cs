namespace Kr;

public static class ListExtensions
{
    /// <summary>Adds an item unless an equal one is there; tells whether it did.</summary>
    public static bool AddIfNotContained<T>(this List<T> list, T item)
    {
        if (list.Contains(item)) return false;
        list.Add(item);
        return true;
    }
}
