/*
 * Builds the delivered missions and compares what they ask for with the machine and cargo
 * catalogues: who can do the work, what is sold, what is paid and where the ground lies. Further
 * tests pass chosen tasks and small lists of machines to When and LargerMachine, and check which
 * machine, if any, the player is told about. Nearly all go through Make, which sets the static
 * cargo lookup before it builds a mission, and through one fleet that they share and only read.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

/// <summary>What missions ask for can be had and reached by whoever is offered them.</summary>
public sealed class MissionNeedsTests
{
    private static readonly KrMachine.MachineData[] fleet = Catalogue.Create();

    private static readonly Dictionary<string, KrCargoObject.CargoData> cargo =
        CargoCatalogue.Create().ToDictionary(static entry => entry.id);

    /// <summary>Ground within so many metres from the edge of a site can't be dug.</summary>
    private const float Edge = 1;

    /// <summary>
    /// Gives the theories one case for each contract, special or event mission, so a failure names
    /// its mission. Plans of other types are left out.
    /// </summary>
    public static TheoryData<string> Ids => [.. AllMissions.Plans.Where(static plan => plan.Record.missionType
        is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event).Select(static plan => plan.Id)];

    /// <summary>
    /// Builds the mission anew on each call, so a test may change its own without touching
    /// another's. The lookup gives null for an unknown kind of cargo, but an id that no plan has
    /// ends in a NullReferenceException.
    /// </summary>
    private static KrMission Make(string id)
    {
        KrMissionCargo.FindEntry = static kind => cargo.GetValueOrDefault(kind);
        return Array.Find(AllMissions.Plans, plan => plan.Id == id)!.Build().Get<KrMission>()!;
    }

    [Theory, MemberData(nameof(Ids))]
    public void Its_machines_are_lent_or_can_be_had_at_its_level(string id)
    {
        KrMission mission = Make(id);
        KrMissionMetaData record = mission.metaData;
        // A lent machine counts whatever its level. Any other needs both a level within the
        // mission's and a stage no later than the latest of its evoStages, as && binds more
        // tightly than ||.
        KrMachine.MachineData[] within = Array.FindAll(fleet, machine => record.lentMachines.Contains(machine.machineID)
            || machine.unlockLevel <= record.neededPlayerLevel && machine.unlockStage <= record.evoStages.Max());
        Assert.All(record.RequiredMachineFunctions, function => Assert.True(
            Array.Exists(within, machine => machine.HasFunctionCategory(function)),
            $"nobody has a machine for {function.category} {function.rank} up to {function.workingHeight} m"));
    }

    /// <summary>"Lent to you" stood on the page of the mission that sends one to the dealer with 45.000 for it.</summary>
    [Fact]
    public void What_a_mission_sends_one_to_buy_is_not_lent()
    {
        KrMissionMetaData sandpit = Make("EVOI_GameStart_25x25_02").metaData;
        Assert.Contains(KrMachine.MachineID.Ostrin_B43_Backhoe, sandpit.RequiredMachineIDs);
        // Compares the whole list, so a second lent machine would fail here as well, not only the
        // backhoe.
        Assert.Equal([KrMachine.MachineID.DROVIK_VS_D31_DumperCrane], sandpit.lentMachines);
    }

    /// <summary>The smallest one was offered for a silo, lifted all but the lid, and stood on the only place for a larger one.</summary>
    [Theory, MemberData(nameof(Ids))]
    public void Each_crane_that_its_pad_takes_lifts_all_that_comes_there(string id)
    {
        KrMission mission = Make(id);
        if (!mission.hasCraneArea) return;
        KrCraneArea pad = mission.craneArea;
        // The step that clears the pad still counts, but its index may lie past the end: with 3
        // steps and an index of 5, last is 2. The range below excludes its end, hence last + 1.
        int last = Math.Min(pad.clearSubmissionIndex, mission.submissions.Count - 1);
        KrMachine.MachineData[] cranes = Array.FindAll(fleet, pad.CheckMachineData);
        // Without this a pad that takes no crane would pass, since Assert.All accepts an empty
        // list.
        Assert.NotEmpty(cranes);
        foreach (KrSubmission part in mission.submissions[pad.spawnSubmissionIndex..(last + 1)])
            foreach (KrMachine.MachineData.FunctionCategory job in part.metaData.RequiredMachineFunctions)
                if (job.category == KrMachineCategory.Hook)
                    Assert.All(cranes, crane => Assert.True(crane.HasFunctionCategory(job),
                        $"{crane.machineID} lifts {job.rank} up to {job.workingHeight} m"));
    }

    /// <summary>
    /// A kind that the catalogue lacks fails too, because the indexer throws for an unknown key.
    /// </summary>
    [Theory, MemberData(nameof(Ids))]
    public void What_has_to_be_bought_is_sold_somewhere(string id) => Assert.All(Make(id).metaData.RequiredCargoObjects.Keys,
        static kind => Assert.NotEqual(KrLocationType.Undefined, cargo[kind].locationType));

    /// <summary>Gravel, concrete and asphalt were paid for, and no list named them.</summary>
    [Fact]
    public void The_loose_material_that_is_listed_is_all_that_a_contract_makes_one_pay() => Assert.All(
        AllMissions.Plans.Where(static plan => plan.Record.missionType == KrMissionType.Contract), static plan =>
        {
            // What is paid comes as whole numbers from the steps, what is listed as volume times
            // unit price from the plan. They are reckoned separately, so a difference of up to 1
            // is let through for rounding.
            int paid = Make(plan.Id).metaData.submissions.Sum(static part => part.GetCustomCosts());
            float listed = KrMissionBulk.Sum(plan.Bulk.SelectMany(static part => part))
                .Sum(static bulk => bulk.Volume * KrEconomyManager.UnitPrice(bulk.Material));
            Assert.Equal(paid, listed, tolerance: 1);
        });

    [Theory, MemberData(nameof(Ids))]
    public void Its_ground_lies_on_its_site(string id)
    {
        KrMission mission = Make(id);
        // Corners are measured from the middle of the site, so a length of 50 allows -24 to 24.
        // The Y of this vector holds the half length along z.
        Vector2 half = new Vector2(mission.metaData.xLength, mission.metaData.zLength) / 2 - new Vector2(Edge);
        Assert.All(MissionTasks.Of(mission).OfType<KrConditionTerrainBase>().SelectMany(static task => task.markerPoints),
            corner => Assert.True(MathF.Abs(corner.X) <= half.X && MathF.Abs(corner.Z) <= half.Y, $"{corner} isn't on the site"));
    }

    [Fact]
    public void Who_has_stored_the_machine_for_a_task_is_told_where_it_stands()
    {
        // Each row gives the expected machine, the task, those at work, those in the hall, the one
        // he sits in, the reason, and those marked for the task. Null means that he is sent for
        // nothing: his own machine will do, a fitting one is already at work, or the hall has none
        // that helps.
        List<KrMissionCondition> tasks = MissionTasks.Of(Make("EVOII_Roadworks_Campaign_50x25_01"));
        KrMissionCondition dig = tasks.OfType<KrConditionDigging>().First(), set = tasks.OfType<KrConditionDeliverObjects>().First();
        KrMachine.MachineData shovel = Get(KrMachine.MachineID.Dunmar_E34_Excavator),
            small = Get(KrMachine.MachineID.Kobbin_E05_CompactExcavator),
            lorry = Get(KrMachine.MachineID.Ostrin_T66_Dumper6x4), crane = Get(KrMachine.MachineID.Ostrin_T66_FlatbedTruck),
            weak = Get(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), large = Get(KrMachine.MachineID.BR_M60_MobileCrane);
        Check(shovel, dig, [lorry, small], [shovel], lorry, "the small one isn't strong enough");
        Check(null, dig, [lorry, small], [shovel], small, "it may dig with the small one");
        Check(null, dig, [lorry, shovel], [small], lorry, "it is in the list of machines");
        Check(null, dig, [lorry], [crane], lorry, "a dealer has it");
        Check(crane, set, [weak], [crane], weak, "the weak crane can't lift it");
        // Marks come before mere ability: both cranes in the hall could be named, but only the
        // marked one is. In the next row it is named even though an able crane is at work. Once he
        // sits in that able crane, or it is marked too, nothing is fetched.
        Check(large, set, [lorry], [crane, large], lorry, "the motor pool marks the large one", large);
        Check(large, set, [lorry, crane], [large], lorry, "the list of machines marks none", large);
        Check(null, set, [lorry, crane], [large], crane, "he lifts with the small one", large);
        Check(null, set, [lorry, crane], [large], lorry, "the list of machines marks the small one", large, crane);
        KrMissionCondition buy = MissionTasks.Of(Make("EVOIII_Industrial_75x50_01")).OfType<KrConditionDeliverObjects>().First();
        KrMachine.MachineData lifts = Get(KrMachine.MachineID.BR_M300_MobileCrane);
        KrMachine.MachineData trailer = Get(KrMachine.MachineID.KR_SemiTrailer_Flatbed);
        // He already sits in a marked crane that lifts, and is still sent for the trailer, which
        // is marked as well and stands in the hall.
        Check(trailer, buy, [lifts], [trailer], lifts, "the beams have to be fetched", lifts, trailer);

        static void Check(KrMachine.MachineData? expected, KrMissionCondition task, List<KrMachine.MachineData> atWork,
            List<KrMachine.MachineData> hall, KrMachine.MachineData seat, string why, params List<KrMachine.MachineData> marked)
        {
            // The marks are handed over as a function, as FindInTheHall asks for them itself.
            KrMachine.MachineData? found = When.FindInTheHall(task, atWork, hall, seat, () => marked);
            Assert.True(found == expected, $"{why}, but it is sent for {found?.machineID}");
        }
    }

    /// <summary>He drove to the slide with the smallest excavator, and had a bulldozer in the hall.</summary>
    [Fact]
    public void Who_sets_out_for_the_slide_in_too_small_a_machine_hears_of_the_bulldozer()
    {
        KrMissionCondition slide = MissionTasks.Of(Make("EVOI_Gatekeeper_50x50_01")).OfType<KrConditionDigging>().First();
        KrMachine.MachineData dozer = Get(KrMachine.MachineID.TREVA_Z20_Dozer), grader = Get(KrMachine.MachineID.TREVA_G85_MotorGrader),
            small = Get(KrMachine.MachineID.Kobbin_E05_CompactExcavator), large = Get(KrMachine.MachineID.Dunmar_E34_Excavator);
        // Only the bulldozer is named, though the grader and the large excavator come before it in
        // the list. Without it the answer is null, and so it is for somebody who already sits in
        // the large excavator.
        Assert.Equal(dozer, LargerMachine.FindDozer(slide, small, [grader, large, dozer]));
        Assert.Null(LargerMachine.FindDozer(slide, small, [grader, large]));
        Assert.Null(LargerMachine.FindDozer(slide, large, [dozer]));
    }

    /// <summary>"Drive to the marked ground" was all he read, and there that another digger was needed.</summary>
    [Fact]
    public void Who_sets_out_for_a_pit_in_too_small_a_digger_hears_of_the_larger_one()
    {
        KrMissionCondition pit = MissionTasks.Of(Make("EVOIII_Residential_50x25_01")).OfType<KrConditionDigging>().First();
        KrMachine.MachineData lorry = Get(KrMachine.MachineID.Ostrin_T66_Dumper6x4),
            small = Get(KrMachine.MachineID.Kobbin_E05_CompactExcavator), large = Get(KrMachine.MachineID.Dunmar_E34_Excavator);
        // Neither the lorry nor the small digger he sits in is an answer, so without the large one
        // the result is null.
        Assert.Equal(large, LargerMachine.FindDigger(pit, small, () => [lorry, small, large]));
        Assert.Null(LargerMachine.FindDigger(pit, small, () => [lorry, small]));
        Assert.Null(LargerMachine.FindDigger(pit, large, () => [large]));
    }

    [Fact]
    public void What_the_company_lacks_for_a_task_is_found()
    {
        KrMissionCondition set = MissionTasks.Of(Make("EVOIII_Special_25x25_01")).OfType<KrConditionDeliverObjects>().First();
        KrMachine.MachineData tower = Get(KrMachine.MachineID.BR_S81_TowerCrane), lorry = Get(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        // FindLacking gives the first need that no listed machine meets, or null when all are met.
        // This tower crane leaves the lifting undone, the mobile crane in the next assertion does
        // it.
        Assert.Equal(KrMachineCategory.Hook, When.FindLacking(set, [lorry, tower])!.Value.category);
        Assert.Null(When.FindLacking(set, [lorry, Get(KrMachine.MachineID.BR_M300_MobileCrane)]));

        KrMission flats = Make("EVOIII_Residential_50x25_01");
        // Gives each step its mission before FindLacking is asked about one of its tasks.
        foreach (KrSubmission step in flats.submissions) step.SetReferences(flats);
        KrMissionCondition wall = MissionTasks.Of(flats).OfType<KrConditionDeliverObjects>().First();
        KrMachine.MachineData weak = Get(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), low = Get(KrMachine.MachineID.BR_S10_TowerCrane);
        Assert.Equal(KrMachineCategory.Hook, When.FindLacking(wall, [weak, low])!.Value.category);
        // Takes the first crane in the catalogue that the pad accepts, so the test holds when
        // another one comes first.
        Assert.Null(When.FindLacking(wall, [weak, Array.Find(fleet, flats.craneArea.CheckMachineData)!]));

        KrMissionCondition pile = MissionTasks.Of(Make("EVOIII_Gatekeeper_125x125_01")).OfType<KrConditionDrilling>().First();
        Assert.Equal(KrMachineCategory.RotaryDrill, When.FindLacking(pile, [lorry])!.Value.category);
    }

    /// <summary>
    /// Returns the entry of the shared fleet itself, so what a test passes in and what it expects
    /// are the same object. An id missing from the catalogue gives null despite the !, which Check
    /// would take for "sent for nothing".
    /// </summary>
    private static KrMachine.MachineData Get(KrMachine.MachineID id) => Array.Find(fleet, machine => machine.machineID == id)!;
}
