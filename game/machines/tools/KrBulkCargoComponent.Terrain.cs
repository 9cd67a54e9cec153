using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// The little terrain in the bed, and its file.
public partial class KrBulkCargoComponent
{
    /// <summary>Tells the beds of one machine apart in the names of their files.</summary>
    public string terrainName = "cargo";

    /// <summary>Template of the solid surface of the load; null leaves the load without one.</summary>
    public Template? terrainColliderTemplate = KrTerrainCollider.Standard;

    /// <summary>Mesh that shows the load; made to measure when the template has none.</summary>
    public Mesh? terrainMesh;

    /// <summary>Height of the floor at x and z, in the bed's own space; null for a flat floor.</summary>
    public Func<float, float, float>? floor;

    /// <summary>How high a load can be at the sides and in the middle, in metres above the bed's own origin.</summary>
    public float maxHeightBack, maxHeightFront, maxHeightLeft, maxHeightRight, maxHeightCenter = 3;

    /// <summary>Never shows the load higher than <see cref="maxHeightCenter"/>.</summary>
    public bool limitGeneralMaxHeigt;

    /// <summary>The corners of the floor in the bed's own space.</summary>
    public Vector3 minBounds = new(-1, 0, -1), maxBounds = new(1, 0, 1);

    /// <summary>Texels along x and z.</summary>
    public Int2 textureSize = new(16, 32);

    private string FileName => $"{machine.data.machineID}_{terrainName}{KrTerrain.FILE_EXTENSION}";

    /// <summary>Path of the file that keeps the load; null when no company is chosen.</summary>
    public string? GetVehicleTerrainProfilePath() => KrProfileManager.GetCurrentProfilePath() is { } folder ? folder + FileName : null;

    /// <summary>The load that the machine is delivered with.</summary>
    public string GetVehicleComponentTerrainPath() => $"/{KrTerrain.PATH}{FileName}";

    public override void OnStore()
    {
        base.OnStore();
        if (terrain) terrain.SaveHeightData(false);
    }

    private void CreateTerrain()
    {
        terrain = KrTerrain.CreateInstance(Object);
        var size = new Vector2(maxBounds.X - minBounds.X, maxBounds.Z - minBounds.Z);
        terrain.Init(size, textureSize, new(int.MinValue, int.MinValue), 0, GroundType.NONE, false, 0, null, null, this);
        terrain.CreateBulkCargoMinHeights();
        KrTerrainManager.Instance.RegisterDynamicTerrain(terrain);
    }
}
