namespace Kr;

public static partial class KrQualitySettings
{
    /// <summary>Sets all that a level stands for, and tells it.</summary>
    public static void ChangeQuality(KrGraphicSettings level)
    {
        currentSettings = level;
        if (level is KrGraphicSettings.High or KrGraphicSettings.Medium or KrGraphicSettings.Low) ApplyPreset(level);
        onQualitySettingsChanged?.Invoke(level);
    }

    private static void ApplyPreset(KrGraphicSettings level)
    {
        ChangeSetting(nameof(CurrentSettings), () => ApplyLevel(level));
        ViewDistance = Pick(0, 1, 1);
        FarClipPlane = Pick(0, 1, 2);
        TextureSize = Pick(KrGraphicSettings.High, KrGraphicSettings.High, KrGraphicSettings.Low);
        FogMultiplier = Pick(1, 1.9f, 2.7f);
        NpcPedestrians = true; // on the lowest level only a few come
        NpcVehicles = StreetLamps = level != KrGraphicSettings.Low;
        StaticVehicles = WorldParticles = level == KrGraphicSettings.High;
        LightMaps = (int)level;
        ShaderLowLevelOpt = level != KrGraphicSettings.Low;

        T Pick<T>(T high, T medium, T low) => level switch { KrGraphicSettings.High => high, KrGraphicSettings.Medium => medium, _ => low };
    }

    /// <summary>The player wants another level: all rows come with it, and can be changed afterwards.</summary>
    public static void ChooseLevel(KrGraphicSettings level)
    {
        farClipPlane.Forget();
        CurrentSettings = level;
        FitEffects(level);
        Shadow = FXAA = Bloom = true;
        if (level == KrGraphicSettings.High) ScreenResolution = KrResolutionSettings.Ultra;
    }

    /// <summary>
    /// Back to what suits this device: the picture is no longer the player's own, and is chosen as on the first start. The sound stays as
    /// it is.
    /// </summary>
    public static void LoadDefault()
    {
        KrPlayerPrefs.DeleteKey(CUSTOM_QUALITY_SET);
        farClipPlane.Forget();
        if (needsDraft) PictureSettings.Apply(PictureLevel.Draft);
        KrAutoQuality.RequestQuality();
        SetDefaults();
        UIScaleFactor = DefaultUIScaleFactor;
    }

    private static void SetDefaults()
    {
        currentSettings = defaultQualitySettings;
        ViewDistance = 0;
        FarClipPlane = 0;
        LightMaps = 0;
        fogMultiplier = 1;
        TextureSize = KrGraphicSettings.High;
        NpcPedestrians = NpcVehicles = StaticVehicles = StreetLamps = WorldParticles = true;
        SetDefaultPicture();
    }

    /// <summary>Takes back what the player chose in earlier sessions.</summary>
    public static void LoadSettings()
    {
        if (KrPlayerPrefs.HasKey(QUALITY_SETTINGS_PREFS_KEY))
            currentSettings = (KrGraphicSettings)KrPlayerPrefs.GetInt(QUALITY_SETTINGS_PREFS_KEY);
        foreach (DeviceSetting part in PictureParts) part.Load();
        foreach (DeviceSetting setting in interfaceAndSound) if (setting.Load()) setting.Apply();
    }

    /// <summary>Carries out everything as it is set now.</summary>
    public static void ApplySettings()
    {
        ApplyPendingChanges();
        CurrentSettings = currentSettings;
        if (farClipPlane.Load()) farClipPlane.Apply();
        foreach (DeviceSetting setting in (DeviceSetting[])[.. PictureParts, musicVolume, sfxVolume]) setting.Choose(setting.Value);
    }

    /// <summary>Takes a level that suits the device, unless the player has chosen one.</summary>
    public static void SetDefaultQualitySetting(KrGraphicSettings level)
    {
        if (KrPlayerPrefs.HasKey(CUSTOM_QUALITY_SET)) return;
        defaultQualitySettings = level;
        ChangeQuality(level);
        SetDefaultPicture();
        foreach (DeviceSetting part in PictureParts) part.Choose(part.Value);
    }
}
