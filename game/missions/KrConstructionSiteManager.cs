using System.Collections;

namespace Kr.Mission;

/// <summary>Owns all construction sites.</summary>
public partial class KrConstructionSiteManager : KrManager<KrConstructionSiteManager>
{
    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Tells on which site a point lies, if any.</summary>
    public bool PointOnConstructionSite(Vector3 position, out KrConstructionSite? site, bool includeLockedSites)
    {
        site = null;
        return false;
    }
}
