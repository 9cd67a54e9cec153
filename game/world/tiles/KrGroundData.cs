namespace Kr.Persistence;

/// <summary>Solid ground in the world's coordinates.</summary>
/// <param name="ConstructionSiteID">The site whose ground it is: it goes while the site's own ground can be dug. Empty for the rest of a
/// tile.</param>
public sealed record KrGroundData(string ConstructionSiteID, Mesh Solid);
