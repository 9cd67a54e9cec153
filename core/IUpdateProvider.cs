namespace Kr;

/// <summary>Calls registered actions each frame.</summary>
public interface IUpdateProvider
{
    void RegisterForUpdateEvent(Action action);

    void UnregisterFromUpdateEvent(Action action);
}
