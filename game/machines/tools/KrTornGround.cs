using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>
/// Ground that a ripper has torn up gives way under tracks. Otherwise a machine would hang on the ridges that it has just made itself.
/// </summary>
internal static class KrTornGround
{
    private const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>How fast a ridge goes: a third of it is left after one divided by this many seconds.</summary>
    private const float Gives = 17;

    /// <summary>Texels to each side of a wheel's middle.</summary>
    private const int Reach = 1;

    /// <param name="aside">One metre along the wheel's axle.</param>
    public static void Press(Vector3 wheel, Vector3 aside)
    {
        float share = 1 - MathF.Exp(-Gives * Clock.Delta);
        for (int i = -Reach; i <= Reach; i++)
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(wheel + aside * (i * Texel));
            if (!at.terrain || (at.terrain.GetTopStateAtTextureIndex(at.x, at.y) & TerrainDataState.RIPPED) == 0) continue;
            at.terrain.SmoothHeightAtTextureIndex(at.x, at.y, share, false);
        }
    }
}
