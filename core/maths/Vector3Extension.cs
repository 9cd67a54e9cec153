namespace Kr;

/// <summary>Adds to vectors: comparisons, flat distances and the like.</summary>
public static class Vector3Extension
{
    /// <summary>Two vectors count as the same when the squared length of their difference is smaller.</summary>
    public const float SamePrecision = 1e-10f;

    /// <summary>Edge length of a world tile in metres.</summary>
    public const float TileSize = 150;

    /// <summary>The place seen from above.</summary>
    public static Vector2 OnMap(this Vector3 v) => new(v.X, v.Z);

    public static Int2 GetTilePosition(this Vector3 v) => new((int)MathF.Floor(v.X / TileSize), (int)MathF.Floor(v.Z / TileSize));

    public static bool AlmostEquals(this Vector3 v, Vector3 other, float sqrMagnitudePrecision = SamePrecision) =>
        Vector3.DistanceSquared(v, other) < sqrMagnitudePrecision;

    public static bool IsNaN(this Vector3 v) => float.IsNaN(v.X) || float.IsNaN(v.Y) || float.IsNaN(v.Z);

    /// <summary>Rounds each component; halves go to the even neighbour.</summary>
    [Unused]
    public static Vector3 Round(this Vector3 v, int decimals) =>
        new((float)Math.Round(v.X, decimals), (float)Math.Round(v.Y, decimals), (float)Math.Round(v.Z, decimals));

    public static bool IsZero(this Vector3 v) => v == Vector3.Zero;

    [Unused] public static bool IsOne(this Vector3 v) => v == Vector3.One;

    public static float GetHighestComponent(this Vector3 v) => MathF.Max(v.X, MathF.Max(v.Y, v.Z));
}
