/*
 * Numbers a step's states; from 2 up the step is over.
 */
namespace Kr.Mission;

public enum KrSubmissionState { Inactive = 0, Active = 1, Finished = 2, Aborted = 3, PartiallyFinished = 4 }
