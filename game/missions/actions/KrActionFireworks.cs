using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Fireworks over a place in the world.</summary>
public sealed class KrActionFireworks : KrMissionAction
{
    public Vector3 position;
    public float duration = 18.5f;

    public override IEnumerator DoAction()
    {
        KrVisualFxSystem.Instance.DoFireWorks(position, duration);
        yield break;
    }
}
