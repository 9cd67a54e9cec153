using System.Collections;

namespace Kr.Mission;

/// <summary>Sends away the machines and the strange cargo on the site.</summary>
public sealed class KrActionClearSite : KrMissionAction
{
    public override IEnumerator DoAction() => Mission.ClearSite(Transform.Position, removeMissionCargos: false, isMissionEnd: false);
}
