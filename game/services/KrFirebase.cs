using System.Collections;
using System.Globalization;
using Kr.Events;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>Push messages with presents for the player, and facts about how the game is used.</summary>
public static class KrFirebase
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

    private const string VehicleDiscountKey = "vehicle_discount", ExtraCoinsKey = "iap_extra_coins", BonusCoinsKey = "bonus_coins";

    private const float SecondsBeforeBonus = 5;

    /// <summary>No message gives more: 2 triples a coin pack.</summary>
    private const float MostExtraCoins = 2;
    private const int MostBonusCoins = 10_000_000;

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

    // Messages bring presents, which wait in the preferences until the player takes them.

    /// <summary>The name by which the service knows this copy of the game; empty until it has told it.</summary>
    internal static string RegistrationToken { get; private set; } = "";

    /// <summary>A present that waits is offered whenever a game begins.</summary>
    public static void RegisterGameEvents()
    {
        KrEvents.GameStarted -= OnGameStarted;
        KrEvents.GameStarted += OnGameStarted;
    }

    /// <summary>Others who hear the token may send this player messages, so it stands in no log.</summary>
    public static void OnTokenReceived(string token)
    {
        RegistrationToken = token;
        Log.Info("[Firebase]: Received a registration token.");
        if (KrPushNotificationManager.Instance) KrPushNotificationManager.Instance.OnTokenReceived(token);
    }

    public static void OnMessageReceived(PushMessage message)
    {
        KrEvents.PushNotificationMessageReceived.Fire(null, new());
        Log.Info($"[Firebase]: Received a new message from: {message.Sender} | Raw Data: {message.RawData}");
        foreach ((string key, string value) in message.Data) Apply(key.Trim(), value);
        Log.Info("[Firebase]: Data received: " + string.Concat(message.Data.Select(static pair => $"{pair.Key}:{pair.Value},")));
    }

    /// <summary>A message with this key changes something.</summary>
    internal static bool IsKnown(string key) => key.Trim() is VehicleDiscountKey or ExtraCoinsKey or BonusCoinsKey;

    private static void Apply(string key, string value)
    {
        if (key == VehicleDiscountKey) VehicleDiscountEnabled = true;
        else if (key == ExtraCoinsKey && float.TryParse(value, CultureInfo.InvariantCulture, out float share) && share > 0)
        {
            IAPExtraCoinsPercent = Math.Min(share, MostExtraCoins);
            IAPExtraCoinsEnabled = true;
        }
        else if (key == BonusCoinsKey && int.TryParse(value, CultureInfo.InvariantCulture, out int coins) && coins > 0)
        {
            BonusCoins = Math.Min(coins, MostBonusCoins);
            BonusCoinsEnabled = true;
            if (KrAdministration.GameStarted) ServiceRoutines.Start(OfferBonus());
        }
    }

    private static void OnGameStarted(KrGameStartedArgs args)
    {
        if (args.gameStarted && BonusCoinsEnabled) ServiceRoutines.Start(OfferBonus());
    }

    private static IEnumerator OfferBonus()
    {
        yield return Wait.RealSeconds(SecondsBeforeBonus);
        if (BonusCoins <= 0 || !KrAdministration.GameStarted) yield break;
        string money = KrUIHelper.GetMoneyString(BonusCoins, KrUIHelper.KrColorFormat.Auto, unsigned: true, showCurrencySymbol: true);
        KrUIWindowController.ShowConfirmWindow(
            KrText.pushNotificationHeader.Translate(), KrText.pushNotificationAdditional.Translate(money), TakeBonus);
    }

    /// <summary>Two windows may offer the same present: only the first finds it.</summary>
    private static void TakeBonus()
    {
        int coins = BonusCoins;
        if (!BonusCoinsEnabled || coins <= 0) return;
        BonusCoinsEnabled = false;
        BonusCoins = 0;
        KrProfileManager.ActiveProfile.Book(TransactionItem.InAppPurchase, coins);
        KrAdministration.SaveCompany();
    }
}
