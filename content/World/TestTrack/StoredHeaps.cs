using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Kr.Content.World.TestTrack;

/// <summary>What lies on a site that no company has worked yet: heaps of material, and the tracks of the trucks that brought it.</summary>
public sealed class StoredHeaps : Component
{
    /// <summary>Places in the world with a height at the top; the sides fall at 33 degrees.</summary>
    public (Vector3 Middle, float Height, GroundType Material)[] Heaps { get; set; } = [];

    /// <summary>Where trucks drove, relative to the parent object.</summary>
    public Way[] Tracks { get; set; } = [];

    /// <summary>
    /// Whether the company has left a cell as it was. Tracks have thousands of points, and the answer comes from the disk.
    /// </summary>
    private readonly Dictionary<Int2, bool> untouched = [];

    protected override void OnCreate() => Get<KrTerrainSite>()!.Loaded += Lay;

    private void Lay()
    {
        untouched.Clear();
        foreach (var (middle, height, material) in Heaps)
            if (IsUntouched(middle)) Lay(middle, height, material);
        foreach (Way way in Tracks)
            for (float at = 0; at < way.Length; at += 0.15f)
                for (int side = -1; side <= 1; side += 2)
                    for (int i = -1; i <= 1; i++) Roll(way, at, side * 1.05f + i * 0.25f);
    }

    private bool IsUntouched(Vector3 place)
    {
        Int2 cell = KrTerrainManager.GetTerrainIndices(place);
        if (!untouched.TryGetValue(cell, out bool isUntouched))
            untouched[cell] = isUntouched = KrProfileManager.ActiveFiles?.Exists(KrTerrain.GetFileName(cell.x, cell.y)) != true;
        return isUntouched;
    }

    private void Roll(Way way, float at, float aside)
    {
        var (place, along) = way.Place(at, aside);
        place = Transform.Parent!.ToWorldPoint(place);
        if (IsUntouched(place)) KrTyreFx.LeaveTrack(place, along, at, 0.2f, 0.3f);
    }

    private static void Lay(Vector3 middle, float top, GroundType material)
    {
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Fall = 0.65f;
        float reach = top / Fall;
        for (float x = -reach; x <= reach; x += Step)
            for (float z = -reach; z <= reach; z += Step)
            {
                Vector3 at = middle + new Vector3(x, 0, z);
                float rough = 0.35f * (Plants.Relief.Rough(at.X / 1.7f, at.Z / 1.7f, 3) - 0.5f);
                float height = top + rough - Fall * MathF.Sqrt(x * x + z * z + 0.4f);
                if (height > 0.02f) KrTerrainManager.SetHeightDeltaAtWorldPosition(at, height, material, true);
            }
    }
}
