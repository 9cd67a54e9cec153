/*
 * Reports through CloudSaveInProgress whether saving runs and whether it failed.
 */
namespace Kr.Events;

public sealed class KrCloudSaveInProgressArgs(bool inProgress, bool error) : KrEventArgs
{
    [KrEventParameter(0)] public bool inProgress = inProgress;
    [KrEventParameter(1)] public bool error = error;
}
