namespace Kr.Events;

/// <summary>An event of the game, whatever its arguments.</summary>
public abstract class KrEvent(string eventName, Type eventArgumentsType)
{
    public readonly string eventName = eventName;
    [Unused] public readonly Type eventArgumentsType = eventArgumentsType;

    /// <summary>How many have subscribed.</summary>
    internal abstract int HandlerCount { get; }

    public abstract void Clear();
}
