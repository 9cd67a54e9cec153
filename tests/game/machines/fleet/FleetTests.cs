/*
 * Checks what a player can do with the fleet: buy, rent, borrow, store, repair, sell, tow and
 * switch machines. A test calls Fleet and then compares up to four places that must agree: the
 * machine's entry, its spawned instance, the profile's money, and what was shown or noted. A
 * refused action must leave the entry and the money as they were. When the driven machine goes,
 * the player is moved to another one first, perhaps behind a loading screen, so those tests wait
 * for it before they look.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

public sealed class FleetTests : FleetFixture
{
    [Fact]
    public void A_bought_machine_stands_at_home_with_its_back_to_the_place()
    {
        Assert.True(Fleet.BuyVehicle(Digger, Home));

        KrMachine machine = Fleet.GetMachine(Digger)!;
        // The player begins with 500,000 and the digger costs 200,000.
        Assert.Equal(300_000, Profile.PlayerMoney);
        Assert.Equal(-200_000, Profile.Data.CurrentSheet.TotalExpenseAmount);
        Assert.Equal(KrMachineExistence.Purchased, Entry(Digger).machineExistence);
        Assert.True(Vector3.Distance(new(480, 10, 482.5f), machine.GetPosition()) < 0.01f, $"stands at {machine.GetPosition()}");
        Assert.True(Entry(Digger).IsOnLocation(Home));
        Assert.Contains("save", Diary.Noted);

        Frames(1);
        Assert.True(Fleet.BuyVehicle(Loader, Home));
        // The digger stands on the place at x = 480, so the loader gets the next one at 500.
        Assert.Equal(500, Fleet.GetMachine(Loader)!.GetPosition().X, 0.01f);
    }

    [Fact]
    public void What_a_company_begins_with_needs_no_level()
    {
        // Both need one level more than the player has, so only the list of start machines can
        // tell them apart.
        Entry(Digger).unlockLevel = Entry(Loader).unlockLevel = Profile.PlayerLevel + 1;
        KrMachineManager.Instance.defaultMachineData = [new() { machineID = Digger }];
        Assert.True(Entry(Digger).IsUnlocked);
        Assert.False(Entry(Loader).IsUnlocked);
    }

    [Theory]
    [InlineData(Dozer, Home)] // costs 1 more than the player has
    [InlineData(Loader, "Nowhere")]
    [InlineData(Digger, Home)] // owned already
    [InlineData(LentCar, Home)]
    [InlineData(Unmade, Home)] // no template
    [InlineData(MachineID.TREVA_Z20_Dozer, Home)] // not in the catalogue
    public void What_cannot_be_bought_costs_nothing_and_leaves_nothing_behind(MachineID wanted, string location)
    {
        Own(Digger);
        // Own paid 200,000 for the digger. This brings the money back to 500,000, which is 1 short
        // of the dozer's price.
        Profile.AdjustPlayerMoney(200_000);
        // Buying the digger noted a save too, which would make the last assertion fail.
        Diary.Noted.Clear();

        Assert.False(Fleet.BuyVehicle(wanted, location));

        Assert.Equal(500_000, Profile.PlayerMoney);
        Assert.Single(Fleet.ActiveMachineData);
        Assert.Equal(1, Fleet.machineHandler.ActiveMachinesCount());
        Assert.DoesNotContain("save", Diary.Noted);
    }

    [Fact]
    public void Nothing_is_sold_when_all_places_are_taken()
    {
        // The crates stand 3 m in front of each point, because a machine has its back to the place
        // and fills the ground ahead of it.
        foreach (KrPoint place in Homebase.jumpPoints)
            new SceneObject("crate") { Layer = (int)KrLayer.CargoObject }.Add<Crate>().Transform.Position = place.position
                + new Vector3(0, 1, 3);

        Assert.False(Fleet.BuyVehicle(Digger, Home));
        Assert.Equal(500_000, Profile.PlayerMoney);
        Assert.Equal(["message"], Shown);

        // The places at home are still blocked, so the general points are used. The one at 600 is
        // taken although it is listed second, since it is nearer to home than 900.
        KrLocationManager.Instance.jumpPoints = [new(new(900, 10, 900), Quaternion.Identity), new(new(600, 10, 500), Quaternion.Identity)];
        Assert.True(Fleet.BuyVehicle(Digger, Home));
        Assert.Equal(600, Fleet.GetMachine(Digger)!.GetPosition().X, 0.01f);
    }

    /// <summary>
    /// Implements IDynamicObject so that a search for such objects finds it. SetObject does
    /// nothing, so the crate can't be moved out of the way.
    /// </summary>
    private sealed class Crate : KrBehaviour, IDynamicObject
    {
        public string LogName => "crate";

        protected override void OnCreate() => Object.Add<BoxCollider>();

        public void ResetObject() { }

        public void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType) { }

        public Vector3 GetPosition() => Transform.Position;
    }

    [Fact]
    public void Ten_machines_are_the_limit_except_for_those_that_must_be_there()
    {
        Own(Digger);
        // Left out are the digger, which is owned already, and the three machines that the test
        // asks for below.
        foreach (MachineData other in Fleet.AllMachineData.Where(row => row.machineID is not (Loader or Truck or LentCar or Digger)))
            other.machineExistence = KrMachineExistence.Rented;
        // The catalogue is too short for ten machines, so five bare entries fill it up. The count
        // is asserted next, because a longer catalogue would change it.
        Fleet.machineHandler = new([.. Fleet.AllMachineData,
            .. Enumerable.Range(0, 5).Select(_ => new MachineData { machineExistence = KrMachineExistence.Purchased })]);
        Assert.Equal(10, Fleet.machineHandler.ActiveMachinesCount());
        Shown.Clear();

        // All three calls run, since || goes on only after a false. Each must be refused with a
        // window of its own.
        Assert.False(Fleet.BuyVehicle(Loader, Home) || Fleet.RentVehicle(Loader, Home) || Fleet.GetTemporaryVehicle(Loader, Home, false));
        Assert.Equal(["window", "window", "window"], Shown);
        Assert.True(Fleet.GetTemporaryVehicle(Loader, Home, skipMaxMachineCountCheck: true));
        Frames(1);
        // A machine bound to a location comes in spite of the limit, without a flag to ask for it.
        Assert.True(Fleet.GetLocationBoundMachine(LentCar, Home));
        Assert.Equal(KrMachineExistence.PermanentRent, Entry(LentCar).machineExistence);
    }

    [Fact]
    public void Rent_is_paid_for_the_time_when_the_machine_goes_back()
    {
        // With the loader owned, the digger isn't the last machine and may go back. The loader
        // also serves to show that an owned machine can't be returned.
        Own(Loader);
        KrEconomyManager.Instance.StartFirstCycle(3600, 0, 900, 1);
        Assert.True(Fleet.RentVehicle(Digger, Home));
        // Only the loader's 100,000 is gone, so renting costs nothing at the start.
        Assert.Equal(400_000, Profile.PlayerMoney);
        // 900 of 3600 seconds is a quarter. Half of the cycle has passed, but only the time with
        // the machine is charged: 200,000 × 10 % × 0.25 = 5,000.
        Profile.GetMachineStats(Digger).inGameTimeOwned = 900;
        KrEconomyManager.Instance.CycleProgress = 0.5f;
        Shown.Clear();

        // A rented machine can be neither sold nor stored, and an owned one can't be given back.
        // Only the fourth call fits.
        Assert.False(Fleet.UnloadMachine(Digger, MachineUnloadMode.Sell, out _, UnloadTime.Instant));
        Assert.False(Fleet.UnloadMachine(Digger, MachineUnloadMode.Store, out _, UnloadTime.Instant));
        Assert.False(Fleet.UnloadMachine(Loader, MachineUnloadMode.Restitute, out _, UnloadTime.Instant));
        Assert.True(Fleet.UnloadMachine(Digger, MachineUnloadMode.Restitute, out _, UnloadTime.Instant));

        Assert.Equal(395_000, Profile.PlayerMoney); // a quarter of a month at 10 % of 200.000
        Assert.Equal(KrMachineExistence.None, Entry(Digger).machineExistence);
        Assert.False(Fleet.GetMachine(Digger));
        // Must go back to zero, or the next rent would be charged for this time too.
        Assert.Equal(0, Profile.GetMachineStats(Digger).inGameTimeOwned);
    }

    [Fact]
    public void A_machine_is_stored_repaired_and_brought_back()
    {
        Own(Digger, Loader);
        Entry(Loader).machineCondition = 0.5f;
        int money = Profile.PlayerMoney;

        Fleet.RepairMachine(Loader, 0.2f); // not in store: nothing happens
        // With NextFrame the call returns while the machine still stands there, so it is checked
        // both before and after the frames.
        Assert.True(Fleet.UnloadMachine(Loader, MachineUnloadMode.Store, out _, UnloadTime.NextFrame));
        Assert.True(Fleet.GetMachine(Loader));
        Frames(2);
        Assert.False(Fleet.GetMachine(Loader));
        Assert.Empty(Entry(Loader).locationUIDs);
        Assert.Equal([Entry(Loader)], Fleet.StoredMachineData);
        // Storing is free, and so was the repair that was refused above.
        Assert.Equal(money, Profile.PlayerMoney);

        Fleet.RepairMachine(Loader, 0.2f);
        Assert.Equal(0.7f, Entry(Loader).machineCondition, 1e-5f);
        // The loader costs 100,000, an eighth is 12,500, and 0.499 of that is 6,237.5, which the
        // tolerance of 10 allows for.
        Assert.Equal(6_240, money - Profile.PlayerMoney, 10d); // 0.499 × an eighth of the price
        // With no money left the repair does nothing, so the condition stays at 0.7.
        Profile.AdjustPlayerMoney(-Profile.PlayerMoney);
        Fleet.RepairMachine(Loader, 0.2f);
        Assert.Equal(0.7f, Entry(Loader).machineCondition, 1e-5f);

        Assert.True(Fleet.SpawnStoredMachine(Loader, Home, false, true));
        Assert.Empty(Fleet.StoredMachineData);
        Assert.Equal(KrMachineExistence.Purchased, Entry(Loader).machineExistence);
        Assert.Equal(0.7f, Entry(Loader).machineCondition, 1e-5f);
        // The loader is out by now, so it can't be taken from the store a second time.
        Assert.False(Fleet.SpawnStoredMachine(Loader, Home, false, true));
    }

    /// <summary>
    /// In perfect condition the loader brings 75,000, three quarters of its price of 100,000. Fully
    /// worn it brings half of that, whether it stands outside or in store.
    /// </summary>
    [Theory]
    [InlineData(1, false, 75_000)]
    [InlineData(0, false, 37_500)]
    [InlineData(0, true, 37_500)]
    public void A_worn_machine_sells_for_half(float condition, bool fromStore, int revenue)
    {
        Own(Digger, Loader);
        if (fromStore) Fleet.UnloadMachine(Loader, MachineUnloadMode.Store, out _, UnloadTime.Instant);
        Entry(Loader).machineCondition = condition;
        int money = Profile.PlayerMoney;

        Assert.True(Fleet.UnloadMachine(Loader, MachineUnloadMode.Sell, out _, UnloadTime.Instant));

        Assert.Equal(money + revenue, Profile.PlayerMoney);
        // The condition goes back to 1, so that the wear of the sold machine doesn't stay in the
        // catalogue entry.
        Assert.Equal((KrMachineExistence.None, 1f), (Entry(Loader).machineExistence, Entry(Loader).machineCondition));
        Assert.Empty(Fleet.StoredMachineData);
        Assert.Equal([Entry(Digger)], Fleet.ActiveMachineData);
    }

    [Fact]
    public void The_last_machine_stays_even_beside_a_trailer_and_a_rented_one()
    {
        // The trailer can't be driven and the loader is only rented. Neither counts as a machine
        // that the company could go on with.
        Own(Digger, Trailer);
        Fleet.RentVehicle(Loader, Home);
        // Renting may have shown something, so only what the refusals show is counted.
        Shown.Clear();

        foreach (MachineUnloadMode mode in Enum.GetValues<MachineUnloadMode>())
            Assert.False(Fleet.UnloadMachine(Digger, mode, out _, UnloadTime.Instant));

        Assert.Equal(4, Shown.Count);
        Assert.True(Fleet.GetMachine(Digger));
    }

    /// <summary>
    /// The limit itself belongs to the loading screen: at 149 m the player moves without one, at
    /// 150 m with one.
    /// </summary>
    [Theory]
    [InlineData(149, false)]
    [InlineData(150, true)]
    public void The_player_moves_to_the_nearest_machine_before_the_driven_one_goes(float distance, bool behindScreen)
    {
        Own(Digger, Loader, Truck);
        Place(Digger, 1000);
        Place(Loader, 1000 + distance);
        // The truck is 400 m away from the digger, so in both cases the loader is nearer.
        Place(Truck, 600);

        Assert.True(Fleet.UnloadMachine(Digger, MachineUnloadMode.Sell, out bool showLoadingScreen, UnloadTime.Instant));
        // The switch has to be over before the digger is gone and the loader is active.
        AwaitLoadingScreen();

        Assert.Equal(behindScreen, showLoadingScreen);
        Assert.Equal(Loader, KrMachineManager.CurrentMachineID);
        Assert.True(KrMachineManager.CurrentMachine!.IsActive);
        Assert.False(Fleet.GetMachine(Digger));
    }

    /// <summary>
    /// Height and z are the same for all, so the distance between two machines is the difference in
    /// x.
    /// </summary>
    private static void Place(MachineID id, float x) => Fleet.GetMachine(id)!.SetObject(
        new(x, 10, 800), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);

    [Fact]
    public void What_a_stored_machine_tows_goes_home_and_its_gravel_is_paid_back()
    {
        Own(Digger, Truck, Trailer);
        KrMachine truck = Fleet.GetMachine(Truck)!, trailer = Fleet.GetMachine(Trailer)!;
        // The truck has to be the driven one, so that storing it also moves the player to another
        // machine.
        Fleet.SwitchMachineInstant(truck);
        Place(Truck, 900);
        trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(truck.GetInChildren<KrMachineCouplingActive>());
        // Each machine names the kind of its partner's coupling: the truck holds the active part
        // and reports a passive one, and the trailer the other way round.
        Assert.True(truck.HasConnectedPassiveCoupling);
        Place(Truck, 900);
        truck.GetInChildren<KrBulkCargoComponent>()!.FillState = 0.5f;
        int money = Profile.PlayerMoney;

        Assert.True(Fleet.UnloadMachine(Truck, MachineUnloadMode.Store, out _, UnloadTime.Instant));
        AwaitLoadingScreen();

        // Both must be false: the trailer is loose, and the player wasn't put into it.
        Assert.False(trailer.HasConnectedActiveCoupling || trailer.IsActive);
        Assert.True(Entry(Trailer).IsOnLocation(Home));
        Assert.Equal(money + 5_000, Profile.PlayerMoney); // half of 12.5 m³ × 0.8 at 1.000
        Assert.Equal(Digger, KrMachineManager.CurrentMachineID);
    }

    /// <summary>He was paid for the drive, and had the map bring him from gate to gate.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_carries_a_machine_for_a_mission_drives_himself(bool isLent)
    {
        Own(Truck, Trailer);
        if (isLent) Assert.True(Fleet.GetTemporaryVehicle(Loader, Home, true));
        else Own(Loader);
        KrMachine truck = Fleet.GetMachine(Truck)!, trailer = Fleet.GetMachine(Trailer)!;
        trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(truck.GetInChildren<KrMachineCouplingActive>());
        Assert.True(truck.CanBeDelivered);
        // Put straight into the list, so the test needs no loader that drives up and is lashed
        // down.
        trailer.OwnTransportArea!.fixatedMachines.Add(Fleet.GetMachine(Loader)!);
        // The cargo two machines along decides: a lent loader on the trailer keeps the truck from
        // being delivered, the player's own doesn't.
        Assert.Equal(!isLent, truck.CanBeDelivered);
    }

    [Fact]
    public void The_next_machine_is_one_that_the_player_can_drive()
    {
        Own(Digger, Trailer, Loader);
        Place(Trailer, 900);
        // A borrowed machine takes its turn like an owned one.
        Assert.True(Fleet.GetTemporaryVehicle(Truck, Home, true));
        // The trailer comes after the digger in the list and is skipped. After the truck the round
        // begins again at the digger.
        Next(Loader);
        Next(Truck);
        Next(Digger);
        // From the digger the next would be the loader, but a disabled machine is passed over.
        Fleet.GetMachine(Loader)!.disabled = true;
        Next(Truck);

        static void Next(MachineID expected)
        {
            Fleet.SwitchToNextMachine(skipExitCheck: false, skipLoadingscreen: true);
            Assert.Equal(expected, KrMachineManager.CurrentMachineID);
        }
    }

    /// <summary>On the fleet's page the game stands still, so nobody can brake there.</summary>
    [Fact]
    public void Whoever_takes_another_machine_has_the_first_one_braked()
    {
        Own(Digger, Loader);
        KrMachine digger = Fleet.GetMachine(Digger)!, loader = Fleet.GetMachine(Loader)!;
        Body body = digger.machineController!.cachedRigidbody!;
        body.Velocity = 10 * digger.machineController.Transform.Forward;
        // IsDriving holds only after a frame has run with the new speed.
        Frames(1);
        Assert.True(digger.IsDriving);
        Shown.Clear();
        Assert.True(Fleet.SwitchMachine(loader, skipExitCheck: false, skipLoadingscreen: true, null));
        // No frame runs after the switch, so the digger must have been stopped within the call
        // itself.
        Assert.Equal((true, Vector3.Zero), (loader.IsActive, body.Velocity));
        Assert.Empty(Shown);
    }

    /// <summary>His machine still braked for the first one, and he could accept a second.</summary>
    [Fact]
    public void Whoever_has_accepted_a_mission_is_refused_another_at_once()
    {
        Own(Digger);
        KrMachine digger = Fleet.GetMachine(Digger)!;
        // The digger is moving, so the first mission is accepted while the machine still has to
        // brake.
        digger.machineController!.cachedRigidbody!.Velocity = 10 * digger.machineController.Transform.Forward;
        Frames(1);
        Assert.True(digger.IsDriving);
        new SceneObject("missions").Add<KrMissionManager>();
        KrMissionManager.StartAccepted("First", null);
        Shown.Clear();
        MissionFacts.AskToStart(new() { missionID = "Second" });
        Assert.Equal(["window"], Shown);
        // The second mission gets a window, but nothing with which it could be accepted.
        Assert.Null(Accept);
    }

    /// <summary>The machine would stand at once, and the player still sit in it.</summary>
    [Fact]
    public void Whoever_may_not_change_machines_drives_on()
    {
        Own(Digger, Loader);
        KrMachine digger = Fleet.GetMachine(Digger)!, loader = Fleet.GetMachine(Loader)!;
        digger.OtherTransportArea = new SceneObject("deck").Add<KrMachineTransportArea>(); // and isn't lashed to it
        Body body = digger.machineController!.cachedRigidbody!;
        body.Velocity = 10 * digger.machineController.Transform.Forward;
        // Read after the frame, which may have changed the speed, so that the comparison can be
        // exact.
        Vector3 before = body.Velocity;
        Assert.False(Fleet.SwitchMachine(loader, skipExitCheck: false, skipLoadingscreen: true, null));
        // The refusal has to come before the braking. In the other order the digger would stand
        // still with the player in it.
        Assert.Equal((true, before), (digger.IsActive, body.Velocity));
    }

    [Fact]
    public void Switching_tells_both_machines_and_refuses_the_present_one_and_one_that_has_gone()
    {
        Own(Digger, Loader);
        KrMachine digger = Fleet.GetMachine(Digger)!, loader = Fleet.GetMachine(Loader)!;
        (KrMachine?, KrMachine?) told = default;
        // The event is static and outlives the test, so the handler is taken off again below.
        Kr.Events.KrEvents.MachineSwitched += Note;

        // The digger is the present machine, so this is refused even with the exit check skipped.
        Assert.False(Fleet.SwitchMachine(digger, true, true, null));
        Assert.True(Fleet.SwitchMachine(loader, false, false, null));

        Kr.Events.KrEvents.MachineSwitched -= Note;
        Assert.Equal((digger, loader), told);
        Assert.True(loader.IsActive && !digger.IsActive);

        // The variable still refers to the machine after its object is gone, so a plain null check
        // wouldn't be enough to refuse it.
        digger.Object.Destroy(); // a lent one that has gone back while the list was open
        Assert.False(Fleet.SwitchMachine(digger, false, false, null));
        Assert.True(KrMachineManager.CurrentMachine == loader && loader.IsActive);

        void Note(Kr.Events.KrMachineSwitchedArgs args) => told = (args.previousMachine, args.newMachine);
    }
}
