using Kr.Localization;

namespace Kr.UI;

/// <summary>One loan of the bank: what it brings and costs, and the button to take it or to pay it back.</summary>
public sealed class KrUICardLoan : KrBehaviour
{
    private LoanPackage loan = null!;
    private Text sum = null!;
    private Text interest = null!;
    private Text rate = null!;
    private KrUIButton main = null!;
    private Action changed = null!;

    public KrUIButton Button { get; private set; } = null!;

    /// <param name="changed">Called when the player has taken a loan or paid it back.</param>
    public static KrUICardLoan Build(Kit page, Area place, Action changed)
    {
        Image plate = page.Plate(place, Palette.Ground, name: "Loan");
        KrUICardLoan card = plate.Object.Add<KrUICardLoan>();
        card.changed = changed;
        card.Button = page.Pressable<KrUIButton>(plate, card.Act);
        card.Fill(page.In(plate, place), place.Inset(28, 24));
        return card;
    }

    private void Fill(Kit kit, Area place)
    {
        main = kit.Button<KrUIButton>(place.CutBottom(Kit.ButtonHeight, 16), "", Act);
        main.Object.Name = "Act";
        CardAction.Join(Button, main);
        sum = kit.Label(place.CutTop(60, 8), "", new Lettering(48, FontWeight.Bold, 60), Palette.Text);
        rate = kit.Fact(place.X, place.Y + 22, "x34_Icons_Kredit", "", room: place.Width);
        interest = kit.Fact(place.X, place.Y + 74, "x50_Icons_UpkeepCost", "", room: place.Width);
    }

    public void Show(LoanPackage package)
    {
        loan = package;
        sum.Content = MoneyText.Plain(package.Value);
        rate.Content = KrText.bank_rate.Translate(package.MonthlyInterest / package.Value * 100);
        interest.Content = KrText.bank_perMonth.Translate(MoneyText.Plain(package.MonthlyInterest));
        main.textLabel!.Content = package.LoanPackageState switch
        {
            LoanState.RUNNING => KrText.bank_payBack.Translate(),
            LoanState.LOCKED => KrText.bank_fromLevel.Translate(package.RequiredLevel),
            _ => KrText.bank_takeLoan.Translate(),
        };
        main.SetEnabled(package.Available, keepFunctionalityActive: true);
    }

    /// <summary>A loan that can't be had says why.</summary>
    private void Act()
    {
        switch (loan.LoanPackageState)
        {
            case LoanState.RUNNING:
                AskToRepay();
                break;
            case LoanState.NORMAL:
                Ask(KrText.Bank_Loan_Take_Confirm_Title,
                    KrText.Bank_Loan_Take_Confirm_Text.Translate(MoneyText.Earned(loan.Value), MoneyText.Paid(loan.MonthlyInterest)),
                    () => KrFinanceBank.Instance.TakeLoan(loan));
                break;
            case LoanState.NOT_AVAILABLE:
                KrUIWindowController.ShowConfirmWindow(
                    KrText.Bank_Loan_NotAvailable, KrText.Bank_Loan_NotAvailable_Payback_Info, null);
                break;
            default:
                KrUIWindowController.ShowConfirmWindow(
                    KrText.Bank_Loan_NotAvailable.Translate(), KrText.BankLoanPackageHint.Translate(loan.RequiredLevel), null);
                break;
        }
    }

    private void AskToRepay()
    {
        if (!KrFinanceBank.CanRepay)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.Bank_Loan_InsufficientMoney.Translate(),
                KrText.Bank_Loan_RepayWarning.Translate(MoneyText.Plain(KrFinanceBank.MoneyToRepay)), null);
            return;
        }
        string text = KrText.Bank_Loan_Refund_Confirm_Text.Translate(
            MoneyText.Plain(loan.Value), MoneyText.Plain(KrFinanceBank.InterestDue), MoneyText.Paid(KrFinanceBank.AmountDue));
        Ask(KrText.Bank_Loan_Refund_Confirm_Title, text, static () => KrFinanceBank.Instance.RepayLoan());
    }

    private void Ask(KrText header, string text, Func<bool> act) => KrUIWindowController.ShowConfirmWindow(header.Translate(), text, () =>
    {
        if (act()) changed();
    }, null, KrText.confirm.Translate(), KrText.cancel.Translate());
}
