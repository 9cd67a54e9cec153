using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

/// <summary>Nobody gets rich by trading to and fro, and nobody loses money that he didn't spend.</summary>
public class FairTradeTests : CompanyFixture
{
    /// <summary>Gravel may have been dug for nothing: in a rented truck it was worth twice as much.</summary>
    [Theory]
    [InlineData(false, GroundType.GRAVEL_CARGO, 5000)]
    [InlineData(true, GroundType.GRAVEL_CARGO, 5000)]
    [InlineData(true, GroundType.ASPHALT_HOT_CARGO, 15_000)]
    public void A_load_brings_the_same_in_any_truck_and_as_much_as_the_player_is_told(bool isRented, GroundType material, int worth)
    {
        Own(Loader);
        if (isRented) Assert.True(Fleet.RentVehicle(Truck, Home));
        else Own(Truck);
        KrBulkCargoComponent bed = Fleet.GetMachine(Truck)!.GetInChildren<KrBulkCargoComponent>()!;
        bed.canLoadMaterials = [material];
        bed.FillState = 0.5f;
        int told = KrMachineLoad.ValueOf(Entry(Truck));
        int money = Profile.PlayerMoney;
        Fleet.UnloadMachine(Truck, isRented ? MachineUnloadMode.Restitute : MachineUnloadMode.Store, out _, UnloadTime.Instant);
        Assert.Equal((worth, worth), (told, Profile.PlayerMoney - money));
    }

    /// <summary>No question had come while he held a key, so he asked again, and paid twice or was paid ten times.</summary>
    [Theory]
    [InlineData(0.5f, 5000)]
    [InlineData(0, -20_000)]
    public void Who_asks_twice_trades_once(float load, int expected)
    {
        Own(Truck, Loader);
        KrMachine truck = Fleet.GetMachine(Truck)!;
        truck.GetInChildren<KrBulkCargoComponent>()!.FillState = load;
        int money = Profile.PlayerMoney;
        var yes = new List<Action>();
        for (int i = 0; i < 2; i++)
        {
            if (load > 0) truck.ContextMenu!.ContextmenuItemSellBulkCargo();
            else truck.ContextMenu!.ContextmenuItemFillBulkCargo(GroundType.GRAVEL_CARGO);
            yes.Add(Accept!);
        }
        foreach (Action accept in yes) accept();
        Assert.Equal(expected, Profile.PlayerMoney - money, 10d);
    }

    /// <summary>Two questions waited while he held a key. The first yes emptied the account, and the second load was free.</summary>
    [Fact]
    public void A_yes_that_the_account_no_longer_covers_buys_nothing()
    {
        Own(Truck, Loader);
        KrMachine truck = Fleet.GetMachine(Truck)!;
        truck.ContextMenu!.ContextmenuItemFillBulkCargo(GroundType.GRAVEL_CARGO);
        Profile.AdjustPlayerMoney(1000 - Profile.PlayerMoney);
        Accept!();
        Assert.Equal((0, 1000), (truck.GetInChildren<KrBulkCargoComponent>()!.FillState, Profile.PlayerMoney));
    }

    /// <summary>The next job wanted the truck empty, and the sand that was left of the last one was gone.</summary>
    [Fact]
    public void A_load_that_a_mission_empties_is_paid()
    {
        Own(Loader, Truck);
        KrBulkCargoComponent bed = Fleet.GetMachine(Truck)!.GetInChildren<KrBulkCargoComponent>()!;
        bed.FillState = 0.5f;
        int money = Profile.PlayerMoney;
        KrActionSetMachineFill empty = new SceneObject("Empty").Add<KrActionSetMachineFill>(static fill =>
        {
            fill.holders.machineID = Truck;
            fill.fillValue = 0;
        });
        for (System.Collections.IEnumerator action = empty.DoAction(); action.MoveNext();) { }
        Assert.Equal((0, 5000), (bed.FillState, Profile.PlayerMoney - money));
    }

    [Fact]
    public void What_a_mission_has_put_into_a_machine_is_not_bought_back_and_goes_with_it()
    {
        Own(Loader);
        Assert.True(Fleet.RentVehicle(Truck, Home));
        KrMachine truck = Fleet.GetMachine(Truck)!;
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        bed.FillState = 0.2f;
        IdleManager.Add<KrMissionManager>();
        KrMission mission = new SceneObject("Mission").Add<KrMission>();
        KrMissionManager.Instance.currentMission = mission;
        mission.Gifts.Note(Fleet.GetMachine(Loader)!);
        mission.Gifts.Pass(Fleet.GetMachine(Loader)!, truck); // also if it comes out of another machine
        bed.FillState = 0.8f;
        Assert.Equal(2000, KrMachineLoad.ValueOf(Entry(Truck)), 10d);

        mission.Gifts.TakeBack();
        Assert.True(mission.Gifts.IsAny); // a bucket on the site may still hold some
        Assert.Equal(2000, KrMachineLoad.ValueOf(Entry(Truck)), 10d);
        KrMissionManager.Instance.currentMission = null;
        Assert.Equal(0.2f, bed.FillState, 0.01f);
        Assert.Equal(2000, KrMachineLoad.ValueOf(Entry(Truck)), 10d);
    }

    /// <summary>A lesson's truck got its asphalt for nothing, and was tipped into a hopper of the player's own.</summary>
    [Fact]
    public void What_is_tipped_out_of_a_given_load_is_not_bought_back()
    {
        Own(Loader, Truck);
        IdleManager.Add<KrMissionManager>();
        KrMission mission = new SceneObject("Mission").Add<KrMission>();
        KrMissionManager.Instance.currentMission = mission;
        KrMachine lent = Fleet.GetMachine(Loader)!, truck = Fleet.GetMachine(Truck)!;
        KrBulkCargoComponent load = lent.GetInChildren<KrBulkCargoComponent>()!, bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        mission.Gifts.Note(lent);
        load.FillState = 0.5f;
        var hopper = new SceneObject("Hopper", truck.Object) { Layer = (int)KrLayer.DigableGround };
        hopper.Add<KrBulkCargoWrapperComponent>(beds =>
        {
            beds.machine = truck;
            beds.bulkComponents = [bed];
        });
        KrUnloadComponent outlet = lent.Object.Add<KrUnloadComponent>(part => part.machine = lent);
        outlet.SetFillStateProvider(load);
        outlet.OnParticleCollision(hopper, [default]);
        Assert.True(bed.FillState > 0);
        Assert.Equal(0, KrMachineLoad.ValueOf(Entry(Truck)));
    }

    /// <summary>With an empty account, rent had cost nothing.</summary>
    [Fact]
    public void A_rented_machine_goes_back_when_its_rent_can_be_paid()
    {
        Own(Loader);
        Assert.True(Fleet.RentVehicle(Truck, Home));
        Play(Month / 2);
        int rent = Economy.GetRentDue(Truck);
        foreach (int money in new[] { rent - 1, rent })
        {
            Assert.Equal(KrMachineExistence.Rented, Entry(Truck).machineExistence);
            Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
            Fleet.GetMachine(Truck)!.ContextMenu!.ContextMenuItemStoreMachine();
            Accept?.Invoke();
        }
        Frames(2);
        Assert.Equal((KrMachineExistence.None, 0), (Entry(Truck).machineExistence, Profile.PlayerMoney));
    }

    /// <summary>
    /// The question waited while he held a key. He bought a load, gave the machine back for what was left, and sold the load again.
    /// </summary>
    [Fact]
    public void A_rented_machine_stays_when_its_rent_was_spent_after_the_question()
    {
        Own(Loader);
        Assert.True(Fleet.RentVehicle(Truck, Home));
        Play(Month / 2);
        Fleet.GetMachine(Truck)!.ContextMenu!.ContextMenuItemStoreMachine();
        Profile.AdjustPlayerMoney(-Profile.PlayerMoney);
        Accept!();
        Frames(2);
        Assert.Equal(KrMachineExistence.Rented, Entry(Truck).machineExistence);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_month_stands_still_in_the_first_missions_unless_something_is_rented(bool isRented)
    {
        Own(Loader);
        if (isRented) Assert.True(Fleet.RentVehicle(Truck, Home));
        BeginMission(KrMissionManager.START_TUTORIAL_02_ID);
        KrMissionManager.Instance.Wake(); // a manager that isn't ready halts the others
        Frames(10);
        Play(100);
        Assert.Equal(isRented ? 100 : 0, Economy.CurrentCycleTime, 1d);
    }

    [Fact]
    public void Lent_machines_cost_their_owner()
    {
        Own(Loader);
        int costs = Profile.Data.CostsAtMonthEnd();
        Assert.True(Fleet.GetTemporaryVehicle(Truck, Home, skipMaxMachineCountCheck: true));
        Assert.Equal(costs, Profile.Data.CostsAtMonthEnd());
    }

    /// <summary>"Machines 10 % cheaper" took a tenth off his own fleet, and an offer at half price sold for three quarters.</summary>
    [Fact]
    public void A_machine_sells_by_the_catalogue_and_one_from_an_offer_for_its_share()
    {
        Own(Loader);
        KrSkillSystem.SkillProperties.SetMachinePurchaseDiscount(-0.1f);
        Assert.Equal(75_000, Economy.GetMachineResellingValue(Loader));
        Assert.True(Fleet.BuyVehicle(Truck, Home, priceFactor: 0.5f));
        Assert.Equal(30_000, Economy.GetMachineResellingValue(Truck));
    }

    /// <summary>Whoever paid his loan back a moment before the month's end, and took it again, had rented all month for nothing.</summary>
    [Fact]
    public void The_bank_takes_a_loan_back_when_the_month_can_be_paid_too()
    {
        Own(Loader);
        Assert.True(Fleet.RentVehicle(Truck, Home));
        KrFinanceBank bank = KrFinanceBank.Instance;
        Assert.True(bank.TakeLoan(Loan("I")));
        Play(Month - 20);
        int rent = Economy.GetRentDue(Truck), loan = KrFinanceBank.AmountDue;
        Profile.AdjustPlayerMoney(loan + rent - 1 - Profile.PlayerMoney);
        Assert.False(bank.RepayLoan());
        Profile.AdjustPlayerMoney(KrFinanceBank.MoneyToRepay - Profile.PlayerMoney);
        Assert.True(bank.RepayLoan());
        Assert.InRange(Profile.PlayerMoney, rent + 25_000, rent + 26_000); // with the second home base and the loader's upkeep
    }

    /// <summary>There was no way to keep a machine that one had rented.</summary>
    [Fact]
    public void A_rented_machine_is_bought_where_it_stands_and_its_rent_is_paid()
    {
        Assert.True(Fleet.RentVehicle(Digger, Home));
        KrMachine machine = Fleet.GetMachine(Digger)!;
        Play(Month / 4);
        int money = Profile.PlayerMoney, rent = Economy.GetRentDue(Digger);
        Assert.Equal(5000, rent); // a quarter of a tenth of its price
        Assert.False(Fleet.BuyRentedVehicle(Loader));
        Profile.AdjustPlayerMoney(199_999 + rent - money);
        Assert.False(Fleet.BuyRentedVehicle(Digger));
        Assert.Equal(KrMachineExistence.Rented, Entry(Digger).machineExistence);
        Profile.AdjustPlayerMoney(1);
        Assert.True(Fleet.BuyRentedVehicle(Digger));
        Assert.Equal((0, KrMachineExistence.Purchased), (Profile.PlayerMoney, Entry(Digger).machineExistence));
        Assert.Same(machine, Fleet.GetMachine(Digger));
        Assert.Equal(-rent, Booked(Sheet)[TransactionItem.MachineRental]);
        Assert.False(Fleet.BuyRentedVehicle(Digger));
    }

    /// <summary>The company's first page named the whole price, and hid the way to a machine that an offer had made affordable.</summary>
    [Fact]
    public void A_machine_s_sheet_names_the_price_that_the_dealer_takes()
    {
        Own(Loader);
        Profile.AdjustPlayerMoney(20_000 - Profile.PlayerMoney);
        KrFirebase.VehicleDiscountEnabled = true;
        try
        {
            SceneObject canvas = KrUIRootElement.NewCanvas("Sheet", KrUILayer.Menu);
            var card = new Area(0, 0, 500, 900);
            new MachineSheet(Kit.On(canvas), ref card).Show(new KrMissionGenerator.Goal(Entry(Truck), null));
            string[] told = [.. canvas.GetAllInChildren<Text>().Select(static text => text.Content)];
            Assert.Contains(told, static text => text.EndsWith(MoneyText.Plain(40_000), StringComparison.Ordinal)); // behind what he has
            Assert.Contains(Written.Percent(0.5f), told);
            Profile.AdjustPlayerMoney(20_000);
            Assert.True(Fleet.BuyVehicle(Truck, Home, KrEconomyManager.OfferFactor));
            Assert.Equal(0, Profile.PlayerMoney);
        }
        finally { KrFirebase.VehicleDiscountEnabled = false; }
    }

    [Theory, InlineData(float.NaN), InlineData(-1000), InlineData(1e9f), InlineData(float.PositiveInfinity)]
    public void A_damaged_saved_game_makes_nobody_rich(float damaged)
    {
        const float Version = 9;
        Own(Truck);
        KrMachine truck = Fleet.GetMachine(Truck)!;
        truck.GetInChildren<KrBulkCargoComponent>()!.FillState = 0.5f;
        using var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        new KrProfile.MachineStatsData(Truck) { paidShare = damaged }.Write(writer);
        new KrRecordFields(writer).Of(new Dictionary<MachineID, float> { [Truck] = damaged }, static (fields, ref machine, ref volume) =>
        {
            fields.Of(ref machine);
            fields.Of(ref volume);
        });
        KrBuiltinTypeSerializer.FlushByteBuffer(writer);
        file.Position = 0;
        var reader = new BinaryReader(file);
        Assert.InRange(KrProfile.MachineStatsData.Read(reader, Version).paidShare, 0, 1);
        var gifts = new KrMissionGifts();
        gifts.Fields(new(reader, Version));
        Assert.InRange(gifts.ShareOfPlayer(truck), 0, 1);
    }
}
