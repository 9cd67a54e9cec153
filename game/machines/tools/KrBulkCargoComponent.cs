using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>A truck bed, dumper body or hopper. What lies in it is ground of its own, which slides when the bed tips.</summary>
public partial class KrBulkCargoComponent : KrMachineComponent
{
    /// <summary>Tells the beds of one machine apart in the names of their files.</summary>
    public string terrainName = "cargo";

    /// <summary>None leaves the load without a solid surface.</summary>
    public Template? terrainColliderTemplate = KrTerrainCollider.Standard;

    /// <summary>Made to measure when the template has none.</summary>
    public Mesh? terrainMesh;

    public float tiltAngleFlowMultiplier = 5;

    /// <summary>Above 1 the load stands steeper before it slides.</summary>
    public float flowModficationFactor = 1;

    /// <summary>How high a load can be at the sides and in the middle, in metres above the bed's own origin.</summary>
    public float maxHeightBack, maxHeightFront, maxHeightLeft, maxHeightRight, maxHeightCenter = 3;

    /// <summary>Never shows the load higher than <see cref="maxHeightCenter"/>.</summary>
    public bool limitGeneralMaxHeigt;

    public bool lockFlowByTerrainHeight, lockFlowByFillstate, lockFlowByUndiggable;

    /// <summary>The bed's floor in its own space.</summary>
    public Vector3 minBounds = new(-1, 0, -1), maxBounds = new(1, 0, 1);

    public Int2 textureSize = new(16, 32);

    public bool LockFlow => lockFlowByTerrainHeight || lockFlowByFillstate;

    /// <summary>Degrees by which the bed is tipped.</summary>
    public float TiltAngle { get; set; }

    private string FileName => $"{machine.data.machineID}_{terrainName}{KrTerrain.FILE_EXTENSION}";

    /// <summary>Where the load is kept; null when no company is chosen.</summary>
    public string? GetVehicleTerrainProfilePath() => KrProfileManager.GetCurrentProfilePath() is { } folder ? folder + FileName : null;

    /// <summary>The load that the machine is delivered with.</summary>
    public string GetVehicleComponentTerrainPath() => $"/{KrTerrain.PATH}{FileName}";
}
