namespace Kr.Mission;

/// <summary>Tells tools to which site an object belongs.</summary>
public sealed class KrConstructionSiteReference : Component
{
    public string siteID = "";
}
