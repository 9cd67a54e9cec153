using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>Every page of the company's menu, with the little that a new company has.</summary>
public sealed class VisitsTheOffice : Journey
{
    private static readonly ScreenType[] pages =
    [
        ScreenType.CompanySelection, ScreenType.MissionSelection, ScreenType.MissionProgress, ScreenType.Warehouse,
        ScreenType.ManagementSelection, ScreenType.Finances, ScreenType.HomebaseExtension, ScreenType.Staff, ScreenType.BankSelection,
        ScreenType.BankLoanSelection, ScreenType.ProfileSkills, ScreenType.ProfileSelection,
        ScreenType.ProfileAchievements, ScreenType.ProfileStatistics, ScreenType.ContactSelection, ScreenType.ContactSupport,
        ScreenType.ContactFacebook, ScreenType.ContactCredits, ScreenType.BankInAppPurchase,
    ];

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        foreach (ScreenType page in pages)
        {
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
            Arrive(page);
            See($"{(int)page}-{page}");
        }
    }
}
