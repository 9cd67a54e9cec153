namespace Kr.Scene.GridSystem;

/// <summary>
/// Decides which tiles of the world are needed round one moving point, and how finely. They form a diamond: the inner ones are seen from
/// close by, the outer rings only from afar.
/// </summary>
public sealed partial class KrGrid
{
    /// <summary>Metres from the edge of a tile to the square in its middle in which the finest tiles stay the same.</summary>
    private const float CenterInset = 60;

    private const float tileSwitchDistance = 15, preloadDistance = -10;

    public Int2 currentCenter;

    /// <summary>The centre that the present tiles belong to.</summary>
    public Int2 lastCenter = new(99, 99);

    /// <summary>Tiles that are seen from close by, with the level of detail that each was told last.</summary>
    public readonly Dictionary<Int2, int> activeHiResIndices = [];

    public readonly HashSet<Int2> activeLowResIndices = [];

    /// <summary>Tiles whose light maps are to go or to come at the end of this check.</summary>
    public readonly HashSet<Int2> unloadLMs = [], loadLMs = [];

    private readonly int count, halfCount, lowPolyRings;
    private readonly float tileSize;
    private readonly Transform? cameraOrigin;
    private readonly Dictionary<IDynamicObject, DynamicObjectData> registeredDynamicObjects = [];
    private readonly HashSet<Action> gridUpdateListeners = [];
    private readonly List<Int2> changing = [];
    private LoadingBounds tileSwitchBounds = LoadingBounds.Nothing, loadingBounds = LoadingBounds.Everything,
        centerBounds = LoadingBounds.Nothing;
    private NeighbourFlags preloadDirections, primaryLODDirection = NeighbourFlags.SOUTH_WEST;

    /// <param name="innerSize">Rows of tiles that are seen from close by.</param>
    /// <param name="lowPolyRings">Rings of tiles beyond them that are seen from afar.</param>
    public KrGrid(int innerSize, int lowPolyRings, float tileSize)
    {
        (this.lowPolyRings, this.tileSize) = (lowPolyRings, tileSize);
        count = innerSize + 2 * lowPolyRings;
        halfCount = (count - 1) / 2;
        if (KrPoolManager.Instance) cameraOrigin = KrPoolManager.Instance.cameraOrigin;
    }

    /// <summary>Steps from the tile in the middle to the last that is seen from close by.</summary>
    public int NearReach => halfCount - lowPolyRings;

    public Int2 TileOf(Vector3 place) => new((int)MathF.Floor(place.X / tileSize), (int)MathF.Floor(place.Z / tileSize));

    /// <summary>The callback runs once for each tile whose level is looked at anew.</summary>
    public void RegisterForGridUpdate(Action callback) => gridUpdateListeners.Add(callback);

    public void UnregisterFromGridUpdate(Action callback) => gridUpdateListeners.Remove(callback);

    public void ClearGridUpdateListeners() => gridUpdateListeners.Clear();

    /// <summary>To be called in each frame.</summary>
    public void CheckGrid(Vector3 targetPosition)
    {
        if (!centerBounds.InBounds(targetPosition)) TurnDetailTowards(targetPosition);
        if (!loadingBounds.InBounds(targetPosition)) Preload(targetPosition);
        if (!tileSwitchBounds.InBounds(targetPosition)) SwitchCenter(TileOf(targetPosition));
        foreach (var (target, data) in registeredDynamicObjects)
        {
            data.currentIndex = TileOf(target.GetPosition());
            data.lastIndex = data.currentIndex;
        }
        ChangeLightMaps();
    }

    /// <summary>0 is the finest: the tile in the middle and the three towards which the target stands.</summary>
    public byte GetLODAtIndex(Int2 tile)
    {
        Int2 away = tile - currentCenter;
        int towardsX = primaryLODDirection.Has(NeighbourFlags.EAST) ? 1 : -1;
        int towardsY = primaryLODDirection.Has(NeighbourFlags.NORTH) ? 1 : -1;
        bool isFinest = (away.x == 0 || away.x == towardsX) && (away.y == 0 || away.y == towardsY);
        return isFinest ? (byte)0 : (byte)Math.Min(Math.Max(Math.Abs(away.x), Math.Abs(away.y)), byte.MaxValue);
    }

    private void TurnDetailTowards(Vector3 target)
    {
        NeighbourFlags before = primaryLODDirection;
        if (target.X < centerBounds.lowerLeft.X) Turn(NeighbourFlags.EAST, NeighbourFlags.WEST);
        else if (target.X > centerBounds.upperRight.X) Turn(NeighbourFlags.WEST, NeighbourFlags.EAST);
        if (target.Z < centerBounds.lowerLeft.Z) Turn(NeighbourFlags.NORTH, NeighbourFlags.SOUTH);
        else if (target.Z > centerBounds.upperRight.Z) Turn(NeighbourFlags.SOUTH, NeighbourFlags.NORTH);
        if (primaryLODDirection != before) UpdateAllTiles();
    }

    private void Turn(NeighbourFlags from, NeighbourFlags to)
    {
        if (primaryLODDirection.Has(from)) primaryLODDirection = primaryLODDirection & ~from | to;
    }

    /// <summary>Fetches the next tile ahead before the target leaves the present one.</summary>
    private void Preload(Vector3 target)
    {
        int reach = NearReach;
        if (IsNew(NeighbourFlags.EAST) && target.X > loadingBounds.upperRight.X)
            Preload(NeighbourFlags.EAST, NeighbourFlags.WEST, new(reach, 0));
        else if (IsNew(NeighbourFlags.WEST) && target.X < loadingBounds.lowerLeft.X)
            Preload(NeighbourFlags.WEST, NeighbourFlags.EAST, new(-reach, 0));
        else if (IsNew(NeighbourFlags.SOUTH) && target.Z < loadingBounds.lowerLeft.Z)
            Preload(NeighbourFlags.SOUTH, NeighbourFlags.NORTH, new(0, -reach));
        else if (IsNew(NeighbourFlags.NORTH) && target.Z > loadingBounds.upperRight.Z)
            Preload(NeighbourFlags.NORTH, NeighbourFlags.SOUTH, new(0, reach));
    }

    private bool IsNew(NeighbourFlags side) => !preloadDirections.Has(side);

    private void Preload(NeighbourFlags side, NeighbourFlags opposite, Int2 offset)
    {
        preloadDirections = preloadDirections & ~opposite | side;
        OnPreload(currentCenter + offset);
    }

    /// <summary>New tiles come in before old ones leave, so that nothing is missing in between.</summary>
    private void SwitchCenter(Int2 center)
    {
        currentCenter = center;
        if (currentCenter == lastCenter) return;
        List<Int2> near = [], far = [];
        for (int row = -halfCount; row <= halfCount; row++)
        {
            int half = halfCount - Math.Abs(row);
            for (int column = -half; column <= half; column++)
            {
                Int2 tile = currentCenter + new Int2(column, row);
                if (Steps(tile) <= NearReach && !activeHiResIndices.ContainsKey(tile)) near.Add(tile);
                if (!activeLowResIndices.Contains(tile)) far.Add(tile);
            }
        }
        foreach (Int2 tile in SortSoCenterIsFirst(near, currentCenter)) OnActivate(tile);
        foreach (Int2 tile in SortSoCenterIsFirst(far, currentCenter))
        {
            activeLowResIndices.Add(tile);
            OnLowResActivate(tile);
        }
        foreach (Int2 tile in Beyond(NearReach, activeHiResIndices.Keys)) OnDeActivate(tile);
        foreach (Int2 tile in Beyond(halfCount, activeLowResIndices))
        {
            OnLowResDeActivate(tile);
            activeLowResIndices.Remove(tile);
        }
        UpdateAllTiles();
        OnCenterUpdate();
        lastCenter = currentCenter;
        tileSwitchBounds = LoadingBounds.Around(currentCenter, tileSize, tileSwitchDistance);
        loadingBounds = LoadingBounds.Around(currentCenter, tileSize, preloadDistance);
        centerBounds = LoadingBounds.Around(currentCenter, tileSize, -CenterInset);
        preloadDirections = NeighbourFlags.NONE;
    }

    /// <summary>A copy of those tiles that are further away than so many steps: they will change while they are walked.</summary>
    private Int2[] Beyond(int steps, IEnumerable<Int2> tiles) => [.. tiles.Where(tile => Steps(tile) > steps)];

    private int Steps(Int2 tile) => Math.Abs(tile.x - currentCenter.x) + Math.Abs(tile.y - currentCenter.y);

    private void UpdateAllTiles()
    {
        changing.Clear();
        changing.AddRange(activeHiResIndices.Keys);
        foreach (Int2 tile in changing) OnUpdate(tile, activeHiResIndices[tile]);
    }

    /// <summary>A tile that is both to go and to come only goes.</summary>
    private void ChangeLightMaps()
    {
        foreach (Int2 tile in unloadLMs)
        {
            foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnLightMapUnload(tile);
            loadLMs.Remove(tile);
        }
        unloadLMs.Clear();
        foreach (Int2 tile in loadLMs)
            foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnLightMapLoad(tile);
        loadLMs.Clear();
    }
}
