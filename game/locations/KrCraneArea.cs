namespace Kr;

/// <summary>A place beside a construction site where the player sets up a tower crane.</summary>
public partial class KrCraneArea
{
    /// <summary>Its own small location.</summary>
    public KrLocation? Location { get; set; }
}
