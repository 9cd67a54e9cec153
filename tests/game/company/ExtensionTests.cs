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
}
