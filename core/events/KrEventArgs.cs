namespace Kr.Events;

/// <summary>The arguments of an event. All handlers of one firing get the same object.</summary>
public class KrEventArgs
{
    /// <summary>Who fired the event; set by the event.</summary>
    public object? sender;
}
