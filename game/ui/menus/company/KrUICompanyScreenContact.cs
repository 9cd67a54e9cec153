using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenContact>(ScreenType.ContactSelection, above: ScreenType.ProfileSelection)]

namespace Kr.UI;

/// <summary>The way to those who made the game and to those who help.</summary>
public sealed class KrUICompanyScreenContact : KrUISelectionScreen
{
    protected override KrText Title => KrText.contact_title;

    protected override IReadOnlyList<Way> Ways { get; } =
    [
        new(ScreenType.ContactSupport, "x50_Icons_Help", KrText.support_title, DescribeSupport),
        new(ScreenType.ContactFacebook, "x50_Icons_Camera", KrText.sharing_title, static () => KrText.contact_sharing.Translate()),
        new(ScreenType.ContactCredits, "x50_Icons_Credits", KrText.credits_title, static () => KrText.contact_credits.Translate()),
    ];

    private static string DescribeSupport() =>
        (KrUICompanyScreenSupport.HasMail ? KrText.contact_support : KrText.contact_files).Translate();
}
