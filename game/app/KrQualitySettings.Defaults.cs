using static Kr.KrQualitySettings.KrGraphicSettingsOrOff;
using static Kr.KrQualitySettings.KrResolutionSettings;

namespace Kr;

// What each kind of device begins with.
public static partial class KrQualitySettings
{
    /// <summary>
    /// The only place that says what suits this device: on the first start, after "Reset", and once its graphics card is known.
    /// </summary>
    private static void SetDefaultPicture()
    {
        if (KrAdministration.IsConsole) DefaultsPS4();
        else if (KrAdministration.IsDesktop) DefaultSteam();
        else DefaultAndroid();
    }

    public static void DefaultAndroid() => SetPicture(KrResolutionSettings.High, hasEffects: false, KrResolutionSettings.Low, Off, Off);

    public static void DefaultXOne() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, Off, KrGraphicSettingsOrOff.Low);

    public static void DefaultsPS4() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, Off, KrGraphicSettingsOrOff.Low);

    /// <summary>
    /// For desktop computers: a start that suits an ordinary one, and with slower graphics never a dearer one. Whoever then chooses a
    /// quality gets it in all rows.
    /// </summary>
    public static void DefaultSteam()
    {
        switch (defaultQualitySettings)
        {
            case KrGraphicSettings.High:
                SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, KrGraphicSettingsOrOff.Medium, KrGraphicSettingsOrOff.Low);
                break;
            case KrGraphicSettings.Medium:
                SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, KrGraphicSettingsOrOff.Low, KrGraphicSettingsOrOff.Low);
                break;
            default:
                SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Low, Off, Off);
                break;
        }
    }

    /// <summary>How fine edges, ambient occlusion and beams of the sun are at a level that was chosen: as the level is called.</summary>
    private static KrGraphicSettingsOrOff EffectsOf(KrGraphicSettings level) =>
        level == KrGraphicSettings.Low ? Off : (KrGraphicSettingsOrOff)level;

    private static KrResolutionSettings ShadowsOf(KrGraphicSettings level) => level switch
    {
        KrGraphicSettings.High => KrResolutionSettings.High,
        KrGraphicSettings.Medium => KrResolutionSettings.Medium,
        _ => KrResolutionSettings.Low,
    };

    private static void FitEffects(KrGraphicSettings level)
    {
        if (!KrAdministration.IsDesktop) return;
        ShadowResolution = ShadowsOf(level);
        MSAAQuality = SSAOQuality = GodRayQuality = EffectsOf(level);
    }

    private static void SetPicture(KrResolutionSettings resolution, bool hasEffects, KrResolutionSettings shadows,
        KrGraphicSettingsOrOff edges, KrGraphicSettingsOrOff light)
    {
        screenResolution.Value = (int)resolution;
        shadow.Value = fxaa.Value = bloom.Value = hasEffects ? 1 : 0;
        shadowResolution.Value = (int)shadows;
        msaa.Value = (int)edges;
        ssao.Value = godRays.Value = (int)light;
    }
}
