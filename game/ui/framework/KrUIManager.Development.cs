using System.Globalization;

namespace Kr.UI;

// What only developers see: their menu, the frame rate, where the camera is.
public partial class KrUIManager
{
    private const int FramesBetweenLabels = 30;
    private const float TileSize = 150;

    /// <summary>Lines a second by which the right stick scrolls the developers' lists.</summary>
    public float ControllerScrollSpeed = 20;

    /// <summary>The frame rate is shown.</summary>
    public bool frameCounterActive;

    public KrUIDebugMenu? menuDebug;

    private KrUIDebugInfo? debugInfo;
    private KrUIPerformanceDebugger? uiDebugger;
    private SceneObject? uiDebuggerObject;
    private float frameDeltaTime;
    private int frameCount;

    /// <summary>Tells developers of colours and errors. It is made when it is first needed.</summary>
    public KrUIDebugInfo DebugInfo
    {
        get
        {
            if (!debugInfo) debugInfo = Create(new KrUIPlatformPrefab<KrUIDebugInfo>(KrUIDebugInfo.Create));
            return debugInfo!;
        }
    }

    /// <summary>For a development build, or when a build becomes one while it runs.</summary>
    public void EnableDebugSettings(bool debug, bool enableVersionLabel)
    {
        if (!debug)
        {
            if (menuDebug) menuDebug.Object.Destroy();
            menuDebug = null;
            return;
        }
        if (!menuDebug) CreateDebugMenu();
        if (uiDebugger is null) StartMeasuring();
        hudController.ShowDevelopmentLabels(enableVersionLabel);
        if (!enableVersionLabel) return;
        windowController.labelVersion.Object.SetActive(true);
        windowController.missionInfoLabel.Object.SetActive(true);
        if (Mission.KrMissionManager.Instance) Mission.KrMissionManager.Instance.UpdateDebugLabel();
    }

    /// <summary>On the gamepad, A held down turns the map button and the left stick into ways to the developers' menu.</summary>
    private bool IsDebugMenuAsked => menuDebug && KrAdministration.DevelopmentBuild && !KrAdministration.MapActive
        && KrInputManager.VirtualInput.GetButton(KrInputManager.InputData.BUTTON_A);

    public void OnControllerButtonStickLeft(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Down && CanLeaveForeground && !KrAdministration.MenuActive && IsDebugMenuAsked)
            menuDebug!.OpenMenu(KrUIMenu.MenuParams.Default);
    }

    private void CreateDebugMenu()
    {
        menuDebug = Create(new KrUIPlatformPrefab<KrUIDebugMenu>(KrUIDebugMenu.Create));
        menuDebug.Init();
        ResetDebugMenu();
    }

    /// <summary>Tells the developers' menu, if there is one.</summary>
    internal static void ShowError(string message)
    {
        if (Instance && Instance.menuDebug) Instance.menuDebug.SetErrorActive(true, message);
    }

    private void ResetDebugMenu()
    {
        if (!menuDebug) return;
        menuDebug.SetErrorActive(false, "");
        if (menuDebug.IsOpen) menuDebug.CloseMenu(enableHUD: false);
        else menuDebug.Object.SetActive(false);
    }

    private void StartMeasuring()
    {
        uiDebuggerObject = new SceneObject("KrPerformanceDebugger") { KeepAcrossScenes = true };
        uiDebugger = new();
        KeepMeasuring();
        RegisterForUpdateEvent(DebugUpdate);
    }

    /// <summary>A restart of the game ends all of the manager's routines.</summary>
    private void KeepMeasuring()
    {
        if (uiDebugger is null) return;
        StartRoutine(uiDebugger.UpdateFPSCounter());
        StartRoutine(uiDebugger.UpdateMemoryCounter());
    }

    public void ToggleUIDebugger(bool enable)
    {
        if (!uiDebuggerObject) return;
        uiDebuggerObject.SetActive(enable);
        KrUIPerformanceDebugger.active = enable;
        if (hudController && hudController.labelPerformanceDebugger) hudController.labelPerformanceDebugger.Object.SetActive(enable);
    }

    private void DebugUpdate()
    {
        if (frameCounterActive) frameDeltaTime += (Display.PictureTime - frameDeltaTime) * 0.1f;
        uiDebugger!.RefreshGUI();
        if (frameCount <= FramesBetweenLabels)
        {
            frameCount++;
            return;
        }
        frameCount = 0;
        if (frameCounterActive && frameDeltaTime > 0)
            windowController.labelFPS.Content = ((int)(1 / frameDeltaTime)).ToString(CultureInfo.InvariantCulture);
        windowController.labelLiveValuesTimeStamp.Content = KrLiveValues.TimeStamp is { } came ? $"Live values: {came:g}" : "";
        hudController.labelScreenResolution.Content =
            $"{Display.Width}x{Display.Height}({KrDeviceSpecs.screenWidth}x{KrDeviceSpecs.screenHeight})";
        Camera? camera = KrCameraManager.CurrentCamera;
        if (camera) hudController.labelPlayerPosition.Content = WritePosition(camera.Transform.Position);
    }

    /// <summary>In whole metres, and the tile of the world.</summary>
    internal static string WritePosition(Vector3 at) =>
        $"X: {(int)at.X} Z: {(int)at.Z} ({(int)MathF.Floor(at.X / TileSize)}/{(int)MathF.Floor(at.Z / TileSize)})";
}
