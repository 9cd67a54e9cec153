/*
 * Checks which machine gets picked for a job: from the player's own fleet, for the open tasks of
 * the running mission, and from those for sale when nothing owned will do. The tests write
 * existence and function categories straight into the fleet's data, so the choice hangs on those
 * values and not on a purchase. Most tests put the same question again after each change, so each
 * answer rests on all the lines above it and the order of steps matters.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Job = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Game.Tests;

public sealed class FleetNeedTests : FleetFixture
{
    /// <summary>
    /// Rank 2 leaves room on both sides: rank 1 serves as too small and rank 3 as larger than
    /// needed.
    /// </summary>
    private static readonly Job digging = new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2, 0);

    /// <summary>
    /// Replaces the whole category list by a single Excavator entry. A test that needs another
    /// category must therefore assign functionCategories after this call, or it is overwritten.
    /// </summary>
    private static void Own(KrMachine.MachineID id, KrMachineExistence where, KrMachineCategoryRank rank)
    {
        KrMachine.MachineData machine = Fleet.GetMachineData(id);
        machine.machineExistence = where;
        machine.functionCategories = [new Job(KrMachineCategory.Excavator, rank, 0)];
    }

    /// <summary>
    /// Searches anew at each read, so it follows every change made to the data in between.
    /// </summary>
    private static KrMachine.MachineID? Found => OwnMachines.Find(digging, static _ => false)?.machineID;

    [Fact]
    public void A_job_gets_a_machine_that_is_out_and_no_larger_than_needed()
    {
        // The crane is out but too small, and the dozer has the right rank but isn't owned, so
        // neither counts.
        Own(Crane, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank1);
        Own(Dozer, KrMachineExistence.None, KrMachineCategoryRank.Rank2);
        Assert.Null(Found);
        Own(Truck, KrMachineExistence.Stored, KrMachineCategoryRank.Rank3);
        Assert.Equal(Truck, Found);
        // Both are in store, so rank decides: 2 fits more closely than 3.
        Own(Loader, KrMachineExistence.Stored, KrMachineCategoryRank.Rank2);
        Assert.Equal(Loader, Found);
        // Being out weighs more than a close fit: a purchased machine of rank 3 beats a stored one
        // of rank 2.
        Own(Digger, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank3);
        Assert.Equal(Digger, Found);
    }

    /// <summary>From the truck's seat a small digger far away was marked, and not the one at the hole. A truck may be anywhere.</summary>
    [Theory, InlineData(KrMachineCategory.Excavator, Digger), InlineData(KrMachineCategory.TransportSoil, Loader)]
    public void What_digs_is_rather_the_machine_that_stands_on_the_site(KrMachineCategory category, KrMachine.MachineID expected)
    {
        const string Site = "site";
        Job job = digging with { category = category };
        Own(Digger, KrMachineExistence.Rented, KrMachineCategoryRank.Rank2);
        Own(Loader, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank2);
        // Must follow both Own calls. The two machines now have the same category and rank, and
        // differ in existence and place.
        Fleet.GetMachineData(Digger).functionCategories = Fleet.GetMachineData(Loader).functionCategories = [job];
        // Standing at a location changes nothing while no mission is running there, so the loader
        // still comes first.
        Fleet.GetMachineData(Digger).AddToLocation(Site);
        Assert.Equal(Loader, OwnMachines.Find(job, static _ => false)?.machineID);

        var mission = new SceneObject("mission").Add<KrMission>(static m => m.location = new() { uid = Site });
        mission.State = KrMissionState.Active;
        // From here the mission's location matches the digger's. That turns the choice for
        // Excavator, but not for TransportSoil.
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Assert.Equal(expected, OwnMachines.Find(job, static _ => false)?.machineID);
    }

    /// <summary>A hint sent for the bulldozer, and the list of machines began with the excavator.</summary>
    [Fact]
    public void Lists_begin_with_the_machine_that_a_hint_names_while_its_task_is_open()
    {
        Own(Digger, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank2);
        // Rank 1 is too small for the digging tasks, so only the hint can bring the dozer into the
        // list.
        Own(Dozer, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank1);
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        KrSubmission step = new SceneObject("step", mission.Object).Add<KrSubmission>();
        mission.submissions.Add(step);
        // The second task has the same need but no hint. It keeps the need open after the first
        // has ended, so the last list shows the digger and isn't empty.
        KrMissionCondition first = AddTask(), second = AddTask();
        // The hint's lambda captures this variable, so the test can turn the hint on and off
        // without building a new mission.
        bool isNamed = true;
        first.initActions.Add(first.Object.Add<KrActionCoach>(coach => coach.findMachine = _ => isNamed ? Entry(Dozer) : null));
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Assert.Equal([Dozer], Listed());
        isNamed = false;
        Assert.Equal([Digger], Listed());
        isNamed = true;
        // The hint would still name the dozer, but its task has ended, so it no longer counts.
        first.HandleConditionEnd(KrMissionOperation.FinishCondition);
        Assert.Equal([Digger], Listed());

        static IEnumerable<KrMachine.MachineID> Listed() =>
            KrMachineNeed.OwnForNow().Select(static machine => machine.machineID);

        KrMissionCondition AddTask()
        {
            KrConditionDigging task = new SceneObject("task", step.Object).Add<KrConditionDigging>(static task =>
            {
                task.priority = KrMissionConditionPriority.Important;
                task.metaData.requiredFunctionCategories = [digging];
            });
            task.Mission = mission;
            step.conditions.Add(task);
            return task;
        }
    }

    /// <summary>A crane that was out already was named for pouring, and the pump in the hall was not.</summary>
    [Fact]
    public void Concrete_is_pumped_before_a_crane_fetches_it_in_a_bucket()
    {
        var pouring = new Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, 9);
        Own(Crane, KrMachineExistence.Purchased, KrMachineCategoryRank.Rank1);
        // Own gave the crane an Excavator entry; here it becomes one that can both lift and pour.
        Fleet.GetMachineData(Crane).functionCategories = [new Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, 9), pouring];
        Assert.Equal(Crane, OwnMachines.Find(pouring, static _ => false)?.machineID);
        Own(Truck, KrMachineExistence.Stored, KrMachineCategoryRank.Rank1);
        // The truck is only in store and still wins over the crane that is out. For pouring, a
        // machine without Hook goes before the rule that prefers what is out.
        Fleet.GetMachineData(Truck).functionCategories = [pouring];
        Assert.Equal(Truck, OwnMachines.Find(pouring, static _ => false)?.machineID);
    }

    [Fact]
    public void For_what_the_company_lacks_the_trader_has_his_cheapest_machine_that_may_be_bought()
    {
        var task = new KrMissionConditionMetaData
        {
            priority = KrMissionConditionPriority.Important,
            requiredFunctionCategories = [digging],
        };
        var mission = new KrMissionMetaData { missionType = KrMissionType.Contract, submissions = [new() { conditions = [task] }] };
        // Single throws unless the mission yields exactly one need, so each call checks that as
        // well.
        KrMachine.MachineID? Offered() => KrMachineNeed.Of(mission).Single().FindForSale()?.machineID;

        Profile.PlayerUnlockedEVOStage = KrEVOStage.EVO1;
        Profile.Data.Level = 1;
        Own(Crane, KrMachineExistence.None, KrMachineCategoryRank.Rank1);
        // Unmade has the rank asked for but no template, and the crane is too small, so there is
        // nothing to offer.
        Own(Unmade, KrMachineExistence.None, KrMachineCategoryRank.Rank2);
        Assert.Null(Offered());
        Own(Digger, KrMachineExistence.None, KrMachineCategoryRank.Rank2);
        Assert.Equal(Digger, Offered());
        // The loader is larger than needed but costs 100,000 against the digger's 200,000. For
        // sale, price goes before a close fit.
        Own(Loader, KrMachineExistence.None, KrMachineCategoryRank.Rank3);
        Assert.Equal(Loader, Offered());
        // The player is at EVO1, so the cheaper loader drops out and the digger is offered again.
        Fleet.GetMachineData(Loader).unlockStage = KrEVOStage.EVO3;
        Assert.Equal(Digger, Offered());
    }
}
