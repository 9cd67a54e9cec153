/*
 * Starting pictures for further kinds of device, either passed on to DefaultXOne or given to
 * SetPicture directly.
 */
using static Kr.KrQualitySettings.KrGraphicSettingsOrOff;
using static Kr.KrQualitySettings.KrResolutionSettings;

namespace Kr;

// What the delivered game never uses.
public static partial class KrQualitySettings
{
    [Unused] public static void DefaultIOS() => SetPicture(Ultra, hasEffects: false, KrResolutionSettings.Low, Off, Off);

    [Unused] public static void DefaultsXBOX() => DefaultXOne();

    [Unused] public static void DefaultXOneS() => DefaultXOne();

    /// <summary>
    /// Through ApplyEffects these grades mean 2048 shadows in 3 maps, 4 edge samples, and 3 steps
    /// of both occlusion and sun beams.
    /// </summary>
    [Unused]
    public static void DefaultXOneX() =>
        SetPicture(Ultra, hasEffects: true, KrResolutionSettings.High, KrGraphicSettingsOrOff.Medium, KrGraphicSettingsOrOff.High);
}
