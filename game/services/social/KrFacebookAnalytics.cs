namespace Kr;

/// <summary>The app events of the social network. Nothing is told unless the player agrees.</summary>
public static class KrFacebookAnalytics
{
    private static bool deviceTokenInitialized;

    /// <summary>Takes an event to the network, with its value if it has one; null while the game is connected to none.</summary>
    public static Action<string, float?>? Send { get; set; }

    /// <summary>The name of this device at the push service. An empty one leaves the old.</summary>
    public static string DeviceToken
    {
        get;
        set
        {
            deviceTokenInitialized = value.Length > 0;
            if (deviceTokenInitialized) field = value;
        }
    } = "";

    public static void LogEvent(string name, float? value = null)
    {
        if (!KrAnalytics.trackingEnabled || Send is null) return;
        if (!deviceTokenInitialized) Log.Warning("Device Token not Set.");
        Send(name, value);
        Log.Info($"Event logged: {name} : {value}");
    }
}
