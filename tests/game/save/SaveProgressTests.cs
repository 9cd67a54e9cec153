/*
 * Plays through what changes a company's progress: money, experience, months, loans, skills,
 * extensions and mission statistics. The constructor makes slot 1 active and keeps its data; the
 * tests then call the profile, its data or the events and compare the resulting numbers. Effects
 * on the rest of the game are read from Diary.Noted, in the order in which they happened. TakeLoan
 * and Rows serve the tests about loans and monthly sheets.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

public class SaveProgressTests : SaveFixture
{
    /// <summary>
    /// Taken once in the constructor, so a test that loads the profile again or changes the slot
    /// must not go on using it.
    /// </summary>
    private readonly KrProfile.PlayerData data;

    /// <summary>
    /// The slot has to be active before Profile.Data is read. The two managers are added for the
    /// tests about machines and missions.
    /// </summary>
    public SaveProgressTests()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        data = Profile.Data;
        IdleManager.Add<KrMachineManager>();
        IdleManager.Add<KrMissionManager>();
    }

    /// <summary>
    /// The start is 50000. Spending 60000 leaves 0 but counts in full as spent. A loss of 10
    /// million is still taken, and one more is ignored altogether. The largest int would overflow
    /// when added to the start, so money stays at that limit.
    /// </summary>
    [Theory]
    [InlineData(500, 50500, 500, 0)]
    [InlineData(-60000, 0, 0, 60000)]
    [InlineData(-10_000_000, 0, 0, 10_000_000)]
    [InlineData(-10_000_001, 50000, 0, 0)]
    [InlineData(int.MaxValue, int.MaxValue, int.MaxValue, 0)]
    public void Money_stays_within_its_limits(int amount, int money, int earned, int spent)
    {
        Profile.AdjustPlayerMoney(amount);

        Assert.Equal((money, earned, spent),
            (Profile.PlayerMoney, data.PlayerStats.overallEarnedMoney, data.PlayerStats.overallSpentMoney));
        // Both balances begin at the starting 50000, so a gain moves the maximum and a loss the
        // minimum.
        Assert.Equal((Math.Max(50000, money), Math.Min(50000, money)), (data.PlayerStats.maximumBalance, data.PlayerStats.minimumBalance));
    }

    [Fact]
    public void One_gain_can_raise_several_levels()
    {
        var levels = new List<int>();
        void OnLevelUp(KrPlayerLevelUpArgs args) => levels.Add(args.newPlayerLevel);
        // The event is shared by the whole process, so the handler is taken off again below;
        // otherwise it would stay for later tests.
        KrEvents.LevelUp += OnLevelUp;
        KrAdministration.CurrentState = KrAdministration.State.Game;

        Profile.AdjustPlayerExperience(450);
        Profile.AdjustPlayerExperience(-100);

        KrEvents.LevelUp -= OnLevelUp;
        Assert.Equal([1, 2], levels);
        Assert.Equal((2, 450, 0.5f), (Profile.PlayerLevel, Profile.PlayerExperience, data.GetLevelProgess()));
        // The four notes of a level come together, level by level, and the missions are made once
        // after the last one. The loss of 100 changes neither the experience nor this list.
        Assert.Equal(
            [
                "analytics 1", "LevelUp 1", "window 1", "save",
                "analytics 2", "LevelUp 1", "window 2", "save",
                "missions",
            ],
            Diary.Noted);
    }

    [Fact]
    public void Experience_beyond_the_last_level_counts_for_paragon_levels()
    {
        // The first gain fills the table up to its last entry, 1000, where level 3 is the highest.
        // The whole 2100 then goes to paragon levels: two of them take 2050 together, 50 remain,
        // and the third needs 1102.
        Profile.AdjustPlayerExperience(1000);
        Profile.AdjustPlayerExperience(2100);

        Assert.Equal((3, 1000, 2, 50ul, 50f / 1102),
            (data.Level, data.Experience, data.ParagonLevel, data.ParagonXP, data.ParagonProgress));
    }

    [Fact]
    public void A_month_charges_what_the_company_had_for_its_time()
    {
        // Two hired and one fired leave one employee, who costs 1000 a month.
        data.HireEmployee();
        data.HireEmployee();
        data.FireEmployee();
        KrMachineManager.Instance.machineHandler = new(
        [
            new() { machineID = KrMachine.MachineID.KR_SUV, machineExistence = KrMachineExistence.Rented, price = 40_000 },
            new() { machineID = KrMachine.MachineID.Ferrod_F80, machineExistence = KrMachineExistence.Stored, maintenanceCost = 201 },
        ]);
        KrEconomyManager.Instance.efMachineMaintenance = 0.5f;
        KrProfile.MachineStatsData rented = Profile.GetMachineStats(KrMachine.MachineID.KR_SUV);
        // The machine came 900 seconds into a month of 3600 and has been owned for 2700. That is
        // three quarters of the rent: 4000 * 2700 / 3600 = 3000.
        rented.ecoCycleTimeStamp = 900;
        rented.inGameTimeOwned = 2700;
        // The cycle must run before the loan is taken, so that the loan begins halfway through the
        // month, at 1800 of 3600.
        KrEconomyManager.Instance.StartFirstCycle(3600, 0, 1800, 1);
        TakeLoan("I");

        data.OnEcoCycleEnd();
        // Closing a month puts a new sheet in front, so the month just closed is at index 1 both
        // times.
        KrFinanceSheet first = data.AllSheets[1];
        // 2700 + 3600 = 6300: machine and loan have now been there for the whole second month,
        // which therefore costs the full 4000 and 2000.
        rented.inGameTimeOwned = KrFinanceBank.CurrentLoan!.ActiveTime = 6300;
        data.OnEcoCycleEnd();
        KrFinanceSheet second = data.AllSheets[1];

        // The costs add up to 5100 and 7100. Maintenance of 100.5 is booked as 100. The 50000 of
        // the loan is in its own row of the first sheet and does not enter the balance at the end
        // of the month.
        Assert.Equal((-3000, -100, -1000, -1000, 50000), Rows(first));
        Assert.Equal((-4000, -100, -2000, -1000, 0), Rows(second));
        Assert.Equal(100000 - 5100 - 7100, Profile.PlayerMoney);
        Assert.Equal((-5100, -7100), (first.EoMBalance, second.EoMBalance));
    }

    [Fact]
    public void What_is_due_at_the_end_of_the_month_is_not_spent_before()
    {
        data.HireEmployee();
        // A one-time expense is in the balance at once, while the salary of 1000 is listed as due
        // until the month ends.
        data.CurrentSheet.Add(TransactionCategory.OneTimeExpense, TransactionItem.MachineMaintainings, -70);

        Assert.Equal(-70, CompanySheets.All()[0].AccountBalance);
        Assert.Equal(-1000, CompanySheets.Due().Sum(static row => row.Value));
    }

    [Fact]
    public void A_month_that_costs_too_much_leaves_nothing_and_old_months_are_dropped()
    {
        // Sixty salaries are 60000, more than the 50000 at hand. The first month already empties
        // the account, and each of the seven is noted as bankrupt. Of the eight sheets begun, six
        // are kept.
        for (int i = 0; i < 60; i++) data.HireEmployee();

        for (int month = 0; month < 7; month++) data.OnEcoCycleEnd();

        Assert.Equal((0, 6), (Profile.PlayerMoney, data.AllSheets.Count));
        Assert.Equal(7, Diary.Noted.Count(note => note == "bankrupt"));
    }

    [Fact]
    public void A_loan_is_paid_back_once()
    {
        TakeLoan("I");

        // The first call takes back the 50000 that the loan brought; the second finds no loan and
        // must not take them again.
        data.SetLoan(null);
        data.SetLoan(null);

        Assert.Equal((50000, false), (Profile.PlayerMoney, data.HasActiveLoan()));
        Assert.Null(KrFinanceBank.CurrentLoan);
    }

    [Fact]
    public void The_bank_lends_by_level_and_one_loan_at_a_time()
    {
        LoanState[] States() => Array.ConvertAll(KrFinanceBank.Instance.AllLoanPackages, package => package.LoanPackageState);
        data.Level = 9;
        Assert.Equal([LoanState.NORMAL, LoanState.LOCKED, LoanState.LOCKED], States());

        TakeLoan("I");
        // Level 10 would open the second package, but the running loan makes it unavailable. The
        // third stays locked at this level.
        data.Level = 10;

        Assert.Equal([LoanState.RUNNING, LoanState.NOT_AVAILABLE, LoanState.LOCKED], States());
    }

    [Fact]
    public void Free_skill_points_follow_from_the_level()
    {
        data.Level = 3;
        // The 17 does not last: setting a branch works the points out again, as level 3 less 2
        // used is 1.
        data.AvailableSkillPoints = 17;

        data.SetSkillbranchLevel(SkillBranchID.Business, 2, fromFile: false);

        Assert.Equal((1, 2), (data.AvailableSkillPoints, data.UsedSkillPoints));
        Assert.Contains("Business_02 3", Diary.Noted);
    }

    [Fact]
    public void Extensions_are_reminded_of_until_they_are_built()
    {
        Assert.False(KrProfileManager.HomebaseExtensionEval());
        data.Level = 3;
        Assert.True(KrProfileManager.HomebaseExtensionEval());

        data.BuildWorkshop(KrEVOStage.EVO1, true);
        data.BuildGasstation(KrEVOStage.EVO1, true);
        // None after EVO1 takes nothing away, and the gas station still counts as built.
        data.BuildGasstation(KrEVOStage.None, true);

        Assert.False(KrProfileManager.HomebaseExtensionEval());
        Assert.Equal((1, 1), (KrProfileManager.HomebaseExtensionWorkshopsBuilt(), KrProfileManager.HomebaseExtensionGasstationsBuilt()));
    }

    [Fact]
    public void Statistics_know_the_fastest_the_slowest_and_the_average()
    {
        Profile.IncreaseFinishedMission("House", 100, false);
        Profile.IncreaseFinishedMission("House", 300, false);
        // A finished step creates an entry for its mission, but "Road" is not among the finished
        // missions for that. The average of "House" is (100 + 300) / 2 = 200.
        Profile.IncreaseFinishedSubMissions("Road", "Pit", 20);

        KrProfile.MissionStatsData house = data.PlayerStats.missionStats["House"];
        Assert.Equal((2u, 100, 300, 200),
            (house.completionCounter, house.fastestCompletion, house.slowestCompletion, house.averangeCompletion));
        Assert.Equal(["House"], Profile.GetFinishedMissions());
        Assert.Equal(1u, data.PlayerStats.missionStats["Road"].submissionStats["Pit"].completionCounter);
    }

    [Fact]
    public void Each_tutorial_counts_once_and_both_of_the_dozer_as_one()
    {
        // "Crane" counts at its first finish, and the two dozer tutorials share one count, so four
        // calls leave two notes.
        foreach (string tutorial in (string[])["Crane", "Crane", "Tutorial_75x50_Dozer_01", "Tutorial_75x50_Dozer_02"])
            Profile.IncreaseFinishedMission(tutorial, 10, true);

        Assert.Equal(["EveryMachineTutorial 1", "EveryMachineTutorial 1"], Diary.Noted);
    }

    [Fact]
    public void Only_what_was_active_counts_as_done_or_aborted()
    {
        // The mission needs its step in the list, because the 30 seconds restored for the step are
        // what the mission's statistics get as its time.
        var mission = new SceneObject("House").Add<KrMission>();
        mission.metaData.missionID = "House";
        var step = new SceneObject("Pit").Add<KrSubmission>();
        step.Mission = mission;
        step.metaData.uid = "Pit";
        step.RestoreTimeTracking(30);
        mission.submissions.Add(step);
        var task = new SceneObject("Dig").Add<Task>();
        task.metaData.uid = "Dig";
        task.SetReferences(mission, step, null);

        // The condition changes twice and counts once. The mission is aborted while inactive,
        // which does not count, and then finishes from active, which does.
        KrEvents.ConditionStateChanged.Fire(this, new(task, KrMissionConditionState.Active, KrMissionConditionState.Fulfilled));
        KrEvents.ConditionStateChanged.Fire(this, new(task, KrMissionConditionState.Active, KrMissionConditionState.Finished));
        KrEvents.SubmissionStateChanged.Fire(this, new(step, KrSubmissionState.Active, KrSubmissionState.PartiallyFinished));
        KrEvents.MissionStateChanged.Fire(this, new(mission, KrMissionState.Inactive, KrMissionState.Aborted));
        KrEvents.MissionStateChanged.Fire(this, new(mission, KrMissionState.Active, KrMissionState.Finished));

        KrProfile.PlayerStats stats = data.PlayerStats;
        Assert.Equal((1u, 1u, 1u, 0u),
            (stats.completedConditions, stats.completedSubMissions, stats.completedMissions, stats.abortedMissions));
        Assert.Equal(30, stats.missionStats["House"].fastestCompletion);
    }

    /// <summary>
    /// The least that can be put on a scene object as a condition. Its state is told by the events
    /// above, not by CheckCondition.
    /// </summary>
    private sealed class Task : KrMissionCondition
    {
        public override float CheckCondition() => 0;
    }

    /// <summary>
    /// Below an hour there are minutes alone, after that minutes have two digits, and hours go on
    /// past 24 without turning into days.
    /// </summary>
    [Theory]
    [InlineData(59 * 60, "59 {1}")]
    [InlineData(61 * 60, "1 {0} 01 {1}")]
    [InlineData(24 * 3600 + 30 * 60, "24 {0} 30 {1}")]
    public void Play_time_is_told_in_hours_and_minutes(int seconds, string expected)
    {
        string units = string.Format(expected, KrText.startScreen_hourShort.Translate(), KrText.startScreen_minShort.Translate());

        Assert.Equal(units, KrProfile.PlayerStats.convertToTimeFormat(seconds));
    }

    [Fact]
    public void A_finance_sheet_keeps_its_form()
    {
        var sheet = new KrFinanceSheet();
        sheet.Add(TransactionCategory.OneTimeExpense, TransactionItem.MachinePurchase, -120000);
        sheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.MaterialSale, 5000);
        (int Category, int Item)[] rows =
        [
            (0, 1), (0, 4), (0, 2), (0, 3), (0, 0), (0, 5), (0, 19), (0, 20), (1, 6), (2, 7), (2, 12), (2, 8), (2, 13), (2, 9),
            (2, 11), (2, 10), (3, 18), (3, 14), (3, 17), (3, 16), (3, 15),
        ];
        // The number of rows comes first, then category, item and value of each, then the sums of
        // expenses and revenues and the number of the cycle. The two bookings show up at items 9
        // and 3.
        byte[] expected =
        [
            .. SaveBytes.Of(21),
            .. rows.SelectMany(row => SaveBytes.Of(row.Category, row.Item, row.Item switch { 9 => -120000, 3 => 5000, _ => 0 })),
            .. SaveBytes.Of(-120000, 5000, sheet.EcoCycleCount),
        ];

        Assert.Equal(expected, KrBuiltinTypeSerializer.Write(sheet));
        Assert.Equal(expected, KrBuiltinTypeSerializer.Write(SaveFiles.Read<KrFinanceSheet>(expected, "2.8")));
        Assert.Equal(-115000, sheet.AccountBalance);
    }

    private void TakeLoan(string id)
    {
        // The data books the money and the bank holds the running loan, so both have to be told.
        LoanPackage package = KrFinanceBank.Instance.GetLoanPackage(id)!;
        data.SetLoan(package);
        KrFinanceBank.CurrentLoan = package;
    }

    private static (int, int, int, int, int) Rows(KrFinanceSheet sheet)
    {
        // Find gives null for a missing row, and reading its value would then throw, so a sheet
        // without one of these items fails the test.
        int Value(TransactionItem item) => sheet.Transactions.Find(row => row.TransactionItem == item)!.Value;
        return (Value(TransactionItem.MachineRental), Value(TransactionItem.MachineMaintainings), Value(TransactionItem.LoanRate),
            Value(TransactionItem.Employee), Value(TransactionItem.Loan));
    }
}
