/*
 * Brings store products and an error text; the array is shared, not copied.
 */
namespace Kr.Events;

public sealed class KrInAppProductsReceivedArgs(KrStoreProduct[] products, string error) : KrEventArgs
{
    [KrEventParameter(0)] public KrStoreProduct[] products = products;
    [KrEventParameter(1)] public string error = error;
}
