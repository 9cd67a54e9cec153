using System.Collections;
using Kr.Localization;
using Kr.UI;
using Kr.VisualFx;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.MachineSystem;

/// <summary>Whoever drives in the dark without head lamps is told how to switch them on. Doing so until dawn is an achievement.</summary>
internal sealed class DarkDriving
{
    /// <summary>Seconds for which a driver without lights reads how to switch them on.</summary>
    private const int HintTime = 6, HintID = -63;

    /// <summary>Seconds at the wheel in the dark until he is told. Behind a black view a film may be on its way.</summary>
    private const float HintDelay = 3;

    private Routine? hint;

    private static bool IsWithoutLights => KrMachineManager.CurrentMachine is { HasLightsWrapper: true } machine
        && !machine.LightsWrapper!.LightIsEnabled(KrVehicleLights.MainLights);

    public void OnDaytimeChange(DayOrNight now)
    {
        hint?.Stop();
        if (now == DayOrNight.Night) BeginNight(KrVisualFxSystem.Instance);
        else EndNight();
    }

    private void BeginNight(KrVisualFxSystem sky)
    {
        if (!KrVisualFxSystem.setDayTimeCalled) KrVisualFxSystem.nightWithoutLights = IsWithoutLights;
        if (!sky.IsTimelapse && KrAdministration.GameRunning && IsWithoutLights) hint = sky.StartRoutine(TellOfLights());
    }

    private static void EndNight()
    {
        if (KrVisualFxSystem.nightWithoutLights) KrAchievementManager.IncreaseAchievement(KrAchievements.NightWithoutLights, 1);
        KrVisualFxSystem.nightWithoutLights = false;
    }

    private static IEnumerator TellOfLights()
    {
        for (double begin = Clock.Now; Clock.Now < begin + HintDelay;)
        {
            if (KrAdministration.CinematicActive || KrUIWindowController.IsBlack) begin = Clock.Now;
            yield return null;
        }
        if (IsWithoutLights) KrUIWindowController.ShowMessageWindow(KrText.hint_headlights, HintTime, HintID);
    }
}
