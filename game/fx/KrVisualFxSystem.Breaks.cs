using System.Collections;
using Kr.Sound;
using Kr.TrafficSystem;

namespace Kr.VisualFx;

// Times at which the clock runs faster: a coffee break, and the night for which fireworks wait.
public partial class KrVisualFxSystem
{
    private const float BreakPace = 0.15f, MorningPace = 0.59f;
    private const double LateEvening = 0.9, AlmostMidnight = 0.9999;

    private Routine? timelapseRoutine;

    /// <summary>The clock stops at midnight instead of beginning a new day.</summary>
    private bool fadeDaytimeRoutienRunning;

    /// <summary>There were birds before the time-lapse.</summary>
    private bool hadBirds;

    public bool IsTimelapse { get; private set; }

    /// <summary>The day races on for some seconds while the player rests.</summary>
    public void CoffeeBreak()
    {
        KrAchievementManager.IncreaseAchievement(KrAchievements.CoffeeTime, 1);
        StartTimelapse(FadeCoffeeBreak());
    }

    public void StartFadeNightandBack(float duration) => StartTimelapse(FadeNightandBack(duration));

    /// <summary>One at a time: a new one takes over from wherever the last has got.</summary>
    private void StartTimelapse(IEnumerator course)
    {
        EndTimelapse();
        IsTimelapse = true;
        hadBirds = Boids.Active;
        Boids.Active = false; // they would dart about
        timelapseRoutine = StartRoutine(course);
    }

    /// <summary>Brings the clock back to its usual pace, also in the middle of a time-lapse.</summary>
    private void EndTimelapse()
    {
        timelapseRoutine?.Stop();
        timelapseRoutine = null;
        if (IsTimelapse) Boids.Active = hadBirds;
        IsTimelapse = false;
        fadeDaytimeRoutienRunning = false;
        dayTimeStep = defaultTimeStep;
    }

    private IEnumerator FadeCoffeeBreak()
    {
        KrSoundManager.PlayUISound(KrUISoundId.MAP_ZOOM_OUT);
        yield return SlowDown(BreakPace);
        EndTimelapse();
    }

    /// <summary>Races to midnight, stays there for some seconds, and goes on into the morning.</summary>
    private IEnumerator FadeNightandBack(float waitForSeconds)
    {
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
        EndTimelapse();
    }

    /// <summary>From the pace of a time-lapse back to that of the game.</summary>
    private IEnumerator SlowDown(float pace)
    {
        for (float t = 0; t < 1;)
        {
            if (!KrAdministration.GamePaused) t += Clock.UnscaledDelta * pace; // a look at the map must not leave the player in the night
            dayTimeStep = float.Lerp(timelapseTimeStep, defaultTimeStep, KrMath.EaseInOutQuad(MathF.Min(t, 1)));
            nightWithoutLights = false;
            yield return null;
        }
    }
}
