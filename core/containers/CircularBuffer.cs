/*
 * Holds the items in one array, where head is the slot of the oldest and size the number in use.
 * SlotOf turns a distance from the oldest into a slot and wraps at the end, and the other methods
 * count in such distances. Put writes behind the newest item, Skip moves head forward, and Get
 * copies before it skips.
 */
using System.Collections;

namespace Kr;

/// <summary>A queue in a ring of fixed size. A full one either drops its oldest item or refuses the new one.</summary>
public sealed partial class CircularBuffer<T> : ICollection<T>
{
    private T[] buffer;
    private int head;

    public CircularBuffer(int capacity, bool allowOverflow = true)
    {
        if (capacity < 0) throw new ArgumentException("Capacity must be non-negative");
        buffer = new T[capacity];
        this.allowOverflow = allowOverflow;
    }

    public int size { get; private set; }

    public bool allowOverflow { get; set; }

    public int capacity
    {
        get => buffer.Length;
        set
        {
            if (value == buffer.Length) return;
            if (value < size)
                throw new ArgumentOutOfRangeException(nameof(value), $"Capacity too small ({value}). Buffer contains {size} items.");
            // Can also be smaller than the old array, down to size. The copy starts at slot 0 with
            // the oldest item, which is why head must return to 0: items in slots 3 and 0 of a
            // ring of 4 land in slots 0 and 1.
            var larger = new T[value];
            CopyTo(larger, 0);
            buffer = larger;
            head = 0;
        }
    }

    int ICollection<T>.Count => size;

    bool ICollection<T>.IsReadOnly => false;

    public void Put(T item)
    {
        if (size == buffer.Length)
        {
            if (!allowOverflow) throw Overflow();
            // A ring of capacity 0 has no slot to write to, so the item is dropped.
            if (size == 0) return;
            // Frees the slot that the next line fills. With capacity 3, head 1 and size 3, head
            // becomes 2 and size 2, and the item goes to slot (2 + 2) % 3 = 1, where the oldest
            // was.
            Skip(1);
        }
        buffer[SlotOf(size)] = item;
        size++;
    }

    /// <summary>Puts all or none.</summary>
    public int Put(ReadOnlySpan<T> items)
    {
        // Checked before the first write, so a refusal leaves the ring as it was. With overflow
        // allowed, a span longer than the ring leaves just its last items, yet the full length is
        // returned.
        if (!allowOverflow && items.Length > buffer.Length - size) throw Overflow();
        foreach (T item in items) Put(item);
        return items.Length;
    }

    /// <summary>Fills a span as far as the items reach; gives their number.</summary>
    public int Get(Span<T> into)
    {
        int count = Math.Min(size, into.Length);
        for (int i = 0; i < count; i++) into[i] = buffer[SlotOf(i)];
        Skip(count);
        return count;
    }

    public void Skip(int count)
    {
        // A negative count skips nothing, and one that is too large empties the ring.
        count = Math.Clamp(count, 0, size);
        head = SlotOf(count);
        size -= count;
    }

    /// <summary>The item so many places behind the oldest.</summary>
    public T Peek(int offset) => offset < size ? buffer[SlotOf(offset)] : throw new InvalidOperationException("Offset overflow");

    public T Head() => size > 0 ? buffer[head] : throw new InvalidOperationException("Buffer is empty");

    /// <summary>Places behind the oldest item, or -1.</summary>
    public int IndexOf(T item)
    {
        for (int i = 0; i < size; i++) if (EqualityComparer<T>.Default.Equals(buffer[SlotOf(i)], item)) return i;
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void RemoveAt(int index)
    {
        if (index < 0 || index >= size) throw new ArgumentOutOfRangeException(nameof(index), "Index out of range");
        // Moves each later item one place towards the oldest, so order is kept and head stays.
        // Removing the newest moves nothing.
        for (int i = index; i < size - 1; i++) buffer[SlotOf(i)] = buffer[SlotOf(i + 1)];
        size--;
    }

    public void Clear()
    {
        // Only the counters change; the array keeps its contents until they are overwritten.
        size = 0;
        head = 0;
    }

    public void CopyTo(T[] array) => CopyTo(array, 0);

    public void CopyTo(T[] array, int arrayIndex) => CopyTo(0, array, arrayIndex, size);

    /// <param name="index">Has no effect: copying always begins with the oldest item.</param>
    /// <param name="array">Receives the items.</param>
    /// <param name="arrayIndex">Where the first goes.</param>
    /// <param name="count">How many.</param>
    public void CopyTo(int index, T[] array, int arrayIndex, int count)
    {
        if (count > size) throw new ArgumentOutOfRangeException(nameof(count), "Count too large");
        for (int i = 0; i < count; i++) array[arrayIndex + i] = buffer[SlotOf(i)];
    }

    /// <summary>
    /// Reads the live ring without noticing changes, so do not put or remove items during a walk.
    /// </summary>
    public IEnumerator<T> GetEnumerator()
    {
        for (int i = 0; i < size; i++) yield return buffer[SlotOf(i)];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void ICollection<T>.Add(T item) => Put(item);

    bool ICollection<T>.Remove(T item)
    {
        int at = IndexOf(item);
        if (at >= 0) RemoveAt(at);
        return at >= 0;
    }

    /// <summary>
    /// The test for length 0 avoids a division by zero, which Skip would otherwise meet in a ring
    /// without slots. With head 3 and length 4, offset 2 gives slot 1.
    /// </summary>
    private int SlotOf(int offset) => buffer.Length == 0 ? 0 : (head + offset) % buffer.Length;

    private static InvalidOperationException Overflow() => new("This operation would cause buffer overflow");
}
