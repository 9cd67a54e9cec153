using System.Collections;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// What is looked after in each frame: pace, played time, automatic saves.
public partial class KrAdministration
{
    private const int FullFrameRate = 60, SavingFrameRate = 30;
    private const float BATTERY_CHECK_INTERVAL = 10, LowBattery = 0.3f, updateInterval = 0.25f;

    private float batteryStatusTimer, accum, timeleft = updateInterval;
    private int frames;

    /// <summary>Measured pictures a second.</summary>
    public static float FPS { get; set; }

    /// <summary>The log opens when the back button is let go while Y is held.</summary>
    private static bool IsConsoleAsked => KrInputManager.VirtualInput.GetButton(KrInputManager.InputData.BUTTON_Y)
        && KrInputManager.VirtualInput.GetButtonUp(KrInputManager.InputData.BUTTON_BACK);

    private void OnUpdate()
    {
        MeasureFrameRate();
        if (DevelopmentBuild && IsConsoleAsked) KrDebugConsoleUI.ToggleDebugConsoleUI(includeStacktrace: false);
        if (!GameStarted) return;
        KrProfileManager.ActiveProfile.UpdateTimeTracking();
        if (!skipProfileAutoSave && !GamesComBuild) UpdateTimer();
    }

    internal void MeasureFrameRate()
    {
        if (Display.PictureTime <= 0) return;
        timeleft -= Clock.UnscaledDelta;
        accum += Clock.Scale / Display.PictureTime;
        frames++;
        if (timeleft > 0) return;
        FPS = accum / frames;
        timeleft = updateInterval;
        accum = 0;
        frames = 0;
        KrDebug.fpsBuffer.Put((int)MathF.Round(FPS));
    }

    /// <summary>Half as many frames make a charge last longer.</summary>
    private static void AdjustToBatteryStatus()
    {
        int rate = FrameRateFor(Battery.Status, Battery.Level, IsDesktop);
        if (Display.FrameRate == rate) return;
        Display.FrameRate = rate;
        Log.Info($"[KrAdministration] Set target FPS to {rate}");
    }

    internal static int FrameRateFor(BatteryStatus status, float level, bool isDesktop)
    {
        if (level > -1 && level < LowBattery && (!isDesktop || status == BatteryStatus.Discharging)) return SavingFrameRate;
        return isDesktop || status is BatteryStatus.Charging or BatteryStatus.NotCharging or BatteryStatus.Full
            ? FullFrameRate
            : SavingFrameRate;
    }

    /// <summary>False when the game is in that state already: only whoever has paused it may go on with it.</summary>
    public static bool SetGamePaused(bool isPause)
    {
        if (GamePaused == isPause) return false;
        GamePaused = isPause;
        Clock.Scale = isPause ? 0 : 1;
        KrEvents.GamePaused.Fire(Instance, new KrGamePausedArgs(isPause));
        return true;
    }

    /// <summary>Ends after seconds that pass while the game is paused, too.</summary>
    public static IEnumerator WaitForRealSeconds(float seconds)
    {
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end - 1e-5;) yield return null;
    }
}
