namespace Kr;

/// <summary>Calls registered actions each frame after all updates.</summary>
public interface ILateUpdateProvider
{
    void RegisterForLateUpdateEvent(Action action);

    void UnregisterFromLateUpdateEvent(Action action);
}
