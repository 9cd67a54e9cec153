using Kr.Persistence;

namespace Kr;

/// <summary>Lowers the maintenance of all machines.</summary>
public sealed partial class KrGasStationExtension(KrEVOStage location)
    : KrHomebaseExtension(location, KrEconomyManager.Instance.GetgasStationPurchaseCosts());
