/*
 * Plays random trades against one company and compares, after each, the change of the account with
 * the change of the current sheet's balance. Each trade returns whether it went through; a refused
 * one must book nothing. The month ends after every 50 steps and is checked by EndMonth under a
 * rule of its own, since a bill may exceed the account. The seeds are fixed, so a failure can be
 * repeated from the seed and the step named in its message.
 */
using System.Numerics;
using Kr;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

/// <summary>
/// Every way in which a company trades, in any order: the account moves by exactly what the sheets say, and a refusal changes nothing.
/// </summary>
public class TradeTests : CompanyFixture
{
    /// <summary>
    /// With a month's end after every 50 steps, this makes 30 months for each seed.
    /// </summary>
    private const int Steps = 1500;

    private static readonly MachineID[] models = [Digger, Loader, Truck, Trailer, Crane];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Money_moves_by_what_the_sheets_say(int seed)
    {
        var chance = new Random(seed);
        Own(Truck);
        Profile.Data.Level = 15;
        (string Name, Func<Random, bool> Do)[] trades =
        [
            ("earn", static _ => Earn(40_000)),
            ("buy", static chance => Fleet.BuyVehicle(Any(chance), Home)),
            ("rent", static chance => Fleet.RentVehicle(Any(chance), Home)),
            ("sell", static chance => Unload(chance, MachineUnloadMode.Sell)),
            ("store", static chance => Unload(chance, MachineUnloadMode.Store)),
            ("give back", static chance => Unload(chance, MachineUnloadMode.Restitute)),
            ("take out", static chance => Fleet.SpawnStoredMachine(Any(chance), Home, overrideMaxMachineCounter: false, instant: true)),
            ("send home", SendHome),
            ("build", static chance => Extension(chance).Buy()),
            ("pull down", static chance => Extension(chance).Sell()),
            ("borrow", static chance => KrFinanceBank.Instance.TakeLoan(KrFinanceBank.Instance.AllLoanPackages[chance.Next(3)])),
            ("repay", static _ => KrFinanceBank.Instance.RepayLoan()),
            ("learn", static chance => KrSkillSystem.Learn(KrSkillSystem.AllSkillBranches[chance.Next(5)])),
        ];
        var succeeded = new HashSet<string>();
        for (int i = 0; i < Steps; i++)
        {
            // Moves the clock before the balances are read, so that rent and interest fall due for
            // varying parts of a month. Staying below 0.9 leaves the closing of the month to
            // EndMonth.
            Economy.CycleProgress = chance.NextSingle() * 0.9f;
            (string name, Func<Random, bool> trade) = trades[chance.Next(trades.Length)];
            int money = Profile.PlayerMoney;
            int balance = Sheet.AccountBalance;

            bool isDone = trade(chance);

            int booked = Sheet.AccountBalance - balance;
            Assert.True(Profile.PlayerMoney - money == booked,
                $"step {i}: to {name} has moved {Profile.PlayerMoney - money} and booked {booked}");
            // Together with the check above, this means that a refused trade has not moved the
            // account either.
            Assert.True(isDone || booked == 0, $"step {i}: to {name} was refused and cost {booked}");
            if (isDone) succeeded.Add(name);
            Frames(1);
            if (i % 50 == 49) EndMonth();
        }
        // A trade that was refused every time would pass all the checks above without testing
        // anything, so each must have succeeded at least once. Names have to be unique, because
        // the set keeps a repeated one only once.
        Assert.Equal(trades.Select(static trade => trade.Name).Order(), succeeded.Order());
    }

    [Fact]
    public void The_first_missions_keep_their_machines()
    {
        Own(Truck);
        Own(Digger);
        BeginMission(KrMissionManager.START_TUTORIAL_ID);
        Assert.False(Fleet.UnloadMachine(Digger, MachineUnloadMode.Sell, out _, UnloadTime.Instant));
        // The same sale goes through once the mission is gone, which shows that the mission was
        // what prevented it.
        KrMissionManager.Instance.currentMission = null;
        Assert.True(Fleet.UnloadMachine(Digger, MachineUnloadMode.Sell, out _, UnloadTime.Instant));
    }

    /// <summary>
    /// Account and sheet are changed separately here, by the same sum; with only one of the calls
    /// the comparison in the loop would fail.
    /// </summary>
    private static bool Earn(int money)
    {
        Profile.AdjustPlayerMoney(money);
        Sheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.Mission, money);
        return true;
    }

    /// <summary>
    /// Picks a model whether or not the company has it, so that refusals are tried as well.
    /// </summary>
    private static MachineID Any(Random chance) => models[chance.Next(models.Length)];

    /// <summary>From far away, and also with too little money.</summary>
    private static bool SendHome(Random chance)
    {
        if (Fleet.GetMachine(Any(chance)) is not { } machine || machine.MachineType == KrMachineType.Stationary) return false;
        // Puts the machine far out first, so that the way home has a distance to charge for.
        machine.SetObject(new Vector3(2000, 0, 2000), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        return machine.SetToLocation(KrLocationManager.Instance.GetLocation(Home), includeGlobalPoints: true, calcDeliveryCost: true,
            SetObjectParams.None, instant: true);
    }

    /// <summary>
    /// Needs at least six extensions in the list, as the index runs from 0 to 5.
    /// </summary>
    private static KrHomebaseExtension Extension(Random chance) => Profile.Data.AllHomeBaseExtensions[chance.Next(6)];

    private static bool Unload(Random chance, MachineUnloadMode mode)
    {
        MachineID id = Any(chance);
        // What the player doesn't have can't be offered by any screen.
        return Entry(id).machineExistence != KrMachineExistence.None && Fleet.UnloadMachine(id, mode, out _, UnloadTime.Instant);
    }

    /// <summary>The bill is the only charge that nobody can refuse: it may leave an empty account.</summary>
    private static void EndMonth()
    {
        // Both are read before EndCycle, while Sheet is still the month to be closed. Afterwards
        // that sheet is AllSheets[1], and the growth of its balance is the bill.
        int money = Profile.PlayerMoney;
        int balance = Sheet.AccountBalance;
        Economy.EndCycle();
        int bill = Profile.Data.AllSheets[1].AccountBalance - balance;
        Assert.True(bill < 0);
        // The account stops at zero: a bill of 5000 against 3000 leaves 0, not -2000.
        Assert.Equal(Math.Max(0, money + bill), Profile.PlayerMoney);
    }
}
