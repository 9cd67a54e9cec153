/*
 * Carries the progress flag of the CloudSyncAllActive event.
 */
namespace Kr.Events;

public sealed class KrCloudSyncAllActiveArgs(bool inProgress) : KrEventArgs
{
    [KrEventParameter(0)] public bool inProgress = inProgress;
}
