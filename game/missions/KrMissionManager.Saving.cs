/*
 * Saves the running mission and brings it back when a game is loaded. Restoring reads the saved
 * record and starts the mission from it; if that fails, the record is kept and written again by
 * later saves as long as no mission with an active step replaces it. Once restoring is over, lent
 * machines without a mission are removed, except on the test track.
 */
using System.Collections;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.Mission;

public partial class KrMissionManager : IKrSavedSection, IKrLoadingPart
{
    /// <summary>A saved mission that could not go on. It is kept: another version of the game may know it.</summary>
    private KrMissionPersistence? unrestoredMission;
    private string restoreLog = "";

    /// <summary>The saved mission had no steps left, so it was finished at once.</summary>
    internal bool hasEndedWhileRestored;

    void IKrSavedSection.OnSave(KrProfileFile file) => file.MissionData.Add(GetCurrentMissionPersistence());

    /// <summary>A mission that has no step yet is as good as none.</summary>
    public KrMissionPersistence GetCurrentMissionPersistence() =>
        currentMission && currentMission.ActiveSubmission ? currentMission.GeneratePersistence() : unrestoredMission ?? new(false);

    IEnumerator IKrLoadingPart.OnLoadMission()
    {
        // Restoring has to finish first: the check for left over machines asks whether a mission
        // runs or was kept.
        yield return RestoreMissionFromPersistence();
        if (!KrAdministration.IsOnTestTrack) CheckTemporaryMachines();
    }

    public IEnumerator RestoreMissionFromPersistence()
    {
        restoreLog = "";
        unrestoredMission = null;
        KrMissionPersistence saved = KrSerializableObjectManager.LoadMissionPersistence();
        // An unreadable record is kept without an attempt to start it.
        if (saved.IsUnreadable) Keep(saved);
        else if (saved.isActiveMission) yield return RestoreMission(saved);
        else Log.Info("[MissionManager][Restore]: Restore Log:\n" + restoreLog);
    }

    public IEnumerator RestoreMission(KrMissionPersistence data)
    {
        hasEndedWhileRestored = false;
        yield return Start(data.missionID, null, data, null, null);
        // No current mission means failure only if it didn't simply end during the restore; a
        // finished one must not be kept and saved again.
        if (!currentMission && !hasEndedWhileRestored) Keep(data);
        Log.Info("[MissionManager][Restore]: Restore Log:\n" + restoreLog);
    }

    private void Keep(KrMissionPersistence data)
    {
        unrestoredMission = data;
        KrAdministration.Instance.AddRestoreError(KrText.missionNotRestored.Translate());
    }

    public void AddRestoreLogMessage(string msgLine) => restoreLog += msgLine + "\n";

    /// <summary>Machines that were lent for a mission which is no more.</summary>
    public void CheckTemporaryMachines()
    {
        // A kept mission may still need its lent machines, so they stay as long as its record
        // does.
        if (currentMission || unrestoredMission is not null) return;
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineDataCopy)
        {
            if (machine.machineExistence != KrMachineExistence.Temporary) continue;
            Log.Info($"[KrMissionManager] Found left over temporary machine ({machine.machineID}). Removing it!");
            // The machine must be let go before it is unloaded: the player, the autopilot or a
            // coupled machine could still be using it.
            if (machine.machineInstance is { } instance && instance) Free(instance);
            KrMachineManager.Instance.UnloadMachine(machine.machineID, MachineUnloadMode.Destroy, out _, KrMachine.UnloadTime.NextFrame);
        }
    }

    private static void Free(KrMachine machine)
    {
        // The player is moved to another machine without exit checks, since this one goes in any
        // case. Only a machine he isn't using has its autopilot stopped here.
        if (KrMachineManager.CurrentMachine == machine)
            KrMachineManager.Instance.SwitchToNextMachine(skipExitCheck: true, skipLoadingscreen: true);
        else if (machine.IsInAutoPilotMode) machine.DeactivateAutoPilot();
        if (machine.HasConnectedActiveCoupling) machine.ConnectedActiveCoupling!.DisconnectCoupling(skipChecks: true);
    }
}
