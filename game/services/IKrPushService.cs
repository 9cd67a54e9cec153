namespace Kr;

/// <summary>A message from outside.</summary>
/// <param name="Data">In the order in which it was sent.</param>
public sealed record PushMessage(string Sender, IReadOnlyList<KeyValuePair<string, string>> Data)
{
    public string RawData => string.Join('&', Data.Select(static pair => $"{pair.Key}={pair.Value}"));
}

/// <summary>A service that sends messages to the player. Without one nothing arrives and nothing is told.</summary>
public interface IKrPushService
{
    /// <summary>Begins to listen. Both are called on the main thread.</summary>
    /// <param name="onToken">Gets the name by which the service knows this copy of the game.</param>
    void Start(Action<string> onToken, Action<PushMessage> onMessage) { }

    void SetCollectionEnabled(bool enabled) { }

    void SetUserProperty(string name, string value) { }
}
