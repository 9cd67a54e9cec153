namespace Kr.Scene.Terrain;

/// <summary>
/// A texel of a terrain, and how far into the texel a position lies. Two are equal when their texels have the same place.
/// </summary>
public struct KrTerrainTextureIndex : IEquatable<KrTerrainTextureIndex>
{
    public int x, y;

    /// <summary>How far into the texel the position lies, from 0 to 1.</summary>
    public float fractionX, fractionY;

    /// <summary>The terrain of the texel; null where there is no ground.</summary>
    public KrTerrain? terrain;

    public KrTerrainTextureIndex(KrTerrain terrain, int x, int y) => (this.terrain, this.x, this.y) = (terrain, x, y);

    /// <summary>Finds the texel at a position; beyond the edge it is the nearest one.</summary>
    public KrTerrainTextureIndex(KrTerrain terrain, Vector3 worldPosition) => Set(terrain, worldPosition);

    public readonly KrTerrain? TopTerrain => terrain ? terrain.TopTerrain : null;

    [Unused] public readonly KrTerrain? BaseTerrain => terrain ? terrain.BaseTerrain : null;

    public void Set(KrTerrain terrain, Vector3 position)
    {
        this.terrain = terrain;
        Vector3 min = terrain.MinPosition, max = terrain.MaxPosition;
        Int2 size = terrain.TERRAIN_TEXTURE_SIZE;
        (x, fractionX) = Find(min.X, max.X, position.X, size.x);
        (y, fractionY) = Find(min.Z, max.Z, position.Z, size.y);
    }

    [Unused]
    public static void GetIndex(KrTerrain terrain, Vector3 position, out int x, out int y)
    {
        var index = new KrTerrainTextureIndex(terrain, position);
        x = index.x;
        y = index.y;
    }

    private static (int Texel, float Fraction) Find(float from, float to, float position, int count)
    {
        float at = Math.Clamp((position - from) / (to - from), 0, 1) * count;
        int texel = Math.Min((int)at, count - 1);
        return (texel, at - texel);
    }

    public readonly bool Equals(KrTerrainTextureIndex other) => x == other.x && y == other.y;

    public override readonly bool Equals(object? obj) => obj is KrTerrainTextureIndex other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(x, y);

    public static bool operator ==(KrTerrainTextureIndex left, KrTerrainTextureIndex right) => left.Equals(right);

    public static bool operator !=(KrTerrainTextureIndex left, KrTerrainTextureIndex right) => !left.Equals(right);

    public override readonly string ToString() => $"{x}, {y}";
}
