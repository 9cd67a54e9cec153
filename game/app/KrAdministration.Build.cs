namespace Kr;

// What kind of build this is, as the main scene and the command line say. Most are for the makers of the game.
public partial class KrAdministration
{
    public bool isDevBuild = LaunchOptions.Current.IsDevelopmentBuild;
    public bool isClosedBeta, isCommunityBuild, isGamesComBuild, isFacebookEnabled;

    /// <summary>Errors are reported to the service that the services' settings name, also by players' builds.</summary>
    public bool errorReporterEnabled = ServiceSettings.Get("errorreports", "url").Length > 0;

    /// <summary>Development builds can report to the tracker that the services' settings name.</summary>
    public bool isMantisEnabled = ServiceSettings.Get("tracker", "url").Length > 0;
    public bool pushNotificationsEnabled = true;

    /// <summary>A free camera for recordings.</summary>
    public bool captureMode = LaunchOptions.Current.IsForRecordings, captureModeUseController = LaunchOptions.Current.IsForRecordings;
    public bool pauseOnException, didAutoSyncProfiles;

    /// <summary>Each release raises it, here and nowhere else: with another number the game fetches or unpacks its content anew.</summary>
    public const string BUILD_NUMBER = "0.001";

    public string versionNumber = "0.1";

    public static string buildNumber => BUILD_NUMBER;

    /// <summary>The test track takes the place of the world.</summary>
    public bool loadTestTrack = LaunchOptions.Current.LoadsTestTrack;

    /// <summary>Saved machines come to the test track too.</summary>
    [Unused] public bool restoreMachinesOnTestTrack;

    [Unused] public bool skipProfileAutoSave, autoUnlockSites, debugShader;

    /// <summary>Machines can be entered and switched without their usual checks.</summary>
    public bool ignoreFunctionSwitch;

    /// <summary>Parts of machines move in any order.</summary>
    [Unused] public bool ignoreMovementComponentRules;

    public static bool DevelopmentBuild { get => Instance && Instance.isDevBuild; set => Instance.isDevBuild = value; }

    public static bool ClosedBeta { get => Instance && Instance.isClosedBeta; set => Instance.isClosedBeta = value; }

    public static bool CommunityBuild { get => Instance && Instance.isCommunityBuild; set => Instance.isCommunityBuild = value; }

    /// <summary>Made for trade fairs: nothing is ever saved.</summary>
    public static bool GamesComBuild { get => Instance && Instance.isGamesComBuild; set => Instance.isGamesComBuild = value; }

    public static bool MantisEnabled
    {
        get => !ClosedBeta && DevelopmentBuild && Instance.isMantisEnabled;
        set => Instance.isMantisEnabled = value;
    }

    public static bool ErrorReporterEnabled
    {
        get => Instance && Instance.errorReporterEnabled;
        set => Instance.errorReporterEnabled = value;
    }

    public static bool FacebookEnabled
    {
        get => !ClosedBeta && KrAnalytics.trackingEnabled && Instance && Instance.isFacebookEnabled;
        set => Instance.isFacebookEnabled = value;
    }

    public static bool PushNotificationsEnabled
    {
        get => Instance && Instance.pushNotificationsEnabled;
        set => Instance.pushNotificationsEnabled = value;
    }

    /// <summary>Games consoles have neither touch screen nor mouse.</summary>
    public static bool IsConsole => LaunchOptions.Current.IsConsole;

    public static bool IsCaptureMode => Instance && Instance.captureMode;

    public static bool UseCaptureModeController => Instance && Instance.captureModeUseController;

    public static bool PauseOnException { get => Instance && Instance.pauseOnException; set => Instance.pauseOnException = value; }

    /// <summary>The saved games in the cloud have been fetched since the program started.</summary>
    public static bool DidAutoSyncProfiles { get => Instance && Instance.didAutoSyncProfiles; set => Instance.didAutoSyncProfiles = value; }

    public static string GameVersion => Instance ? $"{Instance.versionNumber}.{buildNumber}" : "";
}
