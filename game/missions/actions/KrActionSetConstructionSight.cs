using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Shows the player what can be used: all else turns grey.</summary>
public sealed class KrActionSetConstructionSight : KrMissionAction
{
    [Unused] public bool highlightTerrain;

    public override bool ExecuteOnSkipOverride => false;

    public override IEnumerator DoAction()
    {
        KrVisualFxSystem.Instance.ActivateMeshHighlighting();
        if (highlightTerrain) KrVisualFxSystem.Instance.ActivateTerrainHighlighting();
        yield break;
    }
}
