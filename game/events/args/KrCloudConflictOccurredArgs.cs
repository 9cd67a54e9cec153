/*
 * Hands the conflict's date to receivers of CloudConflictOccurred.
 */
namespace Kr.Events;

public sealed class KrCloudConflictOccurredArgs(DateTime conflictDate) : KrEventArgs
{
    [KrEventParameter(0)] public DateTime conflictDate = conflictDate;
}
