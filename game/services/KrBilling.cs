namespace Kr;

/// <summary>The way to the store.</summary>
public static class KrBilling
{
    public static IKrStore Store { get; set; } = new NoStore();

    public static void PrepareBilling() => Store.Prepare();

    /// <summary>The answer comes as the event InAppProductsReceived.</summary>
    public static void RequestBillingProducts() => Store.RequestProducts(static (products, error) =>
        KrEvents.InAppProductsReceived.Fire(KrAdministration.Instance, new KrInAppProductsReceivedArgs(products, error)));

    public static void PurchaseProduct(string productIdentifier) => Store.Purchase(productIdentifier);

    private sealed class NoStore : IKrStore;
}
