using Kr.Shading;

namespace Kr.VisualFx;

// The colours of the hour, and how bad weather greys them.
public partial class KrVisualFxSystem
{
    private static readonly Color LUMINANCE_CONSATNTS = new(0.3f, 0.59f, 0.11f);

    /// <summary>Colours of the hours, in rising order of their times from 0 to 1.</summary>
    public LightingCols[] timeLightSettings = [];

    public Color badWeatherFogColor = new(0.5f, 0.5f, 0.5f), badWatherAmbientLightDay = new(0.5f, 0.5f, 0.5f),
        badWatherAmbientLightNight = new(0.5f, 0.5f, 0.5f), badWatherClouds = new(0.5f, 0.5f, 0.5f);

    public float minFogDensity = 0.001f, maxFogDensity = 0.025f;

    /// <summary>Share of their light that clouds keep back when it rains hardest.</summary>
    private const float DarkerInRain = 0.4f;

    private float shadowIntensity = 1, dayNightFader = 1;
    private double lightDirectionTimer;

    /// <summary>How much day it is: 0 while the sun is below the horizon, up to 1.</summary>
    public float DayNightFader => dayNightFader;

    /// <summary>The light of the map.</summary>
    public LightingCols GetDayTimeLightColors => timeLightSettings.Length > 2 ? timeLightSettings[2] : new();

    public void SetDaMood(float lightSetting)
    {
        if (timeLightSettings.Length < 2) return;
        Vector3 light = default;
        int i = FindMood(lightSetting);
        if (i >= 0)
        {
            LightingCols a = timeLightSettings[i], b = timeLightSettings[i + 1];
            float t = KrMath.InverseLerp(a.time, b.time, lightSetting);
            light = Vector3.Lerp(a.lightDirection, b.lightDirection, t);
            MixAir(a, b, t);
            MixSky(a, b, t);
            MixSunlight(a, b, t);
        }
        if (KrQualitySettings.Shadow) light = CrossMidnight(light);
        SunLight? sun = SunLight.Current;
        if (!sun || !IsTimelapse && !fireworks.IsFlashing && Clock.Now < lightDirectionTimer) return;
        sun.Transform.Rotation = Turn.Euler(light);
        lightDirectionTimer = Clock.Now + 1;
    }

    /// <summary>Greys a colour: 0 leaves it, 1 takes all colour out.</summary>
    public static void DeSaturate(ref Color color, float k)
    {
        float grey = LUMINANCE_CONSATNTS.R * color.R + LUMINANCE_CONSATNTS.G * color.G + LUMINANCE_CONSATNTS.B * color.B;
        color = Color.Mix(color, new(grey, grey, grey, color.A), k);
    }

    /// <summary>Index of the settings before this one, or -1.</summary>
    private int FindMood(float lightSetting)
    {
        for (int i = 0; i < timeLightSettings.Length - 1; i++)
            if (timeLightSettings[i].time <= lightSetting && lightSetting <= timeLightSettings[i + 1].time) return i;
        return -1;
    }

    private void MixAir(LightingCols a, LightingCols b, float t)
    {
        float haze = haziness.intensity;
        ambientColor = Color.Mix(Color.Mix(a.ambientLight, b.ambientLight, t),
            Color.Mix(badWatherAmbientLightNight, badWatherAmbientLightDay, dayNightFader), haze);
        fogColor = Color.Mix(Color.Mix(a.fogColor, b.fogColor, t),
            Color.Mix(Color.Black, badWeatherFogColor, 0.3f + 0.7f * dayNightFader), haze);
        fogDensity = float.Lerp(minFogDensity, maxFogDensity, haziness.IntensitySquared);
        fogGroundDensityAdd = float.Lerp(a.additiveGroundFogDensity, b.additiveGroundFogDensity, t);
        fogGroundDensity = fogDensity + fogGroundDensityAdd;
        fogHeight = float.Lerp(a.fogHeight, b.fogHeight, t) + haze * 200;
    }

    private void MixSky(LightingCols a, LightingCols b, float t)
    {
        ShaderValues sky = Sky.Values;
        sky.Set(KrShaderIdCache._SkyColor1, Color.Mix(a.topSkyColor, b.topSkyColor, t));
        sky.Set(KrShaderIdCache._SkyColor2, Color.Mix(a.horizonColor, b.horizonColor, t));
        sky.Set(KrShaderIdCache._SunColor, Color.Mix(a.sunColor, b.sunColor, t));
        sky.Set(KrShaderIdCache._SkyExponent1, float.Lerp(a.skyExponent, b.skyExponent, t));
        sky.Set(KrShaderIdCache._SunIntensity, float.Lerp(a.sunSize, b.sunSize, t));
        Color grey = Color.Mix(Color.Black, badWatherClouds, (0.6f + 0.4f * dayNightFader) * (1 - DarkerInRain * rain.intensity));
        float greyed = MathF.Max(haziness.IntensitySquared, rain.intensity);
        sky.Set(KrShaderIdCache._CloudsColorFront,
            Color.Mix(Color.Mix(a.cloudsSunColor, b.cloudsSunColor, t), grey, greyed));
        sky.Set(KrShaderIdCache._CloudsColorBack,
            Color.Mix(Color.Mix(a.cloudsBackColor, b.cloudsBackColor, t), grey, greyed));
    }

    private void MixSunlight(LightingCols a, LightingCols b, float t)
    {
        Color light = Color.Mix(a.directionalLight, b.directionalLight, t);
        DeSaturate(ref light, haziness.intensity);
        light = Color.Mix(light, badWatherAmbientLightNight, haziness.IntensitySquared);
        // A closed cover of clouds leaves little more than its own light. At night that would be too little to see one's own machine.
        SunLight? sun = SunLight.Current;
        if (sun)
        {
            sun.Color = light;
            sun.Strength = 1 - float.Lerp(0.35f, 0.88f, dayNightFader) * KrMath.InverseLerp(0.65f, 0.95f, clouds.intensity);
        }

        Vector3 visible = Vector3.Lerp(a.sunDirection, b.sunDirection, t);
        sunWay = Vector3.Transform(Vector3.UnitZ, Turn.Euler(visible));
        Sky.Values.Set(KrShaderIdCache._SunPos, new Vector4(sunWay, 0));
        dayNightFader = Math.Clamp((visible.X + 3) / 10, 0, 1);
        shadowIntensity = MathF.Min(1.2f - haziness.IntensitySquared, float.Lerp(0.3f, 1, dayNightFader));
    }

    /// <summary>At midnight the moon leaps back: its shadows fade out before and come back after.</summary>
    private Vector3 CrossMidnight(Vector3 light)
    {
        shadowIntensity *= MathF.Min(KrMath.InverseLerp(0.985f, 0.98f, dayTime), KrMath.InverseLerp(0, 0.005f, dayTime));
        float end = KrMath.InverseLerp(0.985f, 1, dayTime);
        return end > 0.001f ? Vector3.Lerp(light, timeLightSettings[0].lightDirection, end) : light;
    }
}
