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

    /// <summary>For desktop computers. Their pictures are large: only those with the weakest graphics do without smooth edges.</summary>
    public static void DefaultSteam() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.Medium, EdgesOf(defaultQualitySettings), LightOf(defaultQualitySettings));

    /// <summary>How smooth edges are at a level, until the player chooses otherwise.</summary>
    private static KrGraphicSettingsOrOff EdgesOf(KrGraphicSettings level) =>
        level == KrGraphicSettings.Low ? Off : KrGraphicSettingsOrOff.Medium;

    /// <summary>The same for ambient occlusion and beams of the sun.</summary>
    private static KrGraphicSettingsOrOff LightOf(KrGraphicSettings level) =>
        level == KrGraphicSettings.Low ? Off : KrGraphicSettingsOrOff.Low;

    private static void FitEffects(KrGraphicSettings level)
    {
        if (!KrAdministration.IsDesktop) return;
        MSAAQuality = EdgesOf(level);
        SSAOQuality = LightOf(level);
        GodRayQuality = LightOf(level);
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
