/*
 * Checks how the month's bill is made up and booked, and how the month is paused, lengthened,
 * saved and loaded. The billing tests buy, rent or borrow at a chosen second, let Play move the
 * clock in 10-second frames, and compare the booked rows of a finance sheet with the account.
 * Sheet is the running month and AllSheets[1] the one closed last, so a month must have ended
 * before that index is read. Economy, bank and skills are reached through static members, so the
 * loading test also has to show that one company leaves nothing to another.
 */
using Kr;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.TransactionItem;

namespace Game.Tests;

public class MonthTests : CompanyFixture
{
    [Fact]
    public void A_month_is_charged_to_the_unit_with_what_began_in_its_middle()
    {
        Own(Loader);
        Play(600);
        Assert.True(KrFinanceBank.Instance.TakeLoan(Loan("I")));
        Play(300);
        Assert.True(Fleet.RentVehicle(Digger, Home));
        Play(900);
        Assert.True(GasStation.Buy());
        int money = Profile.PlayerMoney;
        Assert.Equal(500_000 - 100_000 + 50_000 - 25_000, money);
        // Rent and interest count only the time that is left, but upkeep counts in full: the fuel
        // station, bought at half the month, adds its whole 2500 to the 25,000 of the second home
        // base.
        Assert.Equal(1667 + 15_000 + 475 + 27_500, Profile.Data.CostsAtMonthEnd()); // as it will be, long before it is due

        // 600 + 300 + 900 + 1800 make 3600 seconds, so the last frame closes the month.
        Play(1800);

        KrFinanceSheet first = Profile.Data.AllSheets[1];
        Assert.Equal(new()
        {
            [MachinePurchase] = -100_000,
            [TransactionItem.Loan] = 50_000,
            [HomebaseExtensionPurchase] = -25_000,
            [LoanRate] = -1667, // 4 % of 50.000 for 3000 s
            [MachineRental] = -15_000, // 10 % of 200.000 for 2700 s
            [MachineMaintainings] = -475, // 500, and the fuel station saves a twentieth
            [HomebaseMaintainings] = -27_500, // the second home base, and the fuel station
        }, Booked(first));
        Assert.Equal((1u, 2u), (first.EcoCycleCount, Economy.CurrentCycleCount));
        // The account has to fall by the same 44,642 that the sheet shows, from 425,000 to
        // 380,358.
        Assert.Equal(money - 1667 - 15_000 - 475 - 27_500, Profile.PlayerMoney);

        // Only one frame is played after the first month, yet rent and interest are booked for a
        // whole one: what is carried over from an earlier month is charged in full.
        Economy.DebugEndCycle();
        Play(10);

        Assert.Equal(new()
        {
            [LoanRate] = -2000,
            [MachineRental] = -20_000,
            [MachineMaintainings] = -475,
            [HomebaseMaintainings] = -27_500,
        }, Booked(Profile.Data.AllSheets[1]));
    }

    [Fact]
    public void Who_chooses_another_length_before_coming_back_has_it_from_the_next_month_on()
    {
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        Reload();
        // Set after the profile is read and before the economy starts. The running month must keep
        // its saved 3600 seconds, and 1.5 times that, 5400, holds only after EndCycle.
        KrGameSettings.EconomyDuration = KrGameSettings.KrEconomyDuration.Slower; // at the start menu
        KrAdministration.StartEconomy(Profile);
        Assert.Equal(Month, Economy.CycleLength);
        Economy.EndCycle();
        Assert.Equal(1.5f * Month, Economy.CycleLength);
    }

    /// <summary>As on a drive for pleasure.</summary>
    [Fact]
    public void Rent_and_interest_stand_still_with_the_month()
    {
        Own(Loader);
        Play(1800);
        // Taken before renting and borrowing, so that the difference below is rent and interest
        // alone: half a month of 20,000 and of 2000.
        int usual = Profile.Data.CostsAtMonthEnd();
        Assert.True(Fleet.RentVehicle(Digger, Home));
        Assert.True(KrFinanceBank.Instance.TakeLoan(Loan("I")));
        Economy.PauseCycle(true);
        // Longer than a whole month, so a clock that ran on would close it and change the
        // forecast.
        Play(5000);
        Economy.PauseCycle(false);
        Assert.Equal((10_000 + 1000, 0f), (Profile.Data.CostsAtMonthEnd() - usual, Economy.GetLoanRepayValue(Loan("I"))));
        Play(360);
        // 360 seconds are a tenth of the month, so 2000 of rent is due and the account is 500
        // short. The machine still goes back, and the 1500 that was really paid is what gets
        // booked.
        Profile.AdjustPlayerMoney(1500 - Profile.PlayerMoney);

        Assert.True(Fleet.UnloadMachine(Digger, MachineUnloadMode.Restitute, out _, KrMachine.UnloadTime.Instant));

        Assert.Equal((0, -1500), (Profile.PlayerMoney, Booked(Sheet)[MachineRental])); // 2000 were due
    }

    /// <summary>How long something has been owned is counted in steps, and not at all while a game is loaded.</summary>
    [Fact]
    public void What_began_in_the_last_seconds_costs_a_full_month_next_time()
    {
        Own(Loader);
        // Length, pending length, elapsed time and month count, as in LoadCompany. Ten seconds are
        // left, which one frame uses up.
        Economy.StartFirstCycle(Month, 0, Month - 10, 1);
        Assert.True(Fleet.RentVehicle(Digger, Home));
        Assert.True(KrFinanceBank.Instance.TakeLoan(Loan("I")));
        Play(10);
        // Ends the second month too, so that index 1 holds it and not the first, in which rent and
        // loan ran for ten seconds.
        Economy.DebugEndCycle();
        Play(10);

        Dictionary<TransactionItem, int> second = Booked(Profile.Data.AllSheets[1]);
        Assert.Equal((-20_000, -2000), (second[MachineRental], second[LoanRate]));
    }

    [Fact]
    public void A_company_is_found_again_as_it_was_and_leaves_nothing_to_the_next()
    {
        Own(Loader);
        // The loan is taken at second 1200, which becomes its time stamp. The 60 seconds played
        // then give its active time and a month that stands at 1260.
        Economy.StartFirstCycle(Month, 0, 1200, 1);
        KrFinanceBank.Instance.TakeLoan(Loan("I"));
        GasStation.Buy();
        KrSkillSystem.Learn(KrSkillSystem.AllSkillBranches[1]);
        Play(60);
        Economy.SetCycleDuration(KrGameSettings.KrEconomyDuration.Slower);
        int money = Profile.PlayerMoney;
        Dictionary<TransactionItem, int> booked = Booked(Sheet);
        Assert.True(KrSerializableObjectManager.SerializeProfile());

        LoadCompany(KrProfileSlot.Slot02);

        Assert.Null(KrFinanceBank.CurrentLoan);
        Assert.False(GasStation.IsBuilt());
        Assert.Equal(1, KrSkillSystem.SkillProperties.GetCargoPurchaseDiscount());
        Assert.Empty(Booked(Sheet));

        LoadCompany(KrProfileSlot.Slot01);

        Assert.Equal((money, 60f, 1200f),
            (Profile.PlayerMoney, KrFinanceBank.CurrentLoan!.ActiveTime, KrFinanceBank.CurrentLoan.EcoTimeStamp));
        Assert.True(GasStation.IsBuilt());
        Assert.Equal(0.8f, KrSkillSystem.SkillProperties.GetCargoPurchaseDiscount());
        Assert.Equal(booked, Booked(Sheet));
        Assert.Equal((1260f, 1u, 5400f), (Economy.CurrentCycleTime, Economy.CurrentCycleCount, Economy.NewCycleLength));
    }

    /// <summary>
    /// Reload comes first, because the clock is started from the values of the profile that it
    /// returns. A new company has no month to continue and gets its very first one.
    /// </summary>
    private static void LoadCompany(KrProfileSlot slot)
    {
        KrProfile company = Reload(slot);
        KrSkillSystem.Restore();
        KrSerializableObjectManager.RestoreSections();
        if (company.newProfile) Economy.StartVeryFirstCycle();
        else
            Economy.StartFirstCycle(company.PlayerEcoCycleDuration, company.PlayerNewEcoCycleDuration, company.PlayerEcoCycleTime,
                company.PlayerEcoCycleCount);
    }
}
