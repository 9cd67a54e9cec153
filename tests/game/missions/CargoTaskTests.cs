/*
 * Tests missions whose tasks concern cargo: delivering pieces to an area or into slots, clearing a
 * place, storing goods, and waiting for a machine. A test builds a mission with Create and one of
 * the set-up methods at the end of the class, starts it, then changes the world with Put, Move,
 * Buy or direct trigger calls. Where the mission has to notice a change, Frames runs it before
 * progress, step or money is read. Money is compared with a value taken just before the action, so
 * earlier purchases don't disturb the result. SaveAndRestore hands back a mission through its ref
 * parameter, so the task must be fetched again afterwards.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.Mission.KrConditionDeliverObjects;
using static Kr.Mission.KrConditionDeliverObjectsTrigger;

namespace Game.Tests;

public class CargoTaskTests : SiteFixture
{
    /// <summary>Metres east of the player: on the site, in the middle of the area that the tasks are about, and off the site.</summary>
    private const float InArea = 12.5f, Away = -25;

    /// <summary>
    /// A rectangle of 10 by 15 m. This one list is assigned to the markerPoints of several tasks,
    /// and readonly protects just the reference, so a test must not change its contents.
    /// </summary>
    private static readonly List<Vector3> corners = [new(-5, 0, -15), new(-5, 0, 0), new(5, 0, 0), new(5, 0, -15)];

    /// <summary>
    /// Progress is the share of the two wanted pallets that lie in the area at the moment: one
    /// gives 0.5, and moving it away takes that back to 0. A delivery is therefore not final until
    /// the step ends.
    /// </summary>
    [Fact]
    public void Delivered_pieces_count_while_they_are_there_also_after_loading_and_go_with_the_step()
    {
        KrMission mission = Create(TwoPallets);
        Start(mission);
        KrCargoManager.CargoRef first = Put(Bricks, InArea);
        Frames(mission, 5);
        Assert.Equal(0.5f, TaskOf(mission).Progress);
        Move(first, Away);
        Frames(mission, 5);
        Assert.Equal(0, TaskOf(mission).Progress);
        Move(first, InArea);
        Frames(mission, 5);

        int money = Profile.PlayerMoney;
        SaveAndRestore(ref mission, () => Create(TwoPallets));
        Assert.Equal((0.5f, money), (TaskOf(mission).Progress, Profile.PlayerMoney));

        // Three pallets now lie there for two places. The step takes two with it when it ends, so
        // exactly one remains. The search below includes mission objects, so a delivered pallet
        // that stayed behind would be found too.
        Put(Bricks, InArea + 3);
        Put(Bricks, InArea - 3); // nobody asked for a third
        Frames(mission, 20);
        Assert.Equal((1, money), (mission.CurrentSubmissionIndex, Profile.PlayerMoney));
        Assert.Single(Cargo.GetCargosById(Bricks, excludeMissionObjects: false));
    }

    [Fact]
    public void Who_skips_a_delivery_pays_for_the_missing_pieces_only()
    {
        KrMission mission = Create(TwoPallets);
        Start(mission);
        Put(Bricks, InArea);
        Frames(mission, 5);
        int before = Profile.PlayerMoney;
        // One of the two pallets is already in the area, so the skip charges for one. The check
        // after the 20 further frames makes sure that finishing the step neither charges again nor
        // pays anything.
        TaskOf(mission).SkipCondition(null);
        int paid = before - Profile.PlayerMoney;
        Assert.Equal(2000, paid); // a pallet and its delivery
        Frames(mission, 20);
        Assert.Equal((1, before - paid), (mission.CurrentSubmissionIndex, Profile.PlayerMoney));
    }

    [Fact]
    public void Who_skips_a_delivery_doesnt_pay_for_pieces_that_the_client_has_lost()
    {
        KrMission mission = Create<KrConditionDeliverObjects>(static task =>
        {
            TwoPallets(task);
            // The test puts no pallet down itself, yet two exist after the skip and the money is
            // unchanged: with this source the player isn't charged for the pieces.
            task.objectSource = KrConditionDeliverObjectsBase.ObjectSource.Loaded;
        });
        Start(mission);
        int before = Profile.PlayerMoney;
        TaskOf(mission).SkipCondition(null);
        Assert.Equal((2, before), (Cargo.GetCargosById(Bricks, excludeMissionObjects: false).Count, Profile.PlayerMoney));
    }

    [Fact]
    public void Skipped_slots_are_filled_with_what_the_player_has_before_anything_is_bought()
    {
        KrMission mission = Create(Slots);
        Start(mission);
        // One pallet of the player's own lies off the site and two slots are empty, so just one
        // has to be bought. That is why the price must stay below 2000.
        Put(Bricks, Away);
        int before = Profile.PlayerMoney;
        TaskOf(mission).SkipCondition(null);
        Assert.InRange(before - Profile.PlayerMoney, 1000, 1999);
        // With mission objects excluded nothing is found, which shows that the player's own pallet
        // was taken into the mission and not left lying beside a second bought one.
        Assert.Empty(Cargo.GetCargosById(Bricks, excludeMissionObjects: true));
        foreach (string slot in new[] { "left", "right" }) Assert.True(mission.GetConnectedObject(slot));

        // Loading must recognise the filled slots. If they counted as empty or skipped anew, the
        // pieces would be charged a second time.
        before = Profile.PlayerMoney;
        SaveAndRestore(ref mission, () => Create(Slots));
        Assert.Equal(before, Profile.PlayerMoney);
    }

    [Fact]
    public void Pieces_bought_for_their_slots_count_at_once_however_far_away_the_player_is()
    {
        KrMission mission = Create(Slots);
        Start(mission);
        var task = (KrConditionDeliverObjects)TaskOf(mission);
        int before = Profile.PlayerMoney;
        Assert.Equal(1, WantedCargo.Buy(KrMissionCargo.FindEntry(Bricks)!, 1, task));
        Frames(mission, 5);
        Assert.Equal((0.5f, 1), (task.Progress, task.NeedCargo(Bricks)));
        // Buy returns how many pieces it bought. Five are asked for, but one slot is already
        // filled, so the order is cut down to the one still needed.
        Assert.Equal(1, WantedCargo.Buy(KrMissionCargo.FindEntry(Bricks)!, 5, task)); // nobody needs more
        Assert.InRange(before - Profile.PlayerMoney, 2000, 4000);
        Frames(mission, 20);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
        foreach (string slot in new[] { "left", "right" }) Assert.True(mission.GetConnectedObject(slot));
    }

    /// <summary>He ordered everything to its place, skipped the rest, and had the whole wage in a minute.</summary>
    [Theory]
    [InlineData(0, 5000)]
    [InlineData(1, 2500 + 1000)]
    [InlineData(2, 2000)]
    public void What_the_crew_sets_pays_for_its_material_only(int byCrew, int expected)
    {
        KrMission mission = Create(Slots);
        // Two slots share the wage, 2500 each. A slot filled by the player earns its share, one
        // filled by the crew just the 1000 for its material: with one of each that makes 3500,
        // with two by the crew 2000.
        TaskOf(mission).metaData.profit = 5000;
        Start(mission);
        var task = (KrConditionDeliverObjects)TaskOf(mission);
        if (byCrew > 0) WantedCargo.Buy(KrMissionCargo.FindEntry(Bricks)!, byCrew, task);
        // Goes through a copy, because clearing a trigger with removeFromCondition takes it out of
        // task.triggers, and a list that changes during foreach throws.
        foreach (KrConditionDeliverObjectsTrigger slot in task.triggers.ToArray())
            slot.ClearTrigger(removeFromCondition: true, fulfill: true, buyCargo: false); // by the player
        // Read after the crew's pieces were bought, so their price isn't part of the difference.
        int money = Profile.PlayerMoney;
        Frames(mission, 20);
        Assert.Equal(expected, Profile.PlayerMoney - money);
    }

    /// <summary>Nobody works for the same wage twice, but the pallet that he had set was gone each time.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_skips_a_delivery_again_gets_back_what_he_has_bought_for_it(bool isSetByCrew)
    {
        // Plays the same mission three times in a row within one profile. In each run one slot is
        // filled, by the crew or by the player, and the rest is skipped, so what the profile
        // remembers of earlier runs decides the pay.
        int[] paid = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            KrMission mission = Create(Slots);
            TaskOf(mission).metaData.profit = 5000;
            Start(mission);
            var task = (KrConditionDeliverObjects)TaskOf(mission);
            if (isSetByCrew) WantedCargo.Buy(KrMissionCargo.FindEntry(Bricks)!, 1, task);
            else task.triggers[0].ClearTrigger(removeFromCondition: true, fulfill: true, buyCargo: false);
            Frames(mission, 5);
            int before = PaidByClients();
            // The mission has two steps, and each skip ends one. Afterwards the mission object no
            // longer exists, which is what its conversion to false checks.
            for (int part = 0; part < 2; part++)
            {
                mission.SkipCurrentSubmission();
                Frames(mission, 30);
            }
            Assert.False(mission);
            return PaidByClients() - before;
        })];
        // The player's own work earns its 2500 share in the first run; later runs give back just
        // the 1000 for the pallet. The crew's slot gives 1000 each time, and the skipped slot adds
        // nothing in any run.
        Assert.Equal(isSetByCrew ? [1000, 1000, 1000] : [2500, 1000, 1000], paid);
    }

    /// <summary>
    /// Sums the mission payments alone. Skipping also buys pieces, and comparing PlayerMoney would
    /// mix their price into the result.
    /// </summary>
    private static int PaidByClients() => Profile.Data.CurrentSheet.Transactions
        .Where(static row => row.TransactionItem == TransactionItem.Mission).Sum(static row => row.Value);

    [Theory, InlineData(false), InlineData(true)]
    public void Goods_that_nobody_has_paid_for_go_back_to_the_warehouse(bool isGivenUp)
    {
        KrMission mission = Create(Slots);
        Start(mission);
        ((KrConditionDeliverObjects)TaskOf(mission)).triggers[0].ClearTrigger(removeFromCondition: true, fulfill: true, buyCargo: false);
        Frames(mission, 5);
        // The piece is in its slot and not in the warehouse. The count of 1 at the end therefore
        // comes from giving up or restarting, both of which have to return it before the step is
        // paid.
        Assert.Equal(0, Cargo.GetStoredCargoAmount(Bricks));
        if (isGivenUp) Site.StartRoutine(mission.AbortMissionRoutine(isReturnToHomescreen: false, null));
        else mission.RestartCurrentSubmission();
        Frames(mission, 30);
        Assert.Equal(1, Cargo.GetStoredCargoAmount(Bricks));
    }

    [Fact]
    public void A_truck_is_needed_until_the_last_piece_is_on_the_site()
    {
        KrMission mission = Create(Slots);
        Start(mission);
        // A local function, so the open jobs are asked for anew at each call and not remembered
        // from the first.
        bool NeedsTruck() => mission.submissions[0].GetOpenJobs().Exists(static job => job.category == KrMachineCategory.TransportGoods);
        // Neither piece is in its slot, but one is on the site. The second lies off it, so the
        // truck is still needed; once another piece is on the site, two are there for two slots
        // and the job disappears, though no slot is filled.
        Put(Bricks, InArea);
        Put(Bricks, Away);
        Frames(mission, 5);
        Assert.True(NeedsTruck());
        Put(Bricks, InArea + 3);
        Frames(mission, 5);
        Assert.False(NeedsTruck());
    }

    /// <summary>"Where to?" was asked 20 m from the site, with all that was wanted on the player's own truck.</summary>
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void Who_has_loaded_the_pieces_isn_t_asked_whether_to_go_where_they_came_from(bool isLoaded, int expected)
    {
        int asked = 0;
        void Count(KrUIWindowData window) => asked += window is KrUIConfirmWindow.KrUIConfirmWindowData ? 1 : 0;
        KrMission mission = Create<KrConditionDeliverObjects>(static task =>
        {
            Slots(task);
            task.useCustomSourceLocation = true;
            task.sourceLocationID = Home;
        });
        Start(mission);
        KrCargoObject piece = Put(Bricks, Away).obj!;
        // Being owned by a loading component is what makes the piece count as loaded. The truck
        // needs no other parts for this.
        if (isLoaded) piece.owningLoadingComponent = new SceneObject("truck").Add<KrCargoAreaMobile>();
        ((KrConditionDeliverObjects)TaskOf(mission)).positions.Clear(); // there is no map here on which to show the way
        // The event is static and outlives the test. The handler is removed before the assertion,
        // so a failing one can't leave it counting in other tests.
        KrUIWindowController.Requested += Count;
        TaskOf(mission).NavigateToLocation();
        KrUIWindowController.Requested -= Count;
        Assert.Equal(expected, asked);
    }

    [Fact]
    public void The_merchant_knows_what_the_job_wants_now_and_later_and_what_is_there_already()
    {
        KrMission mission = Create(TwoPallets);
        KrSubmission next = mission.submissions[1];
        // The next step wants two pallets for its slots. Together with the two of the current step
        // that makes the four expected below. It is added before Start.
        next.conditions.Add(new SceneObject("Later", next.Object).Add<KrConditionDeliverObjects>(Slots));
        Start(mission);
        var now = (KrConditionDeliverObjects)TaskOf(mission);
        Assert.Equal((4, 4, 0), (WantedCargo.Count(Bricks), WantedCargo.CountToBuy(Bricks), WantedCargo.CountToBuy(Beam)));
        Assert.Equal(2, WantedCargo.CountToBuy(now, Bricks));
        Put(Bricks, Away);
        Assert.Equal(1, WantedCargo.CountToBuy(now, Bricks));
        // A pallet off the site is still wanted, so Count stays 4, but it exists already, so one
        // fewer has to be brought or bought.
        Assert.Equal((4, 3, 3), (WantedCargo.Count(Bricks), WantedCargo.CountToBring(Bricks), WantedCargo.CountToBuy(Bricks)));
        Put(Bricks, InArea);
        Frames(mission, 5);
        // A delivered pallet is no longer wanted: 4 - 1 = 3. The one lying off the site covers
        // another, which leaves 2 to buy.
        Assert.Equal((3, 2), (WantedCargo.Count(Bricks), WantedCargo.CountToBuy(Bricks)));
    }

    /// <summary>"Delivery, if you order it" didn't say where: he looked in the warehouse, and then in the wrong shop.</summary>
    [Fact]
    public void What_a_delivery_costs_is_listed_for_each_seller()
    {
        KrMission mission = Create<KrConditionDeliverObjects>(static task =>
        {
            Slots(task);
            task.cargoIDs = [Bricks, Beam];
        });
        Start(mission);
        KrMissionCargo.FindEntry(Beam)!.locationType = KrLocationType.SteelFactory;
        // Two rows for the two materials, and one delivery row for each seller. With bricks and
        // beams from different sellers that makes four; once both come from the merchant they
        // share a delivery and three remain.
        Assert.Equal(2 + 2, MissionNeeds.Material(mission.metaData, isRunning: true).Rows.Count);
        KrMissionCargo.FindEntry(Beam)!.locationType = KrLocationType.BuildingMerchant;
        Assert.Equal(2 + 1, MissionNeeds.Material(mission.metaData, isRunning: true).Rows.Count);
    }

    /// <summary>The page counted the material of all parts, and the pay of those that were still to do.</summary>
    [Fact]
    public void Who_takes_a_mission_again_buys_only_for_the_parts_that_are_still_open()
    {
        var offer = new KrMissionMetaData { missionID = "Again", submissions = [Part("done"), Part("open")] };
        Func<string, KrMissionBulk[][]> before = KrMissionBulk.FindFor;
        KrMissionBulk[] sand = [new(GroundType.SAND_CARGO, 10)];
        // Replaces the lookup of bulk material with a fixed answer, one entry for each of the two
        // parts. The earlier function is put back before the assertions, because the delegate is
        // static and other tests use it too.
        KrMissionBulk.FindFor = _ => [sand, sand];
        float whole = MissionNeeds.MaterialCostOf(offer);
        Profile.LeaveBehind(offer.missionID, ["done"]);
        float left = MissionNeeds.MaterialCostOf(offer);
        KrMissionBulk.FindFor = before;
        // Each part costs three pallets plus its sand. After the part "done" has been left behind,
        // exactly half of the whole must remain, so bricks and bulk both have to leave out that
        // part.
        Assert.Equal(2 * (KrEconomyManager.Instance.GetTotalCargoPrice(Bricks, 3) + sand[0].Price), whole, tolerance: 1);
        Assert.Equal(whole / 2, left, tolerance: 1);

        static KrSubmissionMetaData Part(string uid) =>
            new() { uid = uid, conditions = [new() { requiredCargoObjects = new() { [Bricks] = 3 } }] };
    }

    [Fact]
    public void The_slots_for_the_piece_that_is_carried_stand_out()
    {
        KrMission mission = Create<KrConditionDeliverObjects>(static task =>
        {
            Slots(task);
            task.cargoIDs = [Bricks, Beam];
        });
        Start(mission);
        List<KrConditionDeliverObjectsTrigger> slots = ((KrConditionDeliverObjects)TaskOf(mission)).triggers;
        Assert.Equal([TriggerMaterial.Normal, TriggerMaterial.Normal], slots.Select(static slot => slot.MaterialState));
        // The left slot wants bricks and the right one a beam, so just the left may light up while
        // bricks are carried, and it has to fall back when they are set down.
        TellOfBricks(areCarried: true);
        Assert.Equal([TriggerMaterial.Target, TriggerMaterial.Normal], slots.Select(static slot => slot.MaterialState));
        TellOfBricks(areCarried: false);
        Assert.Equal([TriggerMaterial.Normal, TriggerMaterial.Normal], slots.Select(static slot => slot.MaterialState));
    }

    [Fact]
    public void A_piece_over_two_slots_belongs_to_the_nearer_one()
    {
        KrMission mission = Create(Slots);
        Start(mission);
        List<KrConditionDeliverObjectsTrigger> slots = ((KrConditionDeliverObjects)TaskOf(mission)).triggers;
        KrConditionDeliverObjectsTrigger left = slots[0], right = slots[1];
        KrCargoObject piece = Put(Bricks, Away).obj!;
        piece.ConnectCargo(true);
        // The right slot is entered first and the left one second, so that the order of entering
        // can't pass for the distance.
        foreach (KrConditionDeliverObjectsTrigger slot in (KrConditionDeliverObjectsTrigger[])[right, left])
            slot.KrOnTriggerEnter(VolumeOf(piece));
        // The slots are 4 m apart. At 2.05 m from the left one the right is nearer by 0.1 m, yet
        // the left keeps the piece: a small lead doesn't make it change sides. At 3 m it does, and
        // at 1.5 m it comes back.
        foreach ((float fromLeft, bool isLeft) in ((float, bool)[])[(1, true), (2.05f, true), (3, false), (1.5f, true)])
        {
            piece.Transform.Position = Vector3.Lerp(left.Transform.Position, right.Transform.Position, fromLeft / 4);
            left.OnUpdate();
            right.OnUpdate();
            Assert.Equal([isLeft, !isLeft], slots.Select(static slot => slot.MaterialState == TriggerMaterial.Triggerd));
        }
        // Let go at 1.5 m from the left slot. The right one is updated first and must still leave
        // the piece alone, so that the left one takes it and disappears from the list.
        piece.ConnectCargo(false);
        right.OnUpdate();
        left.OnUpdate();
        Assert.Equal([right], slots);
    }

    /// <summary>The loose one is pushed into the slot that waits for the one on the hook.</summary>
    [Fact]
    public void A_piece_whose_slot_another_has_taken_fits_into_the_next()
    {
        KrMission mission = Create(Slots);
        Start(mission);
        List<KrConditionDeliverObjectsTrigger> slots = ((KrConditionDeliverObjects)TaskOf(mission)).triggers;
        KrConditionDeliverObjectsTrigger first = slots[0], second = slots[1];
        KrCargoObject hanging = Put(Bricks, Away).obj!, loose = Put(Bricks, Away).obj!;
        hanging.ConnectCargo(true);
        first.KrOnTriggerEnter(VolumeOf(hanging));
        // Both pieces are in the first slot, but just the loose one can fill it. The slot then
        // leaves the list, and the hanging piece must not stay bound to it, or the second slot
        // would refuse it below.
        first.KrOnTriggerEnter(VolumeOf(loose));
        first.OnUpdate();
        Assert.Equal([second], slots);
        second.KrOnTriggerEnter(VolumeOf(hanging));
        hanging.ConnectCargo(false);
        second.OnUpdate();
        Assert.Empty(slots);
    }

    /// <summary>
    /// The collider that slots react to. Tests hand it to KrOnTriggerEnter themselves instead of
    /// waiting for the physics. First throws if a piece has no such collider.
    /// </summary>
    private static Collider VolumeOf(KrCargoObject piece) =>
        piece.Object.GetAllInChildren<Collider>().First(static c => c.Object.Layer == (int)KrLayer.CargoTrigger);

    /// <summary>
    /// Tells the listeners that bricks were picked up or set down. No cargo is moved by it and no
    /// machine is needed.
    /// </summary>
    private static void TellOfBricks(bool areCarried) =>
        KrEvents.CargoConnected.Fire(null, new(areCarried, "some bricks", Bricks, KrMachine.MachineID.Ostrin_B43_Backhoe));

    [Fact]
    public void A_place_is_clear_when_the_last_piece_has_gone()
    {
        // Two pieces lie in the area before the mission starts. Taking one away clears half of it,
        // and the beam is left for the skip to deal with.
        Put(Beam, InArea);
        KrCargoManager.CargoRef last = Put(Bricks, InArea + 3);
        KrMission mission = Create<KrConditionClearArea>(static task =>
        {
            task.clearArea = KrConditionClearArea.ClearArea.Area;
            task.markerPoints = corners;
            task.checkCargos = true;
        });
        Start(mission);
        Assert.Equal(0, TaskOf(mission).Progress);
        Move(last, Away);
        Frames(mission, 5);
        Assert.Equal(0.5f, TaskOf(mission).Progress);
        mission.SkipCurrentSubmission();
        Frames(mission, 20);
        // The skip doesn't destroy what is in the way: the beam still exists and lies within a
        // metre of one of the yard's spawn points.
        KrCargoManager.CargoRef beam = Assert.Single(Cargo.GetCargosById(Beam, excludeMissionObjects: false));
        Assert.Contains(Yard.cargoSpawnPoints, place => Vector3.Distance(place.position, beam.Position) < 1);
    }

    [Fact]
    public void Stored_pieces_are_counted_across_a_saved_game()
    {
        KrMission mission = Create(ThreeStored);
        Start(mission);
        Cargo.StoreCargo(Put(Bricks));
        // The beam isn't the cargo asked for and must not count, so one of three is stored when
        // the game is saved. Two more bricks complete the three only if the first survived
        // loading.
        Cargo.StoreCargo(Put(Beam));
        Frames(mission, 3);
        SaveAndRestore(ref mission, () => Create(ThreeStored));
        Assert.Equal(1 / 3f, TaskOf(mission).Progress, 0.001f);
        Cargo.StoreCargo(Put(Bricks));
        Cargo.StoreCargo(Put(Bricks));
        Frames(mission, 20);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
    }

    [Fact]
    public void A_machine_is_awaited_at_its_place_and_no_other()
    {
        KrMission mission = Create<KrConditionMachineTrigger>(static task =>
        {
            task.areaType = KrMissionAreaType.Area;
            task.markerPoints = corners;
            task.machineID = KrMachine.MachineID.Ostrin_Z80_Dozer;
        });
        Start(mission);
        Arrive(KrMachine.MachineID.Ostrin_B43_Backhoe);
        Frames(mission, 5);
        Assert.Equal(0, mission.CurrentSubmissionIndex);
        Arrive(KrMachine.MachineID.Ostrin_Z80_Dozer);
        Frames(mission, 20);
        Assert.Equal((1, KrMachine.MachineID.Ostrin_Z80_Dozer), (mission.CurrentSubmissionIndex, mission.lastTriggeredMachine));
    }

    /// <summary>
    /// Announces a machine at the last of the custom locations. Last throws when there are none, so
    /// a mission that brings its place along must have been started first.
    /// </summary>
    private static void Arrive(KrMachine.MachineID id)
    {
        KrMachine.MachineData machine = KrMachineManager.Instance.GetMachineData(id);
        machine.machineExistence = KrMachineExistence.Purchased;
        KrLocation place = KrLocationManager.Instance.customLocations.Values.Last();
        KrEvents.MachineLocationToggle.Fire(null, new(machine, place, value: true));
    }

    /// <summary>
    /// These two overloads let a test pass a set-up method by name. The compiler can't infer the
    /// type argument from a method group, and the explicit one in the body selects the generic
    /// Create, so the call doesn't run into itself.
    /// </summary>
    private KrMission Create(Action<KrConditionDeliverObjects> set) => Create<KrConditionDeliverObjects>(set);

    private KrMission Create(Action<KrConditionCargoStored> set) => Create<KrConditionCargoStored>(set);

    private static void TwoPallets(KrConditionDeliverObjects task)
    {
        task.deliverMethod = DeliverMethod.Area;
        task.markerPoints = corners;
        task.cargoIDs = [Bricks];
        task.cargoAmounts = [2];
    }

    /// <summary>
    /// The lists belong together by index: entry 0 is the slot "left", entry 1 the slot "right". A
    /// test that replaces cargoIDs has to keep two entries. The lifespan keeps the pieces after the
    /// step, which is why tests can still find them by their slot's name in the next one.
    /// </summary>
    private static void Slots(KrConditionDeliverObjects task)
    {
        task.deliverMethod = DeliverMethod.Position;
        task.lifespan = KrMissionObjectLifespan.MissionEnd;
        task.cargoIDs = [Bricks, Bricks];
        task.guids = ["left", "right"];
        task.positions = [new(-2, 0, 0), new(2, 0, 0)];
        task.rotations = [Quaternion.Identity, Quaternion.Identity];
    }

    private static void ThreeStored(KrConditionCargoStored task)
    {
        task.cargoID = Bricks;
        task.amount = 3;
    }

    private static void Move(KrCargoManager.CargoRef cargo, float distance) =>
        cargo.SetPosition(Middle + new Vector3(distance, 0, 0), Quaternion.Identity, SetObjectParams.Clear);
}
