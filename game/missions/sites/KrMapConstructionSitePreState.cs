namespace Kr.Mission;

/// <summary>Marks what the map shows of a site before any work.</summary>
[Unused]
public sealed class KrMapConstructionSitePreState : Component
{
    public string siteID = "";
}
