namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>States that show in the ground's look.</summary>
    private const TerrainDataState Visible = TerrainDataState.TOUCHED | TerrainDataState.COMPACTED | TerrainDataState.EXCAVATED
        | TerrainDataState.LOCKERINO;

    /// <summary>
    /// Has the shape that a mission gave it, until somebody digs there. Kept with the states, also in files, but only sliding ground asks
    /// for it.
    /// </summary>
    private const TerrainDataState Shaped = (TerrainDataState)128;

    /// <summary>Adds states to the uppermost material, from this layer down; gives the new state.</summary>
    /// <param name="checkCondition">A mission that asks for the state counts the texel.</param>
    public TerrainDataState AddStateAtTextureIndex(int x, int y, TerrainDataState state, bool checkCondition)
    {
        KrTerrain layer = FindSurface(x, y);
        ref KrEncodedTerrainDataValue texel = ref layer.encodedColorArray[x + y * Width];
        TerrainDataState added = state & ~texel.state;
        if (added == 0) return texel.state & ~Shaped;
        texel.AddState(state);
        if (checkCondition) CountAdded(x + y * Width, added);
        layer.StateChanged(x, y, added);
        return texel.state & ~Shaped;
    }

    public TerrainDataState AddStateAtPosition(Vector3 worldPosition, TerrainDataState state, bool checkCondition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return AddStateAtTextureIndex(at.x, at.y, state, checkCondition);
    }

    /// <summary>Clears states of the uppermost material; gives this layer's state.</summary>
    public TerrainDataState RemoveStateAtTextureIndex(int x, int y, TerrainDataState state, bool checkCondition)
    {
        KrTerrain layer = FindSurface(x, y);
        ref KrEncodedTerrainDataValue texel = ref layer.encodedColorArray[x + y * Width];
        TerrainDataState removed = state & texel.state;
        if (removed == 0) return GetStateAtTextureIndex(x, y);
        texel.RemoveState(state);
        if (checkCondition || !ReferenceEquals(layer, this)) CountRemoved(x + y * Width, removed);
        layer.StateChanged(x, y, removed);
        return GetStateAtTextureIndex(x, y);
    }

    public TerrainDataState RemoveStateAtPosition(Vector3 worldPosition, TerrainDataState state, bool checkCondition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return RemoveStateAtTextureIndex(at.x, at.y, state, checkCondition);
    }

    /// <summary>Replaces the state of the uppermost material.</summary>
    public TerrainDataState SetStateAtTextureIndex(int x, int y, TerrainDataState state)
    {
        KrTerrain layer = FindSurface(x, y);
        layer.encodedColorArray[x + y * Width].state = state;
        layer.StateChanged(x, y, Visible);
        return state;
    }

    [Unused]
    public TerrainDataState SetStateAtPosition(Vector3 worldPosition, TerrainDataState state)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return SetStateAtTextureIndex(at.x, at.y, state);
    }

    private void StateChanged(int x, int y, TerrainDataState changed)
    {
        currentTerrainState |= TerrainDataStates.CHECK_CONDITION | TerrainDataStates.MODIFIED;
        if ((changed & Visible) == 0) return;
        if ((changed & TerrainDataState.LOCKERINO) != 0) UpdateHeightMap(x, y);
        UpdateSplatMap(x, y);
        SetDirtySplatMap();
    }
}
