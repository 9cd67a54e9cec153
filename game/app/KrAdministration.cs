using System.Collections;
using System.Text;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>Starts the game's services, loads and leaves games, saves them, and knows what the game is doing now.</summary>
public partial class KrAdministration : KrManager<KrAdministration>
{
    /// <summary>Collects what the player must know about a saved game that could not be restored completely.</summary>
    private StringBuilder restoreErrorQueue = new();

    /// <summary>A desktop computer has the power for 60 frames a second and for the finer parts of the picture.</summary>
    public static bool IsDesktop => Device.Kind == DeviceKind.Desktop;

    public override IEnumerator Init()
    {
        allManagersInitializedCallback += OnAllManagersInitialized; // first: whatever fails below, there is a menu
        KrTextManager.Init(force: true);
        if (KrPlayerPrefs.GetInt("resetloca") == 1)
        {
            KrTextManager.ResetPersistentLoca();
            KrPlayerPrefs.SetInt("resetloca", 0);
        }
        KrTextManager.CheckForUpdate();
        KrBilling.PrepareBilling();
        KrBilling.RequestBillingProducts();
        KrLiveValues.Initialize();
        KrFirebase.RegisterGameEvents();
        KrFacebookUtils.Initialize();
        if (KrAnalytics.trackingEnabled) KrAnalytics.Initialize();
        if (ClosedBeta || DevelopmentBuild || ErrorReporterEnabled) KrErrorReporter.Init();
        KrFileManager.Init();
        Log.Info(KrDeviceSpecs.GetString(withColor: false));
        Console.WriteLine("Version: " + GameVersion);
        KrProfileManager.Init();
        ReadRateAnswers();
        CurrentState &= ~State.Loading;
        yield return null;
        KrQualitySettings.LoadSettings();
        KrAutoQuality.RequestQuality();
        yield return null;
    }

    private static void OnAllManagersInitialized()
    {
        KrActivityIndicator.StopActivityIndicator();
        KrQualitySettings.ApplySettings();
        KrUIManager.ShowProfileSelection();
        if (LaunchOptions.Current.Message.Length > 0) Instance.OnNativeMessage(LaunchOptions.Current.Message);
    }

    public override IEnumerator SetInitialValues()
    {
        GameRestarting = false;
        RegisterForUpdateEvent(OnUpdate);
        KrGameSettings.SetToDefault();
        restoreErrorQueue = new StringBuilder();
        yield return null;
        bool isFast = IsConsole || IsCaptureMode || IsDesktop;
        Display.FrameRate = isFast ? FullFrameRate : SavingFrameRate;
        if (!isFast) Display.IsSynchronised = false;
    }

    protected override void OnDestroy() => KrFileManager.DeInit();
}
