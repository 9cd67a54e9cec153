namespace Kr;

// The finer parts of the picture, each with a choice of its own.
public static partial class KrQualitySettings
{
    private const string
        SHADOW_PREFS_KEY = "Dorvex_ShadowSetting", SHADOW_RESOLUTION_PREFS_KEY = "Dorvex_ShadowResolutionSetting",
        FXAA_PREFS_KEY = "Dorvex_FxaaSetting", BLOOM_PREFS_KEY = "Dorvex_BloomSetting", MSAA_PREFS_KEY = "Dorvex_MsaaSetting",
        SSAO_PREFS_KEY = "Dorvex_SsaoSetting", GOD_RAYS_PREFS_KEY = "Dorvex_GodRaysSetting";

    private static bool shadow, fxaa, bloom;
    private static KrResolutionSettings shadowResolution;
    private static KrGraphicSettingsOrOff msaa, ssao, godRays;

    /// <summary>Things cast shadows.</summary>
    public static bool Shadow { get => shadow; set => Choose(ref shadow, value, SHADOW_PREFS_KEY, value ? 1 : 0); }

    public static KrResolutionSettings ShadowResolution
    {
        get => shadowResolution;
        set => Choose(ref shadowResolution, value, SHADOW_RESOLUTION_PREFS_KEY, (int)value);
    }

    /// <summary>Smooths edges in the finished picture.</summary>
    public static bool FXAA { get => fxaa; set => Choose(ref fxaa, value, FXAA_PREFS_KEY, value ? 1 : 0); }

    /// <summary>Bright things shine over their edges.</summary>
    public static bool Bloom { get => bloom; set => Choose(ref bloom, value, BLOOM_PREFS_KEY, value ? 1 : 0); }

    /// <summary>Draws edges several times: finer than <see cref="FXAA"/>, and dearer.</summary>
    public static KrGraphicSettingsOrOff MSAAQuality { get => msaa; set => Choose(ref msaa, value, MSAA_PREFS_KEY, (int)value); }

    /// <summary>Ambient occlusion.</summary>
    public static KrGraphicSettingsOrOff SSAOQuality { get => ssao; set => Choose(ref ssao, value, SSAO_PREFS_KEY, (int)value); }

    /// <summary>Beams of light through dust and leaves.</summary>
    public static KrGraphicSettingsOrOff GodRayQuality
    {
        get => godRays;
        set => Choose(ref godRays, value, GOD_RAYS_PREFS_KEY, (int)value);
    }

    private static void Choose<T>(ref T field, T value, string key, int stored)
    {
        field = value;
        KrPlayerPrefs.SetInt(key, stored);
        ApplyEffects();
    }

    /// <summary>Through the properties, so that what was stored before is replaced.</summary>
    private static void SetEffectsAgain()
    {
        ShadowResolution = shadowResolution;
        Shadow = shadow;
        FXAA = fxaa;
        Bloom = bloom;
        MSAAQuality = msaa;
        SSAOQuality = ssao;
        GodRayQuality = godRays;
    }

    private static void LoadEffects()
    {
        Load(SHADOW_RESOLUTION_PREFS_KEY, static value => shadowResolution = (KrResolutionSettings)value);
        Load(SHADOW_PREFS_KEY, static value => shadow = value == 1);
        Load(FXAA_PREFS_KEY, static value => fxaa = value == 1);
        Load(BLOOM_PREFS_KEY, static value => bloom = value == 1);
        Load(MSAA_PREFS_KEY, static value => msaa = (KrGraphicSettingsOrOff)value);
        Load(SSAO_PREFS_KEY, static value => ssao = (KrGraphicSettingsOrOff)value);
        Load(GOD_RAYS_PREFS_KEY, static value => godRays = (KrGraphicSettingsOrOff)value);
    }

    /// <summary>The draft picture of software rendering stays as it is until the player asks for another.</summary>
    private static bool IsDraft => PictureSettings.Level is PictureLevel.Draft && !KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET);

    /// <summary>
    /// Called before the player changes any part of the picture: from then on it is the player's, and no longer what suits the device.
    /// </summary>
    public static void MakeOwnPicture()
    {
        if (KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET)) return;
        bool wasDraft = IsDraft;
        KrPlayerPrefs.SetInt(CUSTOM_QUALITY_SET, 1);
        if (wasDraft) ApplyLevel(currentSettings);
    }

    private static void ApplyLevel(KrGraphicSettings level)
    {
        if (IsDraft) return;
        PictureSettings.Apply(level switch
        {
            KrGraphicSettings.High => PictureLevel.High, KrGraphicSettings.Medium => PictureLevel.Medium, _ => PictureLevel.Low,
        });
        ApplyResolution();
        ApplyTextureSize();
        ApplyEffects();
    }

    private static void ApplyResolution()
    {
        if (!IsDraft) (KrCameraManager.Instance ? KrCameraManager.Instance.cameraResolution : new()).SetResolution(screenResolution);
    }

    private static void ApplyTextureSize()
    {
        if (!IsDraft) PictureSettings.HalvesTextures = TextureSize == KrGraphicSettings.Low;
    }

    private static void ApplyEffects()
    {
        if (IsDraft) return;
        PictureSettings.Shadows = shadow;
        (PictureSettings.ShadowSize, PictureSettings.ShadowMaps, PictureSettings.ShadowDistance) = shadowResolution switch
        {
            KrResolutionSettings.Ultra => (4096, 4, 300), KrResolutionSettings.High => (2048, 3, 250),
            KrResolutionSettings.Medium => (2048, 2, 200), _ => (1024, 1, 150),
        };
        PictureSettings.SmoothsEdges = fxaa;
        PictureSettings.Bloom = bloom;
        PictureSettings.EdgeSamples = msaa switch
        {
            KrGraphicSettingsOrOff.High => 8, KrGraphicSettingsOrOff.Medium => 4, KrGraphicSettingsOrOff.Low => 2, _ => 0,
        };
        PictureSettings.AmbientOcclusion = StepsOf(ssao);
        PictureSettings.SunBeams = StepsOf(godRays);
        PictureSettings.ShaderDetail = currentSettings == KrGraphicSettings.Low || ssao == KrGraphicSettingsOrOff.Off ? 1 : 2;
    }

    private static int StepsOf(KrGraphicSettingsOrOff choice) => Math.Clamp(KrGraphicSettingsOrOff.Off - choice, 0, 3);
}
