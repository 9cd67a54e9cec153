/*
 * Fills the pages for picture, sound and general matters with rows that read and store the
 * settings of the device. Choices on the picture call MakeOwnPicture before they store anything,
 * while those that AddAll adds go straight to the setting. A change that touches several rows,
 * such as a new quality level or a reset, ends with ReadAgain, so that the page shows what now
 * holds.
 */
using System.Globalization;
using Kr.Localization;
using static Kr.PlayerSetting;
using static Kr.KrQualitySettings;
using Quality = Kr.KrQualitySettings;

namespace Kr.UI;

// Picture, sound and language belong to this computer.
public sealed partial class KrUICompanyScreenSettings
{
    private void AddPicture(Page page)
    {
        Add(page).SetupText(SetQuality, static () => (int)CurrentSettings, KrText.settings_quality, KrText.settings_presetInfo, Grades)
            .SwitchButtons();
        AddParts(page, screenResolution);
        // One list serves two values: an index below FineGrades.Length is a resolution, and the
        // index equal to that length means no shadows.
        Add(page).SetupText(SetShadows, static () => Quality.Shadow ? (int)ShadowResolution : FineGrades.Length, shadow.Name, shadow.Info,
            FineGradesOrOff).SwitchButtons();
        AddParts(page, msaa, fxaa, ssao, godRays, bloom, farClipPlane);
        AddAll(page, interfaceSize, safeFrame, fullScreen);
        Add(page).SetupSingleButton(ResetPicture, KrText.settings_preset, KrText.settings_resetInfo, KrText.settings_reset);
    }

    /// <summary>From the first choice on the picture is the player's own.</summary>
    private void AddParts(Page page, params ReadOnlySpan<DeviceSetting> parts)
    {
        foreach (DeviceSetting part in parts)
            Add(page, part, value =>
            {
                MakeOwnPicture();
                part.Choose(value);
            });
    }

    private void AddAll(Page page, params ReadOnlySpan<DeviceSetting> settings)
    {
        foreach (DeviceSetting setting in settings) Add(page, setting, setting.Choose);
    }

    private void SetQuality(int level)
    {
        MakeOwnPicture();
        ChooseLevel((KrGraphicSettings)level);
        // The level can change the single parts as well, so their rows are read again.
        ReadAgain();
    }

    private static void SetShadows(int grade)
    {
        MakeOwnPicture();
        Quality.Shadow = grade < FineGrades.Length;
        // When shadows are switched off, the last resolution is left as it was.
        if (Quality.Shadow) ShadowResolution = (KrResolutionSettings)grade;
    }

    private void ResetPicture()
    {
        LoadDefault();
        ApplySettings();
        ReadAgain();
    }

    private void AddSound(Page page) => AddAll(page, sfxVolume, musicVolume);

    private void AddGeneral(Page page)
    {
        List<CultureInfo> languages = KrTextManager.availableLanguages;
        // IndexOf gives -1 for a language that isn't in the list; Math.Max turns that into 0, the
        // first entry.
        Add(page).SetupText(index => SetLanguage(languages[index]), () => Math.Max(0, languages.IndexOf(KrTextManager.currentLanguage!)),
            KrText.settings_language, KrText.settings_languageInfo, [.. from language in languages select language.NativeName]);
        AddSwitch(page, static on => KrAnalytics.IsAllowed = on, static () => KrAnalytics.IsAllowed, KrText.settings_tracking,
            KrText.settings_trackingInfo);
        Add(page).SetupSingleButton(KrUIWindowController.ShowControllerOverviewWindow, KrText.controller_title, KrText.controller_Info,
            KrText.controller_Show);
    }

    private void SetLanguage(CultureInfo language)
    {
        KrTextManager.ChangeLanguage(language);
        // Must follow the change, since the page is filled with texts of the current language.
        FillScreen();
    }
}
