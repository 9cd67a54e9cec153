using System.Diagnostics.CodeAnalysis;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrainManager
{
    /// <summary>Stands for the height where no ground is loaded.</summary>
    public const float NoGround = float.MinValue;

    private static HashSet<KrTerrain> dynamicTerrains = [];

    /// <summary>Changes the height of the texel there with the cell's own kind of ground; gives the change that was made.</summary>
    public static float SetHeightDeltaAtWorldPosition(Vector3 worldPosition, float heightDelta, bool ignoreMinHeights) =>
        GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell)
            ? cell.SetHeightDeltaAtWorldPosition(worldPosition, heightDelta, cell.groundType, ignoreMinHeights) : 0;

    public static float SetHeightDeltaAtWorldPosition(Vector3 worldPosition, float heightDelta, GroundType groundType,
        bool ignoreMinHeights) =>
        GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell)
            ? cell.SetHeightDeltaAtWorldPosition(worldPosition, heightDelta, groundType, ignoreMinHeights) : 0;

    public static void SetHeightAtWorldPosition(Vector3 worldPosition, float height, GroundType groundType, bool ignoreMinHeights)
    {
        if (GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell))
            cell.SetHeightAtWorldPosition(worldPosition, height, groundType, ignoreMinHeights);
    }

    public static void SmoothTerrainAtWorldPosition(Vector3 worldPosition, float smoothFactor, bool ignoreMinHeights)
    {
        if (GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell))
            cell.SmoothHeightAtWorldPosition(worldPosition, smoothFactor, ignoreMinHeights);
    }

    /// <summary>Height of the texel at a position; -1 where no ground is loaded.</summary>
    public static float GetTerrainHeightAtPosition(Vector3 worldPos) =>
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell) ? cell.GetHeightAtWorldPosition(worldPos) : -1;

    /// <summary><see cref="NoGround"/> where none is loaded.</summary>
    [Unused]
    public static float GetInterpolatedTerrainHeightAtPosition(Vector3 worldPosition) =>
        GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell)
            ? cell.GetInterpolatedHeightAtWorldposition(worldPosition)
            : NoGround;

    /// <summary><see cref="NoGround"/> where none is loaded.</summary>
    public static float GetSmoothedHeightAtWorldPosition(Vector3 worldPos) =>
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell) ? cell.GetSmoothedHeightAtWorldPosition(worldPos) : NoGround;

    [Unused]
    public static KrTerrainProfile GetProfileAtWorldPosition(Vector3 worldPos) =>
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell)
            ? cell.GetProfileAtWorldPosition(worldPos)
            : new() { groundTypeHeights = [] };

    /// <summary>State of the uppermost material at a position.</summary>
    public static TerrainDataState GetStateAtWorldPosition(Vector3 worldPos)
    {
        KrTerrainTextureIndex at = GetStaticTerrainTextureIndices(worldPos);
        return at.terrain ? at.terrain.GetTopStateAtTextureIndex(at.x, at.y) : TerrainDataState.NONE;
    }

    /// <summary>Adds a state at a position and gives the new one; NONE where no ground is loaded.</summary>
    public static TerrainDataState AddStateAtWorldPosition(Vector3 worldPos, TerrainDataState state, bool checkCondition) =>
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell)
            ? cell.AddStateAtPosition(worldPos, state, checkCondition)
            : TerrainDataState.NONE;

    public static TerrainDataState RemoveStateAtWorldPosition(Vector3 worldPos, TerrainDataState state, bool checkCondition) =>
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell)
            ? cell.RemoveStateAtPosition(worldPos, state, checkCondition)
            : TerrainDataState.NONE;

    /// <summary>The texel at a position. It has no terrain where no ground is loaded.</summary>
    public static KrTerrainTextureIndex GetStaticTerrainTextureIndices(Vector3 worldPosition) =>
        GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? cell) ? cell.GetTetxureIndices(worldPosition) : default;

    /// <summary>The top layer of the cell at a position.</summary>
    public static bool GetStaticTerrainAtWorldPosition(Vector3 worldPos, [NotNullWhen(true)] out KrTerrain? terrain)
    {
        Int2 index = GetTerrainIndices(worldPos);
        return GetStaticTerrainAtIndex(index.x, index.y, out terrain);
    }

    /// <summary>Lets the load of a truck bed be found.</summary>
    public void RegisterDynamicTerrain(KrTerrain terrain) => dynamicTerrains.Add(terrain);

    public void UnRegisterDynamicTerrain(KrTerrain terrain) => dynamicTerrains.Remove(terrain);

    /// <summary>The top layer in the truck bed above or below the position.</summary>
    public static KrTerrain? GetDynamicTerrainAtWolrdPosition(Vector3 worldPos)
    {
        KrTerrain? bed = FindBed(worldPos);
        return bed ? bed.TopTerrain : null;
    }

    /// <summary>The texel of a truck bed at a position. It has no terrain where there is no bed.</summary>
    public static KrTerrainTextureIndex GetDynamicTerrainTextureIndices(Vector3 worldPosition)
    {
        KrTerrain? top = GetDynamicTerrainAtWolrdPosition(worldPosition);
        return top ? top.GetTetxureIndices(top.cargoComponent!.Transform.ToLocalPoint(worldPosition)) : default;
    }

    /// <summary>The top layer in the truck bed at a position, otherwise that of the cell.</summary>
    public static KrTerrain? GetAnyTerrainAtWorldPosition(Vector3 worldPos)
    {
        KrTerrain? bed = FindBed(worldPos);
        if (bed) return bed;
        GetStaticTerrainAtWorldPosition(worldPos, out KrTerrain? cell);
        return cell;
    }

    /// <summary>The middle of a truck bed is no further away than some metres.</summary>
    public static bool IsBedNear(Vector3 place, float within)
    {
        foreach (KrTerrain terrain in dynamicTerrains)
            if (terrain && terrain.cargoComponent && KrUtil.Distance2d(terrain.cargoComponent.Middle, place) < within) return true;
        return false;
    }

    private static KrTerrain? FindBed(Vector3 worldPos)
    {
        foreach (KrTerrain terrain in dynamicTerrains)
            if (terrain && KrMath.PointInPolygon(terrain.TerrainPolygon, worldPos)) return terrain;
        return null;
    }
}
