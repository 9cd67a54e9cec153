/*
 * Tells receivers of GameLoading whether loading is on or off.
 */
namespace Kr.Events;

public sealed class KrGameLoadingArgs(bool gameLoading) : KrEventArgs
{
    [KrEventParameter(0)] public bool gameLoading = gameLoading;
}
