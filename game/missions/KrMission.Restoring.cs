using System.Collections;

namespace Kr.Mission;

public partial class KrMission
{
    public KrMissionPersistence GeneratePersistence() => new(true);

    public IEnumerator RestoreMission(KrMissionPersistence data)
    {
        yield break;
    }
}
