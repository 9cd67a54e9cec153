using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Fireworks over one or more places in the world. It becomes night for them where the clock runs.</summary>
public sealed class KrActionFireworks : KrMissionAction
{
    public Vector3 position;

    /// <summary>The same show also rises from there.</summary>
    public Vector3[] morePositions = [];
    public float duration = 18.5f;

    public override IEnumerator DoAction()
    {
        KrVisualFxSystem.Instance.DoFireWorks(position, duration, morePositions);
        yield break;
    }
}
