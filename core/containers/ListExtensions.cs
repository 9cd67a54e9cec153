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

    /// <summary>Removes an item quickly: the last one takes its place. Tells whether there was one.</summary>
    public static bool RemoveBySwap<T>(this List<T> list, T item)
    {
        int index = list.IndexOf(item);
        if (index < 0) return false;
        list.RemoveAtBySwap(index);
        return true;
    }

    public static void RemoveAtBySwap<T>(this List<T> list, int index)
    {
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
    }
}
