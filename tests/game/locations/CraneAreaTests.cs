/*
 * Checks the pad on which a mission's tower crane stands: which cranes fit, how one gets there and
 * leaves, and how the pad changes the machines that KrMachineNeed names for a job. The constructor
 * builds a mission of three steps and an area initialised from it, but tests link the two
 * themselves through hasCraneArea and craneArea. Tests that ask for needs also make the mission
 * active and current first. Steps are begun and ended by calling HandleSubmissionChange directly,
 * and SetUpFromStore is the common way to a crane on its pad.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using Job = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;
using ObjectSource = Kr.Mission.KrConditionDeliverObjectsBase.ObjectSource;

namespace Game.Tests;

public sealed class CraneAreaTests : LocationFixture
{
    /// <summary>
    /// Where the crane should stand. The mission lies 10 before it along z, and the area's
    /// localOffset adds those 10 again.
    /// </summary>
    private static readonly Vector3 pad = new(300, 10, 300);

    private readonly KrMission mission;

    /// <summary>
    /// With a clearSubmissionIndex of 1, the pad is given up when the second step ends.
    /// </summary>
    private readonly KrCraneArea area = new() { localOffset = new(new(0, 0, 10), Quaternion.Identity), clearSubmissionIndex = 1 };

    public CraneAreaTests()
    {
        Entry(Crane).mainFunction = KrMachineCategory.Hook;
        Entry(Crane).workingHeight = 5;
        mission = new SceneObject("mission").Add<KrMission>();
        mission.Transform.Position = pad - new Vector3(0, 0, 10);
        for (int i = 0; i < 3; i++)
            mission.submissions.Add(new SceneObject("step", mission.Object).Add<KrSubmission>(step => step.submissionIndex = i));
        mission.machineActiveOnStart = Digger;
        // Comes last, when the mission already has its position and its steps.
        area.InitData(mission);
    }

    /// <summary>
    /// The first case is the largest width and the lowest height here that still pass; the others
    /// each break one limit. The digger is turned down in every case.
    /// </summary>
    [Theory]
    [InlineData(7, 5, true)]
    [InlineData(7.2f, 5, false)]
    [InlineData(7, 4, false)]
    public void Only_a_crane_that_fits_and_reaches_high_enough_may_stand_there(float width, int height, bool fits)
    {
        Entry(Crane).footprint = new(new Bounds(Vector3.Zero, new(width, 3, 5)));
        Entry(Crane).workingHeight = height;
        Assert.Equal(fits, area.CheckMachineData(Entry(Crane)));
        Assert.False(area.CheckMachineData(Entry(Digger)));
    }

    [Fact]
    public void A_crane_comes_from_the_store_and_goes_back_when_its_work_is_done()
    {
        SetUpFromStore();
        Assert.True(Vector3.Distance(pad, Fleet.GetMachine(Crane)!.GetPosition()) < 1,
            $"stands at {Fleet.GetMachine(Crane)!.GetPosition()}");
        // The player sits in the crane when it is cleared away, so the test can check that he ends
        // up in the digger.
        Fleet.SwitchMachineInstant(Fleet.GetMachine(Crane)!);
        Frames(1);

        // Ending step 0 comes before the clearing step and changes nothing; ending step 1 empties
        // the pad.
        area.HandleSubmissionChange(0, start: false);
        Assert.True(area.Occupied);
        area.HandleSubmissionChange(1, start: false);
        Frames(3);
        Assert.Equal(KrMachineExistence.Stored, Entry(Crane).machineExistence);
        Assert.Equal(Digger, KrMachineManager.CurrentMachineID);
        Assert.True(!area.Occupied && !area.CraneAreaInitialized && Locations.customLocations.Count == 0);
    }

    /// <summary>
    /// Buys the crane, puts it into the store, begins step 0 and has the area fetch the crane.
    /// Beginning the step initialises the area, so it must come before SpawnCrane. Afterwards the
    /// area is occupied, but the mission doesn't know of it until a test links them.
    /// </summary>
    private void SetUpFromStore()
    {
        Assert.True(Fleet.BuyVehicle(Crane, Home));
        Frames(1);
        Assert.True(Fleet.UnloadMachine(Crane, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant));
        Frames(2);
        area.HandleSubmissionChange(0, start: true);
        Assert.True(area.CraneAreaInitialized);
        // Emptied just before the spawn, so that the list below holds nothing from buying or
        // storing.
        Shown.Clear();
        area.SpawnCrane(Crane);
        Assert.True(area.Occupied);
        Assert.Equal(["message"], Shown); // it stands: none tells that it waits outside the hall
    }

    /// <summary>The crew cleared the site between two steps. The crane was gone, and the next step needed it.</summary>
    [Theory, InlineData(0, true), InlineData(1, false)]
    public void A_crane_stays_on_its_pad_until_no_step_needs_it(int step, bool stays)
    {
        SetUpFromStore();
        mission.hasCraneArea = true;
        mission.craneArea = area;
        mission.metaData = new() { xLength = 25, zLength = 25 };
        // The step alone decides here: at step 0 the pad is still needed, at step 1, its clearing
        // step, it isn't.
        mission.CurrentSubmissionIndex = step;
        KrActionClearSite action = new SceneObject("Send away", mission.submissions[step].Object).Add<KrActionClearSite>();
        action.Mission = mission;
        action.StartRoutine(action.DoAction());
        // The clearing action runs as a routine, so it gets some frames to finish.
        Frames(6);
        // A crane that stays is still Purchased, which means out in the world; one that was
        // cleared away is Stored.
        Assert.Equal((stays, stays ? KrMachineExistence.Purchased : KrMachineExistence.Stored),
            (area.Occupied, Entry(Crane).machineExistence));
        if (stays) Assert.True(Vector3.Distance(pad, Fleet.GetMachine(Crane)!.GetPosition()) < 1);
    }

    /// <summary>
    /// A truck with a small crane was marked for loads that had to go onto a roof, and the tower crane stood at the end of the list.
    /// </summary>
    [Theory, InlineData(ObjectSource.Loaded, new[] { Crane }), InlineData(ObjectSource.Bought, new[] { Crane, Loader })]
    public void The_crane_on_the_pad_is_the_first_machine_for_its_job(ObjectSource source, KrMachine.MachineID[] expected)
    {
        const float Roof = 12;
        var carrying = new Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank1, 0);
        SetUpFromStore();
        Own(Truck, Loader);
        // The crane reaches 24 and has rank 3. The truck both carries and lifts, but just to 12
        // and with rank 1, and the loader only carries.
        Entry(Crane).functionCategories = [new(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3, 2 * Roof)];
        Entry(Truck).functionCategories = [carrying, new(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, Roof)];
        Entry(Loader).functionCategories = [carrying];
        Entry(Digger).functionCategories = [new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank1, 0)];
        // Truck and crane could both do the first lift, but the second needs rank 2, which of the
        // two only the crane has. The crane should therefore cover both. With loaded goods no
        // carrier is named; with bought goods one is.
        AddTask(0, source, carrying, new(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, Roof));
        AddTask(0, source, carrying, new(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, Roof));
        // Belongs to the next step, so the digger must not appear in the list.
        AddTask(1, source, Entry(Digger).functionCategories[0]);
        mission.hasCraneArea = true;
        mission.craneArea = area;
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;

        List<KrMachine.MachineData> needed = KrMachineNeed.OwnForNow();
        Assert.Equal(expected, needed.Select(static machine => machine.machineID));
        // Sorting the whole fleet has to put the needed machines in front, in the same order.
        Assert.Equal(needed, KrMachineNeed.Sort(Fleet.ActiveMachineData, needed).Take(needed.Count));

        // The other one waits in the hall: the truck that is out had no mark then.
        if (source == ObjectSource.Loaded) return;
        // With the loader in the store, the truck takes its place as the carrier.
        Entry(Loader).machineExistence = KrMachineExistence.Stored;
        Assert.Equal(Truck, KrMachineNeed.OwnForNow()[1].machineID);

        // A hint sent for the truck, and the list of machines began with the crane.
        IdleManager.Add<KrCargoManager>();
        ((KrConditionDeliverObjects)mission.submissions[0].conditions[0]).cargoIDs = ["Glass"];
        // Now that the first task names its cargo, the carrier comes before the crane.
        Assert.Equal([Truck, Crane], KrMachineNeed.OwnForNow().Select(static machine => machine.machineID));
    }

    /// <summary>The mobile crane was named for all lifting, and the client then asked for a tower crane.</summary>
    [Theory, InlineData(true, Crane), InlineData(false, Loader)]
    public void The_list_of_a_mission_with_a_pad_names_the_tower_crane(bool hasPad, KrMachine.MachineID expected)
    {
        var lifting = new Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, 5);
        Own(Loader, Crane);
        // Both machines can do exactly the same job, so the pad alone decides between them.
        foreach (KrMachine.MachineID crane in new[] { Crane, Loader }) Entry(crane).functionCategories = [lifting];
        // The crane is in the store while the loader is out, and with a pad the crane is named
        // even so.
        Entry(Crane).machineExistence = KrMachineExistence.Stored;
        var task = new KrMissionConditionMetaData
        {
            priority = KrMissionConditionPriority.Important,
            requiredFunctionCategories = [lifting],
        };
        var planned = new KrMissionMetaData { missionType = KrMissionType.Contract, submissions = [new() { conditions = [task] }] };
        // FindFor is a static delegate. The old one is put back before the assertion, so a failure
        // there can't leave the replacement to later tests.
        Func<string, KrCraneArea?> before = KrCraneArea.FindFor;
        KrCraneArea.FindFor = _ => hasPad ? area : null;
        List<KrMachineNeed> needs = KrMachineNeed.Of(planned);
        KrCraneArea.FindFor = before;
        Assert.Equal(expected, needs.Single().Own?.machineID);
    }

    /// <summary>The smaller one was marked as well, for the light pieces, and the player went there with it in vain.</summary>
    [Fact]
    public void The_large_crane_that_a_mission_needs_lifts_its_light_pieces_too()
    {
        var light = new Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, 5);
        // Same height as the light job, but rank 4, which the truck lacks.
        Job heavy = light with { rank = KrMachineCategoryRank.Rank4 };
        Own(Truck, Loader);
        Entry(Truck).functionCategories = [light];
        Entry(Loader).functionCategories = [heavy];
        // The truck is out and the loader is not, so being at hand would speak for the truck.
        Entry(Loader).machineExistence = KrMachineExistence.Stored;
        AddTask(0, ObjectSource.Loaded, light);
        // This task asks for rank 4 at height 0, the other for rank 1 at height 5. The loader
        // meets both, so one machine is enough.
        AddTask(0, ObjectSource.Loaded, heavy with { workingHeight = 0 });
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Assert.Equal([Loader], KrMachineNeed.OwnForNow().Select(static machine => machine.machineID));
        // The last step has nothing but a light piece, and now the truck will do.
        mission.CurrentSubmissionIndex = 2;
        AddTask(2, ObjectSource.Loaded, light);
        Assert.Equal([Truck], KrMachineNeed.OwnForNow().Select(static machine => machine.machineID));
    }

    /// <summary>
    /// The dealer's list marked a crane for the job that was too low for the pad, and one on wheels. Whoever had rented it read that he had
    /// no crane that fits there.
    /// </summary>
    [Fact]
    public void A_job_with_a_pad_asks_for_a_crane_that_fits_there()
    {
        // Far above the crane's height of 5, so no crane here fits once the pad asks for it.
        const int TooHigh = 1000;
        var lifting = new Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, 5);
        foreach (KrMachine.MachineID id in new[] { Crane, Truck }) Entry(id).functionCategories = [lifting];
        AddTask(0, ObjectSource.Loaded, lifting);
        mission.hasCraneArea = true;
        mission.craneArea = area;
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        // Both could do the job by their functions, but the pad admits the crane and not the
        // truck.
        Assert.Equal((true, false), Marked());
        // Owning a crane that fits settles the need, even before it stands on the pad.
        Own(Crane);
        Assert.Empty(KrMachineNeed.LackedNow());

        int height = area.workingHeight;
        area.workingHeight = TooHigh;
        // When the crane no longer fits, the need turns to the truck, and the owned crane doesn't
        // count for the job.
        Assert.Equal((false, true), Marked());
        Assert.Empty(KrMachineNeed.OwnForNow());

        // It fits, and stands elsewhere: from its seat nobody sets it up.
        area.workingHeight = height;
        Assert.Equal([Digger], KrMachineNeed.OwnForNow().Select(static machine => machine.machineID));
        // The crane waiting for its pad is named in a list of its own, apart from the machines to
        // use now.
        Assert.Equal([Crane], KrMachineNeed.OwnForPad().Select(static machine => machine.machineID));

        // Assert.Single also demands that exactly one need is lacking. The pattern "is var"
        // matches whatever it gets and just names the need, so the default branch isn't reached.
        static (bool Crane, bool Truck) Marked() =>
            Assert.Single(KrMachineNeed.LackedNow()) is var need ? (need.WouldDo(Entry(Crane)), need.WouldDo(Entry(Truck))) : default;
    }

    /// <summary>Whoever had taken it out in his yard only read that it is fixed in place.</summary>
    /// <param name="first">The step with which the pad appears.</param>
    [Theory, InlineData(0, "on the pad"), InlineData(1, "later"), InlineData(-1, null)]
    public void A_tower_crane_away_from_its_site_tells_how_it_gets_there(int first, string? expected)
    {
        // Gives the two hints different texts, so the result shows which one was chosen.
        TextsFixture.Lend(("TowerCrane_way", "on the pad", ""), ("TowerCrane_later", "later", ""));
        // The mission is at step 0. A pad that appears with step 0 gives the first hint, one that
        // appears with step 1 the second, and -1 none. The digger gets no hint in any case.
        area.spawnSubmissionIndex = first;
        if (first < 0) area.clearSubmissionIndex = -1; // it was there before
        mission.hasCraneArea = true;
        mission.craneArea = area;
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        Assert.Equal((expected, null), (TowerCraneWay.Find(Entry(Crane)), TowerCraneWay.Find(Entry(Digger))));
        // SetUpFromStore begins step 0, which brings up the pad only in the first case.
        if (first != 0) return;
        SetUpFromStore();
        // Once the crane stands on its pad, there is nothing left to tell.
        Assert.Null(TowerCraneWay.Find(Entry(Crane)));
    }

    /// <summary>Four of five machines were marked for the job, most of them for what came later.</summary>
    [Fact]
    public void Only_what_the_open_task_needs_is_marked()
    {
        Job digging = new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank1, 0);
        // Differs from digging in the category alone, so each machine can do one of the two tasks
        // and not the other.
        Job lifting = digging with { category = KrMachineCategory.Hook };
        Own(Truck);
        Entry(Digger).functionCategories = [digging];
        Entry(Truck).functionCategories = [lifting];
        AddTask(0, ObjectSource.Loaded, digging);
        // Written out because AddTask hands back no condition, and this one has to be started
        // below.
        KrConditionDebug second = new SceneObject("second", mission.submissions[0].Object).Add<KrConditionDebug>(task =>
        {
            task.Mission = mission;
            task.priority = KrMissionConditionPriority.Important;
            task.metaData.requiredFunctionCategories = [lifting];
        });
        mission.submissions[0].conditions.Add(second);
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        // No task has been started yet, so both tasks of the step count. Starting the second
        // leaves just the machine for that one.
        Assert.Equal(2, KrMachineNeed.OwnForNow().Count);
        second.StartCondition(mission.submissions[0], null);
        Assert.Equal([Truck], KrMachineNeed.OwnForNow().Select(static machine => machine.machineID));
    }

    /// <summary>
    /// Adds a delivery task to a step without starting it. The jobs are what KrMachineNeed matches
    /// with the functions of the machines.
    /// </summary>
    private void AddTask(int step, ObjectSource source, params Job[] jobs) =>
        mission.submissions[step].conditions.Add(new SceneObject("task", mission.submissions[step].Object).Add<KrConditionDeliverObjects>(
            task =>
            {
                task.Mission = mission;
                task.priority = KrMissionConditionPriority.Important;
                task.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
                task.objectSource = source;
                task.metaData.requiredFunctionCategories = [.. jobs];
            }));

    /// <summary>
    /// "The crane goes back to the garage", it said, and the dealer had it, and the rent. With an empty account it had cost nothing.
    /// </summary>
    [Fact]
    public void A_rented_crane_leaves_its_pad_for_the_rent_that_the_player_has_agreed_to()
    {
        Assert.True(Fleet.RentVehicle(Crane, Home));
        Frames(1);
        area.HandleSubmissionChange(0, start: true);
        // A rented crane is handed to the area directly here, without SpawnCrane.
        Assert.True(area.AddMachineAsCraneAreaMachine(Entry(Crane)));
        mission.hasCraneArea = true;
        mission.craneArea = area;
        mission.metaData = new();
        mission.State = KrMissionState.Active;
        IdleManager.Add<KrMissionManager>().currentMission = mission;
        // Halfway through the cycle half of the rent is due. With a rent of a tenth of the price,
        // 3000 means a price of 60000.
        KrEconomyManager.Instance.CycleProgress = 0.5f;
        int rent = KrEconomyManager.Instance.GetRentDue(Crane);
        Assert.Equal(3000, rent); // half of a tenth of its price
        // The first round has one coin too few, the second just enough. The check at the start of
        // the second round proves that the first left the crane on its pad and still rented.
        foreach (int money in new[] { rent - 1, rent })
        {
            Assert.Equal((true, KrMachineExistence.Rented), (area.Occupied, Entry(Crane).machineExistence));
            // Adding the difference sets the account to exactly this sum.
            Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
            mission.Object.GetInChildren<KrLocationContextMenu>()!.GetContextItems()
                .Single(static item => item.Function == KrUIContextMenu.ContextMenuFunction.CraneArea_OpenCraneSelection).callback();
            // Agrees to the question, if one was asked.
            Accept?.Invoke();
            Frames(3);
        }
        // The crane goes back to the dealer and not into the store, so it no longer exists for the
        // player, and the rent has emptied the account.
        Assert.Equal((false, KrMachineExistence.None, 0), (area.Occupied, Entry(Crane).machineExistence, Profile.PlayerMoney));
    }

    [Fact]
    public void Whatever_stands_on_the_pad_is_in_the_way()
    {
        // The crane is bought, so a missing crane can't be why it isn't set up.
        Assert.True(Fleet.BuyVehicle(Crane, Home));
        Frames(1);
        area.HandleSubmissionChange(0, start: true);
        Assert.Null(area.Obstacle);
        // From here on the pad is taken, which Obstacle was not reporting a line earlier.
        Move(pad.X, pad.Z);
        Shown.Clear();

        // SpawnCrane checks the pad itself: it sets nothing up and tells the player once.
        area.SpawnCrane(Crane);

        Assert.Equal(KrText.clearCraneAreaMachines, area.Obstacle);
        Assert.False(area.Occupied);
        Assert.Equal(["message"], Shown);
    }

    /// <summary>They lay beside the finished house in the last flight.</summary>
    [Fact]
    public void Its_markings_go_with_the_fence_and_come_back_with_the_next_attempt()
    {
        SceneObject? markings = null;
        // The builder keeps the newest object in the variable, so the test can tell whether
        // markings were made again. It has to be registered before the step begins.
        Resources.Register("CraneAreaFX_Decal", () => markings = new SceneObject("Markings"));
        mission.hasCraneArea = true;
        mission.craneArea = area;
        area.HandleSubmissionChange(0, start: true);
        Assert.True(markings);

        // A single MoveNext runs the action up to its first pause. The frame after it lets the
        // removal take effect.
        mission.Object.Add<KrActionTidyUp>(tidy => tidy.Mission = mission).DoAction().MoveNext();
        Frames(1);
        // The variable still refers to the object; it tests as false because the object has been
        // destroyed.
        Assert.False(markings);

        // Ending a step beyond all others closes the pad, so that beginning step 0 sets it up
        // afresh, as in a new attempt.
        area.HandleSubmissionChange(int.MaxValue, start: false);
        area.HandleSubmissionChange(0, start: true);
        Assert.True(markings);
    }
}
