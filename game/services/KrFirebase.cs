namespace Kr;

/// <summary>Push messages with presents for the player, and facts about how the game is used.</summary>
public static partial class KrFirebase
{
    private static bool isStarted;

    public static IKrPushService Service { get; set; } = new NoPushService();

    /// <summary>A present of money waits for the player.</summary>
    public static bool BonusCoinsEnabled { get => Has("BONUS_COINS_ENABLED"); set => Set("BONUS_COINS_ENABLED", value ? 1 : 0); }

    public static int BonusCoins { get => KrPlayerPrefs.GetInt("BONUS_COINS"); set => Set("BONUS_COINS", value); }

    /// <summary>The next coin pack holds more.</summary>
    public static bool IAPExtraCoinsEnabled { get => Has("IAP_EXTRA_COINS_ENABLED"); set => Set("IAP_EXTRA_COINS_ENABLED", value ? 1 : 0); }

    /// <summary>By which share of its money; 0.25 is a quarter more.</summary>
    public static float IAPExtraCoinsPercent
    {
        get => KrPlayerPrefs.GetFloat("IAP_EXTRA_COINS_PERCENT");
        set
        {
            KrPlayerPrefs.SetFloat("IAP_EXTRA_COINS_PERCENT", value);
            KrPlayerPrefs.Save();
        }
    }

    /// <summary>What is left of a machine's price while the discount holds.</summary>
    public const float VehicleDiscountValue = 0.5f;

    /// <summary>The next machine costs half.</summary>
    public static bool VehicleDiscountEnabled
    {
        get => Has("VEHICLE_DISCOUNT_ENABLED");
        set => Set("VEHICLE_DISCOUNT_ENABLED", value ? 1 : 0);
    }

    /// <summary>Once, however often the player changes their mind.</summary>
    public static void InitializeFirebase()
    {
        if (isStarted) return;
        isStarted = true;
        if (Service is NoPushService && ServiceSettings.Get("push", "folder") is { Length: > 0 } folder)
            Service = new FolderPushService(folder);
        Service.Start(OnTokenReceived, OnMessageReceived);
    }

    public static void SetCollectionEnabled(bool enabled) => Service.SetCollectionEnabled(enabled);

    public static void SetUserProperty(string name, string value)
    {
        if (KrAnalytics.trackingEnabled) Service.SetUserProperty(name, value);
    }

    public static void SetUserProperty(string name, int value) => SetUserProperty(name, value.ToString());

    public static void SetUserProperty(string name, float value) => SetUserProperty(name, value.ToString());

    private static bool Has(string key) => KrPlayerPrefs.GetInt(key) == 1;

    // Money of the player's: on the disk at once.
    private static void Set(string key, int value)
    {
        KrPlayerPrefs.SetInt(key, value);
        KrPlayerPrefs.Save();
    }

    private sealed class NoPushService : IKrPushService;
}
