/*
 * Checks the prices of goods: which of them go on offer, what a purchase, resale or delivery
 * costs, and which sentence sums up a month's balance. The cargo tests build their own goods, hand
 * them to a KrCargoManager and then ask the economy, which finds them by id. The manager must
 * therefore be added before any price is asked for.
 */
using Kr;
using Kr.Localization;
using static Kr.KrCargoManager.BuyCargoOption;

namespace Game.Tests;

public sealed class PriceTests : CompanyFixture
{
    /// <summary>
    /// The 0.5 is neither full price nor one of the offers, so a good that is expected at 1 shows
    /// that the calculation has reset it.
    /// </summary>
    private static KrCargoObject.CargoData[] Goods(int count) =>
        [.. Enumerable.Range(0, count).Select(static number => new KrCargoObject.CargoData
        {
            id = $"Pallet {number}",
            price = 1000,
            priceModification = 0.5f,
            dimensions = new(1, 2, 3),
            locationType = number % 2 == 0 ? KrLocationType.BuildingMerchant : KrLocationType.SteelFactory,
        })];

    [Theory]
    [InlineData(3, 0)]
    [InlineData(7, 1)]
    [InlineData(12, 3)]
    public void One_in_four_goods_is_on_offer(int goods, int offers)
    {
        KrCargoObject.CargoData[] sold = Goods(goods);
        // Neither may be offered or counted: the fixture unlocks only EVO2, and the tram belongs
        // to the home base. If they counted, 3 goods would be 5 and bring one offer instead of
        // none.
        KrCargoObject.CargoData tooEarly = new() { id = "Glass", priceModification = 0.5f, minStage = KrEVOStage.EVO3 };
        KrCargoObject.CargoData lent = new() { id = "Tram", priceModification = 0.5f, locationType = KrLocationType.Homebase };
        IdleManager.Add<KrCargoManager>(manager => manager.cargoData = [.. sold, tooEarly, lent]);

        Economy.CalculateCargoPriceChanges();

        Assert.Equal(offers, sold.Count(static cargo => cargo.PriceModification is 0.75f or 0.85f or 0.9f));
        Assert.All([.. sold.Where(static cargo => cargo.PriceModification > 0.9f), tooEarly, lent],
            static cargo => Assert.Equal(1, cargo.PriceModification));
    }

    [Fact]
    public void Cargo_costs_by_price_skill_room_and_place()
    {
        KrCargoObject.CargoData pallet = Goods(1)[0];
        IdleManager.Add<KrCargoManager>(manager => manager.cargoData = [pallet]);
        pallet.PriceModification = 0.75f;
        Economy.efMaterialDelivery = 0.25f;
        Profile.Data.Level = 20;
        KrSkillSystem.Learn(KrSkillSystem.AllSkillBranches[(int)SkillBranchID.Business]);

        // Offer and skill multiply: 2 x 1000 x 0.75 x 0.8 = 1200. The discount on the pallet is
        // thus 1 - 0.75 x 0.8 = 0.4, not the sum of 0.25 and 0.2. Resale ignores both and gives
        // half of the 1000.
        Assert.Equal(1200, Economy.GetTotalCargoPrice(pallet.id, 2), 0.01f);
        Assert.Equal(500, Economy.GetCargoResellingValue(pallet.id));
        Assert.Equal(0.2f, Economy.GetCargoDiscountFactor(), 1e-6f);
        Assert.Equal(0.4f, Economy.GetCargoDiscount(pallet), 1e-6f);
        Assert.Equal(
            [3000, 750, 750, 0, 0],
            new[] { ToLocation, ToLoadingArea, ToLoadingAreaAutoLoad, ToStorage, ToWorldPosition }.Select(
                option => Economy.GetCargoDeliveryCosts(pallet.id, 2, option, toGo: false)));
        Assert.Equal(0, Economy.GetCargoDeliveryCosts(pallet.id, 2, ToLocation, toGo: true));
    }

    /// <summary>
    /// The values sit on the edges: 10,000 is still neutral, and one more is positive.
    /// </summary>
    [Theory]
    [InlineData(-1, KrText.financeCycleEndNegative)]
    [InlineData(10_000, KrText.financeCycleEndNeutral)]
    [InlineData(10_001, KrText.financeCycleEndPositive)]
    public void The_month_is_summed_up_in_words(int balance, KrText expected) =>
        Assert.Equal(expected, KrEconomyManager.SentenceFor(balance));
}
