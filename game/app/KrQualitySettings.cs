using Kr.TrafficSystem;

namespace Kr;

/// <summary>The settings of picture and sound. They are kept for the device, not for a company.</summary>
public static partial class KrQualitySettings
{
    public enum KrGraphicSettings { High = 0, Medium = 1, Low = 2 }

    public enum KrResolutionSettings { Ultra = 0, High = 1, Medium = 2, Low = 3 }

    public enum KrGraphicSettingsOrOff { High = 0, Medium = 1, Low = 2, Off = 3 }

    public delegate void QualitySettingsCallBack(KrGraphicSettings newSettings);

    public const string CUSTOM_QUALITY_SET = "Custom_Quality_Set";

    private const string QUALITY_SETTINGS_PREFS_KEY = "Dorvex_QualitySettings";

    private static readonly List<(string Name, Action Apply)> pendingSettingChanges = [];

    /// <summary>The processor draws, which has to do with the least.</summary>
    private static readonly bool needsDraft = PictureSettings.Level is PictureLevel.Draft;

    private static KrGraphicSettings currentSettings, defaultQualitySettings;
    private static int lightMaps;
    private static float fogMultiplier = 1;

    static KrQualitySettings()
    {
        if (needsDraft) defaultQualitySettings = KrGraphicSettings.Low;
        SetDefaults();
        interfaceSize.Value = DefaultUIScaleFactor;   // what the player chose earlier stays stored
        interfaceSize.Apply();
    }

    /// <summary>Tells the new level, also when it is chosen again.</summary>
    public static event QualitySettingsCallBack? onQualitySettingsChanged;

    /// <summary>The level of all picture settings together.</summary>
    public static KrGraphicSettings CurrentSettings
    {
        get => currentSettings;
        set
        {
            ChangeQuality(value);
            KrPlayerPrefs.SetInt(QUALITY_SETTINGS_PREFS_KEY, (int)value);
        }
    }

    /// <summary>0 shows details of the world from far, 1 from nearer.</summary>
    public static int ViewDistance { get; set; }

    /// <summary>0 sees farthest, 2 nearest.</summary>
    public static int FarClipPlane
    {
        get => farClipPlane.Value;
        set
        {
            if (farClipPlane.Value == value) return;
            farClipPlane.Value = value;
            farClipPlane.Apply();
        }
    }

    /// <summary>Metres up to which the world has its details.</summary>
    public static float FarClipPlaneValue => farClipPlane.Value switch { 0 => 1000, 2 => 500, _ => 750 };

    /// <summary>Low halves the textures.</summary>
    public static KrGraphicSettings TextureSize
    {
        get;
        set
        {
            field = value;
            ApplyTextureSize();
        }
    }

    public static KrResolutionSettings ScreenResolution
    {
        get => (KrResolutionSettings)screenResolution.Value;
        set => screenResolution.Choose((int)value);
    }

    /// <summary>People in the streets.</summary>
    public static bool NpcPedestrians
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangeSetting(nameof(NpcPedestrians), () => KrAgentManager.SetPedestriansActive(value));
        }
    }

    /// <summary>Cars that drive.</summary>
    public static bool NpcVehicles
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangeSetting(nameof(NpcVehicles), () => KrTrafficSystemManager.DisableTrafficSystem(!value));
        }
    }

    /// <summary>Birds that fly.</summary>
    public static bool Boids { get => TrafficSystem.Boids.Active; set => TrafficSystem.Boids.Active = value; }

    /// <summary>Parked cars.</summary>
    public static bool StaticVehicles
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangeSetting(nameof(StaticVehicles), () => KrPoolManager.Instance.SetActiveStaticCarPool(value));
        }
    }

    /// <summary>0 is the finest; too fine for little memory.</summary>
    public static int LightMaps
    {
        get => lightMaps;
        set
        {
            int level = value == 0 && KrDeviceSpecs.isLowMemoryDevice ? 1 : value;
            if (level == lightMaps) return;
            lightMaps = level;
            if (VisualFx.KrVisualFxSystem.Instance) VisualFx.KrVisualFxSystem.Instance.ChangeLMQuality();
            if (KrPoolManager.Instance) KrPoolManager.Instance.StaticRagePool?.RefreshAllNodesDelayed(); // there is none before the start
        }
    }

    public static bool StreetLamps
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShowTileEffectsAnew();
        }
    }

    /// <summary>Surfaces have their full look; off, everything is drawn more plainly.</summary>
    public static bool ShaderLowLevelOpt
    {
        get => !VisualFx.KrVisualFxSystem.Instance || VisualFx.KrVisualFxSystem.Instance.useComplexLighting;
        set => ChangeSetting(nameof(ShaderLowLevelOpt), () => VisualFx.KrVisualFxSystem.Instance.useComplexLighting = value);
    }

    /// <summary>Leaves, insects, mist, smoke.</summary>
    public static bool WorldParticles
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShowTileEffectsAnew();
        }
    }

    private static void ShowTileEffectsAnew()
    {
        if (VisualFx.KrVisualFxSystem.Instance) VisualFx.KrVisualFxSystem.Instance.ShowTileEffectsAnew();
    }

    /// <summary>1 to 3; thick fog hides what is not drawn.</summary>
    public static float FogMultiplier { get => fogMultiplier; set => fogMultiplier = Math.Clamp(value, 1, 3); }

    [Unused] public static int SfxVolume { get => sfxVolume.Value; set => sfxVolume.Choose(value); }

    [Unused] public static int MusicVolume { get => musicVolume.Value; set => musicVolume.Choose(value); }

    /// <summary>
    /// Hands a change to whoever carries it out. Where that fails, as before the world is loaded, it is tried again later.
    /// </summary>
    internal static void ChangeSetting(string name, Action apply)
    {
        try { apply(); }
        catch (Exception e)
        {
            Log.Info($"Cannot Apply Settings ({name}) because of {e.Message}. Added Change to pending Settings...");
            pendingSettingChanges.Add((name, apply));
        }
    }

    public static void ApplyPendingChanges()
    {
        if (pendingSettingChanges.Count == 0) return;
        Log.Info($"Applying pending changes...({pendingSettingChanges.Count})");
        (string Name, Action Apply)[] changes = [.. pendingSettingChanges];
        pendingSettingChanges.Clear();
        foreach ((string name, Action apply) in changes)
        {
            try { apply(); }
            catch (Exception e) { Log.Exception(e, name); }
        }
    }
}
