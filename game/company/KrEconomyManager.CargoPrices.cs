using Kr.Persistence;

namespace Kr;

// What cargo costs. Some goods are on offer, others every ten minutes.
public partial class KrEconomyManager
{
    /// <summary>Of the goods that the player can buy, one in this many is on offer.</summary>
    private const int GoodsForEachOffer = 4;

    /// <summary>Money for each cell of the loading grid: to a yard, and onto a machine.</summary>
    private const int DeliveryToLocation = 1000;
    private const int DeliveryToLoadingArea = 250;

    /// <summary>The same into the company's warehouse.</summary>
    public int deliveryToWarehouse;

    /// <summary>By how much an offer is cheaper.</summary>
    private static readonly float[] offers = [0.25f, 0.15f, 0.1f];

    /// <summary>Seconds between two changes of the offers.</summary>
    public int cargoUpdateIntervalLength = 600;

    private float cargoUpdateTimer;

    /// <summary>Ends all offers and draws new ones.</summary>
    public void CalculateCargoPriceChanges()
    {
        if (!KrCargoManager.Instance) return;
        KrEVOStage reached = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        var candidates = new List<KrCargoObject.CargoData>();
        foreach (KrCargoObject.CargoData cargo in KrCargoManager.Instance.CargoData)
        {
            cargo.PriceModification = 1;
            bool isSold = cargo.locationType is KrLocationType.BuildingMerchant or KrLocationType.SteelFactory;
            if (isSold && cargo.minStage <= reached) candidates.Add(cargo);
        }
        var chance = new Random();
        for (int offersLeft = candidates.Count / GoodsForEachOffer; offersLeft > 0; offersLeft--)
        {
            int place = chance.Next(candidates.Count);
            candidates[place].PriceModification -= offers[chance.Next(offers.Length)];
            candidates.RemoveAt(place);
        }
    }

    /// <summary>0 for a kind that isn't in the catalogue.</summary>
    public float GetTotalCargoPrice(string materialID, int amount) => KrCargoManager.Instance.GetCargoData(materialID) is { } cargo
        ? cargo.Price * (cargo.PriceModification * (amount * efCargoPurchase)) * (Skills.GetCargoPurchaseDiscount() - efCargoDiscountFactor)
        : 0;

    /// <param name="toGo">The player takes it along.</param>
    public float GetCargoDeliveryCosts(string materialID, int amount, KrCargoManager.BuyCargoOption deliveryOption, bool toGo)
    {
        int rate = deliveryOption switch
        {
            KrCargoManager.BuyCargoOption.ToLocation => DeliveryToLocation,
            KrCargoManager.BuyCargoOption.ToLoadingArea or KrCargoManager.BuyCargoOption.ToLoadingAreaAutoLoad => DeliveryToLoadingArea,
            KrCargoManager.BuyCargoOption.ToStorage => deliveryToWarehouse,
            _ => 0,
        };
        if (toGo || rate == 0 || KrCargoManager.Instance.GetCargoData(materialID) is not { } cargo) return 0;
        int cells = cargo.dimensions.x * cargo.dimensions.y * cargo.dimensions.z;
        return amount * cells * rate * efMaterialDelivery;
    }

    /// <summary>Of one piece.</summary>
    public float GetCargoResellingValue(string materialID) =>
        KrCargoManager.Instance.GetCargoData(materialID) is { } cargo ? cargo.Price * efCargoResaleFactor : 0;

    /// <summary>The share of its usual price that is taken off a kind of cargo now, by today's offers and the player's skills.</summary>
    public float GetCargoDiscount(KrCargoObject.CargoData cargo) => 1 - cargo.PriceModification * (1 - GetCargoDiscountFactor());

    /// <summary>The part of the discount that holds for all cargo.</summary>
    public float GetCargoDiscountFactor() => efCargoDiscountFactor + (1 - Skills.GetCargoPurchaseDiscount());

    /// <summary>The loss that cards of cargo show for what is sold again.</summary>
    [Unused] public float GetCargoResaleFactor() => 1 - efCargoResaleFactor;
}
