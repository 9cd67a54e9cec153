using Kr.Localization;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// When hardly anything of a hole or of rough ground is left to do, the crew does it with shovels: for a last crumb nobody has to bring the
/// machine round once more.
/// </summary>
public sealed class KrActionLastBit : KrCrewAction
{
    /// <summary>The share of the work from which on the crew helps.</summary>
    private const float HardlyAnything = 0.9f;

    /// <summary>The share of what is left that each stroke takes away.</summary>
    private const float Stroke = 0.015f;

    protected override KrText Message => KrText.LastBit_crew;

    protected override void Work(KrConditionTerrainBase task)
    {
        if (task.Progress < HardlyAnything) return;
        Tell();
        foreach (KrTerrainConditionFraction cell in task.terrainFractions)
            if (cell.terrain) Shovel(cell.terrain.TopTerrain, isHole: task.ConditionType == TerrainConditionType.HEIGHTS_DOWN);
    }

    private static void Shovel(KrTerrain ground, bool isHole)
    {
        int width = ground.TERRAIN_TEXTURE_SIZE.x;
        foreach (int i in ground.ConditionIndices)
        {
            (int y, int x) = Math.DivRem(i, width);
            float above = ground.GetHeightAtIndex(x, y) - ground.GetMinHeightAtIndex(x, y);
            if (above > 0 || !isHole) ground.SetHeightDeltaAtTextureIndex(x, y, -above * Stroke, ground.groundType, true);
        }
    }
}
