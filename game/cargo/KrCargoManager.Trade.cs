using Kr.MachineSystem;

namespace Kr;

// Buying, selling and storing.
public partial class KrCargoManager
{
    /// <summary>Where bought or stored cargo goes.</summary>
    public enum BuyCargoOption
    {
        ToLocation = 0,
        ToStorage = 1,
        ToLoadingArea = 2,
        ToWorldPosition = 3,
        ToWorldPositionNoJumppoints = 4,
        ToLoadingAreaAutoLoad = 5,
    }

    private Dictionary<string, int> storedCargoObjects = [];

    /// <summary>How many pieces of each kind are in the warehouse.</summary>
    public Dictionary<string, int> StoredCargoObjects => storedCargoObjects;

    /// <summary>Buys up to <paramref name="amount"/> pieces. The result tells how many found a place.</summary>
    public KrBuyCargoReturnData BuyCargos(string cargoId, int amount, BuyCargoOption option, string locationId = "",
        KrCargoAreaMobile? cArea = null, string missionID = "", string missionActionUID = "", Vector3 worldPos = default,
        Quaternion worldRotation = default, bool calculateCosts = true) => new(amount);

    public void ChargePlayer(KrCargoObject.CargoData cargoData, int boughtCount, BuyCargoOption option, bool toGo) { }

    public void AddCargoToStorage(string cargoId, int amount) { }

    /// <summary>Gives the number of pieces sold: all or none.</summary>
    public int SellStoredCargos(string cargoId, int amount) => 0;

    /// <summary>Sells a piece that stands in the world.</summary>
    public void SellInstantiatedCargos(string cargo_uid) { }

    /// <summary>Takes pieces out of the warehouse and gives their number.</summary>
    public int UnloadCargoFromStorage(string cargoId, int amount, string targetLocationId, BuyCargoOption option, KrCargoAreaMobile? cArea,
        bool subtractDeliveryCosts) => 0;

    /// <summary>Puts a piece from the world into the warehouse. False when there is no such piece, or it can't be stored.</summary>
    public bool StoreCargo(string cargoUid) => false;

    public bool StoreCargo(CargoRef? cargoRef) => false;

    /// <summary>Puts all pieces of a kind into the warehouse, except those of missions, and gives their number.</summary>
    public int ReturnCargoToStorage(string cargoID) => 0;

    /// <summary>In the world and in the warehouse.</summary>
    public int GetOwnedCargoAmountByID(string cargoID, bool storedOnly = false) => 0;

    public int GetStoredCargoAmount(string cargoID) => GetOwnedCargoAmountByID(cargoID, storedOnly: true);
}
