/*
 * Numbers the states that a mission can be in, from NotAvailable to Aborted.
 */
namespace Kr.Mission;

public enum KrMissionState { NotAvailable = 0, Inactive = 1, Active = 2, Finished = 3, NotChoosen = 4, Aborted = 5 }
