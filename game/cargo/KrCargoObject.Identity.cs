namespace Kr;

public partial class KrCargoObject
{
    /// <summary>Tells this piece from all others, also in saved games.</summary>
    public string CargoUID { get; set; } = "";
}
