/*
 * Holds a row for each option of the device, which ties a storage key, texts and choices to the
 * action that carries it out, and turns the picture rows into values for the renderer. The
 * properties read and choose through these rows, while ApplyLevel sets a whole level and then lets
 * the rows follow. While the draft picture is in force, the Apply methods change nothing;
 * MakeOwnPicture ends that by storing the custom quality key. View distance, interface and sound
 * have actions of their own without that check.
 */
using Kr.Sound;
using Kr.UI;
using static Kr.PlayerSetting;
using static Kr.Localization.KrText;

namespace Kr;

// All that the player can set for this computer, and how the renderer is told.
public static partial class KrQualitySettings
{
    /// <summary>
    /// These must stay above interfaceAndSound: static fields are initialised from top to bottom,
    /// and an array built earlier would hold nulls. The distance row divides by 750, so its values
    /// 0, 1 and 2 give a detail distance of about 1.33, 1 and 0.67.
    /// </summary>
    internal static readonly DeviceSetting
        screenResolution = new("Dorvex_ResolutionSetting", settings_resolution, settings_resolutionInfo, FineGrades, ApplyResolution),
        shadow = new("Dorvex_ShadowSetting", settings_shadows, settings_shadowsInfo, OffOn, ApplyEffects),
        shadowResolution = new("Dorvex_ShadowResolutionSetting", settings_shadows, settings_shadowsInfo, FineGrades, ApplyEffects),
        msaa = new("Dorvex_MsaaSetting", settings_edges, settings_edgesInfo, GradesOrOff, ApplyEffects),
        fxaa = new("Dorvex_FxaaSetting", settings_finishedEdges, settings_finishedEdgesInfo, OffOn, ApplyEffects),
        ssao = new("Dorvex_SsaoSetting", settings_corners, settings_cornersInfo, GradesOrOff, ApplyEffects),
        godRays = new("Dorvex_GodRaysSetting", settings_sunBeams, settings_sunBeamsInfo, GradesOrOff, ApplyEffects),
        bloom = new("Dorvex_BloomSetting", settings_bloom, settings_bloomInfo, OffOn, ApplyEffects),
        farClipPlane = new("FarClipPlane", settings_viewDistance, settings_viewDistanceInfo, Grades,
            static () => PictureSettings.DetailDistance = FarClipPlaneValue / 750),
        interfaceSize = new("Dorvex_UIScaling", settings_interfaceSize, settings_interfaceSizeInfo, Steps,
            static step => KrUICanvasScaler.UIScaleFactor = step),
        safeFrame = new("Dorvex_UISafeFrameSize", settings_safeFrame, settings_safeFrameInfo, Steps,
            static step => KrUISafeFrameArea.UISafeFrameSize = step),
        fullScreen = new("FullScreen", settings_fullScreen, Undefined, OffOn, static on => Display.IsFullScreen = on == 1),
        sfxVolume = new("Dorvex_Sound_SFX_Volume", settings_sfxVolume, settings_sfxVolumeInfo, Steps,
            static step => KrSoundManager.Instance.SfxBusVolume = step) { Value = 10 },
        musicVolume = new("Dorvex_Sound_Music_Volume", settings_musicVolume, settings_musicVolumeInfo, Steps,
            static step => KrSoundManager.Instance.MusicVolume = step) { Value = 5 };

    /// <summary>These are carried out as soon as they are loaded.</summary>
    private static readonly DeviceSetting[] interfaceAndSound = [interfaceSize, safeFrame, fullScreen, sfxVolume, musicVolume];

    /// <summary>These wait for the world. Phones have no effects.</summary>
    private static DeviceSetting[] PictureParts => KrAdministration.IsDesktop || KrAdministration.IsConsole
        ? [screenResolution, shadowResolution, shadow, fxaa, bloom, msaa, ssao, godRays]
        : [screenResolution];

    /// <summary>Things cast shadows.</summary>
    public static bool Shadow { get => shadow.IsOn; set => shadow.Choose(value); }

    /// <summary>
    /// A smaller number is finer here: Ultra is 0 and Low is 3.
    /// </summary>
    public static KrResolutionSettings ShadowResolution
    {
        get => (KrResolutionSettings)shadowResolution.Value;
        set => shadowResolution.Choose((int)value);
    }

    /// <summary>Smooths edges in the finished picture.</summary>
    public static bool FXAA { get => fxaa.IsOn; set => fxaa.Choose(value); }

    /// <summary>Bright things shine over their edges.</summary>
    public static bool Bloom { get => bloom.IsOn; set => bloom.Choose(value); }

    /// <summary>Draws edges several times: finer than <see cref="FXAA"/>, and dearer.</summary>
    public static KrGraphicSettingsOrOff MSAAQuality { get => (KrGraphicSettingsOrOff)msaa.Value; set => msaa.Choose((int)value); }

    /// <summary>Ambient occlusion.</summary>
    public static KrGraphicSettingsOrOff SSAOQuality { get => (KrGraphicSettingsOrOff)ssao.Value; set => ssao.Choose((int)value); }

    /// <summary>Beams of light through dust and leaves.</summary>
    public static KrGraphicSettingsOrOff GodRayQuality { get => (KrGraphicSettingsOrOff)godRays.Value; set => godRays.Choose((int)value); }

    /// <summary>The draft picture of software rendering stays as it is until the player asks for another.</summary>
    private static bool IsDraft => PictureSettings.Level is PictureLevel.Draft && !KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET);

    /// <summary>
    /// Called before the player changes any part of the picture: from then on it is the player's, and no longer what suits the device.
    /// </summary>
    public static void MakeOwnPicture()
    {
        if (KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET)) return;
        // Has to be asked before the key is stored, because IsDraft is false as soon as the key
        // exists.
        bool wasDraft = IsDraft;
        KrPlayerPrefs.SetInt(CUSTOM_QUALITY_SET, 1);
        // Until now the draft kept the level and rows from the renderer, so they are all handed
        // over here; the key just stored lets ApplyLevel pass its own check.
        if (wasDraft) ApplyLevel(currentSettings);
    }

    /// <summary>
    /// The level goes first and the rows after it, so the rows have the last word. ApplyPreset
    /// calls this through ChangeSetting: if a step throws, the call is queued with its level, but
    /// the rows are read afresh when it is tried again.
    /// </summary>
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
        // Without a camera manager a new resolution object takes the call, so a choice made that
        // early does not end in a null reference.
        if (!IsDraft) (KrCameraManager.Instance ? KrCameraManager.Instance.cameraResolution : new()).SetResolution(ScreenResolution);
    }

    /// <summary>
    /// ApplyPreset applies the level before it picks the texture size, so the first run still sees
    /// the old size. Going from High to Low, it leaves the textures whole, and the run from the
    /// TextureSize setter then halves them.
    /// </summary>
    private static void ApplyTextureSize()
    {
        if (!IsDraft) PictureSettings.HalvesTextures = TextureSize == KrGraphicSettings.Low;
    }

    /// <summary>
    /// Writes every effect from its row, whichever row has changed, so the order in which rows are
    /// chosen does not affect the final picture.
    /// </summary>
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
        // Off, like any number outside the enum, ends at 0 samples.
        PictureSettings.EdgeSamples = MSAAQuality switch
        {
            KrGraphicSettingsOrOff.High => 8, KrGraphicSettingsOrOff.Medium => 4, KrGraphicSettingsOrOff.Low => 2, _ => 0,
        };
        PictureSettings.AmbientOcclusion = StepsOf(SSAOQuality);
        PictureSettings.SunBeams = StepsOf(GodRayQuality);
        // Depends on the level as well as on a row: High with ambient occlusion off still gives 1.
        // ChangeQuality therefore sets currentSettings before the preset is applied.
        PictureSettings.ShaderDetail = currentSettings == KrGraphicSettings.Low || SSAOQuality == KrGraphicSettingsOrOff.Off ? 1 : 2;
    }

    /// <summary>
    /// Turns the scale round, since the enum counts down from High: High gives 3 - 0 = 3, Low gives
    /// 3 - 2 = 1 and Off gives 0. The clamp catches numbers outside the enum, so 5 would give -2
    /// and end as 0.
    /// </summary>
    private static int StepsOf(KrGraphicSettingsOrOff choice) => Math.Clamp(KrGraphicSettingsOrOff.Off - choice, 0, 3);
}
