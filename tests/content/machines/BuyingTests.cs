/*
 * Tests a company with the real catalogue of machines: buying, borrowing and starting with them,
 * and the figures that the dealer tells. The constructor builds the world that these need, from
 * the profile that holds the money to the homebase where machines arrive and the manager that owns
 * them. Tests then call the manager and let the game run for a while, because machines are looked
 * at only after they have had time to arrive.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Content.Tests;

/// <summary>A company of the real catalogue at its homebase.</summary>
public sealed class BuyingTests : FleetFixture
{
    private const string Home = "HomebaseEVO1";

    private readonly KrMachineManager fleet;

    public BuyingTests()
    {
        // The manager that is there already has to go first, since the one added below with the
        // catalogue takes its place.
        KrMachineManager.Instance.Object.DestroyNow();
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(m => m.initLocations =
        [
            new()
            {
                uid = Home, type = KrLocationType.Homebase, center = new(0, Ground, 0), checkRadius = 60,
                bounds = [new(-45, 0, -45), new(-45, 0, 45), new(45, 0, 45), new(45, 0, -45)],
                jumpPoints = [.. Enumerable.Range(-4, 9).Select(i => new KrPoint(new(i * 8, Ground, -10), Quaternion.Identity))],
            },
        ]);
        new SceneObject("economy").Add<KrEconomyManager>();
        // The company comes last, when profile, locations and economy exist.
        fleet = new SceneObject("company").Add<KrMachineManager>(Catalogue.Set);
        Seconds(1);
    }

    [Theory]
    [InlineData(KrMachine.MachineID.Dunmar_E34_Excavator, 210_000)]
    [InlineData(KrMachine.MachineID.Dunmar_W31_WheelLoader, 135_000)]
    public void A_machine_is_bought_for_its_price_and_stands_at_home(KrMachine.MachineID id, int price)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        // Adding the difference sets the balance whatever it was: with 50,000 in hand and a price
        // of 210,000, 159,999 are added and 209,999 remain, one too few.
        profile.AdjustPlayerMoney(price - 1 - profile.PlayerMoney);
        Assert.False(fleet.BuyVehicle(id, Home));
        profile.AdjustPlayerMoney(1);
        // The refusal must have cost nothing: with one more the purchase succeeds, and the balance
        // ends at exactly zero.
        Assert.True(fleet.BuyVehicle(id, Home));
        Assert.Equal(0, profile.PlayerMoney);
        Seconds(2);
        KrMachine machine = fleet.GetMachine(id)!;
        Assert.True(machine.data.IsOnLocation(Home));
        // Its origin may be at most 2 cm below the ground and 5 cm above it, so it neither sinks
        // in nor hangs in the air.
        Assert.InRange(machine.GetPosition().Y - Ground, -0.02f, 0.05f);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Nobody could choose a machine by what it can do. The figures are those of its parts, in whatever pose, and those of the work for
    /// which the player looks: a backhoe was praised for digging with the bucket that it loads with.
    /// </summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Dunmar_E34_Excavator, KrMachineCategory.None, 1.8f, 8, 11)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, KrMachineCategory.Excavator, 0.5f, 4, 7)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, KrMachineCategory.FrontLoader, 1.1f, 4, 7)]
    [InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, KrMachineCategory.Hook, 6, 0, 0)]
    [InlineData(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, KrMachineCategory.TransportConcrete, 9, 0, 0)]
    public void The_dealer_tells_what_a_machine_holds_and_how_far_it_reaches(
        KrMachine.MachineID id, KrMachineCategory work, float volume, float least, float most)
    {
        KrMachine.MachineData machine = fleet.GetMachineData(id);
        // Reach is a figure of the whole machine and doesn't depend on the work, which is why both
        // rows of the backhoe expect the same range. A reach of zero is expected of machines that
        // have no digging arm here.
        Assert.InRange(KrMachineFigures.Of(machine).Reach, least, most);
        // The volume has to come first in the text, and it depends on the work asked for: 0.5 for
        // the backhoe as an excavator, 1.1 as a front loader.
        Assert.StartsWith(Held(volume), KrMachineFigures.Describe(machine, work));
    }

    [Fact]
    public void Without_a_filter_both_buckets_are_named()
    {
        string told = KrMachineFigures.Describe(fleet.GetMachineData(KrMachine.MachineID.Ostrin_B43_Backhoe));
        Assert.Contains(Held(0.5f), told);
        Assert.Contains(Held(1.1f), told);
    }

    /// <summary>As the cab tells it: this company hasn't learned to load well.</summary>
    private static string Held(float volume)
    {
        // The figure is scaled by the skill factor before its format is chosen, because the format
        // depends on the number that is shown.
        volume *= KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        return KrText.machine_volume.Translate(Written.Number(volume, KrMachineFigures.FormatOf(volume)));
    }

    [Fact]
    public void A_homebase_lends_the_company_car_for_nothing()
    {
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        Assert.True(fleet.GetLocationBoundMachine(KrMachine.MachineID.KR_SUV, Home));
        Seconds(2);
        Assert.True(fleet.GetMachine(KrMachine.MachineID.KR_SUV)!.data.IsOnLocation(Home));
        Assert.Equal(money, KrProfileManager.ActiveProfile.PlayerMoney);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_company_begins_with_two_machines_and_on_the_test_track_with_nine()
    {
        // The order is part of the check, as the sequences are compared element by element.
        Assert.Equal([KrMachine.MachineID.Kobbin_E05_CompactExcavator, KrMachine.MachineID.DROVIK_VS_D31_DumperCrane],
            fleet.defaultMachineData.Select(static machine => machine.machineID));
        // Starting machines are taken from the default list, so replacing it here makes the
        // routine below spawn those of the test track.
        fleet.defaultMachineData = fleet.testTrackMachineData;
        Assert.Equal(KrMachine.MachineID.Ostrin_E49_Excavator, fleet.defaultMachineData[0].machineID);
        Assert.Equal(9, fleet.defaultMachineData.Length);
        Routine start = fleet.StartRoutine(fleet.SpawnStartMachines());
        // The routine only advances while the game loop runs, so time has to pass before it can be
        // done.
        Seconds(1);
        Assert.True(start.IsDone);
        Assert.Equal(fleet.defaultMachineData.Select(static machine => machine.machineID),
            fleet.ActiveMachineData.Select(static machine => machine.machineID));
        // The first machine of the list is the one that the player gets to control.
        Assert.Equal(KrMachine.MachineID.Ostrin_E49_Excavator, KrMachineManager.CurrentMachineID);
    }
}
