using Kr.Persistence;

namespace Kr;

/// <summary>Repairs stored machines faster. The first home base gets it for nothing.</summary>
public sealed partial class KrWorkShopExtension(KrEVOStage location)
    : KrHomebaseExtension(location, location == KrEVOStage.EVO1 ? 0 : KrEconomyManager.Instance.GetWorkshopPurchaseCosts());
