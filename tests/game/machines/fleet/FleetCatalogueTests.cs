/*
 * Tests the data side of the fleet: in which lists a machine appears, how its condition and its
 * clocks change with time, how jobs are ranked, how the catalogue is sorted and how names are put
 * together. Most tests fill in bare MachineData entries and ask them directly. Only the one about
 * ageing needs the managers, since it buys, stores and rents machines and then lets the game run.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine;
using Job = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Game.Tests;

public sealed class FleetCatalogueTests : FleetFixture
{
    [Theory]
    [InlineData(KrMachineExistence.None, false, false, true)]
    [InlineData(KrMachineExistence.Rented, true, true, true)]
    [InlineData(KrMachineExistence.Stored, true, true, true)]
    [InlineData(KrMachineExistence.Temporary, true, true, false)]
    [InlineData(KrMachineExistence.PermanentRent, false, false, false)]
    public void Each_list_shows_what_belongs_there(KrMachineExistence existence, bool inPool, bool inQuickSelection, bool atTrader)
    {
        var entry = new MachineData { type = KrMachineType.Vehicle, machineExistence = existence };
        Assert.Equal((inPool, inQuickSelection, atTrader), (entry.ShowInMotorPool, entry.ShowInQuickSelection, entry.ShowInVehicleTrader));
        // A trailer stays out of the quick selection whatever its existence, even where a vehicle
        // would be shown.
        entry.type = KrMachineType.Trailer;
        Assert.False(entry.ShowInQuickSelection);
    }

    [Fact]
    public void Machines_age_by_how_they_are_kept()
    {
        // Sets up four ways of keeping a machine: the digger is driven because Own seats the
        // player in the first one, the loader stands idle, the truck is stored and the trailer is
        // rented.
        Own(Digger, Loader, Truck);
        Fleet.UnloadMachine(Truck, MachineUnloadMode.Store, out _, UnloadTime.Instant);
        Fleet.RentVehicle(Trailer, Home);
        // The middle of the scale leaves room for wear as well as for repair.
        foreach (MachineData entry in Fleet.AllMachineData) entry.machineCondition = 0.5f;
        Profile.Data.BuildWorkshop(KrEVOStage.EVO1, true);
        Kr.Events.KrEvents.GameStarted.Fire(null, new(true));

        // At 50 frames a second the last two seconds are slack, so the clocks below read 60 and
        // not 62.
        Frames(3100); // 62 seconds: six updates
        Kr.Events.KrEvents.GameStarted.Fire(null, new(false));

        Assert.Equal(0.499f, Entry(Digger).machineCondition, 1e-5f);
        Assert.Equal(0.499f, Entry(Loader).machineCondition, 1e-5f);
        // In the same six updates the stored truck gains 0.0105, while the two machines outside
        // lose 0.001 each and the rented trailer keeps its value exactly.
        Assert.Equal(0.5f + 0.0105f, Entry(Truck).machineCondition, 1e-5f);
        Assert.Equal(0.5f, Entry(Trailer).machineCondition);
        Assert.Equal((60f, 0f), (Entry(Digger).EcoCycleUsedTime, Entry(Digger).IdleTime));
        Assert.Equal((60f, 60f), (Entry(Loader).EcoCycleIdleTime, Entry(Loader).IdleTime));
        Assert.Equal(60, Profile.GetMachineStats(Trailer).inGameTimeOwned);

        // The end of a cycle clears the idle time of that cycle but leaves the total idle time
        // standing.
        Kr.Events.KrEvents.EcoCycleEnded.Fire(null, new Kr.Events.KrEventArgs());
        Assert.Equal((0f, 60f), (Entry(Loader).EcoCycleIdleTime, Entry(Loader).IdleTime));
    }

    [Fact]
    public void Jobs_are_improved_never_worsened()
    {
        var crane = new MachineData { functionCategories = [new Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, 30)] };
        // The height limit is inclusive: 30 is enough for 30 but not for 31. The third check fails
        // on the rank alone.
        Assert.True(crane.HasMachineCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, 30));
        Assert.False(crane.HasMachineCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, 31));
        Assert.False(crane.HasMachineCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3));

        // A lower rank without a height must not overwrite the 30 that is already there.
        crane.AddMachineCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1);
        Assert.Equal(30, crane.functionCategories[0].workingHeight);
        crane.AddMachineCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank4);
        Assert.Equal(KrMachineCategoryRank.Rank4, crane.GetRankForCategory(KrMachineCategory.Hook));
        // A category that was not added also answers Rank1, so the rank alone does not tell
        // whether a machine can do the job.
        Assert.Equal(KrMachineCategoryRank.Rank1, crane.GetRankForCategory(KrMachineCategory.Blade));
    }

    [Fact]
    public void What_the_player_can_have_first_stands_first()
    {
        // Type weighs more than price: the Dynamic entry costs nothing and still follows the
        // vehicles and the trailer. The entry for EVO2 comes last although its level is 0.
        MachineData[] sorted =
        [
            new() { unlockLevel = 0, type = KrMachineType.Stationary },
            new() { type = KrMachineType.Vehicle, price = 1 },
            new() { type = KrMachineType.Vehicle, price = 2 },
            new() { type = KrMachineType.Trailer, price = 1 },
            new() { type = KrMachineType.Dynamic, price = 0 },
            new() { unlockStage = KrEVOStage.EVO2, unlockLevel = 0 },
        ];
        // No entry starts at its final index, so a sort that does nothing cannot pass.
        MachineData[] mixed = [sorted[4], sorted[2], sorted[5], sorted[0], sorted[3], sorted[1]];
        Array.Sort(mixed, new MachineDataComparer());
        Assert.Equal(sorted, mixed);
    }

    /// <summary>
    /// In the first row ID and manufacturer disagree, and the name follows the ID. The model comes
    /// from modelName, as the second row shows C11 for a K21.
    /// </summary>
    [Theory]
    [InlineData(MachineID.Quist_C11_Compactor, ManufacturerID.Rimstad, "<b>Quist</b> C11")]
    [InlineData(MachineID.Rimstad_K21_ColdPlaner, ManufacturerID.Rimstad, "<b>Rimstad</b> C11")]
    [InlineData(MachineID.Ostrin_E49_Excavator, ManufacturerID.Ostrin, "<b>Ostrin</b> C11")]
    public void Makers_keep_their_names(MachineID id, ManufacturerID maker, string name) =>
        Assert.Equal(name, new MachineData { machineID = id, manufacturer = maker, modelName = "C11" }.GetTechnicalName());
}
