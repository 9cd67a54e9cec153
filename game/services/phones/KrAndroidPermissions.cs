/*
 * Turns enum members into the system's permission names and puts the questions to
 * NativeBridge.Phone. A request keeps its callback in one static field and hands the phone
 * PermissionRequestCallbackInternal, which translates the text of the answer into a
 * PermissionResult for that callback.
 */
namespace Kr;

/// <summary>What the player must allow on a phone before the game can do it.</summary>
public static class KrAndroidPermissions
{
    public const string PERMISSION_GRANTED = "PERMISSION_GRANTED", PERMISSION_DENIED = "PERMISSION_DENIED";

    private static Action<PermissionResult>? PermissionRequestCallback;

    /// <summary>The members are named like the system's permissions.</summary>
    public enum AndroidPermission
    {
        /// <summary>
        /// GetPermissionString copies these names into the text, so renaming one changes what the
        /// phone is asked: CAMERA gives android.permission.CAMERA.
        /// </summary>
        ACCESS_COARSE_LOCATION, ACCESS_FINE_LOCATION, ADD_VOICEMAIL, BODY_SENSORS, CALL_PHONE, CAMERA, GET_ACCOUNTS, PROCESS_OUTGOING_CALLS,
        READ_CALENDAR, READ_CALL_LOG, READ_CONTACTS, READ_EXTERNAL_STORAGE, READ_PHONE_STATE, READ_SMS, RECEIVE_MMS, RECEIVE_SMS,
        RECEIVE_WAP_PUSH, RECORD_AUDIO, SEND_SMS, USE_SIP, WRITE_CALENDAR, WRITE_CALL_LOG, WRITE_CONTACTS, WRITE_EXTERNAL_STORAGE,
    }

    public enum PermissionResult { Undefined = 0, Granted = 1, Denied = 2 }

    public static string GetPermissionString(AndroidPermission permission) => $"android.permission.{permission}";

    public static bool HasPermission(AndroidPermission permission) => NativeBridge.Phone.HasPermission(GetPermissionString(permission));

    /// <summary>Only the latest request is answered.</summary>
    public static void RequestPermission(AndroidPermission permission, Action<PermissionResult>? callback)
    {
        // Stored before the call because the phone may answer within it, as the default
        // RequestPermission of IKrPhone does; stored afterwards, that answer would reach the
        // previous callback or none.
        PermissionRequestCallback = callback;
        NativeBridge.Phone.RequestPermission(GetPermissionString(permission), PermissionRequestCallbackInternal);
    }

    public static bool ShouldShowRequestPermissionRationale(AndroidPermission permission)
    {
        bool answer = NativeBridge.Phone.ShouldExplain(GetPermissionString(permission));
        Log.Info("ShouldShowRequestPermissionRationale: " + answer);
        return answer;
    }

    public static void OpenSettings() => NativeBridge.Phone.OpenSettings();

    private static void PermissionRequestCallbackInternal(string message)
    {
        Log.Info("Callback with message: " + message);
        // A null callback is skipped. Text other than the two constants becomes Undefined, so a
        // caller that tests only for Denied would miss it.
        PermissionRequestCallback?.Invoke(message switch
        {
            PERMISSION_GRANTED => PermissionResult.Granted,
            PERMISSION_DENIED => PermissionResult.Denied,
            _ => PermissionResult.Undefined,
        });
    }
}
