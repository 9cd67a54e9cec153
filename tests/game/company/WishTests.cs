using Kr;
using Kr.MachineSystem;
using Kr.Mission;

namespace Game.Tests;

/// <summary>After two hours all offers could be done with what the company had, and nobody saved for anything.</summary>
public class WishTests : CompanyFixture
{
    private static readonly KrMachine.MachineData.FunctionCategory levelling = new(KrMachineCategory.Blade, KrMachineCategoryRank.Rank1, 0),
        digging = new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank1, 0);

    private readonly KrMissionMetaData easy = Contract("Easy", level: 1), next = Contract("Next", level: 6, levelling),
        later = Contract("Later", level: 7, levelling);

    /// <summary>Another test's company was saving for something.</summary>
    public WishTests() => KrMissionGenerator.BeginWaiting();

    private static KrMissionMetaData Contract(string id, int level, params KrMachine.MachineData.FunctionCategory[] jobs) => new()
    {
        missionID = id,
        missionType = KrMissionType.Contract,
        neededPlayerLevel = level,
        stayInGeneratedList = true,
        submissions =
        [
            new() { conditions = [new() { priority = KrMissionConditionPriority.Important, requiredFunctionCategories = [.. jobs] }] },
        ],
    };

    [Fact]
    public void One_offer_asks_for_a_machine_that_the_company_has_still_to_buy()
    {
        Own(Loader);
        IdleManager.Add<KrMissionManager>();
        KrMissionMetaData closed = Contract("Closed", level: 6, levelling); // it would be gone as soon as he reaches its level
        closed.requiredPlayedMissions = ["Later"];
        KrMissionManager.Instance.allMissionMetaDatas = [easy, closed, later, next];
        Assert.Equal([easy, next], Offers()); // one level ahead
        Assert.True(Fleet.RentVehicle(Truck, Home));
        Entry(Truck).functionCategories.Add(levelling);
        Assert.Equal([easy, next], Offers()); // it goes back
        Profile.AdjustPlayerMoney(50_000 - Profile.PlayerMoney);
        Assert.Equal(new(Entry(Truck), next), KrMissionGenerator.ChooseGoal());
        Fleet.UnloadMachine(Truck, MachineUnloadMode.Restitute, out _, KrMachine.UnloadTime.Instant);
        Assert.Equal(new(Entry(Truck), next), KrMissionGenerator.ChooseGoal());
        Profile.AdjustPlayerMoney(50_000);
        Assert.Equal(new(Entry(Truck), next), KrMissionGenerator.ChooseGoal()); // now he can buy it
        Assert.True(Fleet.BuyVehicle(Truck, Home));
        Assert.Equal([easy], Offers());
    }

    /// <summary>The company's first page named a machine that it could have had from the first minute.</summary>
    [Theory]
    [InlineData(50_000, 20_000, 20_000, Truck)]
    [InlineData(50_000, 20_000, 90_000, Digger)] // earns its price sooner
    [InlineData(90_000, 90_000, 20_000, Digger)] // the truck isn't saved for any more
    [InlineData(900_000, 20_000, 90_000, Digger)] // both can be had, and come before what opens nothing
    public void The_company_saves_for_the_machine_that_opens_the_best_job(int money, int levels, int digs, KrMachine.MachineID wanted)
    {
        Own(Loader);
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        Entry(Truck).functionCategories.Add(levelling);
        Entry(Digger).functionCategories.Add(digging);
        KrMissionMetaData levelled = Contract("Levelled", level: 1, levelling), dug = Contract("Dug", level: 1, digging);
        levelled.submissions[0].conditions[0].profit = levels;
        dug.submissions[0].conditions[0].profit = digs * 2; // the digger costs more than twice as much
        IdleManager.Add<KrMissionManager>();
        KrMissionManager.Instance.missionMetaData = [levelled, dug];
        Assert.Equal(new(Entry(wanted), wanted == Truck ? levelled : dug), KrMissionGenerator.ChooseGoal());
    }

    /// <summary>He saved for one machine, and with the next offer the page named another.</summary>
    [Fact]
    public void The_company_keeps_saving_for_a_coming_job_when_an_offer_asks_for_another_machine()
    {
        Own(Loader);
        Profile.AdjustPlayerMoney(50_000 - Profile.PlayerMoney);
        Entry(Truck).functionCategories.Add(levelling);
        Entry(Digger).functionCategories.Add(digging);
        IdleManager.Add<KrMissionManager>();
        KrMissionManager.Instance.allMissionMetaDatas = [next];
        Assert.Equal(new(Entry(Truck), next), KrMissionGenerator.ChooseGoal());
        KrMissionManager.Instance.missionMetaData = [Contract("Dug", level: 1, digging)];
        Assert.Equal(new(Entry(Truck), next), KrMissionGenerator.ChooseGoal());
    }

    /// <summary>The next machine was one that the company could have paid on its first day, and weaker than its own.</summary>
    [Fact]
    public void The_company_saves_for_what_it_cannot_have_yet_and_stays_with_that()
    {
        Own(Loader);
        IdleManager.Add<KrMissionManager>();
        Profile.AdjustPlayerMoney(50_000 - Profile.PlayerMoney);
        Levels(Loader, KrMachineCategoryRank.Rank2, tonnes: 10);
        Levels(Digger, KrMachineCategoryRank.Rank1, tonnes: 30);
        Levels(Truck, KrMachineCategoryRank.Rank2, tonnes: 20);
        Assert.Same(Entry(Truck), KrMissionGenerator.ChooseGoal()?.Machine); // as strong, and it does more at a time
        Levels(Dozer, KrMachineCategoryRank.Rank2, tonnes: 20);
        KrMissionGenerator.BeginWaiting();
        Profile.AdjustPlayerMoney(50_000); // enough for the truck
        Assert.Same(Entry(Dozer), KrMissionGenerator.ChooseGoal()?.Machine);
        Profile.AdjustPlayerMoney(Entry(Dozer).price);
        Assert.Same(Entry(Dozer), KrMissionGenerator.ChooseGoal()?.Machine);
        Assert.True(Fleet.BuyVehicle(Truck, Home));
        Assert.Null(KrMissionGenerator.ChooseGoal()?.Machine);

        static void Levels(KrMachine.MachineID id, KrMachineCategoryRank rank, float tonnes)
        {
            Entry(id).functionCategories = [new(KrMachineCategory.Blade, rank, 0)];
            Entry(id).tonnes = tonnes;
        }
    }

    [Fact]
    public void What_a_mission_lends_is_not_missing()
    {
        Own(Loader);
        Entry(Truck).functionCategories.Add(levelling);
        Assert.Null(Assert.Single(KrMachineNeed.Of(next)).Own);
        Assert.Single(next.MissionRequirements.missingMachineFunctions);
        next.lentMachines = [Truck];
        Assert.Equal((true, Entry(Truck)), Assert.Single(KrMachineNeed.Of(next)) is var need ? (need.IsLent, need.Own) : default);
        Assert.Empty(next.MissionRequirements.missingMachineFunctions);
    }

    private static List<KrMissionMetaData> Offers()
    {
        KrMissionGenerator.GenerateMissions();
        return KrMissionManager.Instance.missionMetaData;
    }
}
