namespace Kr;

/// <summary>Calls registered actions in each physics step.</summary>
public interface IFixedUpdateProvider
{
    void RegisterForFixedUpdateEvent(Action action);

    void UnregisterFromFixedUpdateEvent(Action action);
}
