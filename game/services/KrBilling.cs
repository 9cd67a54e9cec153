using Kr.Localization;

namespace Kr;

/// <summary>The way to the store.</summary>
public static class KrBilling
{
    private const string IconPath = "UI/Menu/144x144_Icons_IAP_0";

    public static readonly int[] iapCoinValues = [100_000, 250_000, 700_000, 2_000_000, 8_750_000];
    public static readonly int[] iapXpValues = [0, 2_400, 6_720, 19_200, 84_000];

    private static List<InAppPurchasePackage>? iapPackages;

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

    public static void PrepareBilling() => Store.Prepare();

    /// <summary>The answer comes as the event InAppProductsReceived; it has no products when something went wrong.</summary>
    public static void RequestBillingProducts() => Store.RequestProducts(static (products, error) =>
        KrEvents.InAppProductsReceived.Fire(
            KrAdministration.Instance, new KrInAppProductsReceivedArgs(error.Length > 0 ? [] : products, error)));

    /// <summary>The answer comes as the event InAppTransactionFinished.</summary>
    public static void BuyItem(KrStoreProduct product) => Store.Purchase(product.Identifier, static (identifier, success, error) =>
        KrEvents.InAppTransactionFinished.Fire(
            KrAdministration.Instance, new KrInAppTransactionDidFinishArgs(identifier, success, error, verificationError: -1)));

    private sealed class NoStore : IKrStore;
}
