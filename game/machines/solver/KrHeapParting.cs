using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>
/// Loose earth gives way to a truck that pushes against it, and comes to lie on both sides: nobody stays stuck at a heap that he has
/// tipped. Firm ground stands.
/// </summary>
internal static class KrHeapParting
{
    private const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>Metres of height that each place loses in a second.</summary>
    private const float Speed = 1.5f;

    /// <summary>Metres round the truck in which earth gives way.</summary>
    private const float Round = 0.4f;

    /// <summary>Metres over the ground below its wheels that may stay: the truck drives over it.</summary>
    private const float Clearance = 0.03f;

    /// <summary>Metres from there to where the earth comes to lie.</summary>
    private const float Beside = 0.8f;

    /// <param name="outline">Of the truck, in its own space.</param>
    public static void Clear(Transform truck, in KrBounds outline)
    {
        float halfWidth = outline.size.X / 2 + Round, halfLength = outline.size.Z / 2 + Round;
        for (float x = -halfWidth; x <= halfWidth; x += Texel)
        {
            float aside = MathF.CopySign(2 * halfWidth + Beside - MathF.Abs(x), x);
            for (float z = -halfLength; z <= halfLength; z += Texel)
            {
                Vector3 from = truck.ToWorldPoint(new(outline.center.X + x, Clearance, outline.center.Z + z));
                Move(from, truck.ToWorldPoint(new(outline.center.X + aside, Clearance, outline.center.Z + z)));
            }
        }
    }

    /// <summary>Takes what lies loose above a place, and lays it down at another.</summary>
    private static void Move(Vector3 from, Vector3 to)
    {
        KrTerrainTextureIndex here = KrTerrainManager.GetStaticTerrainTextureIndices(from);
        if (!here.terrain) return;
        KrTerrain top = here.TopTerrain!;
        float loose = top.GetHeightAtIndex(here.x, here.y) - MathF.Max(from.Y, here.terrain.GetFirmHeightAtIndex(here.x, here.y));
        if (loose <= 0) return;
        KrTerrainTextureIndex there = KrTerrainManager.GetStaticTerrainTextureIndices(to);
        if (!there.terrain) return;
        GroundType material = top.GetSurfaceType(here.x, here.y);
        float taken = -KrFlattenComponent.Change(here, -MathF.Min(loose, Speed * Clock.Step), material);
        if (taken > 0) KrFlattenComponent.Change(there, taken, material);
    }
}
