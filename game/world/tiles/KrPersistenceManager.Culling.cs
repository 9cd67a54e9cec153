using Kr.Scene.GridSystem;

namespace Kr.Persistence;

// Which tiles the camera sees.
public sealed partial class KrPersistenceManager
{
    /// <summary>Metres: the middle of a tile's sphere above sea level, and its radius.</summary>
    private const float SphereHeight = 45, SphereRadius = 140;

    private readonly Dictionary<Int2, int> tileIndices = [];
    private CullingGroup? cullingGroup;

    /// <summary>-1 for a tile that is not known.</summary>
    public int GetTileIndex(Int2 tile) => tileIndices.GetValueOrDefault(tile, -1);

    public bool IsTileIndexVisible(int index) =>
        cullingGroup is not null && index >= 0 && index < cullingGroup.Spheres.Length && cullingGroup.IsVisible(index);

    /// <summary>Metres at which the bands of distances end that are told of each visible tile.</summary>
    public void SetCullingDistanceBands(params float[] bands)
    {
        if (cullingGroup is not null) cullingGroup.BandEnds = bands;
    }

    public void InitCullingGroup()
    {
        tileIndices.Clear();
        for (int i = 0; i < allKnownTiles.Count; i++) tileIndices.TryAdd(allKnownTiles[i], i);
        cullingGroup = new CullingGroup
        {
            Spheres = [.. allKnownTiles.Select(SphereOf)],
            BandEnds = [50, 200, 400, 700, float.PositiveInfinity],
            Changed = CullingGroupStateChange,
        };
    }

    private static Vector4 SphereOf(Int2 tile)
    {
        const float Size = KrGridManager.TILE_SIZE, Half = KrGridManager.TILE_SIZE_HALF;
        return new(tile.x * Size + Half, SphereHeight, tile.y * Size + Half, SphereRadius);
    }

    private void CullingGroupStateChange(CullingGroupEvent change)
    {
        if (KrPoolManager.Instance) KrPoolManager.Instance.GridCoordChangedVisiblity(allKnownTiles[change.Index], change);
    }

    /// <summary>The scene may have a camera of its own, which comes later.</summary>
    private void UpdateCullingGroup()
    {
        if (cullingGroup is null) return;
        if (!cullingGroup.Camera) cullingGroup.Camera = KrCameraManager.CurrentCamera ? KrCameraManager.CurrentCamera : Camera.Main;
        cullingGroup.Update();
    }

    private void DisposeCullingGroup() => cullingGroup = null;
}
