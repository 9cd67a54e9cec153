using Kr;
using Kr.Core;

namespace Game.Tests;

public class ExtensionTests : CompanyFixture
{
    /// <summary>A profile is read while the skills of the company that was played before still hold.</summary>
    [Fact]
    public void Extensions_do_not_keep_the_prices_of_another_company()
    {
        KrSkillSystem.SetBranchLevel(SkillBranchID.Abrasion, 4);
        Assert.NotEqual(12_500, GasStation.ResellingValue);

        ((IKrLoadingPart)KrBalancingManager.Instance).OnSceneStands();

        Assert.Equal((12_500, 2_500), (GasStation.ResellingValue, GasStation.MaintainanceCost));
    }

    [Fact]
    public void A_card_tells_the_upkeep_that_is_charged()
    {
        KrHomebaseExtension[] all = [.. Profile.Data.GetExtensions(KrEVOStage.EVO1)];
        Assert.All(all, static extension => extension.OnBuild());
        KrSkillSystem.SetBranchLevel(SkillBranchID.Abrasion, 2);
        Assert.InRange(all.Sum(Economy.GetExtensionUpkeep), 1, 2_499);
        Assert.Equal(Economy.GetTotalHomebaseExtensionCost(), all.Sum(Economy.GetExtensionUpkeep));
    }

    /// <summary>The card of the first workshop promised 5% more speed, where it saves all repairs.</summary>
    [Fact]
    public void A_workshop_saves_what_a_month_of_work_would_cost_in_repairs()
    {
        Own(Truck);
        Economy.efMachineValueLossUsageTime = 0.001f;
        float told = Economy.GetMonthlyRepairs();
        Play(Month);
        Assert.InRange(told, 1, 1000);
        Assert.Equal(told, Economy.GetMachineRepairCosts(Truck), 1f);
    }
}
