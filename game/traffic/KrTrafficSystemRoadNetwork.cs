namespace Kr.TrafficSystem;

/// <summary>All roads as cars know them: nodes, by their numbers, on lanes that lead into each other.</summary>
public sealed class KrTrafficSystemRoadNetwork
{
    public TrafficSystemNode[] trafficSystemNodes = [];

    private readonly List<int> found = [];
    private KrKDTree? tree;
    private int seenChanges;

    public KrTrafficSystemRoadNetwork() { }

    public KrTrafficSystemRoadNetwork(TrafficLane[] lanes, TrafficLight[] lights)
    {
        Lanes = lanes;
        Lights = lights;
        trafficSystemNodes = [.. lanes.SelectMany(static lane => lane.Nodes)];
    }

    public TrafficLane[] Lanes { get; } = [];

    public TrafficLight[] Lights { get; } = [];

    public void BlockNode(int node, string siteID) => Find(node)?.Block(siteID);

    public void UnblockNode(int node, string siteID) => Find(node)?.Unblock(siteID);

    /// <summary>Lists the nodes whose distance on the ground lies between two.</summary>
    public void FindNodes(Vector3 around, float inner, float outer, List<TrafficSystemNode> nodes)
    {
        nodes.Clear();
        if (trafficSystemNodes.Length == 0) return;
        tree ??= KrKDTree.makeFromPoints(Array.ConvertAll(trafficSystemNodes, static node => node.position));
        found.Clear();
        tree.FindNearestBetweenRadius(around, inner, outer, found);
        foreach (int index in found) nodes.Add(trafficSystemNodes[index]);
    }

    /// <summary>
    /// Closes the lanes that are blocked, and those that lead only to such; opens the others. Tells whether anything may have changed.
    /// </summary>
    internal bool Renew()
    {
        if (seenChanges == TrafficSystemNode.Changes) return false;
        seenChanges = TrafficSystemNode.Changes;
        foreach (TrafficLane lane in Lanes) lane.LookForBlocks();
        for (bool hasClosed = true; hasClosed;)
        {
            hasClosed = false;
            foreach (TrafficLane lane in Lanes)
            {
                if (!lane.IsOpen || Array.Exists(lane.Next, static next => next.IsOpen)) continue;
                lane.IsOpen = false;
                hasClosed = true;
            }
        }
        return true;
    }

    private TrafficSystemNode? Find(int node) => (uint)node < trafficSystemNodes.Length ? trafficSystemNodes[node] : null;
}
