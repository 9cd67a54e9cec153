/*
 * Carries the flag that goes with the GameStarted event.
 */
namespace Kr.Events;

public sealed class KrGameStartedArgs(bool gameStarted) : KrEventArgs
{
    [KrEventParameter(0)] public bool gameStarted = gameStarted;
}
