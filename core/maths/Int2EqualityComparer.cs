namespace Kr;

/// <summary>Compares grid coordinates as dictionary keys.</summary>
[Unused]
public sealed class Int2EqualityComparer : IEqualityComparer<Int2>
{
    public bool Equals(Int2 a, Int2 b) => a.x == b.x && a.y == b.y;

    public int GetHashCode(Int2 p) => p.x ^ p.y;
}
