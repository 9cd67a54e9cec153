/*
 * Tells receivers of GamePaused whether the game is now paused.
 */
namespace Kr.Events;

public sealed class KrGamePausedArgs(bool gamePaused) : KrEventArgs
{
    [KrEventParameter(0)] public bool gamePaused = gamePaused;
}
