namespace Kr;

/// <summary>What the store knows of one thing that it sells.</summary>
public partial class KrStoreProduct;
