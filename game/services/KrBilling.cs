using Kr.Events;
using Kr.Localization;
using Kr.Persistence;

namespace Kr;

/// <summary>The way to the store.</summary>
public static class KrBilling
{
    /// <summary>The number of a pack, from 1, ends the path of its picture.</summary>
    public const string IconPath = "UI/Menu/144x144_Icons_IAP_0";

    private const string PlayerCancelled = "User canceled.";

    public static readonly int[] iapCoinValues = [100_000, 250_000, 700_000, 2_000_000, 8_750_000];
    public static readonly int[] iapXpValues = [0, 2_400, 6_720, 19_200, 84_000];

    private static List<InAppPurchasePackage>? iapPackages;
    private static KrStoreProduct[] billingProducts = [];
    private static bool isInitialized;

    /// <summary>Numbers of purchases that the company has got and the store still keeps open.</summary>
    private const string LedgerFile = "Purchases.txt";

    public static IKrStore Store { get; set; } = new NoStore();

    /// <summary>There is a store to buy from.</summary>
    public static bool IsAvailable => Store is not NoStore;

    /// <summary>The packs on sale, the smallest first.</summary>
    public static List<InAppPurchasePackage> IAPPackages { get => iapPackages ??= CreateIAPPackages(); set => iapPackages = value; }

    public static bool CanMakePayments => Store.CanMakePayments;

    public static List<InAppPurchasePackage> CreateIAPPackages() =>
    [
        Pack(1, KrText.iap01Header, KrText.iap01Description), Pack(2, KrText.iap02Header, KrText.iap02Description),
        Pack(3, KrText.iap03Header, KrText.iap03Description), Pack(4, KrText.iap04Header, KrText.iap04Description),
        Pack(5, KrText.iap05Header, KrText.iap05Description),
    ];

    private static InAppPurchasePackage Pack(int number, KrText name, KrText description) => new(
        new KrStoreProduct($"iap{number}", name.Translate(), isConsumable: true), name, description,
        iapCoinValues[number - 1], iapXpValues[number - 1], IconPath + number);

    /// <summary>Development builds have a store for trying, in which nothing is paid.</summary>
    public static void PrepareBilling()
    {
        Log.Info("[KrBilling]: Prepare billing");
        if (isInitialized) return;
        if (!IsAvailable && KrAdministration.DevelopmentBuild) Store = new TestStore(Path.Combine(Folders.Persistent, "TestStore.txt"));
        Store.Prepare();
        billingProducts = [.. IAPPackages.Select(static pack => pack.Product)];
        KrEvents.GameStarted += OnGameStarted;
        isInitialized = true;
    }

    [Unused]
    public static void EndBilling()
    {
        KrEvents.GameStarted -= OnGameStarted;
        isInitialized = false;
    }

    /// <summary>The answer comes as the event InAppProductsReceived; it has no products when something went wrong.</summary>
    public static void RequestBillingProducts()
    {
        Log.Info("[KrBilling]: Requesting registered products...");
        if (!isInitialized) PrepareBilling();
        Store.RequestProducts(billingProducts, OnDidFinishProductsRequest);
    }

    /// <summary>What the store itself is set up to sell.</summary>
    [Unused] public static IReadOnlyList<KrStoreProduct> GetTestBillingProducts() => Store.ConfiguredProducts;

    /// <summary>The answer comes as the event InAppTransactionFinished, when the company has what it bought.</summary>
    public static void BuyItem(KrStoreProduct product)
    {
        if (!product.IsConsumable && Store.Owns(product.Identifier))
            Log.Warning("[KrBilling]: Item is already purchased! This should not happen! Product: " + product.Identifier);
        else Store.Purchase(product.Identifier, Receiver, (isBought, error) => OnDidFinishTransaction(product.Identifier, isBought, error));
    }

    private static void OnDidFinishProductsRequest(KrStoreProduct[] products, string error)
    {
        Log.Info("[KrBilling]: Did finish requesting products. ProductLength: " + products.Length);
        if (error.Length > 0) Log.Error("[KrBilling]: An error occurred! Cannot display products. Error " + error);
        KrEvents.InAppProductsReceived.Fire(KrAdministration.Instance, new(error.Length > 0 ? [] : products, error));
    }

    private static void OnDidFinishTransaction(string product, bool isBought, string error)
    {
        Log.Info($"[KrBilling]: Did finish transaction. Product Identifier = {product}, bought: {isBought}");
        if (isBought) HandOver();
        else if (error.Length == 0 || error.Contains(PlayerCancelled, StringComparison.Ordinal))
            Log.Info("[KrBilling]: transaction canceled or failed. Error: " + error);
        else Log.Error("[KrBilling]: transaction failed with error: " + error);
        KrEvents.InAppTransactionFinished.Fire(
            KrAdministration.Instance, new(error.Length > 0 ? "" : product, isBought, error, verificationError: -1));
    }

    private sealed class NoStore : IKrStore;

    // A purchase reaches its company exactly once, whenever the game ends: its number is saved together with the money, and the store
    // keeps it open until a saved game with that number has been read again.

    private static string Receiver => KrProfileManager.ActiveSlot.ToString();

    /// <summary>What the pack is worth now, with a promotion if there is one.</summary>
    public static int MoneyOf(InAppPurchasePackage pack) => KrFirebase.IAPExtraCoinsEnabled
        ? KrMoney.Round(pack.MoneyValue * (1 + KrFirebase.IAPExtraCoinsPercent)) : pack.MoneyValue;

    /// <summary>Whatever was paid when the game last ended is handed over now.</summary>
    private static void OnGameStarted(KrGameStartedArgs args)
    {
        if (!args.gameStarted || KrProfileManager.ActiveFiles is not { } files) return;
        string[] saved = ReadLedger(files);
        StorePurchase[] finished = [.. Store.Unfinished.Where(purchase => saved.Contains(purchase.Number))];
        foreach (StorePurchase purchase in finished) Store.Finish(purchase);
        HandOver();
    }

    private static void HandOver()
    {
        if (KrProfileManager.ActiveFiles is not { } files) return;
        StorePurchase[] open = [.. Store.Unfinished.Where(static purchase => purchase.Receiver == Receiver)];
        string[] known = ReadLedger(files);
        List<string> numbers = [.. open.Select(static purchase => purchase.Number).Where(number => known.Contains(number))];
        bool isNew = false;
        foreach (StorePurchase purchase in open.Where(purchase => !known.Contains(purchase.Number)))
        {
            if (IAPPackages.Find(pack => pack.Product.Identifier == purchase.Product) is not { Product.IsConsumable: true } pack) continue;
            Pay(pack);
            numbers.Add(purchase.Number); // not those that were passed over: the store must keep them
            isNew = true;
        }
        if (!isNew) return;
        files.Write(LedgerFile, stream => stream.Write(System.Text.Encoding.UTF8.GetBytes(string.Join('\n', numbers))));
        KrAdministration.Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    private static void Pay(InAppPurchasePackage pack)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        int money = MoneyOf(pack); // with the extra coins of a message, if there are any
        profile.Book(TransactionItem.InAppPurchase, money);
        KrFirebase.IAPExtraCoinsEnabled = false;
        profile.AdjustPlayerExperience(pack.XpValue);
    }

    private static string[] ReadLedger(KrSlotFiles files)
    {
        using Stream? stream = files.OpenRead(LedgerFile);
        if (stream is null) return [];
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd().Split('\n');
    }
}
