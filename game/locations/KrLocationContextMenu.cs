namespace Kr;

/// <summary>What a location offers.</summary>
public partial class KrLocationContextMenu : KrBehaviour;
