/*
 * Groups three ints that are compared by value.
 */
namespace Kr;

/// <summary>Three whole numbers.</summary>
public record struct Int3(int x, int y, int z)
{
    public int x = x, y = y, z = z;

    [Unused]
    public void SetValues(int x, int y, int z)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    /// <summary>
    /// Order does not count: 1, 2, 3 and 3, 2, 1 both give 0.
    /// </summary>
    public readonly override int GetHashCode() => x ^ y ^ z;

    public readonly override string ToString() => $"Int3: {x}/{y}/{z}";
}
