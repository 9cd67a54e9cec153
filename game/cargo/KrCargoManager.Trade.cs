/*
 * Buys and sells cargo for the company's money. BuyCargos checks the kind, the target and the
 * money before anything changes, then places pieces one at a time through the Put methods or the
 * cargo area, and charges only for those that found a place. CostOf works out price and delivery
 * for both the check and the charge, so the two follow the same rules. When selling, pieces leave
 * storedCargoObjects or the world and Earn books their resale value. Earn only books, so the
 * selling methods call SaveCompany afterwards.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

// Buying and selling.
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
        /// <summary>
        /// BuyCargos loads it just like ToLoadingArea, but IsToGo is false for it, which goes into
        /// the delivery costs.
        /// </summary>
        ToLoadingAreaAutoLoad = 5,
    }

    /// <summary>
    /// Buys up to <paramref name="amount"/> pieces. The result tells how many found a place; only these are paid. Without the money for all
    /// of them nothing happens.
    /// </summary>
    public KrBuyCargoReturnData BuyCargos(string cargoId, int amount, BuyCargoOption option, string locationId = "",
        KrCargoAreaMobile? cArea = null, string missionID = "", string missionActionUID = "", Vector3 worldPos = default,
        Quaternion worldRotation = default, bool calculateCosts = true)
    {
        var result = new KrBuyCargoReturnData(amount);
        KrCargoObject.CargoData? entry = GetCargoData(cargoId);
        KrLocation? location = null;
        // The first check that fails sets the error and skips the rest. The location stays null
        // unless the option is ToLocation, and for that option a missing one ends the purchase
        // here, so the loop below can rely on it.
        if (entry is null) result.Error("No Cargo with found with ID: " + cargoId);
        else if (option == BuyCargoOption.ToLocation && (location = FindLocation(locationId, out string reason)) is null)
            result.Error(reason);
        else if (NeedsCargoArea(option) && !cArea) result.Error("No valid CargoAreaMobile found");
        else if (calculateCosts && !KrEconomyManager.HasMoneyFor(CostOf(cargoId, amount, option, IsToGo(option, location)).Total))
            result.Error(KrText.InsufficientMoney_Header.Translate());
        if (result.fatalError || entry is null) return result;

        for (int i = 0; i < amount; i++)
        {
            bool isPlaced = option switch
            {
                BuyCargoOption.ToLocation => PutOnLocation(cargoId, location!, missionActionUID, missionID),
                BuyCargoOption.ToStorage => PutIntoStorage(cargoId),
                BuyCargoOption.ToWorldPosition => PutNear(cargoId, worldPos, missionActionUID, missionID),
                BuyCargoOption.ToWorldPositionNoJumppoints => PutExactly(cargoId, worldPos, worldRotation, missionActionUID, missionID),
                _ => cArea!.LoadFromStorage(entry),
            };
            if (!isPlaced) break; // the next one would find no place either
            result.bought++;
            if (NeedsCargoArea(option)) KrAchievementManager.IncreaseAchievement(KrAchievements.UseAutoLoad, 1);
        }
        // With 5 wanted and room for 3, the fourth try ends the loop, bought is 3, and the costs
        // are worked out again for 3 pieces. If none of them found a place, the result is an error
        // and nothing is charged. An amount of 0 is no error.
        if (amount > 0 && result.bought == 0) result.Error(KrText.cargo_noRoom.Translate());
        else if (calculateCosts) ChargePlayer(entry, result.bought, option, IsToGo(option, location));
        return result;
    }

    /// <summary>The player takes it along from where it is sold: nobody has to bring it.</summary>
    public static bool IsToGo(BuyCargoOption option, KrLocation? location) => option == BuyCargoOption.ToLoadingArea
        || option == BuyCargoOption.ToLocation && location is { type: KrLocationType.BuildingMerchant or KrLocationType.SteelFactory };

    private static bool NeedsCargoArea(BuyCargoOption option) =>
        option is BuyCargoOption.ToLoadingArea or BuyCargoOption.ToLoadingAreaAutoLoad;

    /// <summary>Without an id, the location on which the player's machine stands.</summary>
    private static KrLocation? FindLocation(string locationId, out string reason)
    {
        KrLocationManager locations = KrLocationManager.Instance;
        // An id that is given but unknown does not fall back to the current location. The reason
        // is empty only when a location was found.
        KrLocation? found = locationId.Length > 0 ? locations.GetLocation(locationId) : locations.CurrentLocation;
        reason = "";
        if (found is null) reason = locationId.Length > 0 ? "No valid Location found: " + locationId : "No valid Location found";
        return found;
    }

    private bool PutOnLocation(string cargoId, KrLocation location, string missionActionUID = "", string missionID = "")
    {
        // A spawn point at the zero vector means that there is no free place.
        // UnloadCargoFromStorage comes here too, without mission ids.
        KrLocation.CargoSpawnPoint point = KrLocationManager.Instance.GetSpawnPoint(cargoId, location.uid);
        if (point.position == Vector3.Zero) return false;
        InstantiateCargoObject(cargoId, point.position, point.rotation, "", missionActionUID, missionID);
        return true;
    }

    private bool PutIntoStorage(string cargoId)
    {
        AddCargoToStorage(cargoId, 1);
        return true;
    }

    /// <summary>
    /// The piece takes position and rotation from the free jump point that is found for the place,
    /// so it may stand elsewhere than asked.
    /// </summary>
    private bool PutNear(string cargoId, Vector3 place, string missionActionUID, string missionID)
    {
        KrPoint point = KrLocationManager.Instance.GetFreeGlobalJumpPoint(cargoId, place);
        if (point.position == Vector3.Zero) return false;
        InstantiateCargoObject(cargoId, point.position, point.rotation, "", missionActionUID, missionID);
        return true;
    }

    private bool PutExactly(string cargoId, Vector3 place, Quaternion rotation, string missionActionUID, string missionID)
    {
        // Only the wanted place is tested; no other one is looked for.
        if (!IsPointFree(cargoId, place, rotation)) return false;
        InstantiateCargoObject(cargoId, place, rotation, "", missionActionUID, missionID);
        return true;
    }

    /// <summary>Whole amounts, as they are paid.</summary>
    internal static (int Price, int Delivery, int Total) CostOf(string cargoID, int count, BuyCargoOption option, bool toGo)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        int price = KrMoney.Round(economy.GetTotalCargoPrice(cargoID, count));
        // What costs nothing is brought for nothing.
        int delivery = price > 0 ? KrMoney.Round(economy.GetCargoDeliveryCosts(cargoID, count, option, toGo)) : 0;
        // Price and delivery are rounded separately before they are added, so the total that is
        // checked and logged is made of the same two amounts that ChargePlayer books.
        return (price, delivery, KrMoney.Add(price, delivery));
    }

    /// <summary>
    /// Takes the price and the delivery of pieces from the company's money. Whoever calls it makes sure first that there is enough.
    /// </summary>
    public void ChargePlayer(KrCargoObject.CargoData cargoData, int boughtCount, BuyCargoOption option, bool toGo)
    {
        (int price, int delivery, int total) = CostOf(cargoData.id, boughtCount, option, toGo);
        // Without a price CostOf gives no delivery either, so nothing is booked or logged. The
        // profile is still saved, because the pieces may have been placed all the same.
        if (price > 0)
        {
            KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialPurchase, -price);
            KrProfileManager.ActiveProfile.Book(TransactionItem.Delivery, -delivery);
            KrAnalytics.LogMoneySpent(KrAnalytics.MoneySpentCategory.Cargo, total);
            KrAnalytics.LogCargoPurchase(cargoData.id, boughtCount);
        }
        SaveCompany();
    }

    private static void Earn(int amount) => KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialSale, amount);

    private static void SaveCompany()
    {
        if (KrAdministration.Instance) KrAdministration.Instance.SaveProfile(requestCloudSync: false, immediately: false);
    }

    /// <summary>Gives the number of pieces sold: all or none.</summary>
    public int SellStoredCargos(string cargoId, int amount)
    {
        if (!storedCargoObjects.TryGetValue(cargoId, out int stored)) Log.Warning("There is no cargo stored with ID: " + cargoId);
        else if (amount < 0 || stored < amount) Log.Info("Could not sell this many objects");
        else
        {
            // Selling 2 of 5 leaves 3. Selling all 5 removes the entry, so the next sale of this
            // kind ends at the first check with a warning.
            if (stored == amount) storedCargoObjects.Remove(cargoId);
            else storedCargoObjects[cargoId] = stored - amount;
            Earn(KrMoney.Round(amount * KrEconomyManager.Instance.GetCargoResellingValue(cargoId)));
            SaveCompany();
            return amount;
        }
        return 0;
    }

    /// <summary>Sells a piece that stands in the world.</summary>
    [Unused]
    public void SellInstantiatedCargos(string cargo_uid)
    {
        CargoRef? piece = GetCargoByUID(cargo_uid);
        if (piece is null) return;
        if (piece.data.isMissionObject)
        {
            Log.Warning("Cannot sell Mission Cargo");
            return;
        }
        if (!piece.IsFree) return;
        // The refund reads the fill state from the bucket in the scene, so it has to come before
        // DestroyCargoObject. It is booked apart from the resale value, which depends only on the
        // kind.
        RefundConcrete(piece);
        Earn(KrMoney.Round(KrEconomyManager.Instance.GetCargoResellingValue(piece.data.cargoID)));
        DestroyCargoObject(cargo_uid);
        SaveCompany();
    }
}
