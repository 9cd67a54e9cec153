using System.Collections;

namespace Kr.Mission;

public partial class KrMission
{
    public void AbortMission(bool isReturnToHomescreen, Action? onMissionAbortedCallback) { }

    public void FulfillMission(Action? callback, bool withRewards) { }

    /// <summary>For whoever has a loading screen of their own.</summary>
    public IEnumerator AbortMissionRoutine(bool isReturnToHomescreen, Action? callback)
    {
        handleMissionEndRunning = true;
        yield return StartRoutine(HandleMissionEnd(KrMissionOperation.AbortMission, isReturnToHomescreen));
        callback?.Invoke();
    }

    public IEnumerator HandleMissionEnd(KrMissionOperation operation, bool isReturnToHomescreen)
    {
        yield break;
    }

    /// <summary>Moves away what stands on the site.</summary>
    /// <param name="position">Machines go to the nearest free place.</param>
    public IEnumerator ClearSite(Vector3 position, bool removeMissionCargos, bool isMissionEnd)
    {
        yield break;
    }
}
