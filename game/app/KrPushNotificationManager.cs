using System.Collections;

namespace Kr;

/// <summary>Makes this copy of the game known to the server that sends its messages.</summary>
public sealed class KrPushNotificationManager : KrManager<KrPushNotificationManager>
{
    public const string EVENT_NAME_PUSH_TOKEN_OBTAINED = "fb_mobile_obtain_push_token";

    /// <summary>The player agrees that the token is told.</summary>
    public static bool trackingEnabled = true;

    private static string BASE_URL => ServiceSettings.Get("push", "url").TrimEnd('/') + "/Dorvex2_Mobile/push/";

    /// <summary>Where no messages come, the number on the game's icon must not stay from an older version.</summary>
    public override IEnumerator Init()
    {
        bool getsMessages = KrAdministration.PushNotificationsEnabled && !KrAdministration.ClosedBeta && !KrAdministration.GamesComBuild;
        if (!getsMessages) NativeBridge.Phone.ShowBadge(0);
        // With the player's consent from an earlier session, the service has told the token before there were any managers.
        if (KrFirebase.RegistrationToken.Length > 0) OnTokenReceived(KrFirebase.RegistrationToken);
        yield break;
    }

    public void OnTokenReceived(string token)
    {
        if (ServiceSettings.IsSafe(BASE_URL) && trackingEnabled) StartRoutine(AddDeviceTokenAndroid(token));
        SetPushNotificationRegeistrationID(token);
    }

    /// <summary>The social network hears of the token too.</summary>
    public static void SetPushNotificationRegeistrationID(string token)
    {
        KrFacebookAnalytics.DeviceToken = token;
        KrFacebookAnalytics.LogEvent(EVENT_NAME_PUSH_TOKEN_OBTAINED);
    }

    public static IEnumerator AddDeviceTokenAndroid(string token) => AddDeviceToken(token, "add_token_android.php");

    [Unused] public static IEnumerator AddDeviceTokenIOS(string token) => AddDeviceToken(token, "add_token_ios.php");

    /// <summary>Notes in the log what a message holds.</summary>
    [Unused]
    public static void OnMessageReceived(PushMessage message)
    {
        Log.Info("Received a new message from: " + message.Sender);
        if (message.Data.Count > 0) Log.Info("Message Data:");
        foreach ((string key, string value) in message.Data)
        {
            Log.Info("Key: " + key);
            Log.Info("Value: " + value);
        }
    }

    /// <summary>Where the makers find their latest builds, if services.ini says so.</summary>
    [Unused] public static void OpenBuildServerPage() => Desktop.Open(ServiceSettings.Get("development", "builds"));

    private static IEnumerator AddDeviceToken(string token, string page)
    {
        WebCall call = Web.Get($"{BASE_URL}{page}?id={Uri.EscapeDataString(token)}");
        yield return call;
        if (!call.Answer!.IsGood) Log.Warning("[KrPushNotificationManager]: The token could not be registered. " + call.Answer.Error);
    }
}
