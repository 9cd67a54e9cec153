using System.Collections;
using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// When hardly anything of a hole or of rough ground is left to do, the crew does it with shovels: for a last crumb nobody has to bring the
/// machine round once more.
/// </summary>
public sealed class KrActionLastBit : KrLastingMissionAction
{
    /// <summary>The share of the work from which on the crew helps.</summary>
    private const float HARDLY_ANYTHING = 0.9f;

    /// <summary>The share of what is left that each stroke takes away.</summary>
    private const float STROKE = 0.015f, SECONDS_BETWEEN_STROKES = 0.1f;

    private Routine? work;

    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => false;

    public override IEnumerator DoAction()
    {
        Undo();
        work = StartRoutine(Work());
        yield break;
    }

    private IEnumerator Work()
    {
        bool isTold = false;
        while (ParentCondition is KrConditionTerrainBase task && task)
        {
            if (task.Progress >= HARDLY_ANYTHING)
            {
                if (!isTold) KrUIWindowController.ShowMessageWindow(KrText.LastBit_crew, 4);
                isTold = true;
                foreach (KrTerrainConditionFraction cell in task.terrainFractions)
                    if (cell.terrain) Shovel(cell.terrain.TopTerrain, isHole: task.ConditionType == TerrainConditionType.HEIGHTS_DOWN);
            }
            yield return Wait.Seconds(SECONDS_BETWEEN_STROKES);
        }
    }

    private static void Shovel(KrTerrain ground, bool isHole)
    {
        int width = ground.TERRAIN_TEXTURE_SIZE.x;
        foreach (int i in ground.ConditionIndices)
        {
            (int y, int x) = Math.DivRem(i, width);
            float above = ground.GetHeightAtIndex(x, y) - ground.GetMinHeightAtIndex(x, y);
            if (above > 0 || !isHole) ground.SetHeightDeltaAtTextureIndex(x, y, -above * STROKE, ground.groundType, true);
        }
    }

    protected override void Undo()
    {
        work?.Stop();
        work = null;
    }

    public override IEnumerator OnRestore()
    {
        if (IsParentActive) yield return DoAction();
    }
}
