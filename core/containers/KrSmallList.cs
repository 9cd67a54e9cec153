namespace Kr;

/// <summary>A list that keeps its storage when cleared, and gives default values where it is empty.</summary>
[Unused]
public sealed class KrSmallList<T>
{
    private const int LeastSize = 64;

    public T[] data = [];
    public int Count;

    public KrSmallList() { }

    /// <param name="growRate">Storage always doubles: kept for those who wanted to say how it grows.</param>
    public KrSmallList(int growRate) { }

    /// <summary>Any slot of the storage, also beyond <see cref="Count"/>.</summary>
    public T this[int i]
    {
        get => data[i];
        set => data[i] = value;
    }

    public void Clear() => Count = 0;

    public T? First() => Count == 0 ? default : data[0];

    public T? Last() => Count == 0 ? default : data[Count - 1];

    public void Add(T item) => Insert(item, Count);

    public void AddStart(T item) => Insert(item, 0);

    public void Insert(T item, int index)
    {
        if (Count == data.Length) Array.Resize(ref data, Math.Max(2 * data.Length, LeastSize));
        Array.Copy(data, index, data, index + 1, Count - index);
        data[index] = item;
        Count++;
    }

    public T? RemoveStart() => RemoveAt(0);

    public T? RemoveEnd() => RemoveAt(Count - 1);

    public T? RemoveAt(int index)
    {
        if (Count == 0) return default;
        T taken = data[index];
        Count--;
        Array.Copy(data, index + 1, data, index, Count - index);
        data[Count] = default!;
        return taken;
    }

    public T? Remove(T item)
    {
        int at = IndexOf(item);
        return at < 0 ? default : RemoveAt(at);
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    private int IndexOf(T item) => Array.IndexOf(data, item, 0, Count);
}
