using System.Collections;
using Kr.Persistence;

namespace Kr.Scene.GridSystem;

/// <summary>Owns the grid of tiles and keeps it round the point that the camera looks at.</summary>
public sealed class KrGridManager : KrManager<KrGridManager>, IKrLoadingPart
{
    public const int TILE_COUNT = 7, HALF_COUNT = 3, TILE_SIZE = 150, TILE_SIZE_HALF = 75, TILE_SWITCH_DISTANCE = 15,
        PRELOAD_DISTANCE = -10;

    private const int InnerSize = 5, LowPolyRings = 2;

    /// <summary>The grid follows this object. Unless the scene names one, it is the point that the camera looks at.</summary>
    public Transform? target;

    /// <summary>There is one while a company is played in a world of tiles.</summary>
    public KrGrid? grid;

    // For whoever looks for faults in the world: other sizes, or one level of detail for all tiles.
    [Unused] public bool useDebugGridValues, useDebugLodLevel;
    [Unused] public byte debugLod;
    public int debugInnerSize = InnerSize, debugLowPolyRings = LowPolyRings;

    internal static IKrTileListener[] Listeners { get; private set; } = [];

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(OnUpdate);
        if (grid is not null) grid.ClearGridUpdateListeners();
        grid = null;
        yield return null;
    }

    void IKrLoadingPart.OnLoadGround()
    {
        if (KrPersistenceManager.Instance && KrPersistenceManager.Instance.HasTiles) InitGrid();
    }

    public void InitGrid()
    {
        if (grid is not null) return;
        Listeners = [.. managerList.OfType<IKrTileListener>()];
        int rings = KrDeviceSpecs.isLowMemoryDevice ? 0 : LowPolyRings;
        grid = useDebugGridValues ? new KrGrid(debugInnerSize, debugLowPolyRings, TILE_SIZE) : new KrGrid(InnerSize, rings, TILE_SIZE);
        RegisterForUpdateEvent(OnUpdate);
    }

    public void OnUpdate()
    {
        if (grid is null || KrPoolManager.Instance.debugBlockUpdate) return;
        if (target is null && KrCameraManager.Instance) target = KrCameraManager.Instance.cameraPivot;
        if (target is not null) grid.CheckGrid(target.Position);
    }

    /// <summary>How finely a tile is shown; 0 is the finest.</summary>
    public byte GetLOD(Int2 tile)
    {
        if (useDebugLodLevel) return debugLod;
        return grid is null ? (byte)0 : grid.GetLODAtIndex(tile);
    }

    [Unused]
    public void RegisterForGridUpdate(Action callback)
    {
        if (grid is not null) grid.RegisterForGridUpdate(callback);
    }

    [Unused]
    public void UnregisterFromGridUpdate(Action callback)
    {
        if (grid is not null) grid.UnregisterFromGridUpdate(callback);
    }
}
