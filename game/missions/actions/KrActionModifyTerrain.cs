/*
 * Changes the site's ground from stored data, one fraction per terrain cell. DoAction pairs
 * fractions and terrains by index, and Modify then writes either a state or heights to the texels
 * listed in conditionIndices.
 */
using System.Collections;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>Gives the ground of the site another shape or another look.</summary>
public sealed class KrActionModifyTerrain : KrMissionAction
{
    public enum ModifyType { Heights = 1, States = 2 }

    public ModifyType modifyType = ModifyType.Heights;

    /// <summary>One for each cell of the site, in the order of the mission's cells.</summary>
    public List<KrTerrainConditionFraction> terrainFractions = [];
    /// <summary>
    /// Used for States only; Heights writes TOUCHED together with targetGroundType.
    /// </summary>
    public TerrainDataState terrainDataState;
    public GroundType targetGroundType = GroundType.SOIL;

    public override bool IsTerrainModifier => true;

    public override void SetTerrainFractions(List<KrTerrainConditionFraction> fractions) => terrainFractions = fractions;

    public override IEnumerator DoAction()
    {
        // With differing counts the pairing by index can't be relied on, so the ground is left
        // untouched.
        if (Terrains.Count != terrainFractions.Count)
        {
            Log.Error(DebugHeader + "Terrains and Terrain fraction differ! Is data saved for this action?");
            yield break;
        }
        for (int i = 0; i < terrainFractions.Count; i++) Modify(Terrains[i].TopTerrain, terrainFractions[i]);
    }

    private void Modify(KrTerrain cell, KrTerrainConditionFraction fraction)
    {
        fraction.terrain = cell;
        if (modifyType == ModifyType.States)
        {
            cell.SetTerrainStates(fraction.conditionIndices, terrainDataState);
            return;
        }
        float[] heights = fraction.targetHeights;
        int texels = cell.encodedColorArray.Length;
        // Heights not stored one per texel are replaced by a flat level: 4096 texels and an empty
        // array give 4096 times planarMinHeight. The fraction keeps its own array.
        if (heights.Length != texels) Array.Fill(heights = new float[texels], fraction.planarMinHeight);
        cell.SetTerrainHeights(fraction.conditionIndices, heights, TerrainDataState.TOUCHED, targetGroundType);
    }
}
