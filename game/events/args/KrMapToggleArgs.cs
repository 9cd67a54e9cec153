/*
 * Tells receivers of MapToggle whether the map is open.
 */
namespace Kr.Events;

public sealed class KrMapToggleArgs(bool open) : KrEventArgs
{
    [KrEventParameter(0)] public bool open = open;
}
