using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr;

// The company's warehouse: how many pieces of each kind it holds.
public partial class KrCargoManager
{
    private const float RefundMessageDuration = 2;

    private Dictionary<string, int> storedCargoObjects = [];

    /// <summary>How many pieces of each kind are in the warehouse.</summary>
    [Unused] public Dictionary<string, int> StoredCargoObjects => storedCargoObjects;

    public void AddCargoToStorage(string cargoId, int amount) =>
        storedCargoObjects[cargoId] = storedCargoObjects.GetValueOrDefault(cargoId) + amount;

    /// <summary>In the world and in the warehouse.</summary>
    public int GetOwnedCargoAmountByID(string cargoID, bool storedOnly = false)
    {
        if (cargoID.Length == 0) return 0;
        int stored = storedCargoObjects.GetValueOrDefault(cargoID);
        return storedOnly ? stored : stored + cargoObjects.Values.Count(piece => piece.data.cargoID == cargoID);
    }

    public int GetStoredCargoAmount(string cargoID) => GetOwnedCargoAmountByID(cargoID, storedOnly: true);

    /// <summary>Puts a piece from the world into the warehouse. False when there is no such piece, or it can't be stored.</summary>
    public bool StoreCargo(string cargoUid) => StoreCargo(GetCargoByUID(cargoUid));

    public bool StoreCargo(CargoRef? cargoRef)
    {
        if (cargoRef is null || !cargoRef.IsFree) return false;
        string kind = cargoRef.data.cargoID;
        if (cargoRef.data.isMissionObject && !KrMissionManager.IsStorableMissionCargo(kind)) return false;
        RefundConcrete(cargoRef);
        KrEvents.CargoStored.Fire(this, new KrCargoStoredArgs(stored: true, kind));
        AddCargoToStorage(kind, 1);
        DestroyCargoObject(cargoRef.data.cargoUID);
        return true;
    }

    /// <summary>Nobody keeps concrete: it is paid back, but not while a mission gives some for nothing.</summary>
    private static void RefundConcrete(CargoRef piece)
    {
        if (KrMissionManager.Gifts is { IsAny: true }) return;
        // Only the bucket itself knows how much it holds.
        if (!piece.obj && piece.data.currentFillState > 0) piece.data.InstantiateCargoObject(initRigidbody: false, piece);
        if (!piece.obj || !piece.obj.ConcreteGathererComponent) return;
        KrConcreteGathererComponent bucket = piece.obj.ConcreteGathererComponent;
        float volume = bucket.FillState * bucket.MaxFillAmount;
        int refund = KrMoney.Round(KrEconomyManager.Instance.GetBulkCargoCost(volume, GroundType.CONCRETE));
        if (refund < 1) return;
        string money = KrUIHelper.GetMoneyString(refund, KrUIHelper.KrColorFormat.Positive, unsigned: true, showCurrencySymbol: true);
        KrUIWindowController.ShowMessageWindow(
            KrText.Message_RefundBulk.Translate(money, Written.Number(volume, "0.00")), RefundMessageDuration);
        Earn(refund);
    }

    /// <summary>Puts all pieces of a kind into the warehouse, except those of missions, and gives their number.</summary>
    public int ReturnCargoToStorage(string cargoID)
    {
        int stored = 0;
        foreach (CargoRef piece in GetCargosById(cargoID, excludeMissionObjects: true))
        {
            piece.LeaveFrame();
            if (!piece.IsFree && piece.obj) piece.obj.ForceDisconnect();
            if (StoreCargo(piece)) stored++;
        }
        if (stored > 0) SaveCompany();
        return stored;
    }

    /// <summary>Takes pieces out of the warehouse and gives their number.</summary>
    /// <param name="targetLocationId">Empty for the location on which the player's machine stands.</param>
    public int UnloadCargoFromStorage(string cargoId, int amount, string targetLocationId, BuyCargoOption option, KrCargoAreaMobile? cArea,
        bool subtractDeliveryCosts)
    {
        if (FindLocation(targetLocationId, out string reason) is not { } location)
        {
            Log.Info(reason);
            return 0;
        }
        if (!storedCargoObjects.TryGetValue(cargoId, out int stored) || GetCargoData(cargoId) is not { } entry) return 0;
        if (option == BuyCargoOption.ToLoadingArea && !cArea)
        {
            Log.Info("No valid CargoAreaMobile found");
            return 0;
        }
        int wanted = Math.Min(amount, stored);
        if (subtractDeliveryCosts && !KrEconomyManager.CanPay(DeliveryOf(cargoId, wanted, option))) return 0;

        int taken = 0;
        bool hasRoom = true;
        for (int i = 0; i < amount && taken < stored && hasRoom; i++)
        {
            bool isPlaced = option switch
            {
                BuyCargoOption.ToLoadingArea => cArea!.LoadFromStorage(entry),
                BuyCargoOption.ToLocation => hasRoom = PutOnLocation(cargoId, location),
                _ => false,
            };
            if (isPlaced) taken++;
            if (hasRoom) KrEvents.CargoStored.Fire(this, new KrCargoStoredArgs(stored: false, cargoId));
        }
        storedCargoObjects[cargoId] = stored - taken;
        if (subtractDeliveryCosts) PayDelivery(DeliveryOf(cargoId, taken, option));
        if (taken > 0) SaveCompany();
        return taken;
    }

    private static int DeliveryOf(string cargoId, int count, BuyCargoOption option) =>
        KrMoney.Round(KrEconomyManager.Instance.GetCargoDeliveryCosts(cargoId, count, option, toGo: false));

    private static void PayDelivery(int amount)
    {
        if (amount != 0)
            KrProfileManager.ActiveProfile.Spend(TransactionItem.Delivery, amount, KrAnalytics.MoneySpentCategory.CargoDelivery);
    }
}
