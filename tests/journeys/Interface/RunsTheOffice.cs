/*
 * Runs a company's office by gamepad: loan, months, fuel station, skill and staff. Pages are
 * opened by calls, but what is chosen and answered on them goes through Push, Tap and Answer.
 * Money and monthly sums are set directly, so that both the refusal and the success can be tried.
 * Pushes count from where the selection stands, so a changed layout or a step left out shifts the
 * ones after it.
 */
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// With nothing but a gamepad: a loan is taken and paid back, a skill learned, a fuel station built, months are looked through. What can't
/// be had is refused with a reason.
/// </summary>
public sealed class RunsTheOffice : Journey
{
    private const int A = 0, B = 1, RightShoulder = 5;

    private int pad;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    private static KrUIWindowSheet Question => KrUIWindowController.Instance.confirmWindow.sheet;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        ReachLevel(12);
        pad = PlugInPad();
        Tap(A);
        BorrowMoney();
        LookThroughTheMonths();
        BuildAFuelStation();
        LearnASkill();
        HireSomebody();
    }

    /// <summary>
    /// The pause after the press keeps two taps in a row apart.
    /// </summary>
    private void Tap(int button)
    {
        Hold(Gamepads.Code(pad, button), 0.05f);
        Pass(0.15f);
    }

    protected override void PressOkay() => Tap(A);

    /// <summary>
    /// Moves the selection by one step. y is negated for axis 1, so Push(0, -1) sends 1. The stick
    /// returns to the middle, so that the next push counts as a new one.
    /// </summary>
    private void Push(int x, int y)
    {
        Push(pad, 0, x);
        Push(pad, 1, -y);
        Pass(0.1f);
        Push(pad, 0, 0);
        Push(pad, 1, 0);
        Pass(0.15f);
    }

    private void Open(ScreenType page)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
    }

    /// <summary>Answers the window in front, once it listens to the gamepad.</summary>
    private void Answer(string picture)
    {
        // Serves for refusals as well as questions: A closes the one and agrees to the other.
        Pass(0.7f);
        Check(KrUIManager.ActiveWindow, $"a window is open for {picture}");
        See(picture);
        Tap(A);
        Pass(0.7f);
    }

    private void BorrowMoney()
    {
        Open(ScreenType.BankLoanSelection);
        See("1-bank");
        int money = Company.PlayerMoney;
        Push(1, 0);
        Tap(A);
        Answer("2-take-loan");
        Check(Company.PlayerMoney == money + 250_000, "the bank has paid the loan");
        // Offers are counted from the left: the loan was taken at the second, this goes back to
        // the first, two steps right reach the locked third, and one step left returns to the loan
        // that was taken.
        Push(-1, 0);
        Tap(A);
        Answer("3-one-loan-only");
        Push(1, 0);
        Push(1, 0);
        Tap(A);
        Answer("4-locked-loan");
        Check(Company.PlayerMoney == money + 250_000, "only one loan was taken");
        // Leaves 50,000 more than before the loan, which must be too little to pay it back. The
        // sum is returned below, and the same button then succeeds.
        Company.AdjustPlayerMoney(-200_000);
        Push(-1, 0);
        Tap(A);
        Answer("5-cannot-repay");
        Company.AdjustPlayerMoney(200_000);
        Tap(A);
        Answer("6-repay");
        // Not more than at the start, because interest comes out of the company's own money.
        Check(KrFinanceBank.CurrentLoan is null && Company.PlayerMoney <= money, "the loan is paid back with interest");
    }

    private void LookThroughTheMonths()
    {
        // Six months with rising sums: revenue goes from 12,000 to 57,000, expense from 0 to
        // 20,000. EndCycle closes each month before the next is filled.
        for (int i = 0; i < 6; i++)
        {
            Company.Data.CurrentSheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.Mission, 12_000 + i * 9_000);
            Company.Data.CurrentSheet.Add(TransactionCategory.OneTimeExpense, TransactionItem.MaterialPurchase, -4_000 * i);
            KrEconomyManager.Instance.EndCycle();
        }
        DismissWindows();
        Open(ScreenType.Finances);
        Tap(RightShoulder);
        Tap(RightShoulder);
        Pass(0.3f);
        See("7-finances");
        Open(ScreenType.BankSelection);
        See("8-bank-with-months");
    }

    private void BuildAFuelStation()
    {
        int price = KrMoney.Round(KrEconomyManager.Instance.GetgasStationPurchaseCosts());
        // Sets the money to exactly one less than the price, whatever the company had before.
        Company.AdjustPlayerMoney(price - 1 - Company.PlayerMoney);
        Open(ScreenType.HomebaseExtension);
        DismissWindows();
        Push(0, -1);
        Tap(A);
        Answer("9-too-expensive");
        Check(Company.Data.GasstationsBuilt == 0, "nothing was built without money");
        Company.AdjustPlayerMoney(100_000);
        // A window still in front would take the A that is meant for the building's button.
        DismissWindows();
        Tap(A);
        Answer("10-build");
        Check(Company.Data.GasstationsBuilt == 1, "the fuel station stands");
        // Looks at the picture of each extension in the list, not just of the one that was built.
        Check(Company.Data.AllHomeBaseExtensions.TrueForAll(static building => Pictures.Find(building.PicturePath) is not null),
            "each building has a picture");
        See("11-built");
    }

    private void LearnASkill()
    {
        Open(ScreenType.ProfileSkills);
        // Two steps right lead to the branch that is checked below as Earthmoving.
        Push(1, 0);
        Push(1, 0);
        See("12-skills");
        Tap(A);
        See("13-learn");
        Tap(A);
        Check(Company.Data.LearnedSkills[SkillBranchID.Earthmoving] == 1, "the skill is learned");
        See("14-learned");
    }

    private void HireSomebody()
    {
        Open(ScreenType.Staff);
        Tap(A);
        Check(Company.Data.Employees == 1, "somebody works for the company");
        // B goes up one level at a time: from the staff to the management, from there to the
        // company.
        Tap(B);
        Arrive(ScreenType.ManagementSelection);
        Tap(B);
        Arrive(ScreenType.CompanySelection);
    }
}
