using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>What the tools that work the ground have in common.</summary>
public static partial class KrEarthLogicCommon
{
    /// <summary>Distance of neighbouring sample points in metres.</summary>
    public const float POINT_SIZE = 0.12f, HALF_POINT_SIZE = 0.06f;

    /// <summary>In truth a cube: each coordinate is compared alone.</summary>
    public static bool CheckPointInSphere(Vector3 point, Vector3 center, float radius) =>
        CheckPointInRadius(point, center, radius) && MathF.Abs(point.Y - center.Y) <= radius;

    /// <summary>Ignores heights.</summary>
    public static bool CheckPointInRadius(Vector3 point, Vector3 center, float radius) =>
        MathF.Abs(point.X - center.X) <= radius && MathF.Abs(point.Z - center.Z) <= radius;

    public static bool CheckPointInOrAboveSphere(Vector3 point, Vector3 center, float radius) =>
        CheckPointInRadius(point, center, radius) && point.Y >= center.Y - radius;

    /// <summary>Moves a position to the corner of its texel; false where no ground is loaded.</summary>
    public static bool GetExactPixelPosition(ref Vector3 worldPosition)
    {
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? terrain)) return false;
        GetExactPixelPosition(ref worldPosition, terrain);
        return true;
    }

    public static void GetExactPixelPosition(ref Vector3 worldPosition, KrTerrain terrain)
    {
        KrTerrainTextureIndex at = terrain.GetTetxureIndices(worldPosition);
        worldPosition -= new Vector3(at.fractionX * terrain.TERRAIN_RESOLUTION.X, 0, at.fractionY * terrain.TERRAIN_RESOLUTION.Y);
    }
}
