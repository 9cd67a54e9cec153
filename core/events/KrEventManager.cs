/*
 * Keeps one static list, to which each KrEvent<T> adds itself when constructed, so a single call
 * can drop all their handlers.
 */
namespace Kr.Events;

/// <summary>Knows every event that was made.</summary>
public static class KrEventManager
{
    public delegate void KrEventHandler<in T>(T eventArgs) where T : KrEventArgs;

    public static readonly List<KrEvent> events = [];

    public static void AddEvent(KrEvent added) => events.Add(added);

    [Unused]
    public static void ClearAllEventHandlers()
    {
        foreach (KrEvent known in events) known.Clear();
    }
}
