namespace Kr.TrafficSystem;

public sealed partial class KrTrafficSystemManager
{
    private static readonly FastRandom chance = new();
    private static readonly List<TrafficSystemNode> nodesAround = [];

    /// <summary>Makes the network of the world that is played. Content names it.</summary>
    public static Func<KrTrafficSystemRoadNetwork> loadNetwork = static () => new();

    /// <summary>Loaded when it is first needed.</summary>
    public static KrTrafficSystemRoadNetwork RoadNetwork
    {
        get => field ??= loadNetwork();
        internal set;
    }

    /// <summary>Every construction site keeps cars out as its state asks for. For a new company, whose sites have no records yet.</summary>
    public static void ActivateConstructionSiteBlocking()
    {
        if (!Mission.KrConstructionSiteManager.Instance) return;
        foreach (Mission.KrConstructionSite site in Mission.KrConstructionSiteManager.Instance.sites) site.ToggleTrafficBlocker();
    }

    /// <summary>A place on a road that lies between two distances from the camera, and behind it; zero when there is none.</summary>
    public static Vector3 GetRandomPositionBehindCamera(float innerRadius, float outerRadius)
    {
        RoadNetwork.FindNodes(KrCameraManager.CameraPositionBuffered, innerRadius, outerRadius, nodesAround);
        nodesAround.RemoveAll(static node =>
            Vector3.Dot(node.position - KrCameraManager.CameraPositionBuffered, KrCameraManager.CameraForwardBuffered) >= 0);
        return nodesAround.Count == 0 ? Vector3.Zero : nodesAround[chance.Next(nodesAround.Count)].position;
    }
}
