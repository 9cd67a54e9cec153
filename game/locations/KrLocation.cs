namespace Kr;

/// <summary>A named area of the map.</summary>
public partial class KrLocation;
