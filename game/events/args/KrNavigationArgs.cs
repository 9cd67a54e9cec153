/*
 * Gives receivers of NavigationStarted the location in question.
 */
namespace Kr.Events;

public sealed class KrNavigationArgs(KrLocation location) : KrEventArgs
{
    [KrEventParameter(0)] public KrLocation location = location;
}
