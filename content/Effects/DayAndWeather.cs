using Kr.VisualFx;
using Cols = Kr.VisualFx.KrVisualFxSystem.LightingCols;

namespace Kr.Content.Effects;

/// <summary>How the day goes: where the sun stands, the moods of the hours, and the weather that comes over.</summary>
internal static class DayAndWeather
{
    /// <summary>
    /// In degrees. The sun is lower than in the light maps, but shines from the same side: across the streets, of which one side lies in
    /// the shade.
    /// </summary>
    private static readonly Vector3 noon = KrVisualFxSystem.bakingLightRotation with { X = 42 };

    /// <summary>Light setting at which the sky still glows from a sun that is below the horizon.</summary>
    private const float Glow = 0.088f;

    /// <summary>Degrees above the horizon at which the sun lingers at dawn and dusk: it still reaches over roofs and into yards.</summary>
    private const float LowSun = 8;

    /// <summary>Where the moon stands at midnight, and how low it is when it gives way.</summary>
    private static readonly Vector3 moon = new(42, 35, 0), eveningMoon = new(16, -30, 0), morningMoon = new(18, 95, 0);

    public static void Set(KrVisualFxSystem fx)
    {
        fx.minFogDensity = 0.0004f;   // clear air: hills are seen 5 km away
        // The sun hurries through the night, yet takes its time about rising and setting. Lamps are lit before it is gone.
        fx.dayTimeCurve = Curve.Lines((0, 0), (0.09f, 0.077f), (0.135f, Glow), (KrVisualFxSystem.TIME_DAWN, 0.1f),
            (KrVisualFxSystem.TIME_NOON, 0.5f), (0.755f, 0.9f),
            (KrVisualFxSystem.TIME_DUSK, 0.901f), (0.825f, 1 - Glow), (0.87f, 0.923f), (1, 1));
        fx.cityLightsAmount = Curve.Lines((0, 1), (0.05f, 2), (0.1f, 4), (0.5f, 0), (0.88f, 5), (0.95f, 4), (1, 1));
        fx.timeLightSettings =
        [
            Night(0, new(-45, -180, 0), moon),
            new()
            {
                time = 0.1f, sunDirection = new(LowSun, -95, 0), lightDirection = morningMoon,
                ambientLight = new(0.50f, 0.49f, 0.52f), additiveGroundFogDensity = 0.006f, fogHeight = 25, sunSize = 1.3f,
            },
            new()
            {
                time = 0.5f, sunDirection = noon, lightDirection = noon, additiveGroundFogDensity = 0.0004f,
                // The sun is strong against the light in the shade, which its reflections would brighten as well.
                directionalLight = new(1.12f, 1.10f, 1.03f), ambientLight = new(0.48f, 0.49f, 0.51f),
                cloudsSunColor = new(1.9f, 1.9f, 1.9f),
            },
            new()
            {
                time = 0.9f, sunDirection = new(LowSun, 88, 0), lightDirection = eveningMoon,
                ambientLight = new(0.54f, 0.51f, 0.46f), additiveGroundFogDensity = 0.002f, fogHeight = 40, sunSize = 1.3f,
            },
            new()
            {
                time = 1 - Glow, sunDirection = new(-4, 105, 0), lightDirection = Vector3.Lerp(eveningMoon, moon, 0.12f),
                ambientLight = new(0.53f, 0.49f, 0.55f), additiveGroundFogDensity = 0.002f, fogHeight = 35,
            },
            Night(1, new(-45, 180, 0), moon),
        ];
        fx.badWeatherFogColor = new(0.47f, 0.49f, 0.52f);
        fx.badWatherClouds = new(0.78f, 0.80f, 0.84f);
        fx.badWatherAmbientLightDay = new(0.52f, 0.53f, 0.55f);
        fx.badWatherAmbientLightNight = new(0.42f, 0.46f, 0.56f);
        fx.atmosphereSequences = [Fog(), Overcast(), Storm(), HeavyRain(), HazeAndWind(), RainStorm()];
        fx.rain.wetnessIncrease = 0.05f;
        fx.rain.wetnessDecrease = 0.006f;   // puddles last for some minutes
    }

    private static Cols Night(float time, Vector3 sun, Vector3 light) => new()
    {
        time = time, sunDirection = sun, lightDirection = light, directionalLight = new(0.85f, 0.92f, 1),
        ambientLight = new(0.50f, 0.52f, 0.60f), fogColor = new(0.45f, 0.48f, 0.55f), additiveGroundFogDensity = 0.002f, fogHeight = 30,
    };

    private static KrAtmosphereSequence Fog() => new("fog")
    {
        eventDuration = 180, windIntensityCurve = Steady(0.05f),
        fogDensityCurve = Curve.Lines((0, 0.1f), (0.3f, 0.75f), (0.7f, 0.75f), (1, 0.1f)), cloudinessCurve = Steady(0.55f),
        rainIntensityCurve = Steady(0),
    };

    private static KrAtmosphereSequence Overcast() => new("overcast")
    {
        eventDuration = 260, windIntensityCurve = Steady(0.35f), fogDensityCurve = Steady(0.15f), cloudinessCurve = Steady(0.95f),
        rainIntensityCurve = Steady(0),
    };

    private static KrAtmosphereSequence Storm() => new("strong wind")
    {
        eventDuration = 200, windIntensityCurve = Curve.Lines((0, 0.4f), (0.4f, 1), (0.6f, 0.8f), (1, 0.5f)),
        fogDensityCurve = Steady(0.05f), cloudinessCurve = Steady(0.7f), rainIntensityCurve = Steady(0),
    };

    private static KrAtmosphereSequence HeavyRain() => new("heavy rain")
    {
        eventDuration = 260, windIntensityCurve = Curve.Lines((0, 0.3f), (0.2f, 0.7f), (1, 0.2f)),
        fogDensityCurve = Curve.Lines((0, 0.1f), (0.25f, 0.42f), (0.8f, 0.35f), (1, 0.1f)), cloudinessCurve = Steady(0.97f),
        rainIntensityCurve = Curve.Lines((0, 0), (0.12f, 0), (0.22f, 0.5f), (0.5f, 1), (0.75f, 0.6f), (0.88f, 0), (1, 0)),
    };

    /// <summary>Rain that the wind drives before it.</summary>
    private static KrAtmosphereSequence RainStorm() => new("storm")
    {
        eventDuration = 200, windIntensityCurve = Curve.Lines((0, 0.5f), (0.2f, 1), (0.75f, 0.95f), (1, 0.4f)),
        fogDensityCurve = Curve.Lines((0, 0.1f), (0.25f, 0.3f), (0.8f, 0.3f), (1, 0.1f)), cloudinessCurve = Steady(1),
        rainIntensityCurve = Curve.Lines((0, 0), (0.12f, 0), (0.2f, 0.8f), (0.6f, 1), (0.8f, 0.5f), (0.88f, 0), (1, 0)),
    };

    /// <summary>Thin clouds race over hazy land. Something else may come with them.</summary>
    private static KrAtmosphereSequence HazeAndWind() => new("HazeAndWind")
    {
        eventDuration = 300, windIntensityCurve = Curve.Lines((0, 0.5f), (0.3f, 0.9f), (0.7f, 0.8f), (1, 0.5f)),
        fogDensityCurve = Curve.Lines((0, 0.1f), (0.35f, 0.5f), (0.8f, 0.45f), (1, 0.1f)), cloudinessCurve = Steady(0.6f),
        rainIntensityCurve = Steady(0),
    };

    private static Curve Steady(float value) => new(new CurveKey(0, value));
}
