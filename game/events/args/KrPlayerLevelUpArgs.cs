/*
 * Carries the new level itself, not the number gained.
 */
namespace Kr.Events;

public sealed class KrPlayerLevelUpArgs(int newPlayerLevel) : KrEventArgs
{
    [KrEventParameter(0)] public int newPlayerLevel = newPlayerLevel;
}
