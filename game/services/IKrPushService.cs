namespace Kr;

/// <summary>A service that sends messages to the player. Without one nothing arrives and nothing is told.</summary>
public interface IKrPushService
{
    void Start() { }

    void SetCollectionEnabled(bool enabled) { }

    void SetUserProperty(string name, string value) { }
}
