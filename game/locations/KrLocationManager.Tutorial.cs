/*
 * Holds temporary machines within a circle while a tutorial mission runs. CheckTutorialArea asks
 * the player once such a machine is outside, and the answer leads either to TemporaryMachineReset
 * or to TemporaryMachineAbortMission. leaveAreaCheckActive is set before the window opens and
 * stops further checks until one of these two clears it.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Kr;

// Machines that a lesson lends out stay on the training ground.
public partial class KrLocationManager
{
    private const string TutorialArea = "TutorialArea";

    /// <summary>Lessons take place within this circle.</summary>
    public Vector3 tutorialAreaCenter;
    public float tutorialAreaRadius;

    /// <summary>The player is being asked.</summary>
    private bool leaveAreaCheckActive;

    /// <summary>
    /// Null unless the current mission is a tutorial, so that a temporary machine may go anywhere
    /// during other missions.
    /// </summary>
    private static KrMission? Lesson
    {
        get
        {
            KrMission? mission = KrMissionManager.ActiveMissionCount > 0 ? KrMissionManager.CurrentMission : null;
            return mission && mission.metaData.missionType == KrMissionType.Tutorial ? mission : null;
        }
    }

    private void CheckTutorialArea(KrMachine.MachineData machine)
    {
        if (leaveAreaCheckActive || machine.machineExistence != KrMachineExistence.Temporary || !machine.machineInstance) return;
        bool isInside = KrUtil.InRadius(tutorialAreaCenter, machine.machineInstance.GetPosition(), tutorialAreaRadius);
        if (!isInside && Lesson) AskToStay(machine.machineID);
    }

    private void AskToStay(KrMachine.MachineID id)
    {
        leaveAreaCheckActive = true;
        KrUIWindowController.ShowConfirmWindow(KrText.leaveTutorialArea_Header, KrText.leaveTutorialArea_Description,
            () => TemporaryMachineReset(id), TemporaryMachineAbortMission, KrText.resetMachine.Translate(),
            KrText.abortMission.Translate());
    }

    /// <summary>Puts a lent machine back on the training ground.</summary>
    public void TemporaryMachineReset(KrMachine.MachineID mID)
    {
        KrMachine? machine = KrMachineManager.Instance.GetMachine(mID);
        if (machine)
        {
            machine.ResetToLocation(TutorialArea);
            KrAchievementManager.IncreaseAchievement(KrAchievements.LeaveTutorialCourse, 1);
        }
        // Cleared even when the machine is gone by now; otherwise the player would not be asked
        // again.
        leaveAreaCheckActive = false;
    }

    /// <summary>Ends the lesson that the player has left.</summary>
    public void TemporaryMachineAbortMission()
    {
        // Read anew, because the mission may have ended while the window was open. With none left,
        // only the flag is cleared.
        KrMission? mission = KrMissionManager.ActiveMissionCount > 0 ? KrMissionManager.CurrentMission : null;
        if (mission)
        {
            mission.AbortMission(isReturnToHomescreen: false, null);
            KrAchievementManager.IncreaseAchievement(KrAchievements.LeaveTutorialCourse, 1);
        }
        leaveAreaCheckActive = false;
    }
}
