/*
 * Names the kinds of mission objects, on which checks such as IsSubmission rest.
 */
namespace Kr.Mission;

public enum KrMissionStructureObjectType { Undefined = 0, Submission = 1, Condition = 2, Action = 3, Note = 4 }
