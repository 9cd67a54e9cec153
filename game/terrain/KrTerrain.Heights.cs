namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>Ground that can't be dug may be heaped this high above its site.</summary>
    private const float HighestOnUndiggable = 2.5f;

    /// <summary>
    /// Raises or lowers one texel and gives the change that was really made: negative when ground was taken away. Times
    /// <see cref="HeightToVolumeMultiplier"/> it is cubic metres.
    /// </summary>
    /// <param name="groundType">What is laid; what is taken is whatever lies there.</param>
    /// <param name="ignoreMinHeights">Digs deeper than the mission asks.</param>
    public float SetHeightDeltaAtTextureIndex(int x, int y, float heightDelta, GroundType groundType, bool ignoreMinHeights)
    {
        float result = 0;
        if (heightDelta > 0) result = AddHeightAtTextureIndex(x, y, CanRise(x, y, heightDelta) ? heightDelta : 0, groundType);
        else if (heightDelta < 0)
        {
            if (!ignoreMinHeights && !overlyingTerrain) heightDelta = StopAtTarget(x, y, heightDelta);
            if (heightDelta < 0) result = SubtractHeightAtTextureIndex(x, y, heightDelta);
        }
        MarkEdges(x, y);
        return result;
    }

    public float SetHeightDeltaAtWorldPosition(Vector3 worldPosition, float heightDelta, GroundType groundType, bool ignoreMinHeights)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return SetHeightDeltaAtTextureIndex(at.x, at.y, heightDelta, groundType, ignoreMinHeights);
    }

    /// <summary>Brings the ground to a height; gives the change.</summary>
    public float SetHeightAtTextureIndex(int x, int y, float height, GroundType groundType, bool ignoreMinHeights)
    {
        float delta = height - GetHeightAtIndex(x, y);
        return delta == 0 ? 0 : SetHeightDeltaAtTextureIndex(x, y, delta, groundType, ignoreMinHeights);
    }

    public void SetHeightAtWorldPosition(Vector3 worldPosition, float height, GroundType groundType, bool ignoreMinHeights)
    {
        if (cargoComponent) worldPosition -= cargoComponent.Transform.Position;
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        SetHeightAtTextureIndex(at.x, at.y, height, groundType, ignoreMinHeights);
    }

    /// <summary>As <see cref="SetHeightAtTextureIndex"/>, also for the texels just beyond the edge.</summary>
    [Unused]
    public void SetHeightAtIndexIncludingNeighbours(int x, int y, float height, GroundType groundType) =>
        Reach(ref x, ref y).SetHeightAtTextureIndex(x, y, height, groundType, false);

    /// <summary>Lays material on this layer alone.</summary>
    [Unused]
    public void AddHeightNonRecoursiveAtTextureIndex(int x, int y, float heightDelta)
    {
        if (heightDelta <= 0) return;
        ShowChange(x, y, ChangeHeight(x + y * Width, heightDelta));
    }

    /// <summary>Takes material from this layer alone; gives how much there was, as a positive number.</summary>
    public float SubtractHeightNonRecoursiveAtTextureIndex(int x, int y, float heightDelta)
    {
        int i = x + y * Width;
        float height = encodedColorArray[i].height;
        if (heightDelta >= 0 || height <= 0) return 0;
        float change = ChangeHeight(i, MathF.Max(heightDelta, -height));
        ShowChange(x, y, change);
        return -change;
    }

    private bool CanRise(int x, int y, float delta) =>
        (encodedColorArray[x + y * Width].state & TerrainDataState.UNDIGABLE) == 0
        || GetHeightAtIndex(x, y) + delta <= BaseHeight + HighestOnUndiggable;

    private float StopAtTarget(int x, int y, float delta)
    {
        float height = GetHeightAtIndex(x, y), target = stackData.minimumHeights[x + y * Width];
        return target < height + delta ? delta : MathF.Min(0, target - height);
    }

    private float AddHeightAtTextureIndex(int x, int y, float delta, GroundType type)
    {
        int i = x + y * Width;
        if (type == groundType)
        {
            float added = ChangeHeight(i, delta);
            ShowChange(x, y, added);
            return added;
        }
        // Where this layer is empty the material lies on one below, perhaps on its own kind.
        if (underlyingTerrain && encodedColorArray[i].height <= 0)
            return underlyingTerrain.SetHeightDeltaAtTextureIndex(x, y, delta, type, false);
        AddTerrainOnTop(type);
        return stackData.topTerrain.AddHeightAtTextureIndex(x, y, delta, type);
    }

    /// <summary>Eats through the layers from here down.</summary>
    private float SubtractHeightAtTextureIndex(int x, int y, float delta)
    {
        int i = x + y * Width;
        float height = encodedColorArray[i].height, own = height > 0 ? ChangeHeight(i, MathF.Max(delta, -height)) : 0, below = 0;
        encodedColorArray[i].RemoveState(Shaped);
        if (height < -delta && underlyingTerrain)
            below = underlyingTerrain.SubtractHeightAtTextureIndex(x, y, delta + MathF.Max(0, height));
        ShowChange(x, y, own);
        return own + below;
    }

    /// <summary>The one place where heights and <see cref="volume"/> change, so that they agree to the last bit.</summary>
    private float ChangeHeight(int i, float delta)
    {
        ref float height = ref encodedColorArray[i].height;
        float before = height;
        height = before + delta;
        double change = (double)height - before;
        volume += change;
        stackData.hasNewShape |= change != 0;
        currentTerrainState |= TerrainDataStates.MODIFIED;
        return (float)change;
    }

    private void ShowChange(int x, int y, float change)
    {
        UpdateHeightMap(x, y);
        UpdateSplatMap(x, y, change);
        currentTerrainState |= TerrainDataStates.CHECK_CONDITION;
        if (!isVehicleTerrain) Loosen(x, y, change);
        SetDirtyHeights();
    }
}
