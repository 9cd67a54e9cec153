using Kr;
using Kr.Content;
using Kr.Core;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Content.Tests;

/// <summary>Rent was so low that nobody ever had to buy a machine, and there was nothing to save for.</summary>
public sealed class RentTests : IDisposable
{
    private const float Minute = 60;

    public RentTests()
    {
        GameLoop.Reset();
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        MainScene.Build(typeof(KrBalancingManager), typeof(KrEconomyManager), typeof(KrMachineManager));
        GameLoop.Run(1, Clock.Step);
        Assert.NotEmpty(KrMachineManager.Instance.AllMachineData);
        Economy.StartFirstCycle(KrEconomyManager.ECO_CYCLE_MEDIUM, 0, 0, 0);
    }

    private static KrEconomyManager Economy => KrEconomyManager.Instance;

    public void Dispose() => GameLoop.Reset();

    /// <summary>Jobs take 20 to 30 minutes. Whoever buys a machine for them sells it afterwards.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, 15, true)]
    [InlineData(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, 27, true)]     // one job
    [InlineData(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, 54, true)]     // two
    [InlineData(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, 81, false)]    // three
    [InlineData(KrMachine.MachineID.BR_S81_TowerCrane, 20, true)]
    [InlineData(KrMachine.MachineID.BR_S81_TowerCrane, 75, false)]
    [InlineData(KrMachine.MachineID.BR_M60_MobileCrane, 40, true)]
    [InlineData(KrMachine.MachineID.BR_M60_MobileCrane, 80, false)]
    public void A_machine_is_rented_for_one_job_and_bought_for_the_third(KrMachine.MachineID id, float minutes, bool isRentCheaper)
    {
        float months = minutes * Minute / Economy.CycleLength;
        float rent = Economy.GetMachineRentalCosts(id) * months;
        float own = Economy.GetMachinePrice(id) - Economy.GetMachineResellingValue(id)
            + Economy.GetMachineMaintenanceCosts(id, fullHealth: true) * months;
        Assert.Equal(isRentCheaper, rent < own);
        Assert.Equal(isRentCheaper, minutes * Minute < Economy.GetTimeUntilBuyingPays(id)); // the dealer says so
    }

    /// <summary>What the jobs leave for which a company has to rent them, in the minutes that they take.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, 15, 14_000)]
    [InlineData(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, 27, 64_000)]
    [InlineData(KrMachine.MachineID.BR_M60_MobileCrane, 18, 133_000)]
    public void Rent_takes_no_more_than_a_third_of_what_a_job_leaves(KrMachine.MachineID id, float minutes, int left) =>
        Assert.InRange(Economy.GetMachineRentalCosts(id) * minutes * Minute / Economy.CycleLength, 0, left / 3f);
}
