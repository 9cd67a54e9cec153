using System.Collections;
using static Kr.KrAndroidPermissions;

namespace Kr;

// On a phone the player must allow the game to keep its content in the storage. Elsewhere nobody is asked.
public sealed partial class KrSceneLoader
{
    private const AndroidPermission Storage = AndroidPermission.WRITE_EXTERNAL_STORAGE;

    /// <summary>Without the permission there is no content, and the game ends.</summary>
    internal IEnumerator CheckPermissionAndStart()
    {
        if (HasPermission(Storage)) Log.Info("WRITE_EXTERNAL_STORAGE is already permitted. Checking obb.");
        else
        {
            Desktop.Ask(permissionHeader, permissionsDescription, Okay);
            yield return RequestPermission();
        }
        if (App.IsQuitting) yield break;
        KrActivityIndicator.StartActivityIndicator();
        yield return CheckOBB();
    }

    private static IEnumerator RequestPermission()
    {
        PermissionResult? answer = null;
        KrAndroidPermissions.RequestPermission(Storage, result => answer = result);
        while (answer is null) yield return null;
        if (answer == PermissionResult.Granted) Log.Info("WRITE_EXTERNAL_STORAGE is permitted NOW!!");
        else LeaveWithoutPermission();
    }

    /// <summary>Whoever has refused for good can change that in the system's settings only.</summary>
    private static void LeaveWithoutPermission()
    {
        bool isAskedAgain = ShouldShowRequestPermissionRationale(Storage);
        if (isAskedAgain) Desktop.Ask(permissionHeader, permissionsDeniedText, Okay);
        bool wantsSettings = !isAskedAgain && Desktop.Ask(permissionHeader, permissionsBlockedText, Close, Settings) == 1;
        App.Quit();
        if (wantsSettings) OpenSettings();
    }
}
