/*
 * Adds no data; MissionsGenerated only signals that it happened.
 */
namespace Kr.Events;

public sealed class KrMissionGeneratedArgs : KrEventArgs;
