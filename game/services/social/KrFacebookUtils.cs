using System.Globalization;
using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>Keeps pictures, with their description, where the player can find them, and posts them if there is a network.</summary>
public static class KrFacebookUtils
{
    private static readonly string[] readPermissions = ["public_profile", "user_friends"];
    private static readonly string[] publishPermissions = ["manage_pages", "publish_pages"];

    public static string PicturesFolder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify),
            "Groundwork");

    /// <summary>Gives the path of the picture, or null when it could not be written.</summary>
    public static string? UploadScreenshot(Texture screenshot, string description)
    {
        string path = Path.Combine(PicturesFolder, $"{DateTime.Now:yyyy-MM-dd HH-mm-ss}.png");
        try
        {
            Directory.CreateDirectory(PicturesFolder);
            byte[] picture = TexturePng.Encode(screenshot);
            File.WriteAllBytes(path, picture);
            if (description.Length > 0) File.WriteAllText(Path.ChangeExtension(path, ".txt"), description);
            Post(picture, description);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, path);
            return null;
        }
    }

    // Shares pictures on the social network, where there is one and the player is logged in.

    public static IKrSocialNetwork Network { get; set; } = new NoNetwork();

    public static bool IsConnected => Network.UserId.Length > 0;

    public static bool HasPublishPermissions => IsConnected && publishPermissions.All(Network.Permissions.Contains);

    /// <summary>Takes the network that is configured.</summary>
    public static void Initialize()
    {
        if (ServiceSettings.Get("social", "folder") is not { Length: > 0 } folder) return;
        Network = new FolderSocialNetwork(folder);
        KrFacebookAnalytics.Send = Network.LogEvent;
        KrAdministration.FacebookEnabled = true;
        ReportActivation();
    }

    /// <summary>The player has started the game, or come back to it.</summary>
    public static void ReportActivation()
    {
        if (KrAdministration.FacebookEnabled) KrFacebookAnalytics.LogEvent("activated_app");
    }

    public static void ShowLoginDialog(Action<bool> callback) => LogIn(readPermissions, () => callback(IsConnected));

    public static void ShowPublishPermissionDialog(Action<bool> callback) =>
        LogIn(publishPermissions, () =>
        {
            Log.Info(HasPublishPermissions ? "USer has publish actions granted." : "User does not has publish actions granted.");
            callback(HasPublishPermissions);
        });

    /// <param name="loggedOut">Runs when the player has agreed.</param>
    public static void LogOut(Action? loggedOut = null)
    {
        if (!IsConnected) return;
        KrUIWindowController.ShowConfirmWindow(KrText.message_logoutHeader, KrText.message_logoutText, () =>
        {
            Network.LogOut();
            loggedOut?.Invoke();
        }, null, KrText.message_logoutButton.Translate(), KrText.cancel.Translate());
    }

    public static string ToCommaSeparateList(IEnumerable<string>? items) => string.Join(',', items ?? []);

    /// <summary>Asks for the permission to publish where it is missing.</summary>
    private static void Post(byte[] picture, string message)
    {
        if (!KrAdministration.FacebookEnabled) return;
        if (!HasPublishPermissions)
        {
            ShowPublishPermissionDialog(isAllowed =>
            {
                if (isAllowed) Post(picture, message);
            });
            return;
        }
        string name = $"Dorvex2_{DateTime.Now.ToString("yyyy-MM-dd_HH-mm", CultureInfo.InvariantCulture)}.png";
        Log.Info($"Uploading screenshot:{name}with size: {picture.Length}byte."); // what the player writes would go out with error reports
        Network.Post("me/photos", name, picture, message, static error =>
        {
            Log.Info("[FBShare][Raw Result]: " + error);
            Log.Info(error.Length == 0 ? "[FBShare][Result]: No Error." : "[FBShare][Result]: Error: " + error);
        });
    }

    private static void LogIn(string[] permissions, Action answered)
    {
        if (!KrAdministration.FacebookEnabled) return;
        Network.LogIn(permissions, error =>
        {
            Log.Info("LoginCallback");
            if (error.Length > 0) Log.Error(error);
            Log.Info(IsConnected
                ? $"Logged in\nGranted Permissions: {ToCommaSeparateList(Network.Permissions)}"
                : "Not Logged In");
            answered();
        });
    }

    private sealed class NoNetwork : IKrSocialNetwork;
}
