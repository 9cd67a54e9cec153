/*
 * Tells receivers of InputModeChanged whether a controller is active.
 */
namespace Kr.Events;

public sealed class KrInputModeChangedArgs(bool controllerActive) : KrEventArgs
{
    [KrEventParameter(0)] public bool controllerActive = controllerActive;
}
