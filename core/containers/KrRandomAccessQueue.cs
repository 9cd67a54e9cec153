namespace Kr;

/// <summary>A queue in which nothing waits twice, and which can be left from any place.</summary>
public sealed class KrRandomAccessQueue<T>
{
    private readonly List<T> items = [];

    public int Count => items.Count;

    /// <summary>The item that would be the first after so many others.</summary>
    public T this[int index] => items[index];

    public void Enqueue(T item)
    {
        if (!items.Contains(item)) items.Add(item);
    }

    /// <summary>An empty queue gives the default value, which may be a valid item: ask <see cref="Count"/> first.</summary>
    public T? Dequeue()
    {
        if (items.Count == 0) return default;
        T first = items[0];
        items.RemoveAt(0);
        return first;
    }

    public void Remove(T item) => items.Remove(item);

    public bool Contains(T item) => items.Contains(item);

    public void Clear() => items.Clear();
}
