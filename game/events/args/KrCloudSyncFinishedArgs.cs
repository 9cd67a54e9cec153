/*
 * Tells receivers of CloudSyncFinished whether the sync succeeded.
 */
namespace Kr.Events;

public sealed class KrCloudSyncFinishedArgs(bool success) : KrEventArgs
{
    [KrEventParameter(0)] public bool success = success;
}
