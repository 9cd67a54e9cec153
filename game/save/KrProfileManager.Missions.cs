/*
 * Turns state changes of missions, submissions and conditions into statistics of the active
 * profile. Init subscribes the three handlers to KrEvents; they pass on the IDs, and the played
 * time of what was completed, and ActiveProfile records them. A slot must be active when such a
 * change arrives, since GetProfile would index its array with -1 for Undefined.
 */
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Persistence;

/// <summary>Keeps the statistics of missions: only what was active counts.</summary>
public static partial class KrProfileManager
{
    private static void OnMissionStateChange(KrMissionStateChangeArgs args)
    {
        // A change from Active to Finished is recorded once: a later change out of Finished stops
        // here, and so does an abort of a mission that wasn't active.
        if (args.oldState != KrMissionState.Active) return;
        KrMissionMetaData mission = args.mission.metaData;
        if (args.newState == KrMissionState.Aborted) ActiveProfile.IncreaseAbortedMission(mission.missionID);
        if (args.newState == KrMissionState.Finished)
            ActiveProfile.IncreaseFinishedMission(mission.missionID, args.mission.PlayedTime,
                mission.missionType == KrMissionType.Tutorial);
    }

    private static void OnSubMissionStateChange(KrSubmissionStateChangeArgs args)
    {
        if (args.oldState != KrSubmissionState.Active) return;
        KrSubmission submission = args.submission;
        string missionID = submission.Mission.metaData.missionID;
        // A partly finished submission is recorded by the same call as a finished one, with its
        // played time.
        if (args.newState is KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished)
            ActiveProfile.IncreaseFinishedSubMissions(missionID, submission.UID, submission.PlayedTime);
        if (args.newState == KrSubmissionState.Aborted) ActiveProfile.IncreaseAbortedSubMission(missionID, submission.UID);
    }

    private static void OnConditionStateChange(KrMissionConditionStateChangeArgs args)
    {
        if (args.oldState != KrMissionConditionState.Active) return;
        KrMissionCondition condition = args.condition;
        string missionID = condition.Mission.metaData.missionID;
        string submissionID = condition.Submission.UID;
        if (args.newState == KrMissionConditionState.Fulfilled)
            ActiveProfile.IncreaseFinishedConditions(missionID, submissionID, condition.UID, condition.PlayedTime, KrMachineCategory.None);
        if (args.newState == KrMissionConditionState.Aborted)
            ActiveProfile.IncreaseAbortedConditions(missionID, submissionID, condition.UID);
    }
}
