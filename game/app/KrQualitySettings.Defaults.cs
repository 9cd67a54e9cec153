using static Kr.KrQualitySettings.KrGraphicSettingsOrOff;
using static Kr.KrQualitySettings.KrResolutionSettings;

namespace Kr;

// What each kind of device begins with.
public static partial class KrQualitySettings
{
    public static void DefaultAndroid() => SetPicture(KrResolutionSettings.High, hasEffects: false, KrResolutionSettings.Low, Off, Off);

    public static void DefaultIOS() => SetPicture(Ultra, hasEffects: false, KrResolutionSettings.Low, Off, Off);

    public static void DefaultsXBOX() => DefaultXOne();

    public static void DefaultXOne() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, Off, KrGraphicSettingsOrOff.Low);

    public static void DefaultXOneS() => DefaultXOne();

    public static void DefaultXOneX() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.High, KrGraphicSettingsOrOff.Medium, KrGraphicSettingsOrOff.High);

    public static void DefaultsPS4() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, Off, KrGraphicSettingsOrOff.Low);

    /// <summary>
    /// For desktop computers: a start that suits an ordinary one. Whoever then chooses a quality gets it in all rows. Only those with the
    /// weakest graphics begin without smooth edges and fine light.
    /// </summary>
    public static void DefaultSteam()
    {
        bool isWeak = defaultQualitySettings == KrGraphicSettings.Low;
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, isWeak ? Off : KrGraphicSettingsOrOff.Medium,
            isWeak ? Off : KrGraphicSettingsOrOff.Low);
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
