using System.Collections;

namespace Kr.Mission;

/// <summary>Sends away the machines and the strange cargo on the site. A tower crane stays as long as later steps have its pad.</summary>
public sealed class KrActionClearSite : KrMissionAction
{
    public override IEnumerator DoAction() => Mission.ClearSite(Transform.Position, removeMissionCargos: false, isMissionEnd: false,
        keepsCrane: Mission.craneArea is { } pad && pad.IsNeededAfter(Mission.CurrentSubmissionIndex));
}
