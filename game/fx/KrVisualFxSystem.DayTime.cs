using System.Collections;
using Kr.Shading;

namespace Kr.VisualFx;

// The time of day, from 0 at midnight to 1 at the next, and who has to know when it gets dark.
public partial class KrVisualFxSystem
{
    public const float TIME_DAWN = 0.19f, TIME_NOON = 0.5f, TIME_DUSK = 0.77f, TIME_TWILIGHT = 0;

    /// <summary>Rain from which on lamps are lit by day, and below which they go out again: later, or they would flicker.</summary>
    private const float GloomyRain = 0.3f, BrighterRain = 0.1f;

    /// <summary>Groups of windows that are lit on a gloomy day.</summary>
    private const int WindowsInRain = 3;

    /// <summary>The player's head lamps have been off since dusk.</summary>
    public static bool nightWithoutLights;

    /// <summary>The clock was set since the last dusk or dawn.</summary>
    public static bool setDayTimeCalled;

    // Groups of windows that light up together: a product of their numbers says which.
    private static readonly int[] lightCodes = [2, 3, 5, 7, 11, 17, 19, 23, 29];

    public bool animateDayTime;

    /// <summary>Turns the time of day into the light setting, for which the colours are made: 0.5 is noon, 0 and 1 are midnight.</summary>
    public Curve dayTimeCurve = new();

    public float lightSetting = 0.5f;

    /// <summary>It is day between these light settings.</summary>
    public float minDayLightValue = 0.1f, maxDayLightValue = 0.9f;

    /// <summary>Days that pass in a second.</summary>
    public float dayTimeStep = 0.0006f, timelapseTimeStep = 0.2f;

    /// <summary>Windows that are lit, from none to 5 groups, over the light setting.</summary>
    public Curve cityLightsAmount = new();

    private readonly HashSet<Action<DayOrNight>> dayTimeListeners = [];
    private float dayTime = 0.35f, defaultTimeStep = 0.0006f;
    private DayOrNight lastIsDay = DayOrNight.Day;
    private bool isGloomy, wereLampsLit;
    private int cityLightsInput = 1;

    public DayOrNight IsDayOrNight => IsDay ? DayOrNight.Day : DayOrNight.Night;

    internal bool IsDay => minDayLightValue < lightSetting && lightSetting < maxDayLightValue;

    /// <summary>Street lamps, shop windows, signs and the head lamps of cars are on: at night, and below dark rain clouds.</summary>
    public bool AreLampsLit => !IsDay || isGloomy;

    public bool AnimateDayTime { get => animateDayTime; set => animateDayTime = value; }

    /// <summary>Setting it leaves the next dusk out of the achievement for a night without lights.</summary>
    public float CurrentDaytime
    {
        get => dayTime;
        set
        {
            dayTime = value;
            nightWithoutLights = false;
            setDayTimeCalled = true;
        }
    }

    public void SetDaytime(KrPartOfTheDay part, bool instant)
    {
        nightWithoutLights = false;
        if (part == KrPartOfTheDay.Dawn) SetDaytime(TIME_DAWN, instant);
        else if (part == KrPartOfTheDay.Noon) SetDaytime(TIME_NOON, instant);
        else if (part == KrPartOfTheDay.Dusk) SetDaytime(TIME_DUSK, instant);
        else if (part == KrPartOfTheDay.Twilight) SetDaytime(TIME_TWILIGHT, instant);
    }

    /// <summary>Sets the time of day at once, or lets the day run there quickly.</summary>
    public void SetDaytime(float daytime, bool instant)
    {
        nightWithoutLights = false;
        EndTimelapse();
        daytime = Math.Clamp(daytime, 0, 1);
        if (!instant)
        {
            StartTimelapse(FadeDaytime(daytime));
            return;
        }
        dayTime = daytime;
        nextLightSwitch = 0; // the windows of another hour are lit
    }

    /// <summary>The clock only runs forward, through midnight if need be. It counts the way, for the hour itself can be skipped.</summary>
    private IEnumerator FadeDaytime(float daytime)
    {
        dayTimeStep = timelapseTimeStep;
        float left = daytime - dayTime, last = dayTime;
        if (left < 0) left++;
        while (left > 1e-5f)
        {
            nightWithoutLights = false;
            yield return null;
            left -= dayTime < last ? dayTime - last + 1 : dayTime - last;
            last = dayTime;
        }
        EndTimelapse();
    }

    /// <summary>The listener is told Day or Night whenever it changes, until the next restart.</summary>
    public void RegisterForDaytimeChange(Action<DayOrNight> callback) => dayTimeListeners.Add(callback);

    public void UnRegisterFromDaytimeChange(Action<DayOrNight> callback) => dayTimeListeners.Remove(callback);

    private void AdvanceDayTime(float time)
    {
        dayTime += time * dayTimeStep;
        if (dayTime >= 1 && !fadeDaytimeRoutienRunning) dayTime = 0;
    }

    private void EvaluateDaylight()
    {
        lightSetting = dayTimeCurve.Evaluate(dayTime);
        if (IsDayOrNight != lastIsDay)
        {
            lastIsDay = IsDayOrNight;
            OnDayTimeChange();
        }
        isGloomy = rain.intensity > (isGloomy ? BrighterRain : GloomyRain);
        if (AreLampsLit != wereLampsLit) SwitchLamps();
    }

    private void SwitchLamps()
    {
        wereLampsLit = AreLampsLit;
        tileEffects.SwitchNightLamps();
        TrafficSystem.KrTrafficSystemManager.SetAllVehicleFrontLights(AreLampsLit);
        nextLightSwitch = 0;
    }

    public void OnDayTimeChange()
    {
        foreach (Action<DayOrNight> listener in dayTimeListeners)
        {
            try { listener(IsDayOrNight); }
            catch (Exception e) { Log.Exception(e); }
        }
        ShaderGlobals.Values.Set(KrStandardShader.minimapColorInverseId, IsDay ? 0 : 1);
        setDayTimeCalled = false;
        nextLightSwitch = 0;
    }

    public void UpdateCityLights()
    {
        cityLightsInput = 1;
        if (dayTime is < TIME_DAWN or > TIME_DUSK) SetCityLightsAmount((int)cityLightsAmount.Evaluate(lightSetting));
        else if (isGloomy) SetCityLightsAmount(WindowsInRain);
        if (AreLampsLit) cityLightsInput *= 29;
    }

    /// <summary>The first three groups always light up in this order, the last two are now this one, now that.</summary>
    public void SetCityLightsAmount(int amount)
    {
        int last = amount > 3 && rnd.Next(20) > 10 ? 2 : 3;
        for (int i = 0; i < Math.Clamp(amount, 1, 5); i++)
            cityLightsInput *= amount >= 4 && i >= 3 ? last : lightCodes[4 - i];
    }
}
