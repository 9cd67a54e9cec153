/*
 * Takes a company through the end of a month and proves that saved companies are kept apart. A
 * one-line description of the company is taken at the beginning and again before leaving: the
 * first is what a second, fresh company must match, the other what the first company must match
 * when it is loaded again. The helpers read the active profile at each call, so the same
 * description serves whichever company is being played. Rising has to come before trading, since
 * the bank refuses a beginner and skills cost points, and trading before the month's end, so that
 * there is something to account for.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A company with a loan, a rented machine, a fuel station and a skill comes to the end of its first month. Then another company is played,
/// which knows nothing of all that, and the first one is found again as it was.
/// </summary>
public sealed class EndsAMonth : Journey
{
    private const KrMachine.MachineID Rented = KrMachine.MachineID.Quist_C11_Compactor;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    private static KrEconomyManager Economy => KrEconomyManager.Instance;

    /// <summary>
    /// Found by its place in the list of extensions; the check of its cost at the start of the
    /// journey would show if another one had taken that place.
    /// </summary>
    private static KrHomebaseExtension FuelStation => Company.Data.GetExtensions(KrEVOStage.EVO1)[1];

    protected override void Play()
    {
        TakeTheSeat();
        Pass(1);
        string beginning = Describe();
        // Asks for the same package that the bank grants later on, so only the company's progress
        // makes the difference.
        Check(FuelStation.Cost == 500 && !KrFinanceBank.Instance.TakeLoan(KrFinanceBank.Instance.AllLoanPackages[0]),
            "nobody lends to beginners");
        Rise();
        Trade();
        EndMonth();
        string before = Describe();
        Leave();
        TakeTheSeat(KrProfileSlot.Slot02, "Another");
        Pass(1);
        Check(Describe() == beginning, $"the other company has nothing of the first: {Describe()}, not {beginning}");
        Leave();
        TakeTheSeat();
        Check(Describe() == before, $"the company is as it was: {Describe()}, before {before}");
    }

    /// <summary>
    /// Holds just what this journey changes, as text, so that one comparison covers it all and a
    /// failure shows both states. The first sheet is the running month and is skipped, which leaves
    /// the number of closed months.
    /// </summary>
    private static string Describe() =>
        $"{Company.PlayerMoney}, {KrFinanceBank.CurrentLoan?.PackageID ?? "no loan"}, {FuelStation.IsBuilt()}, "
            + $"{KrSkillSystem.SkillProperties.GetBulkReturnBonus()}, {Company.Data.AllSheets.Skip(1).Count()}";

    private void Rise()
    {
        Company.AdjustPlayerExperience(6000);
        for (int level = 1; level <= 5; level++)
        {
            Until(() => KrUIWindowController.Instance.levelUpWindow.IsOpen, $"level {level} is celebrated", 8);
            Pass(0.4f);
            Tap(KeyCode.Return);
            Until(() => !KrUIWindowController.Instance.levelUpWindow.IsOpen, "the window has gone", 2);
        }
    }

    private void Trade()
    {
        Economy.CycleProgress = 0.5f;
        KrFinanceBank bank = KrFinanceBank.Instance;
        // The first call must succeed and the second, being the same, must be refused. The fuel
        // station is tried in the same way.
        Check(bank.TakeLoan(bank.AllLoanPackages[0]) && !bank.TakeLoan(bank.AllLoanPackages[0]), "the bank lends once");
        Check(FuelStation.Buy() && !FuelStation.Buy(), "a fuel station is built once");
        // The cast is right only while the branches are listed in the order of the enum's values.
        KrSkillBranch haggling = KrSkillSystem.AllSkillBranches[(int)SkillBranchID.Business];
        Check(KrSkillSystem.Learn(haggling) && KrSkillSystem.Learn(haggling), "two skills are learned");
        if (KrMachineManager.Instance.IsMachineInMotorpool(Rented))
            KrMachineManager.Instance.UnloadMachine(Rented, MachineUnloadMode.Sell, out _,
                KrMachine.UnloadTime.Instant);
        // A compactor that the company already has is sold above, so that renting starts without
        // one in the motor pool.
        Check(KrMachineManager.Instance.RentVehicle(Rented, KrLocationManager.GetHomebaseID(KrEVOStage.EVO1)), "a machine is rented");
        Pass(1);
    }

    private void EndMonth()
    {
        int money = Company.PlayerMoney;
        Economy.DebugEndCycle();
        KrUIConfirmWindow window = KrUIWindowController.Instance.confirmWindow;
        Until(() => window.IsOpen, "the month's accounts are shown", 8);
        See("1-accounts");
        // The new month's sheet stands first, so the one just closed is at index 1.
        KrFinanceSheet closed = Company.Data.AllSheets[1];
        foreach (KrFinanceTransaction row in closed.Transactions.Where(static row => row.Value != 0))
            Console.WriteLine($"{KrTextManager.GetTranslation(row.GetLocaKey())}: {row.Value}");
        // The balance is negative when the month has cost money: with 10000 before and a balance
        // of -700, the company must have 9300, and the message would speak of 700 on both sides.
        Check(money + closed.EoMBalance == Company.PlayerMoney,
            $"the month has cost {money - Company.PlayerMoney}, not {-closed.EoMBalance}");
        Click(Middle(window.sheet.buttonCancel));
        Arrive(KrUIScreen.ScreenType.Finances);
        Pass(3); // the account counts down
        See("2-finances");
        KrUIManager.ActiveMenu!.CloseMenu(enableHUD: true);
        Pass(1);
    }

    /// <summary>
    /// Saves the company and returns once the choice of companies is shown, so that a seat can be
    /// taken straight afterwards. Without the saving, the last comparison could not hold.
    /// </summary>
    private void Leave()
    {
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
    }
}
