/*
 * Carries the warning flag to receivers of ReceivedMemoryWarning.
 */
namespace Kr.Events;

public sealed class KrNativeMemoryWarningArgs(bool warningReceived) : KrEventArgs
{
    [KrEventParameter(0)] public bool warningReceived = warningReceived;
}
