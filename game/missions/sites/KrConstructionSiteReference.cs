namespace Kr.Mission;

/// <summary>Tells tools to which site an object belongs.</summary>
[Unused]
public sealed class KrConstructionSiteReference : Component
{
    public string siteID = "";
}
