/*
 * Leads from the company menu to further pages by a fixed list of ways, each with a target screen,
 * an icon, a title and a function that gives its describing line. Free skill points, achievements
 * and played time are fetched when such a function is called, so the list can be made once and
 * still tell current figures.
 */
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenProfile>(ScreenType.ProfileSelection, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>The way to what the player can, has done and has achieved, and to the people behind the game.</summary>
public sealed class KrUICompanyScreenProfile : KrUISelectionScreen
{
    protected override KrText Title => KrText.company_profile;

    protected override IReadOnlyList<Way> Ways { get; } =
    [
        new(ScreenType.ProfileSkills, "x60_Icon_Skill_Business", KrText.company_skills, DescribeSkills),
        new(ScreenType.ProfileAchievements, "x640_RatingStars", KrText.achievements_title, DescribeAchievements),
        new(ScreenType.ProfileStatistics, "x50_Icons_Contracts", KrText.statistics_title, DescribeTime),
        new(ScreenType.ProfileSettings, "x50_Icons_Settings", KrText.company_settings, static () => KrText.profile_settings.Translate()),
        new(ScreenType.ContactSelection, "x50_Icons_Help", KrText.contact_title, static () => KrText.profile_contact.Translate()),
    ];

    public KrUICompanyScreenProfile()
    {
        sendUIEvent = true;
        uiEventType = KrUIEventArgs.KrUIEventType.ProfileMenu_Open;
    }

    private static string DescribeSkills() => KrText.skills_free.Translate(KrSkillSystem.FreePoints);

    private static string DescribeAchievements() =>
        KrText.profile_achievements.Translate(KrAchievementManager.CountFulfilledAchievements(), KrAchievementManager.CountAchievements());

    private static string DescribeTime()
    {
        // The cast cuts off a fraction of a second before the time is formatted: 59.9 becomes 59.
        int seconds = (int)KrProfileManager.ActiveProfile.TotalPlayedTime;
        return KrText.profile_time.Translate(KrProfile.PlayerStats.convertToTimeFormat(seconds));
    }
}
