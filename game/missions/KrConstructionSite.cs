namespace Kr.Mission;

/// <summary>A piece of land on which missions are built.</summary>
public partial class KrConstructionSite : KrBehaviour
{
    public string siteID = "Site000";
}
