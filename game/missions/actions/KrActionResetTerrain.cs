/*
 * Puts the ground back to its base height, all within one step of DoAction. For the whole site it
 * goes through the terrain cells and clears the condition of each. For an area, FindTexels turns
 * the corners into a grid of points, and ResetArea goes over these twice: first for height and
 * state, then for smoothing.
 */
using System.Collections;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>Levels the site again, or an area of it.</summary>
public sealed class KrActionResetTerrain : KrMissionAction
{
    private const float Smoothing = 0.5f;

    /// <summary>The ground keeps its look.</summary>
    public bool keepTextures = true;
    public bool resetWholeTerrain = true;

    /// <summary>The ground keeps its shape. Only for the whole site.</summary>
    [Unused] public bool resetOnlyTexture;

    /// <summary>The corners of the area in their order, in this object's space.</summary>
    public List<Vector3> markerPoints = [];

    public override bool IsTerrainModifier => true;

    public override IEnumerator DoAction()
    {
        if (!resetWholeTerrain) ResetArea();
        else
            foreach (KrTerrain cell in Terrains)
            {
                if (resetOnlyTexture) cell.TopTerrain.ResetTexturesOnly();
                else cell.SetToBaseHeight(keepTextures);
                cell.ClearCondition();
            }
        yield break;
    }

    private void ResetArea()
    {
        List<Vector3> texels = FindTexels();
        foreach (Vector3 texel in texels)
        {
            // Points of the polygon that lie off the terrain are passed over.
            if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(texel, out KrTerrain? cell)) continue;
            KrTerrainManager.SetHeightAtWorldPosition(texel, cell.BaseHeight, GroundType.SOIL, ignoreMinHeights: false);
            // With textures kept, only the EXCAVATED state goes. Otherwise the complement takes
            // away every state except Border.
            TerrainDataState cleared = keepTextures ? TerrainDataState.EXCAVATED : ~KrTerrain.Border;
            KrTerrainManager.RemoveStateAtWorldPosition(texel, cleared, checkCondition: true);
        }
        // Smoothing needs a pass of its own: a texel smoothed in the first loop would be blended
        // with neighbours that are not level yet.
        foreach (Vector3 texel in texels)
            if (KrTerrainManager.GetStaticTerrainAtWorldPosition(texel, out _))
                KrTerrainManager.SmoothTerrainAtWorldPosition(texel, Smoothing, ignoreMinHeights: false);
    }

    private List<Vector3> FindTexels()
    {
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        var texels = new List<Vector3>();
        // Aggregate throws on an empty sequence, so a missing outline has to end here.
        if (markerPoints.Count == 0) return texels;
        // Height is dropped, so the outline is tested as seen from above.
        Vector3[] corners = [.. markerPoints.Select(point => Transform.ToWorldPoint(point) with { Y = 0 })];
        Vector3 min = corners.Aggregate(Vector3.Min), max = corners.Aggregate(Vector3.Max);
        // The grid starts at the lowest corner and leaves out the far edge: from 2 to 3 with a
        // step of 0.5 it would try 2 and 2.5.
        for (float x = min.X; x < max.X; x += Step)
            for (float z = min.Z; z < max.Z; z += Step)
                if (KrMath.PointInPolygon(corners, new(x, 0, z))) texels.Add(new(x, 0, z));
        return texels;
    }
}
