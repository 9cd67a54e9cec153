/*
 * Opens the listed pages of the company's menu twice, waits for each to arrive and takes a picture
 * of it. The first round goes straight from page to page; in the second, a gamepad's B has to
 * close the menu completely before the next page is opened. Visit serves both rounds, and before
 * them ReadWhatSkillsAre opens and closes the explanation of the skills page.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// Every page of the company's menu, with the little that a new company has: first for the mouse, then for a gamepad, whose B leads back
/// from each.
/// </summary>
public sealed class VisitsTheOffice : Journey
{
    private const int A = 0, B = 1;

    private static readonly ScreenType[] pages =
    [
        ScreenType.CompanySelection, ScreenType.Motorpool, ScreenType.Warehouse, ScreenType.MissionSelection, ScreenType.MissionOverview,
        ScreenType.ContractOverview, ScreenType.TutorialOverview, ScreenType.SpecialContractOverview, ScreenType.ReplayMissionOverview,
        ScreenType.MissionProgress,
        ScreenType.ManagementSelection, ScreenType.Finances, ScreenType.HomebaseExtension, ScreenType.Staff, ScreenType.BankSelection,
        ScreenType.BankLoanSelection, ScreenType.ProfileSkills, ScreenType.ProfileSelection,
        ScreenType.ProfileAchievements, ScreenType.ProfileStatistics, ScreenType.ContactSelection, ScreenType.ContactSupport,
        ScreenType.ContactFacebook, ScreenType.ContactCredits, ScreenType.BankInAppPurchase,
    ];

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        ReadWhatSkillsAre();
        foreach (ScreenType page in pages) Visit(page, "");
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(0.5f);
        int pad = PlugInPad();
        // Pressed while the menu is closed, so that A chooses nothing on a page.
        Hold(Gamepads.Code(pad, A), 0.05f);
        foreach (ScreenType page in pages)
        {
            Visit(page, " with a gamepad");
            // A page may lie several steps deep, so B is pressed up to five times. The loop ends
            // as soon as no menu is active, and the check fails only if one is left after the
            // fifth press.
            for (int i = 0; i < 5 && KrUIManager.ActiveMenu; i++)
            {
                Hold(Gamepads.Code(pad, B), 0.05f);
                Pass(0.8f);
            }
            Check(!KrUIManager.ActiveMenu, $"B leads out of {page}");
        }
    }

    private void ReadWhatSkillsAre()
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.ProfileSkills);
        Pass(0.5f);
        Click(Middle(KrUIManager.CompanyMenu.buttonShowScreenInfo!));
        Pass(0.8f);
        KrUIConfirmWindow window = KrUIWindowController.Instance.confirmWindow;
        See("the page explained");
        // Compared with the translated text, so the check doesn't depend on the language.
        Check(window.IsOpen && window.sheet.labelText.Content == KrText.ProfileSkills_ScreenInfo.Translate(), "the page is explained");
        Tap(KeyCode.Return);
        Pass(0.5f);
        Check(!window.IsOpen, "the explanation goes with Return");
    }

    /// <summary>
    /// The ending in how keeps the names of the pictures apart; otherwise both rounds would use the
    /// same name for a page.
    /// </summary>
    private void Visit(ScreenType page, string how)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
        See($"{(int)page}-{page}{how}");
    }
}
