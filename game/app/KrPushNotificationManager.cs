using System.Collections;

namespace Kr;

/// <summary>Makes this copy of the game known to the server that sends its messages.</summary>
public sealed class KrPushNotificationManager : KrManager<KrPushNotificationManager>
{
    public const string EVENT_NAME_PUSH_TOKEN_OBTAINED = "fb_mobile_obtain_push_token";

    public static bool trackingEnabled = true;

    private static string BASE_URL => ServiceSettings.Get("push", "url").TrimEnd('/') + "/Dorvex2_Mobile/push/";

    /// <summary>Where no messages come, the number on the game's icon must not stay from an older version.</summary>
    public override IEnumerator Init()
    {
        bool getsMessages = KrAdministration.PushNotificationsEnabled && !KrAdministration.ClosedBeta && !KrAdministration.GamesComBuild;
        if (!getsMessages) NativeBridge.Phone.ShowBadge(0);
        yield break;
    }

    public void OnTokenReceived(string token)
    {
        if (ServiceSettings.IsSafe(BASE_URL) && KrAnalytics.IsAllowed) StartRoutine(AddDeviceToken(token, "add_token_android.php"));
        KrFacebookAnalytics.DeviceToken = token;
        KrFacebookAnalytics.LogEvent(EVENT_NAME_PUSH_TOKEN_OBTAINED);
    }

    private static IEnumerator AddDeviceToken(string token, string page)
    {
        WebCall call = Web.Get($"{BASE_URL}{page}?id={Uri.EscapeDataString(token)}");
        yield return call;
        if (!call.Answer!.IsGood) Log.Warning("[KrPushNotificationManager]: The token could not be registered. " + call.Answer.Error);
    }
}
