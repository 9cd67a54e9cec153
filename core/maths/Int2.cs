namespace Kr;

/// <summary>A pair of whole numbers: the place of a tile or of another grid's cell.</summary>
public record struct Int2(int x, int y)
{
    public int x = x, y = y;

    public static Int2 Zero => default;

    public static Int2 operator +(Int2 a, Int2 b) => new(a.x + b.x, a.y + b.y);

    public static Int2 operator -(Int2 a, Int2 b) => new(a.x - b.x, a.y - b.y);

    /// <summary>The squared distance of two places.</summary>
    [Unused]
    public static int SqrMagnitude(Int2 one, Int2 two)
    {
        Int2 d = one - two;
        return d.x * d.x + d.y * d.y;
    }

    public readonly override int GetHashCode() => x ^ y;

    public readonly override string ToString() => $"Int2: {x}, {y}";

    public readonly string ToCompactString() => $"({x}_{y})";
}
