namespace Kr.Scene.GridSystem;

/// <summary>The tiles that the camera sees now.</summary>
public sealed class KrVisibleTileContainer
{
    public sealed class VisibleTile
    {
        public Int2 coord;

        /// <summary>The band of distances in which the tile lies, 0 for the nearest.</summary>
        public int distanceIndex;

        public int gridLod;
    }

    /// <summary>In no order.</summary>
    public readonly List<VisibleTile> visibleTiles = new(10);

    /// <summary>To be told of every change of a tile's sphere.</summary>
    public void GridCoordChangedVisiblity(Int2 coord, CullingGroupEvent change)
    {
        if (change.HasBecomeVisible)
        {
            visibleTiles.Add(new VisibleTile { coord = coord, distanceIndex = change.CurrentDistance });
            return;
        }
        int index = visibleTiles.FindIndex(tile => tile.coord == coord);
        if (index < 0) return;
        if (change.IsVisible) visibleTiles[index].distanceIndex = change.CurrentDistance;
        else if (change.HasBecomeInvisible) visibleTiles.RemoveAtBySwap(index);
    }

    /// <summary>The levels change only where the camera has moved.</summary>
    public void UpdateGridLod()
    {
        if (!KrGridManager.Instance || KrCameraManager.Instance && !KrCameraManager.Instance.CameraFrustum.hasChangedSinceLastFrame) return;
        foreach (VisibleTile tile in visibleTiles) tile.gridLod = KrGridManager.Instance.GetLOD(tile.coord);
    }

    [Unused] public bool Contains(Int2 coord) => TryGetValue(coord, out _);

    public bool TryGetValue(Int2 coord, out VisibleTile? found)
    {
        found = null;
        foreach (VisibleTile tile in visibleTiles)
        {
            if (tile.coord != coord) continue;
            found = tile;
            return true;
        }
        return false;
    }
}
