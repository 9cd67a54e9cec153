using Kr.UI;
using static Kr.KrAnalytics;

namespace Kr.Mission;

// Testers say how they liked a mission.
public partial class KrMission
{
    /// <summary>Asks testers once they have seen the results. Nobody else is asked.</summary>
    private Action? AskForRating(KrMissionOperation operation)
    {
        if (!KrAdministration.ClosedBeta) return null;
        CompletionStatus status = operation != KrMissionOperation.FinishMission ? CompletionStatus.Fail
            : submissions.Exists(static step => step.State is KrSubmissionState.PartiallyFinished or KrSubmissionState.Aborted)
                ? CompletionStatus.SkipComplete : CompletionStatus.Complete;
        return () => KrUIWindowController.ShowMissionRatingWindow(this, status);
    }
}
