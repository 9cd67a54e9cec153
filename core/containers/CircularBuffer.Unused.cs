namespace Kr;

// What the delivered game never uses.
public partial class CircularBuffer<T>
{
    /// <summary>Slot of the oldest item in the storage.</summary>
    [Unused] public int headIdx => head;

    /// <summary>Slot of the next item.</summary>
    [Unused] public int tailIdx => SlotOf(size);

    [Unused] public int Put(T[] src, int srcOffset, int count) => Put(src.AsSpan(srcOffset, count));

    /// <summary>Takes the oldest item.</summary>
    [Unused]
    public T Get()
    {
        T oldest = Head();
        Skip(1);
        return oldest;
    }

    /// <summary>Takes as many items as there are, up to a count.</summary>
    [Unused]
    public T[] Get(int count)
    {
        var taken = new T[Math.Clamp(count, 0, size)];
        Get(taken);
        return taken;
    }

    [Unused] public int Get(T[] dst, int dstOffset, int count) => count <= 0 ? 0 : Get(dst.AsSpan(dstOffset, count));

    [Unused] public T Tail() => size > 0 ? buffer[SlotOf(size - 1)] : throw new InvalidOperationException("Buffer is empty");

    [Unused]
    public T[] ToArray()
    {
        var items = new T[size];
        CopyTo(items);
        return items;
    }

    /// <summary>The storage itself.</summary>
    [Unused] public T[] GetBuffer() => buffer;
}
