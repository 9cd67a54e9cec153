/*
 * Checks what it costs to bring a machine to a place and when the move is refused. The tests ask
 * for a price, move the machine through SetToLocation, HomeDelivery or QuickTravel, and compare
 * its position with the money left in the active profile. Excavator puts the machine at X = 50 and
 * the yard's places lie at 300 and 310, so X beyond 299 means that it has arrived. A profile must
 * be active before the fixture builds its managers, so a second fixture is made first and disposed
 * of last.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

public sealed class MachinesDeliveryTests : MachinesFixture
{
    // Made before the world, so that the world's own managers take its place.
    private readonly Company company = new();

    private sealed class Company : SaveFixture
    {
        /// <summary>
        /// The tests read KrProfileManager.ActiveProfile, so a slot is chosen here, before one of
        /// them runs.
        /// </summary>
        public Company() => KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
    }

    public override void Dispose()
    {
        // Taken down in the reverse order of creation: the machines' world goes while the profile
        // that it uses still exists.
        base.Dispose();
        company.Dispose();
    }

    // 354 m as the crow flies.
    [Theory]
    [InlineData(50_000, 2_500, false, true, 500)]
    [InlineData(50_000, 100_000, false, true, 14_142)]
    [InlineData(10_000, 100_000, false, false, 0)]
    [InlineData(10_000, 100_000, true, true, 10_000)]
    [InlineData(10_000, 100_000, null, true, 0)]
    public void The_way_home_is_never_refused_and_other_deliveries_must_be_paid(int money, int price, bool? isHome, bool comes, int paid)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        // AdjustPlayerMoney takes a difference, so the present sum is subtracted to end at exactly
        // the wanted amount.
        profile.AdjustPlayerMoney(money - profile.PlayerMoney);
        // At a price of 100,000 a metre costs 40: 353.55 × 40 = 14,142. At 2,500 the same rate
        // would give 354, yet 500 is expected, so small sums are raised to a minimum. With 10,000
        // in hand a merchant's yard refuses, while a homebase takes the 10,000 and lets the
        // machine come.
        Yard.type = isHome == true ? KrLocationType.Homebase : KrLocationType.BuildingMerchant;
        if (isHome is null) KrLocationManager.Instance.freeJumpLocation = [Yard.uid];
        KrVehicle machine = Excavator();
        machine.data.deliveryCost = price;
        // Asked before the move, because the price depends on where the machine stands now.
        int told = machine.CalculateJumpCosts(Yard, includeGlobalPoints: false, SetObjectParams.ClearReset, instant: true);
        Frames(1);

        Assert.Equal(comes,
            machine.SetToLocation(Yard, includeGlobalPoints: false, calcDeliveryCost: true, SetObjectParams.ClearReset, instant: true));
        Assert.Equal(comes, machine.GetPosition().X > 299);
        Assert.Equal(money - paid, profile.PlayerMoney);
        // Single also demands that there is exactly one Delivery row, even when nothing was paid.
        Assert.Equal(comes ? told : 0,
            -profile.Data.CurrentSheet.Transactions.Single(row => row.TransactionItem == TransactionItem.Delivery).Value);
    }

    /// <summary>The card measured from the middle of the yard, and the charge from where the machine had been put.</summary>
    [Theory]
    [InlineData(50_000, 12_000)]
    [InlineData(5_000, 5_000)]
    public void A_dealer_brings_a_machine_home_for_the_price_that_he_has_told(int money, int paid)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.AdjustPlayerMoney(money - profile.PlayerMoney);
        var dealer = new KrLocation { uid = "Dealer", type = KrLocationType.TutorialArea, center = new(300, 10, 0) };
        KrLocationManager.RegisterLocation(dealer);
        KrVehicle machine = Excavator(); // in a corner of his yard
        machine.data.deliveryCost = 100_000;
        // From the dealer's centre to the yard it is 300 m, and 300 × 40 = 12,000. Measured from
        // the machine it would be 14,142.
        int told = HomeDelivery.PriceOf(machine.data, dealer.uid)!.Value;
        Assert.Equal(12_000, told);
        // With 5,000 in hand the machine still comes, and the player is left with nothing.
        Assert.True(HomeDelivery.Bring(machine, told));
        Assert.Equal((true, money - paid), (machine.GetPosition().X > 299, profile.PlayerMoney));
    }

    [Fact]
    public void The_straight_way_costs_no_more_than_the_one_over_a_place_that_is_reached_free()
    {
        var depot = new KrLocation
        {
            uid = "Depot",
            type = KrLocationType.TutorialArea,
            bounds = [new(290, 0, 90), new(290, 0, 110), new(310, 0, 110)],
            jumpPoints = [new(new(300, 10, 100), Quaternion.Identity)],
        };
        KrLocationManager.RegisterLocation(depot);
        // Being on the free list is not enough, the depot must also be discovered. From there 200
        // m remain to be paid, 200 × 40 = 8,000.
        KrLocationManager.Instance.freeJumpLocation = [depot.uid];
        Yard.type = KrLocationType.BuildingMerchant;
        KrVehicle machine = Excavator();
        machine.data.deliveryCost = 100_000;
        int Price() => machine.CalculateJumpCosts(Yard, includeGlobalPoints: false, SetObjectParams.ClearReset, instant: true);
        Assert.Equal(14_142, Price()); // nobody has been at the depot yet
        depot.Discover(showNotification: false);
        Frames(1); // until then the place is kept free for whoever has asked
        Assert.Equal(8_000, Price());
    }

    /// <summary>A slip of the finger on the map or in the list of places.</summary>
    [Theory]
    [InlineData(2_500, 500, false)]
    [InlineData(100_000, 14_142, true)]
    [InlineData(1_000_000, 0, false)] // he is told that he lacks the money
    public void A_large_price_is_paid_only_by_who_agrees(int price, int paid, bool isAsked)
    {
        const int Money = 50_000;
        KrUIConfirmWindow.KrUIConfirmWindowData? question = null;
        // A window of another kind leaves null here, so the message about lacking money counts as
        // not asked.
        void Note(KrUIWindowData window) => question = window as KrUIConfirmWindow.KrUIConfirmWindowData;
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.AdjustPlayerMoney(Money - profile.PlayerMoney);
        Yard.type = KrLocationType.BuildingMerchant;
        KrVehicle machine = Excavator();
        machine.data.deliveryCost = price;
        Drive(machine);
        int shown = QuickTravel.CostTo(Yard);
        Frames(1);
        // Listens only during Go, so the question has to be raised before Go returns.
        KrUIWindowController.Requested += Note;
        QuickTravel.Go(Yard, shown);
        KrUIWindowController.Requested -= Note;
        Assert.Equal(isAsked, question?.actionAccept is not null);
        if (isAsked)
        {
            Assert.Equal(Money, profile.PlayerMoney);
            question!.actionAccept!();
        }
        bool IsThere() => machine.GetPosition().X > 299;
        // The journey may take up to 300 frames. Where nothing is to be paid the loop is skipped,
        // and the machine must still be at its start.
        for (int i = 0; i < 300 && paid > 0 && !IsThere(); i++)
        {
            Assert.Equal(Money, profile.PlayerMoney); // who quits now has not moved, and must not have paid
            Frames(1);
        }
        Assert.Equal((paid > 0, Money - paid), (IsThere(), profile.PlayerMoney));
    }

    [Fact]
    public void A_lent_machine_stays_where_it_belongs()
    {
        KrVehicle machine = Excavator();
        machine.data.machineExistence = KrMachineExistence.PermanentRent;
        Assert.False(machine.SetToLocation(Yard, includeGlobalPoints: false, calcDeliveryCost: true, SetObjectParams.ClearReset,
            instant: true));
        Assert.True(machine.GetPosition().X < 299);
    }
}
