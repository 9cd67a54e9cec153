using Kr.Shading;

namespace Kr.VisualFx;

// What happens in each frame, in this order, and what the shaders learn of it.
public partial class KrVisualFxSystem
{
    /// <summary>Metres per second at which clouds drift in a calm and in a storm.</summary>
    private const float CalmClouds = 5, StormyClouds = 25;

    /// <summary>How dark baked shadows are.</summary>
    public float lightmapIntensity = 1;

    /// <summary>Light from all sides; mid grey leaves that of the sky as it is.</summary>
    public Color32 ambientColor = new(128, 128, 128), fogColor = new(128, 128, 128);

    public bool useComplexLighting = true, useFog = true, useVignette = true;

    public float fogDensity = 0.001f, fogGroundDensityAdd = 0.002f, fogGroundDensity = 0.001f;

    /// <summary>Metres of height over which the ground fog thins out.</summary>
    public float fogHeight = 300;

    public float vignetteAmount = 1;

    /// <summary>Beyond so many metres the land grows darker.</summary>
    public float darkenHorizonRadius = 350, darkenHorizonAmount = 0.5f;

    /// <summary>What the ground below a street lamp gets of its light.</summary>
    public Color streetLampsColor = new(5, 4, 2.75f);

    public Color vehicheHallAmbient = new(0.5f, 0.5f, 0.5f);

    /// <summary>Degrees that the stars turn in a day.</summary>
    private static readonly Vector3 starsPerDay = new(0, 170, 100);

    private Vector4 windRotorRoation = new(1, 0, 0, 0);
    private Vector3 starFieldRotation;
    private float nextLightSwitch;

    public void OnUpdate()
    {
        float time = Clock.Delta;
        weatherTime += time * dayTimeStep;
        if (!KrAdministration.GamePaused) tumbleweedSystem?.Tick();
        if (!KrAdministration.GamePaused && animateDayTime)
        {
            AdvanceDayTime(time);
            UpdateWeather(time);
        }
        TurnWindRotors(time);
        EvaluateDaylight();
        MoveSky(time);
        if (!KrAdministration.MapActive && !KrAdministration.VehicleHallActive) SetDaMood(lightSetting);
        if (KrAdministration.VehicleHallActive) ambientColor = vehicheHallAmbient;
        PlaceSunFlare();
        TellShaders();
        UpdateHighlightView();
        UpdateRestOfGround();
        SwitchCityLights(time);
        UpdateWorldParticles();
        SkidMarkManager!.UpdateAction();
        tileEffects.CheckNextParticles();
        reflections.Update(time);
        rebaking.RebakeNext(lightMaps.IsLoading);
    }

    private void TurnWindRotors(float time)
    {
        Vector3 blows = wind.WindVector;
        windRotorRoation.X += time * wind.intensity * 3;
        windRotorRoation.Y = MathF.Atan2(blows.X, blows.Z);
        windRotorRoation.Z += time * 0.05f * (wind.windDirection.W + 1) * wind.windEdgeFlutterFrequencyScale;
        ShaderGlobals.Values.Set(KrStandardShader.WindRotorRoationID, windRotorRoation);
    }

    private void MoveSky(float time)
    {
        Vector4 way = wind.windDirection;
        float metres = float.Lerp(CalmClouds, StormyClouds, Math.Clamp(wind.intensity, 0, 1)) * time * dayTimeStep / defaultTimeStep;
        Sky.Drift += new Vector2(way.X, way.Z) * metres;
        Sky.Values.Set(KrShaderIdCache._CloudsThreshold, clouds.intensity);
        starFieldRotation += starsPerDay * (time * dayTimeStep);
        Sky.Values.Set(KrShaderIdCache._starFieldRotation, Matrix4x4.CreateFromQuaternion(Turn.Euler(starFieldRotation)));
    }

    private void TellShaders()
    {
        ShaderValues all = ShaderGlobals.Values;
        all.Set(KrStandardShader.DayNightValuesID,
            new Vector4(dayNightFader, lightmapIntensity * shadowIntensity, AreLampsLit ? 1 : 0, Math.Clamp(rain.roadWettness, 0, 1)));
        all.Set(KrStandardShader.unscaledTimeId, (float)Clock.UnscaledNow);
        all.Set(KrStandardShader.AdditionalLightingVarsID,
            new Vector4(darkenHorizonRadius, KrAdministration.MapActive ? 1 : 1 - darkenHorizonAmount, 0, 0));
        KrStandardShader.ComplexShadersToggle.Set(useComplexLighting);
        all.Set(KrStandardShader.AmbientLightID, (Color)ambientColor);
        float thickness = useFog ? KrQualitySettings.FogMultiplier : 0;
        all.Set(KrShaderIdCache.KR_FOGCOLOR, (Color)fogColor);
        all.Set(KrShaderIdCache.KR_FOGDENSITY, fogDensity * thickness);
        all.Set(KrShaderIdCache.KR_GROUND_FOGDENSITY, fogGroundDensity * thickness);
        all.Set(KrShaderIdCache.fogHeight, useFog ? 1 / fogHeight : 0);
        all.Set(KrStandardShader.StreetLampsColorID, streetLampsColor);
        all.Set(KrStandardShader.VignetteAmountID, useVignette ? vignetteAmount : 0);
    }

    private void SwitchCityLights(float time)
    {
        nextLightSwitch -= time * dayTimeStep;
        if (nextLightSwitch < 0)
        {
            UpdateCityLights();
            nextLightSwitch = 20 * defaultTimeStep;
        }
        ShaderGlobals.Values.Set(KrShaderIdCache._CityInput, cityLightsInput);
    }
}
