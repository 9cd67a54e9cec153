namespace Kr;

/// <summary>A product of the store.</summary>
public partial class KrStoreProduct;
