namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>Heights that differ by less than this many metres count as joined.</summary>
    private const float Joined = 2e-4f;

    private const TerrainDataStates Edges = TerrainDataStates.MATCH_NEIGHBOURS_LEFT | TerrainDataStates.MATCH_NEIGHBOURS_RIGHT |
        TerrainDataStates.MATCH_NEIGHBOURS_BOTTOM | TerrainDataStates.MATCH_NEIGHBOURS_TOP;

    private void InitNeighbours()
    {
        for (int dy = -1; dy <= 1; dy++)
            for (int dx = -1; dx <= 1; dx++)
            {
                if (dx == 0 && dy == 0
                    || !KrTerrainManager.GetStaticTerrainAtIndex(terrainIndex.x + dx, terrainIndex.y + dy, out KrTerrain? cell))
                    continue;
                stackData.neighbours[Direction(dx, dy)] = cell.BaseTerrain;
                cell.stackData.neighbours[Direction(-dx, -dy)] = this;
            }
        currentTerrainState |= Edges;
    }

    private void RemoveAsNeighbour()
    {
        for (int i = 0; i < 9; i++)
        {
            KrTerrain? cell = stackData.neighbours[i];
            if (!cell) continue;
            cell.stackData.neighbours[8 - i] = null;
            cell.ShowNeighbours();
        }
    }

    private static int Direction(int dx, int dy) => dx + 1 + (dy + 1) * 3;

    /// <summary>The top layer of a cell beside this one; null when it is not loaded.</summary>
    private KrTerrain? GetNeighbour(int dx, int dy)
    {
        KrTerrain? cell = stackData.neighbours[Direction(dx, dy)];
        return cell ? cell.stackData.topTerrain : null;
    }

    /// <summary>
    /// Finds who holds a texel that may lie one beyond the edge, and its place there. Where no cell is loaded, the nearest texel of this
    /// layer stands in.
    /// </summary>
    private KrTerrain Reach(ref int x, ref int y)
    {
        if ((uint)x < (uint)Width && (uint)y < (uint)Height) return this;
        if (x < -1 || y < -1 || x > Width || y > Height)
            throw new ArgumentOutOfRangeException(null,
                "The given texture coordinates are not inside the current tile or a direct neighbour. " +
                    $"Please provide texture coordinates between -1 and {TERRAIN_TEXTURE_SIZE}");
        int dx = x < 0 ? -1 : x == Width ? 1 : 0, dy = y < 0 ? -1 : y == Height ? 1 : 0;
        KrTerrain? cell = GetNeighbour(dx, dy);
        (x, y) = cell ? (x - dx * Width, y - dy * Height) : (Math.Clamp(x, 0, Width - 1), Math.Clamp(y, 0, Height - 1));
        return cell ? cell : this;
    }

    /// <summary>Notes which edges a change may have torn from the neighbours.</summary>
    private void MarkEdges(int x, int y)
    {
        if (isVehicleTerrain) return;
        ref TerrainDataStates edges = ref stackData.baseTerrain.currentTerrainState;
        if (x == 0) edges |= TerrainDataStates.MATCH_NEIGHBOURS_LEFT;
        else if (x == Width - 1) edges |= TerrainDataStates.MATCH_NEIGHBOURS_RIGHT;
        if (y == 0) edges |= TerrainDataStates.MATCH_NEIGHBOURS_BOTTOM;
        else if (y == Height - 1) edges |= TerrainDataStates.MATCH_NEIGHBOURS_TOP;
    }

    private bool HasTornEdge =>
        !isVehicleTerrain
        && (IsTorn(TerrainDataStates.MATCH_NEIGHBOURS_LEFT, -1, 0) || IsTorn(TerrainDataStates.MATCH_NEIGHBOURS_RIGHT, 1, 0)
            || IsTorn(TerrainDataStates.MATCH_NEIGHBOURS_BOTTOM, 0, -1) || IsTorn(TerrainDataStates.MATCH_NEIGHBOURS_TOP, 0, 1));

    private bool IsTorn(TerrainDataStates edge, int dx, int dy) =>
        (stackData.baseTerrain.currentTerrainState & edge) != 0 && GetNeighbour(dx, dy);

    /// <summary>Joins the marked edges with the neighbours: the outermost texels of both cells lie on the same line.</summary>
    private void MatchNeighbourHeights()
    {
        MatchEdge(TerrainDataStates.MATCH_NEIGHBOURS_LEFT, -1, 0);
        MatchEdge(TerrainDataStates.MATCH_NEIGHBOURS_RIGHT, 1, 0);
        MatchEdge(TerrainDataStates.MATCH_NEIGHBOURS_BOTTOM, 0, -1);
        MatchEdge(TerrainDataStates.MATCH_NEIGHBOURS_TOP, 0, 1);
    }

    /// <summary>Leaves the mark while there is no neighbour: one that comes later joins then.</summary>
    private void MatchEdge(TerrainDataStates edge, int dx, int dy)
    {
        if (!IsTorn(edge, dx, dy)) return;
        stackData.baseTerrain.currentTerrainState &= ~edge;
        for (int i = dx != 0 ? Height - 1 : Width - 1; i >= 0; i--)
            MatchTexel(dx == 0 ? i : dx < 0 ? 0 : Width - 1, dy == 0 ? i : dy < 0 ? 0 : Height - 1, dx, dy);
    }

    /// <summary>Joins one texel with those of the neighbours on whose edges it lies.</summary>
    [Unused]
    public void MatchNeighbourHeightsAtIndex(int x, int y)
    {
        if (x == 0) MatchTexel(x, y, -1, 0);
        if (x == Width - 1) MatchTexel(x, y, 1, 0);
        if (y == 0) MatchTexel(x, y, 0, -1);
        if (y == Height - 1) MatchTexel(x, y, 0, 1);
    }

    private void MatchTexel(int x, int y, int dx, int dy)
    {
        KrTerrain? cell = GetNeighbour(dx, dy);
        if (!cell) return;
        int besideX = dx == 0 ? x : Width - 1 - x, besideY = dy == 0 ? y : Height - 1 - y;
        float rise = cell.GetHeightAtIndex(besideX, besideY) - stackData.topTerrain.GetHeightAtIndex(x, y);
        if (MathF.Abs(rise) < Joined) return;
        if (rise > 0) Carry(cell, besideX, besideY, stackData.topTerrain, x, y, rise / 2);
        else Carry(stackData.topTerrain, x, y, cell, besideX, besideY, -rise / 2);
    }

    /// <summary>Takes ground from one texel and lays the same amount on another.</summary>
    private static void Carry(KrTerrain from, int fromX, int fromY, KrTerrain to, int toX, int toY, float height)
    {
        GroundType type = to.GetSurfaceType(toX, toY);
        float taken = from.SetHeightDeltaAtTextureIndex(fromX, fromY, -height, GroundType.NONE, true);
        to.SetHeightDeltaAtTextureIndex(toX, toY, -taken, type, true);
    }
}
