using Kr.MachineSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        private const int MaxSheets = 5;

        private KrFinanceSheet? currentSheet;
        private string currentLoanID = "";

        /// <summary>Buildings for which the company pays rent. Nothing in the game rents any.</summary>
        private int ownedBuildings;

        private static KrEconomyManager Economy => KrEconomyManager.Instance;

        /// <summary>The machines that cost something each month. What a mission or a place has lent out costs its owner.</summary>
        private static IEnumerable<KrMachine.MachineData> Fleet => KrMachineManager.Instance.AllMachineData
            .Where(static machine => machine.IsOwnedByPlayer || machine.machineExistence == KrMachineExistence.Rented);

        /// <summary>The sheet of the running month.</summary>
        public KrFinanceSheet CurrentSheet { get => currentSheet ??= new(); set => currentSheet = value; }

        /// <summary>The running month as last saved, then up to five closed months, the newest first.</summary>
        public List<KrFinanceSheet> AllSheets { get; private set; } = new(MaxSheets + 1);

        public int Employees { get; private set; }

        /// <summary>The loan that runs. It begins at the present time of the month; without one the times of all are reset.</summary>
        public LoanPackage? ActiveLoan
        {
            get => HasActiveLoan() ? KrFinanceBank.Instance.GetLoanPackage(currentLoanID) : null;
            internal set
            {
                currentLoanID = value?.PackageID ?? "";
                if (value is null) KrFinanceBank.Instance.ResetTimes();
                else value.EcoTimeStamp = Economy.CurrentCycleTime;
            }
        }

        public bool HasActiveLoan() => currentLoanID.Length > 0;

        public void HireEmployee() => Employees++;

        public void FireEmployee() => Employees = Math.Max(0, Employees - 1);

        /// <summary>Takes the sheets of a saved game.</summary>
        public void RestoreEcoSheets(List<KrFinanceSheet>? sheets)
        {
            if (sheets is null)
            {
                Log.Warning("data was null. Creating new empty eco sheet list.");
                AllSheets = [new()];
                return;
            }
            AllSheets = sheets;
            if (sheets.Count == 0)
            {
                Log.Warning("Eco Sheets have not been restored! List is empty! Current Sheet is null. Creating new one.");
                sheets.Add(new());
            }
            currentSheet = sheets[0];
        }

        /// <summary>Puts the running month at its place among the sheets.</summary>
        internal void StoreCurrentSheet()
        {
            if (AllSheets.Count == 0) AllSheets.Add(CurrentSheet);
            else AllSheets[0] = CurrentSheet;
        }

        /// <summary>The running month with its recurring costs. Rent is counted up to now, or up to the end of the month.</summary>
        public KrFinanceSheet GetPreviewSheet(bool endOfMonth)
        {
            var sheet = new KrFinanceSheet { Transactions = CurrentSheet.Transactions };
            foreach (var (item, amount) in MonthlyCosts(endOfMonth)) sheet.Add(TransactionCategory.RecurringExpense, item, -amount);
            return sheet;
        }

        /// <summary>What the end of the month will take, with all rent up to then. What has been paid before isn't in it.</summary>
        public int CostsAtMonthEnd() => MonthlyCosts(endOfMonth: true).Sum(static cost => cost.Amount);

        /// <summary>What the running month has cost up to now, without the interest of the loan.</summary>
        internal int CostsBesideLoan => MonthlyCosts(endOfMonth: false)
            .Where(static cost => cost.Item != TransactionItem.LoanRate).Sum(static cost => cost.Amount);

        /// <summary>All that is due each month. Rent is counted up to now, or up to the end of the month.</summary>
        private IEnumerable<(TransactionItem Item, int Amount)> MonthlyCosts(bool endOfMonth)
        {
            yield return (TransactionItem.BuildingRental, KrMoney.Round(ownedBuildings * Economy.GetRealEstateIncome()));
            yield return (TransactionItem.LoanRate, LoanInterest());
            foreach (KrMachine.MachineData machine in Fleet)
            {
                bool isRented = machine.machineExistence == KrMachineExistence.Rented;
                yield return (isRented ? TransactionItem.MachineRental : TransactionItem.MachineMaintainings,
                    MachineCosts(machine, endOfMonth));
            }
            yield return (TransactionItem.Employee, KrMoney.Round(Economy.GetEmployeeSalary(Employees)));
            yield return (TransactionItem.HomebaseMaintainings, KrMoney.Round(Economy.GetTotalHomeBaseMaintaingCost()));
        }

        /// <summary>Nothing is due at the start of a month.</summary>
        public void OnEcoCycleStart() { }

        /// <summary>Charges the month's costs and closes its sheet.</summary>
        public void OnEcoCycleEnd()
        {
            int total = CostsAtMonthEnd();
            KrAnalytics.LogEcoCycleEnd(unlockedEvoStage, -total, money);
            if (money < total) KrAnalytics.LogPlayerBankrupt(BankruptCounter);

            KrFinanceSheet closed = GetPreviewSheet(true);
            closed.UpdateTotals();
            currentSheet = closed;
            Economy.ShowEcoCycleEndingWindow(total);
            KrProfileManager.ActiveProfile.AdjustPlayerMoney(-total);
            BeginFullMonth();
            if (AllSheets.Count == 0) AllSheets.Add(new());
            AllSheets.Insert(1, closed);
            currentSheet = null;
            if (AllSheets.Count > MaxSheets + 1) AllSheets.RemoveAt(MaxSheets + 1);
        }

        /// <summary>From now on the loan and all rented machines last from the month's first second.</summary>
        private void BeginFullMonth()
        {
            foreach (KrMachine.MachineData machine in Fleet)
                KrProfileManager.ActiveProfile.GetMachineStats(machine.machineID).ecoCycleTimeStamp = 0;
            if (ActiveLoan is { } loan) loan.EcoTimeStamp = 0;
        }

        /// <summary>Takes a loan, or repays the running one when there is no package.</summary>
        [Unused]
        public void SetLoan(LoanPackage? package)
        {
            if (package is null) RepayLoan();
            else TakeLoan(package);
        }

        internal void TakeLoan(LoanPackage package)
        {
            KrProfileManager.ActiveProfile.Book(TransactionItem.Loan, package.Value);
            ActiveLoan = package;
            KrAnalytics.LogLoanTaken(package);
        }

        /// <summary>Pays the loan back with the interest of the running month. Nothing happens without a loan.</summary>
        public void RepayLoan()
        {
            if (ActiveLoan is not { } loan) return;
            KrProfileManager.ActiveProfile.Book(TransactionItem.LoanRepaid, -loan.AmountDue);
            ActiveLoan = null;
        }

        private int LoanInterest()
        {
            if (ActiveLoan is not { } loan) return 0;
            return KrMoney.Round(Prorate(loan.MonthlyInterest, loan.EcoTimeStamp));
        }

        private static int MachineCosts(KrMachine.MachineData machine, bool endOfMonth)
        {
            KrMachine.MachineID id = machine.machineID;
            if (machine.machineExistence != KrMachineExistence.Rented) return KrMoney.Round(Economy.GetMachineMaintenanceCosts(id, false));
            if (!endOfMonth) return Economy.GetRentDue(id);
            float beganAt = KrProfileManager.ActiveProfile.GetMachineStats(id).ecoCycleTimeStamp;
            return KrMoney.Round(Prorate(Economy.GetMachineRentalCosts(id), beganAt));
        }

        /// <summary>
        /// The share of a month's charge for what began within the month. What is older began in its first second, see
        /// <see cref="BeginFullMonth"/>.
        /// </summary>
        private static float Prorate(float charge, float beganAt) =>
            charge * (Economy.CycleLength - Math.Max(0, beganAt)) / Economy.CycleLength;
    }
}
