namespace Kr.TrafficSystem;

public partial class KrTrafficSystemManager
{
    private static KrTrafficSystemRoadNetwork? roadNetwork;

    /// <summary>Makes the network of the world that is played. Content names it.</summary>
    public static Func<KrTrafficSystemRoadNetwork> loadNetwork = static () => new();

    /// <summary>Loaded when it is first needed.</summary>
    public static KrTrafficSystemRoadNetwork RoadNetwork => roadNetwork ??= loadNetwork();

    /// <summary>Every construction site keeps cars out as its state asks for. For a new company, whose sites have no records yet.</summary>
    public static void ActivateConstructionSiteBlocking()
    {
        if (!Mission.KrConstructionSiteManager.Instance) return;
        foreach (Mission.KrConstructionSite site in Mission.KrConstructionSiteManager.Instance.sites) site.ToggleTrafficBlocker();
    }
}
