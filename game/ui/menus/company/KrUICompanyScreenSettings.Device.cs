using System.Globalization;
using Kr.Localization;
using static Kr.KrQualitySettings;
using Quality = Kr.KrQualitySettings;

namespace Kr.UI;

// Picture, sound and language belong to this computer.
public sealed partial class KrUICompanyScreenSettings
{
    private static readonly KrText[] offOn = [KrText.SettingsDisabled, KrText.SettingsEnabled],
        levels = [KrText.settings_low, KrText.settings_medium, KrText.settings_high],
        resolutions = [KrText.settings_low, KrText.settings_medium, KrText.settings_high, KrText.settings_ultra],
        offOrLevels = [KrText.SettingsDisabled, KrText.settings_low, KrText.settings_medium, KrText.settings_high],
        shadowLevels = [KrText.SettingsDisabled, KrText.settings_low, KrText.settings_medium, KrText.settings_high, KrText.settings_ultra];

    // The stored values count from the best down, the rows from the least up.
    private void AddPicture(Page page)
    {
        Add(page).SetupText(SetQuality, static () => 2 - (int)CurrentSettings, KrText.settings_quality, KrText.settings_presetInfo, levels);
        Add(page).SetupText(Own(static index => ScreenResolution = (KrResolutionSettings)(3 - index)),
            static () => 3 - (int)ScreenResolution, KrText.settings_resolution, KrText.settings_resolutionInfo, resolutions);
        Add(page).SetupText(Own(SetShadows), static () => Quality.Shadow ? 4 - (int)ShadowResolution : 0, KrText.settings_shadows,
            KrText.settings_shadowsInfo, shadowLevels);
        Add(page).SetupText(Own(static index => MSAAQuality = (KrGraphicSettingsOrOff)(3 - index)), static () => 3 - (int)MSAAQuality,
            KrText.settings_edges, KrText.settings_edgesInfo, offOrLevels);
        Add(page).SetupText(Own(static index => FXAA = index == 1), static () => FXAA, KrText.settings_finishedEdges,
            KrText.settings_finishedEdgesInfo, offOn);
        Add(page).SetupText(Own(static index => SSAOQuality = (KrGraphicSettingsOrOff)(3 - index)), static () => 3 - (int)SSAOQuality,
            KrText.settings_corners, KrText.settings_cornersInfo, offOrLevels);
        Add(page).SetupText(Own(static index => GodRayQuality = (KrGraphicSettingsOrOff)(3 - index)), static () => 3 - (int)GodRayQuality,
            KrText.settings_sunBeams, KrText.settings_sunBeamsInfo, offOrLevels);
        Add(page)
            .SetupText(Own(static index => Bloom = index == 1), static () => Bloom, KrText.settings_bloom,
                KrText.settings_bloomInfo, offOn);
        Add(page).SetupText(Own(static index => ChooseFarClipPlane(2 - index)), static () => 2 - FarClipPlane,
            KrText.settings_viewDistance, KrText.settings_viewDistanceInfo, levels);
        Add(page).SetupSlider(static value => UIScaleFactor = value, static () => UIScaleFactor, 0, 10, KrText.settings_interfaceSize,
            KrText.settings_interfaceSizeInfo, 1);
        Add(page).SetupSlider(static value => UISafeFrameSize = value, static () => UISafeFrameSize, 0, 10, KrText.settings_safeFrame,
            KrText.settings_safeFrameInfo, 1);
        Add(page).SetupText(static index => FullScreen = index == 1, static () => FullScreen, KrText.settings_fullScreen,
            KrText.Undefined, offOn);
        Add(page).SetupSingleButton(ResetPicture, KrText.settings_preset, KrText.settings_resetInfo, KrText.settings_reset);
    }

    private static Action<int> Own(Action<int> set) => index =>
    {
        MakeOwnPicture();
        set(index);
    };

    private void SetQuality(int index)
    {
        MakeOwnPicture();
        ChooseLevel((KrGraphicSettings)(2 - index));
        ReadAgain();
    }

    private static void SetShadows(int index)
    {
        Quality.Shadow = index > 0;
        if (index > 0) ShadowResolution = (KrResolutionSettings)(4 - index);
    }

    private void ResetPicture()
    {
        LoadDefault();
        ApplySettings();
        ReadAgain();
    }

    private void AddSound(Page page)
    {
        Add(page).SetupSlider(static value => SfxVolume = value, static () => SfxVolume, 0, 10, KrText.settings_sfxVolume,
            KrText.settings_sfxVolumeInfo, 1);
        Add(page).SetupSlider(static value => MusicVolume = value, static () => MusicVolume, 0, 10, KrText.settings_musicVolume,
            KrText.settings_musicVolumeInfo, 1);
    }

    private void AddGeneral(Page page)
    {
        List<CultureInfo> languages = KrTextManager.availableLanguages;
        Add(page).SetupText(index => SetLanguage(languages[index]), () => Math.Max(0, languages.IndexOf(KrTextManager.currentLanguage!)),
            KrText.settings_language, KrText.settings_languageInfo, [.. from language in languages select language.NativeName]);
        Add(page).SetupText(static index => KrAnalytics.IsAllowed = index == 1, static () => KrAnalytics.IsAllowed,
            KrText.settings_tracking, KrText.settings_trackingInfo, offOn);
        Add(page).SetupSingleButton(KrUIWindowController.ShowControllerOverviewWindow, KrText.controller_title, KrText.controller_Info,
            KrText.controller_Show);
    }

    private void SetLanguage(CultureInfo language)
    {
        KrTextManager.ChangeLanguage(language);
        FillScreen();
    }
}
