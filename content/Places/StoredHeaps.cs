using System.Numerics;
using Kr.Engine;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Kr.Content.Places;

/// <summary>Lays heaps of material on a site that no company has worked yet.</summary>
public sealed class StoredHeaps : Component
{
    /// <summary>Places in the world with a height at the top; the sides fall at 33 degrees.</summary>
    public (Vector3 Middle, float Height, GroundType Material)[] Heaps { get; set; } = [];

    protected override void OnCreate() => Get<KrTerrainSite>()!.Loaded += Lay;

    private void Lay()
    {
        foreach (var (middle, height, material) in Heaps)
        {
            Int2 cell = KrTerrainManager.GetTerrainIndices(middle);
            if (KrProfileManager.ActiveFiles?.Exists(KrTerrain.GetFileName(cell.x, cell.y)) != true) Lay(middle, height, material);
        }
    }

    private static void Lay(Vector3 middle, float top, GroundType material)
    {
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Fall = 0.65f;
        float reach = top / Fall;
        for (float x = -reach; x <= reach; x += Step)
            for (float z = -reach; z <= reach; z += Step)
            {
                Vector3 at = middle + new Vector3(x, 0, z);
                float rough = 0.35f * (Nature.Relief.Rough(at.X / 1.7f, at.Z / 1.7f, 3) - 0.5f), height = top + rough - Fall * MathF.Sqrt(x * x + z * z + 0.4f);
                if (height > 0.02f) KrTerrainManager.SetHeightDeltaAtWorldPosition(at, height, material, true);
            }
    }
}
