namespace Kr;

// Nothing is told before the player has agreed, and nothing any more as soon as the player objects.
public static partial class KrAnalytics
{
    private const string ConsentKey = "tracking_enabled";

    /// <summary>The player's choice, which holds for all companies on this computer.</summary>
    public static bool IsAllowed
    {
        get => trackingEnabled;
        set
        {
            KrPlayerPrefs.SetInt(ConsentKey, value ? 1 : 0);
            Apply(value);
            if (value) Initialize();
        }
    }

    /// <summary>Called once, before anything is told.</summary>
    internal static void ReadConsent() => Apply(KrPlayerPrefs.GetInt(ConsentKey, 0) != 0);

    private static void Apply(bool isAllowed)
    {
        trackingEnabled = isAllowed;
        KrPushNotificationManager.trackingEnabled = isAllowed;
        if (isAllowed) KrFirebase.InitializeFirebase();
        KrFirebase.SetCollectionEnabled(isAllowed);
    }
}
