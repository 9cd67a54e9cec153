using Kr;
using Kr.MachineSystem;
using Kr.Mission;

namespace Game.Tests;

/// <summary>After two hours all offers could be done with what the company had, and nobody saved for anything.</summary>
public class WishTests : CompanyFixture
{
    private static readonly KrMachine.MachineData.FunctionCategory levelling = new(KrMachineCategory.Blade, KrMachineCategoryRank.Rank1, 0);

    private readonly KrMissionMetaData easy = Contract("Easy", level: 1), next = Contract("Next", level: 6, levelling),
        later = Contract("Later", level: 7, levelling);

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
        Fleet.UnloadMachine(Truck, MachineUnloadMode.Restitute, out _, KrMachine.UnloadTime.Instant);
        Assert.Same(Entry(Truck), KrMissionGenerator.ChooseNextMachine());
        Assert.True(Fleet.BuyVehicle(Truck, Home));
        Assert.Equal([easy], Offers());
    }

    /// <summary>The next machine was one that the company could have paid on its first day, and weaker than its own.</summary>
    [Fact]
    public void The_company_saves_for_what_it_cannot_have_yet_and_stays_with_that()
    {
        Own(Loader);
        IdleManager.Add<KrMissionManager>();
        Levels(Loader, KrMachineCategoryRank.Rank2, tonnes: 10);
        Levels(Digger, KrMachineCategoryRank.Rank1, tonnes: 30);
        Levels(Truck, KrMachineCategoryRank.Rank2, tonnes: 20);
        Assert.Same(Entry(Truck), KrMissionGenerator.ChooseNextMachine()); // as strong, and it does more at a time
        Levels(Dozer, KrMachineCategoryRank.Rank2, tonnes: 20);
        KrMissionGenerator.BeginWaiting();
        Assert.Same(Entry(Dozer), KrMissionGenerator.ChooseNextMachine());
        Profile.AdjustPlayerMoney(Entry(Dozer).price);
        Assert.Same(Entry(Dozer), KrMissionGenerator.ChooseNextMachine());
        Assert.True(Fleet.BuyVehicle(Truck, Home));
        Assert.Null(KrMissionGenerator.ChooseNextMachine());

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
