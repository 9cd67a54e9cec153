/*
 * Carries the submission with its old and new state, the counterpart of the mission's args one
 * level down.
 */
using Kr.Mission;

namespace Kr.Events;

public sealed class KrSubmissionStateChangeArgs(KrSubmission submission, KrSubmissionState oldState,
    KrSubmissionState newState) : KrEventArgs
{
    [KrEventParameter(0)] public KrSubmission submission = submission;
    [KrEventParameter(1)] public KrSubmissionState oldState = oldState;
    [KrEventParameter(2)] public KrSubmissionState newState = newState;
}
