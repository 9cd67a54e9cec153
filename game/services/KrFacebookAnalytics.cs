namespace Kr;

/// <summary>The app events of the social network. Nothing is told unless the player agrees.</summary>
public static partial class KrFacebookAnalytics
{
    /// <summary>Takes an event to the network; null while the game is connected to none.</summary>
    public static Action<string, float>? Send { get; set; }

    public static void LogEvent(string name, float value)
    {
        if (KrAnalytics.trackingEnabled) Send?.Invoke(name, value);
    }
}
