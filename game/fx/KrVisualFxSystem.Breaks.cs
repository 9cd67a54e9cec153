using System.Collections;
using Kr.Sound;

namespace Kr.VisualFx;

// Times at which the clock runs faster: a coffee break, and the night for which fireworks wait.
public partial class KrVisualFxSystem
{
    private const float BreakPace = 0.15f, MorningPace = 0.59f;
    private const double LateEvening = 0.9, AlmostMidnight = 0.9999;

    /// <summary>The clock stops at midnight instead of beginning a new day.</summary>
    private bool fadeDaytimeRoutienRunning;

    /// <summary>The day races on for some seconds while the player rests.</summary>
    public void CoffeeBreak()
    {
        KrAchievementManager.IncreaseAchievement(KrAchievements.CoffeeTime, 1);
        EndTimelapse();
        timelapseRoutine = StartRoutine(FadeCoffeeBreak());
    }

    public IEnumerator FadeCoffeeBreak()
    {
        timelapse = true;
        KrSoundManager.PlayUISound(KrUISoundId.MAP_ZOOM_OUT);
        yield return SlowDown(BreakPace);
        timelapse = false;
    }

    public void StartFadeNightandBack(float duration)
    {
        EndTimelapse();
        timelapseRoutine = StartRoutine(FadeNightandBack(duration));
    }

    /// <summary>Races to midnight, stays there for some seconds, and goes on into the morning.</summary>
    public IEnumerator FadeNightandBack(float waitForSeconds)
    {
        timelapse = true;
        fadeDaytimeRoutienRunning = true;
        KrSoundManager.PlayUISound(KrUISoundId.MAP_ZOOM_OUT);
        while (dayTime < LateEvening)
        {
            dayTimeStep = timelapseTimeStep;
            nightWithoutLights = false;
            yield return null;
        }
        while (dayTime < AlmostMidnight)
        {
            dayTimeStep = timelapseTimeStep * KrMath.EaseOutSine((1 - dayTime) * 10);
            nightWithoutLights = false;
            yield return null;
        }
        dayTimeStep = 0;
        dayTime = 0;
        yield return Wait.Seconds(waitForSeconds);
        KrSoundManager.PlayUISound(KrUISoundId.MAP_ZOOM_IN);
        yield return SlowDown(MorningPace);
        fadeDaytimeRoutienRunning = false;
        timelapse = false;
    }

    /// <summary>From the pace of a time-lapse back to that of the game.</summary>
    private IEnumerator SlowDown(float pace)
    {
        for (float t = 0; t < 1;)
        {
            t += Clock.UnscaledDelta * pace;
            dayTimeStep = float.Lerp(timelapseTimeStep, defaultTimeStep, KrMath.EaseInOutQuad(MathF.Min(t, 1)));
            nightWithoutLights = false;
            yield return null;
        }
        dayTimeStep = defaultTimeStep;
    }
}
