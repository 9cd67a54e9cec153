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
}
