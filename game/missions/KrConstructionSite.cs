namespace Kr.Mission;

/// <summary>A piece of land on which missions are built.</summary>
public partial class KrConstructionSite : KrBehaviour
{
    public string siteID = "Site000";

    /// <summary>The site as a location, while a mission is built on it.</summary>
    public KrLocation? location;
}
