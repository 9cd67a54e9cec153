namespace Kr;

// The finer parts of the picture, each with a choice of its own.
public static partial class KrQualitySettings
{
    /// <summary>A choice that the device keeps under a key, as a number.</summary>
    private sealed class Effect(string key)
    {
        public int Value;

        public void Choose(int value)
        {
            Value = value;
            KrPlayerPrefs.SetInt(key, value);
            ApplyEffects();
        }

        public void Load() => KrQualitySettings.Load(key, value => Value = value);
    }

    private static readonly Effect
        shadow = new("Dorvex_ShadowSetting"), shadowResolution = new("Dorvex_ShadowResolutionSetting"), fxaa = new("Dorvex_FxaaSetting"),
        bloom = new("Dorvex_BloomSetting"), msaa = new("Dorvex_MsaaSetting"), ssao = new("Dorvex_SsaoSetting"),
        godRays = new("Dorvex_GodRaysSetting");

    private static readonly Effect[] effects = [shadowResolution, shadow, fxaa, bloom, msaa, ssao, godRays];

    /// <summary>Things cast shadows.</summary>
    public static bool Shadow { get => shadow.Value == 1; set => shadow.Choose(value ? 1 : 0); }

    public static KrResolutionSettings ShadowResolution
    {
        get => (KrResolutionSettings)shadowResolution.Value;
        set => shadowResolution.Choose((int)value);
    }

    /// <summary>Smooths edges in the finished picture.</summary>
    public static bool FXAA { get => fxaa.Value == 1; set => fxaa.Choose(value ? 1 : 0); }

    /// <summary>Bright things shine over their edges.</summary>
    public static bool Bloom { get => bloom.Value == 1; set => bloom.Choose(value ? 1 : 0); }

    /// <summary>Draws edges several times: finer than <see cref="FXAA"/>, and dearer.</summary>
    public static KrGraphicSettingsOrOff MSAAQuality { get => (KrGraphicSettingsOrOff)msaa.Value; set => msaa.Choose((int)value); }

    /// <summary>Ambient occlusion.</summary>
    public static KrGraphicSettingsOrOff SSAOQuality { get => (KrGraphicSettingsOrOff)ssao.Value; set => ssao.Choose((int)value); }

    /// <summary>Beams of light through dust and leaves.</summary>
    public static KrGraphicSettingsOrOff GodRayQuality { get => (KrGraphicSettingsOrOff)godRays.Value; set => godRays.Choose((int)value); }

    /// <summary>What was stored before is replaced.</summary>
    private static void SetEffectsAgain()
    {
        foreach (Effect effect in effects) effect.Choose(effect.Value);
    }

    private static void LoadEffects()
    {
        foreach (Effect effect in effects) effect.Load();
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
        PictureSettings.Shadows = Shadow;
        (PictureSettings.ShadowSize, PictureSettings.ShadowMaps, PictureSettings.ShadowDistance) = ShadowResolution switch
        {
            KrResolutionSettings.Ultra => (4096, 4, 300), KrResolutionSettings.High => (2048, 3, 250),
            KrResolutionSettings.Medium => (2048, 2, 200), _ => (1024, 1, 150),
        };
        PictureSettings.SmoothsEdges = FXAA;
        PictureSettings.Bloom = Bloom;
        PictureSettings.EdgeSamples = MSAAQuality switch
        {
            KrGraphicSettingsOrOff.High => 8, KrGraphicSettingsOrOff.Medium => 4, KrGraphicSettingsOrOff.Low => 2, _ => 0,
        };
        PictureSettings.AmbientOcclusion = StepsOf(SSAOQuality);
        PictureSettings.SunBeams = StepsOf(GodRayQuality);
        PictureSettings.ShaderDetail = currentSettings == KrGraphicSettings.Low || SSAOQuality == KrGraphicSettingsOrOff.Off ? 1 : 2;
    }

    private static int StepsOf(KrGraphicSettingsOrOff choice) => Math.Clamp(KrGraphicSettingsOrOff.Off - choice, 0, 3);
}
